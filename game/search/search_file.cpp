// Saves searches as files, and reads them.
#include "engine/files/bytes.h"
#include "engine/files/file.h"
#include "engine/language/characters.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/person_names.h"
#include "game/search/player_search.h"

#include <utility>

namespace {

constexpr int32_t MAGIC = 150174, NO_CLUB = -1;
constexpr uint8_t FORMAT = 1;
constexpr size_t TITLE_SIZE = 101, CREATOR_SIZE = 201, PASSWORD_SIZE = 51;
/// From MAGIC to the game's seed.
constexpr size_t HEADER_SIZE = 4 + 1 + 1 + TITLE_SIZE + CREATOR_SIZE + PASSWORD_SIZE + 4;
constexpr size_t LARGEST_FILE = 8'000'000;
/// The capacity that is stored before a list is a multiple of ENTRIES_AT_ONCE. The notes on a watched club always have room for
/// WATCHED_PLAYERS.
constexpr int32_t ENTRIES_AT_ONCE = 250, WATCHED_PLAYERS = 50;

template <class RECORD> void read_record(BYTE_READER &file, RECORD &record)
{
    const std::string_view bytes = file.bytes(sizeof record);
    if (file.sound()) std::memcpy(reinterpret_cast<char *>(&record), bytes.data(), sizeof record);
}
template <class RECORD> void write_record(BYTE_WRITER &file, const RECORD &record)
{
    file.bytes({reinterpret_cast<const char *>(&record), sizeof record});
}

std::optional<SEARCH_FILE_HEADER> read_header(BYTE_READER &file)
{
    const bool is_search = file.i32() == MAGIC && file.u8() == FORMAT;
    const uint8_t kind = file.u8();
    std::string title = file.text(TITLE_SIZE), creator = file.text(CREATOR_SIZE), password = file.text(PASSWORD_SIZE);
    if (!is_search || !file.sound() || kind < PLAYER_SEARCH::SHORT_LIST || kind > PLAYER_SEARCH::SCOUT_SEARCH) return {};
    return SEARCH_FILE_HEADER{PLAYER_SEARCH::KIND(kind), std::move(title), std::move(creator), std::move(password)};
}

std::string name_from(const std::string &path)
{
    const std::string file = base_name(path);
    return from_utf8(file.substr(0, file.rfind('.'))).substr(0, TITLE_SIZE - 1);
}

// Nations are stored by their short names, because their numbers may differ in another game.

void write_nation(BYTE_WRITER &file, const NATION *nation)
{
    const std::string name = nation ? nation->short_name : "";
    file.i32(nation ? int32_t(name.size() + 1) : 0);
    if (nation) file.text(name, name.size() + 1);
}

ref<NATION> read_nation(BYTE_READER &file, bool &sound)
{
    const int32_t length = file.i32();
    sound = sound && length >= 0 && length <= int32_t(sizeof NATION::short_name);
    if (!sound || length == 0) return {};
    const std::string name = file.text(size_t(length));
    const auto found = std::ranges::find_if(all_nations(), [&](const NATION &nation) { return nation.short_name == name; });
    return found == all_nations().end() ? ref<NATION>() : ref<NATION>(&*found);
}

} // namespace

std::optional<SEARCH_FILE_HEADER> read_search_file_header(const std::string &path)
{
    const std::optional<std::string> bytes = read_file(path, HEADER_SIZE);
    if (!bytes || bytes->size() < HEADER_SIZE) return {};
    BYTE_READER file(*bytes);
    return read_header(file);
}

/// Reads the file into a copy of the search. The copy is used only if the whole file is sound.
class SEARCH_FILE_READER
{
public:
    PLAYER_SEARCH search;

    SEARCH_FILE_READER(const std::string &bytes, const PLAYER_SEARCH &present) : search(present), file(bytes) {}

