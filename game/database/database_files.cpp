// Loads and saves the tables, as files in a folder or as sections of a saved game.
//
// TABLE_READER reads them in both cases. `load_database_from_files` and `load_database_from_archive` list the steps that follow. The
// files of a new game lack some records and values, which are added. A saved game has everything, and is only checked.
#include "engine/files/file.h"
#include "engine/files/saved_game.h"
#include "engine/language/text.h"
#include "engine/program.h"
#include "game/database/clubs.h"
#include "game/database/english_names.h"
#include "game/database/index_file.h"
#include "game/database/key_nations.h"
#include "game/database/name_index.h"
#include "game/database/person_names.h"
#include "game/database/place_names.h"
#include "game/database/repairs.h"
#include "game/database/runtime_data.h"
#include "game/database/tables.h"

#include <cstdio>
#include <cstring>
#include <functional>

namespace {

constexpr int BLANK_PEOPLE = 20000;    ///< for the staff that a new game creates; a saved database has them already
constexpr int BLANK_BIRTH_YEAR = 1971; ///< a placeholder until a person gets the record
constexpr const char *RUNNING_STATE_SECTION = "database_state.dat";
constexpr const char *ENGLISH_NAMES_SECTION = "english_names.dat";

std::string failure;

bool fail(const std::string &file, const std::string &fault)
{
    failure = "The database file \"" + file + "\" can't be used: " + fault + ".";
    return false;
}

/// Reads the index and the tables that it lists. Stops at the first fault.
class TABLE_READER
{
public:
    /// Returns the contents of a file, or null.
    using OPENER = std::function<const std::string *(const std::string &file)>;

    explicit TABLE_READER(OPENER opener) : open(std::move(opener)) {}

    bool read_all()
    {
        report_progress(format_message("Loading database"), 0, LOADING_STEPS);
        const std::string *bytes = open(DATABASE_INDEX::FILE_NAME);
        const std::string fault = bytes ? index.parse(*bytes) : "it is missing or can't be read";
        if (!fault.empty()) return refuse(DATABASE_INDEX::FILE_NAME, fault);

        load<CONTINENT>({CONTINENTS_TABLE});
        load<NATION>({NATIONS_TABLE});
        load<CITY>({CITIES_TABLE});
        load<STADIUM>({STADIUMS_TABLE});
        load<COLOUR>({COLOURS_TABLE});
        load<OFFICIAL>({OFFICIALS_TABLE});
        load<CLUB>({CLUBS_TABLE, NATION_CLUBS_TABLE});
        load<COMP_RECORD>({CLUB_COMPS_TABLE, NATION_COMPS_TABLE});
        load<COMP_HISTORY>({CLUB_COMP_HISTORY_TABLE, NATION_COMP_HISTORY_TABLE});
        load<STAFF_COMP>({STAFF_COMPS_TABLE});
        load<STAFF_COMP_HISTORY>({STAFF_COMP_HISTORY_TABLE});
        load<FIRST_NAME>({FIRST_NAMES_TABLE});
        load<SECOND_NAME>({SECOND_NAMES_TABLE});
        load<COMMON_NAME>({COMMON_NAMES_TABLE});
        load<STAFF>({STAFF_TABLE});
        load<PLAYER>({PLAYERS_TABLE});
        load<NON_PLAYER>({NON_PLAYERS_TABLE});
        load<STAFF_PREFERENCES>({STAFF_PREFERENCES_TABLE});
        load<STAFF_HISTORY>({STAFF_HISTORY_TABLE});
        report_progress(format_message("Loading database"), LOADING_STEPS, LOADING_STEPS);
        return damaged_file.empty() && national_sides_are_in_order();
    }

    DATABASE_INDEX index;
    std::string damaged_file;

private:
    template <class T> void load(std::initializer_list<TABLE_TYPE> parts)
    {
        std::vector<T> records;
        for (TABLE_TYPE part : parts) {
            report_progress(format_message("Loading database"), LOADING_STEPS / 2 + ++tables_read, LOADING_STEPS);
            if (damaged_file.empty() && index.find(part)) append(records, *index.find(part));
        }
        // No record has a link to a line of history, so these can be numbered again. Their tables are sorted during a game.
        if constexpr (IS_HISTORY<T>) number_records<T>(records);
        set_table(std::move(records));
    }

