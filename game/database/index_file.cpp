#include "game/database/index_file.h"

#include "engine/files/file.h"
#include "engine/files/section.h"
#include "engine/language/language.h"
#include "game/database/database.h"

#include <algorithm>
#include <cstring>

const TABLE_FORMAT TABLE_FORMATS[INDEX_ENTRIES] = {
    {CONTINENTS_TABLE, "continent.dat", sizeof(CONTINENT), 1},
    {OFFICIALS_TABLE, "officials.dat", sizeof(OFFICIAL), 1},
    {FIRST_NAMES_TABLE, "first_names.dat", sizeof(FIRST_NAME), 1},
    {SECOND_NAMES_TABLE, "second_names.dat", sizeof(SECOND_NAME), 1},
    {COMMON_NAMES_TABLE, "common_names.dat", sizeof(COMMON_NAME), 1},
    {CITIES_TABLE, "city.dat", sizeof(CITY), 2},
    {CLUBS_TABLE, "club.dat", sizeof(CLUB), 2},
    {NATION_CLUBS_TABLE, "national_side.dat", sizeof(CLUB), 2},
    {STAFF_COMPS_TABLE, "staff_comp.dat", sizeof(STAFF_COMP), 2},
    {CLUB_COMPS_TABLE, "club_comp.dat", sizeof(COMP_RECORD), 2},
    {NATION_COMPS_TABLE, "nation_comp.dat", sizeof(COMP_RECORD), 2},
    {STAFF_COMP_HISTORY_TABLE, "staff_comp_history.dat", sizeof(STAFF_COMP_HISTORY), 1, true},
    {CLUB_COMP_HISTORY_TABLE, "club_comp_history.dat", sizeof(COMP_HISTORY), 1},
    {NATION_COMP_HISTORY_TABLE, "nation_comp_history.dat", sizeof(COMP_HISTORY), 1},
    {COLOURS_TABLE, "colour.dat", sizeof(COLOUR), 1},
    {NATIONS_TABLE, "nation.dat", sizeof(NATION), 2},
    {STADIUMS_TABLE, "stadium.dat", sizeof(STADIUM), 1},
    {STAFF_TABLE, "staff.dat", sizeof(STAFF), 2},
    {STAFF_PREFERENCES_TABLE, "preferences.dat", sizeof(STAFF_PREFERENCES), 1},
    {NON_PLAYERS_TABLE, "nonplayer.dat", sizeof(NON_PLAYER), 2},
    {PLAYERS_TABLE, "player.dat", sizeof(PLAYER), 2},
    {STAFF_HISTORY_TABLE, "staff_history.dat", sizeof(STAFF_HISTORY), 1, true},
};

constexpr int RESERVED_BYTES = 460;
constexpr int32_t NO_SOURCE_NUMBERS = -1;

/// True if the name can only be a file in the folder itself.
static bool names_plain_file(const DATABASE_INDEX_ENTRY &entry)
{
    const std::string_view name(entry.file, strnlen(entry.file, sizeof entry.file));
    return name.size() < sizeof entry.file && name.find("..") == name.npos && is_plain_file_name(name);
}

static std::string find_fault_in_entries(const DATABASE_INDEX &index)
{
    for (const DATABASE_INDEX_ENTRY &entry : index.entries) {
        if (entry.type == NO_TABLE) continue;
        if (entry.type < 0 || entry.type >= TABLE_TYPE_COUNT) return "it lists a table of an unknown type";
        if (index.find(entry.type) != &entry) return "it lists a table twice";
        if (!names_plain_file(entry)) return "it names a file outside its folder";
        if (entry.count < 0 || entry.offset < 0) return "it gives a negative count or offset";
    }
    for (const TABLE_FORMAT &format : TABLE_FORMATS) {
        const DATABASE_INDEX_ENTRY *entry = index.find(format.type);
        if (!entry && !format.optional) return "it does not list table " + std::to_string(format.type);
        if (entry && entry->version != format.version) return std::string(entry->file) + " has an unknown format version";
    }
    return "";
}

static std::string find_fault_in_counts(const DATABASE_INDEX &index)
{
    if (index.extra_comp_count < 0 || index.extra_comp_count > EXTRA_COMP_RECORDS)
        return "its count of extra competitions is wrong";
    const int most_humans = index.extended ? std::min<int>(HUMAN_MANAGER_SLOTS, index.find(STAFF_TABLE)->count) : 0;
    if (index.human_staff_count < 0 || index.human_staff_count > most_humans) return "its count of human managers is wrong";
    for (TABLE_TYPE names : {FIRST_NAMES_TABLE, SECOND_NAMES_TABLE, COMMON_NAMES_TABLE})
        if (index.find(names)->count < index.human_staff_count) return "the human managers have no names";
    const int64_t nations = index.find(NATIONS_TABLE)->count;
    if (nations == 0 || index.find(NATION_CLUBS_TABLE)->count != 2 * nations)
        return "it does not count two sides for each nation";
    return "";
}

static std::string parse_extension(DATABASE_INDEX &index, SECTION &section)
{
    char reserved[RESERVED_BYTES];
    int32_t numbers = 0;
    section(reserved, numbers);
    const int64_t clubs = int64_t(index.find(CLUBS_TABLE)->count) + index.find(NATION_CLUBS_TABLE)->count;
    if (section.sound() && numbers != NO_SOURCE_NUMBERS && numbers != clubs) return "its count of clubs is wrong";
    for (int i = 0; i < numbers && section.sound(); i++) section(index.club_source_numbers.emplace_back());
    section(index.language);
    if (!section.sound()) return "it is cut short";
    return index.language < 0 || index.language >= language::COUNT ? "it names an unknown language" : "";
}

std::string DATABASE_INDEX::parse(std::string_view bytes)
{
    *this = {};
    SECTION section(bytes);
    section(extra_comp_count, human_staff_count, entries);
    if (!section.sound()) return "it is cut short";
    uint8_t flag = 0;
    if (!section.finished()) section(flag);
    extended = flag != 0;

    std::string fault = find_fault_in_entries(*this);
    if (fault.empty()) fault = find_fault_in_counts(*this);
    if (fault.empty() && extended) fault = parse_extension(*this, section);
    return fault;
}

std::string DATABASE_INDEX::bytes() const
{
    DATABASE_INDEX copy = *this;
    SECTION section;
    section(copy.extra_comp_count, copy.human_staff_count, copy.entries, copy.extended);
    if (extended) {
        char reserved[RESERVED_BYTES] = {};
        int32_t numbers = club_source_numbers.empty() ? NO_SOURCE_NUMBERS : int32_t(club_source_numbers.size());
        section(reserved, numbers);
        for (int32_t &number : copy.club_source_numbers) section(number);
        section(copy.language);
    }
    return section.take_data();
}

const DATABASE_INDEX_ENTRY *DATABASE_INDEX::find(TABLE_TYPE type) const
{
    for (const DATABASE_INDEX_ENTRY &entry : entries)
        if (entry.type == type) return &entry;
    return nullptr;
}