    /// `path` only gives the search its title.
    bool read(const std::string &path)
    {
        const std::optional<SEARCH_FILE_HEADER> header = read_header(file);
        if (!header || header->kind != search.get_kind()) return false;
        search.password = header->password;
        same_game = file.i32() == game_seed;
        if ((search.keeps_list() && !read_list()) || !read_filters()) return false;
        read_record(file, search.view);
        if (!file.sound() || !search.view.sound() || !read_watched_club()) return false;
        if (file.u32() != FILE_TAG_NATIVE || !file.sound() || file.left() > 0) return false;

        search.title = name_from(path);
        // A file has no SCOUT_TARGET. The game's rule: the scout keeps his own, unless that is a region or a competition.
        search.target.region = SCOUT_TARGET::NO_REGION;
        search.target.comp = nullptr;
        if (search.keeps_list()) search.validate_list(!same_game);
        search.unchanged = search.has_file = true;
        return true;
    }

private:
    bool read_list()
    {
        const int32_t capacity = file.i32(), count = file.i32();
        if (!file.sound() || count < 0 || count > capacity || size_t(count) > file.left() / sizeof(SEARCH_ENTRY)) return false;
        search.list.clear();
        for (int32_t index = 0; index < count; index++) {
            SEARCH_ENTRY entry;
            read_record(file, entry);
            // If the file is from another game, a person's number may not exist here. He is then found by his names.
            if (!entry.person.staff.sound() && !same_game) entry.person.staff = nullptr;
            // Within the same game the list must be sorted by the people's numbers, as it was when it was saved.
            if (!entry.sound() ||
                (index > 0 && same_game && entry.person.staff.number() <= search.list.back().person.staff.number()))
                return false;
            search.list.push_back(entry);
        }
        return true;
    }

    bool read_filters()
    {
        read_record(file, search.filters);
        bool sound = true;
        search.filters.nation = read_nation(file, sound);
        search.filters.based_nation = read_nation(file, sound);
        return sound && file.sound() && search.filters.sound();
    }

    /// The watched club counts only in the game in which the file was saved.
    bool read_watched_club()
    {
        const auto club = ref<CLUB>::numbered(file.i32());
        search.watched_players.clear();
        search.scouted_club = nullptr;
        search.awaits_club = false;
        if (club.number() < 0) return file.sound();
        if (file.i32() != club.number()) return false; // the number is stored twice
        for (int place = 0; place < WATCHED_PLAYERS; place++) {
            SCOUTED_PLAYER player;
            read_record(file, player);
            if (!same_game || player.person.number() == -1) continue;
            if (!player.sound() || !is_real_person(player.person)) return false;
            search.watched_players.push_back(player);
        }
        if (same_game && !club.sound()) return false;
        if (same_game) search.scouted_club = club;
        return file.sound();
    }

    BYTE_READER file;
    bool same_game = false;
};

bool PLAYER_SEARCH::load_from_file(const std::string &path)
{
    const std::optional<std::string> bytes = read_file(path, LARGEST_FILE);
    if (!bytes) return false;
    SEARCH_FILE_READER reader(*bytes, *this);
    if (!reader.read(path)) return false;
    *this = std::move(reader.search);
    return true;
}

bool PLAYER_SEARCH::save_to_file(const std::string &path, const std::string *lock)
{
    BYTE_WRITER file;
    file.i32(MAGIC);
    file.u8(FORMAT);
    file.u8(get_kind());
    file.text(title, TITLE_SIZE);
    file.text(format_staff_name(owner), CREATOR_SIZE);
    file.text(lock ? *lock : password, PASSWORD_SIZE);
    file.i32(game_seed);
    if (keeps_list()) {
        const int32_t count = int32_t(list.size());
        file.i32((count + ENTRIES_AT_ONCE - 1) / ENTRIES_AT_ONCE * ENTRIES_AT_ONCE);
        file.i32(count);
        for (const SEARCH_ENTRY &entry : list) write_record(file, entry);
    }
    write_record(file, filters);
    write_nation(file, filters.nation);
    write_nation(file, filters.based_nation);
    write_record(file, view);
    file.i32(scouted_club ? scouted_club.number() : NO_CLUB);
    if (scouted_club) {
        file.i32(scouted_club.number());
        for (size_t place = 0; place < WATCHED_PLAYERS; place++)
            write_record(file, place < watched_players.size() ? watched_players[place] : SCOUTED_PLAYER());
    }
    file.append_file_tag();
    if (!write_file(path, file.data)) return false;

    title = name_from(path);
    unchanged = has_file = true;
    return true;
}