    template <class T> bool append(std::vector<T> &records, const DATABASE_INDEX_ENTRY &entry)
    {
        const std::string *bytes = open(entry.file);
        if (!bytes && (entry.type == STAFF_HISTORY_TABLE || entry.type == STAFF_COMP_HISTORY_TABLE)) return true;
        if (!bytes) return refuse(entry.file, "it is missing or can't be read");

        const size_t count = size_t(entry.count) + (entry.type == NATION_COMPS_TABLE ? index.extra_comp_count : 0);
        if (entry.offset + count * sizeof(T) > bytes->size()) return refuse(entry.file, "it is shorter than \"index.dat\" says");
        const size_t first = records.size();
        records.resize(first + count);
        if (count) std::memcpy(static_cast<void *>(&records[first]), bytes->data() + entry.offset, count * sizeof(T));

        for (size_t i = first; i < records.size() && !IS_HISTORY<T>; i++)
            if (records[i].id != int32_t(i)) return refuse(entry.file, "record " + std::to_string(i) + " has another number");
        return true;
    }

    bool national_sides_are_in_order()
    {
        for (const NATION &nation : all_nations())
            for (const CLUB *side : {get_nation_main_team(&nation), get_nation_second_team(&nation)})
                if (side->nation.number() != nation.id)
                    return refuse(index.find(NATION_CLUBS_TABLE)->file, "its sides are not in the order of the nations");
        return true;
    }

    bool refuse(const std::string &file, const std::string &fault)
    {
        damaged_file = file;
        return fail(file, fault);
    }

    template <class T> static constexpr bool IS_HISTORY =
        std::is_same_v<T, COMP_HISTORY> || std::is_same_v<T, STAFF_HISTORY> || std::is_same_v<T, STAFF_COMP_HISTORY>;

    OPENER open;
    /// Half of the progress bar is for the index.
    static constexpr int LOADING_STEPS = 2 * (INDEX_ENTRIES + 1);
    int tables_read = 0;
};

/// Adds a record to a table that has no spare records yet.
template <class T> T &add_record()
{
    T &record = append_record(table_storage<T>);
    TABLE<T>::records = table_storage<T>.data();
    TABLE<T>::count++;
    return record;
}

STAFF &add_blank_person()
{
    STAFF &person = add_record<STAFF>();
    person.birth_year = BLANK_BIRTH_YEAR;
    person.kind = STAFF::BLANK_KIND;
    person.non_player = &add_record<NON_PLAYER>();
    return person;
}

template <class NAME_RECORD> NAME_RECORD *add_empty_name()
{
    NAME_RECORD &name = add_record<NAME_RECORD>();
    name.weight = 1;
    return &name;
}

/// Adds the record of a human manager. He types his names into name records of his own.
void add_human_slot()
{
    STAFF &human = add_blank_person();
    human.kind = STAFF::HUMAN_SLOT_FREE;
    human.first_name = add_empty_name<FIRST_NAME>();
    human.second_name = add_empty_name<SECOND_NAME>();
    human.common_name = add_empty_name<COMMON_NAME>();
    human.preferences = &add_record<STAFF_PREFERENCES>();
}

/// Adds the records that the game needs and the files lack.
void complete_tables(const DATABASE_INDEX &index)
{
    db_nation_comp_count = index.find(NATION_COMPS_TABLE)->count;
    db_nation_comp_history_count = index.find(NATION_COMP_HISTORY_TABLE)->count;
    db_club_source_numbers = index.club_source_numbers;
    db_language = index.language;
    for (int i = index.extra_comp_count; i < EXTRA_COMP_RECORDS; i++) add_record<COMP_RECORD>();
    // The first common name is the empty one.
    for (int i = 0; i < BLANK_PEOPLE && !index.extended; i++) add_blank_person().common_name = ref<COMMON_NAME>::numbered(0);
    for (int i = index.human_staff_count; i < HUMAN_MANAGER_SLOTS; i++) add_human_slot();
}

/// `as_shipped` is true for the database with which new games begin. It has no reputations for the nations' second sides.
void give_missing_reputations(bool as_shipped)
{
    constexpr int REPUTATION_PER_STRENGTH = 500, MOST_STRENGTH = 20;
    for (NATION &nation : all_nations()) {
        if (nation.reputation == 0)
            nation.reputation = int16_t(REPUTATION_PER_STRENGTH * std::clamp<int>(nation.strength, 0, MOST_STRENGTH));
        if (as_shipped) get_nation_second_team(&nation)->reputation = get_nation_main_team(&nation)->reputation / 2;
    }
    for (CLUB &club : all_clubs())
        if (club.reputation == 0) club.reputation = 1;
}

/// Notes how many players each nation has. A great nation must remain one in a game that leaves out most of its players.
void remember_sizes_of_nations()
{
    for (NATION &nation : all_nations()) nation.world_player_count = nation.player_count;
}

void tell_of_missing_names()
{
    const std::vector<std::string_view> missing = missing_built_in_names();
    if (missing.empty()) return;
    std::fprintf(stderr, "database: %zu built-in names have no record, first %s\n", missing.size(),
                 std::string(missing[0]).c_str());
}

/// The data of a running game that are not in the tables.
struct RUNNING_STATE {
    void fields(SECTION &section)
    {
        with_spare_records<STAFF>(section);
        with_spare_records<PLAYER>(section);
        section(staff_runtime_data, club_continental_entry, clubs_by_reputation);
        section.require(staff_runtime_data.size() == table_storage<STAFF>.size());
        section.require(club_continental_entry.size() == all_clubs().size() && clubs_by_reputation.size() == all_clubs().size());
        for (ref<CLUB> club : clubs_by_reputation) section.require(club != nullptr);
        for (KEY_NATION &entry : key_nations) {
            section(entry.season_year, entry.season_start, entry.season_end);
            section.limited(entry.category, -1, KEY_NATION_COUNT - 1);
        }
    }

    template <class T> static void with_spare_records(SECTION &section)
    {
        for (int32_t id = TABLE<T>::count; id < int32_t(table_storage<T>.size()); id++) {
            section(table_storage<T>[id]);
            if (section.loading()) table_storage<T>[id].id = id;
        }
    }
};

template <class STATE> bool load_section(SAVED_GAME &save, const char *name)
{
    STATE state;
    if (save.load(name, state)) return true;
    free_database();
    return fail(name, "it is missing or damaged");
}

template <class T> std::string_view bytes_of(std::span<T> records)
{
    return {reinterpret_cast<const char *>(records.data()), records.size_bytes()};
}

std::string_view bytes_of_table(TABLE_TYPE type)
{
    const std::span<COMP_HISTORY> history = all<COMP_HISTORY>();
    switch (type) {
    case CLUBS_TABLE: return bytes_of(ordinary_clubs());
    case NATION_CLUBS_TABLE: return bytes_of(national_sides());
    case COLOURS_TABLE: return bytes_of(all<COLOUR>());
    case CONTINENTS_TABLE: return bytes_of(all<CONTINENT>());
    case NATIONS_TABLE: return bytes_of(all<NATION>());
    case STADIUMS_TABLE: return bytes_of(all<STADIUM>());
    case STAFF_TABLE: return bytes_of(all<STAFF>());
    case OFFICIALS_TABLE: return bytes_of(all<OFFICIAL>());
    case NON_PLAYERS_TABLE: return bytes_of(all<NON_PLAYER>());
    case PLAYERS_TABLE: return bytes_of(all<PLAYER>());
    case STAFF_COMPS_TABLE: return bytes_of(all<STAFF_COMP>());
    case CLUB_COMPS_TABLE: return bytes_of(club_comps());
    case NATION_COMPS_TABLE: return bytes_of(all_comps().subspan(club_comps().size()));
    case FIRST_NAMES_TABLE: return bytes_of(all<FIRST_NAME>());
    case SECOND_NAMES_TABLE: return bytes_of(all<SECOND_NAME>());
    case COMMON_NAMES_TABLE: return bytes_of(all<COMMON_NAME>());
    case STAFF_HISTORY_TABLE: return bytes_of(all<STAFF_HISTORY>());
    case STAFF_COMP_HISTORY_TABLE: return bytes_of(all<STAFF_COMP_HISTORY>());
    case CLUB_COMP_HISTORY_TABLE: return bytes_of(history.first(history.size() - db_nation_comp_history_count));
    case NATION_COMP_HISTORY_TABLE: return bytes_of(history.last(db_nation_comp_history_count));
    case CITIES_TABLE: return bytes_of(all<CITY>());
    case STAFF_PREFERENCES_TABLE: return bytes_of(all<STAFF_PREFERENCES>());
    default: return {};
    }
}

/// Passes every file to `write`, with the index as the last.
bool write_tables(const std::function<bool(const std::string &file, std::string_view bytes)> &write)
{
    DATABASE_INDEX index{EXTRA_COMP_RECORDS, HUMAN_MANAGER_SLOTS, {}, true, db_club_source_numbers, db_language};
    constexpr int STEPS = INDEX_ENTRIES + 2; // the tables, their index, and what `save_database_to_archive` adds
    for (int i = 0; i < INDEX_ENTRIES; i++) {
        report_progress(format_message("Saving database"), i + 1, STEPS);
        const TABLE_FORMAT &format = TABLE_FORMATS[i];
        const std::string_view bytes = bytes_of_table(format.type);
        if (format.optional && bytes.empty()) continue;
        if (!write(format.file, bytes)) return false;

        DATABASE_INDEX_ENTRY &entry = index.entries[i];
        std::strcpy(entry.file, format.file);
        entry.type = format.type;
        entry.count = format.type == NATION_COMPS_TABLE ? db_nation_comp_count : int32_t(bytes.size() / format.record_size);
        entry.version = format.version;
    }
    report_progress(format_message("Saving database"), INDEX_ENTRIES + 1, STEPS);
    return write(DATABASE_INDEX::FILE_NAME, index.bytes());
}

} // namespace

bool load_database_from_files(const std::string &folder)
{
    free_database();
    std::string last_file;
    std::optional<std::string> last_bytes;
    TABLE_READER reader([&](const std::string &file) {
        if (file != last_file) last_bytes = read_file(folder + "/" + file);
        last_file = file;
        return last_bytes ? &*last_bytes : nullptr;
    });
    if (!reader.read_all()) {
        free_database();
        return false;
    }
    // This must happen before the tables grow. Otherwise a link beyond the end of a table would point to a blank or fill-in
    // player.
    mend_records();
    complete_tables(reader.index);
    add_room_for_virtual_players();
    build_name_indexes();
    tell_of_missing_names();
    build_name_spread();
    give_missing_reputations(!reader.index.extended);
    remember_sizes_of_nations();
    link_reserve_pairs();
    repair_people();
    set_up_key_nations();
    create_runtime_data();
    return true;
}

bool load_database_from_archive(SAVED_GAME &save)
{
    free_database();
    std::string bytes;
    TABLE_READER reader([&](const std::string &file) -> const std::string * {
        if (!save.sections.contains(file)) return nullptr;
        if (save.load(file, bytes)) return &bytes;
        fail(file, "it is damaged");
        bytes.clear(); // null would mean a missing file, which is allowed for some tables
        return &bytes;
    });
    if (!reader.read_all() || !save.damaged().empty()) {
        free_database();
        return save.refuse(reader.damaged_file);
    }
    complete_tables(reader.index);
    add_room_for_virtual_players();
    mend_records(); // after the tables have grown: here, links to fill-in players are right
    if (!load_section<ENGLISH_NAMES>(save, ENGLISH_NAMES_SECTION)) return false;
    build_name_indexes();
    // The kits of a match are chosen by the families of their colours, so each colour needs one.
    for (const COLOUR &colour : all<COLOUR>())
        if (!has_colour_family(&colour)) {
            const char *file = std::ranges::find(TABLE_FORMATS, COLOURS_TABLE, &TABLE_FORMAT::type)->file;
            free_database();
            fail(file, "it has a colour that is like none");
            return save.refuse(file);
        }
    set_up_key_nations();
    if (!load_section<RUNNING_STATE>(save, RUNNING_STATE_SECTION)) return false;
    mend_virtual_players();
    build_name_spread();
    return true;
}

bool save_database(const std::string &folder)
{
    return write_tables([&](const std::string &file, std::string_view bytes) {
        return write_file(folder + "/" + file, bytes) || fail(file, "it can't be written");
    });
}

void save_database_to_archive(SAVED_GAME &save)
{
    write_tables([&](const std::string &file, std::string_view bytes) {
        std::string copy(bytes);
        save.store(file, copy);
        return true;
    });
    RUNNING_STATE state;
    save.store(RUNNING_STATE_SECTION, state);
    ENGLISH_NAMES english_names;
    save.store(ENGLISH_NAMES_SECTION, english_names);
}

const std::string &database_failure() { return failure; }
