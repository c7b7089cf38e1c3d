#include "game/records/hall_of_fame.h"

#include "engine/files/file.h"
#include "engine/language/characters.h"
#include "engine/language/text.h"
#include "engine/report.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/person_names.h"

#include <cstring>
#include <ctime>
#include <numeric>

static const std::string FILE_NAME = "hall_of_fame.bin";

// clang-format off
/// The calendar year, then the nations in the order of the key nations.
static constexpr struct { const char *title, *menu; } NAMES[HALL_OF_FAME::LISTS] = {
    {"January - December", "Jan - Dec"},
    {"Argentinian League", "Argentina<%s - COMMENT - hall of fame menu>"},
    {"Australian League", "Australia<%s - COMMENT - hall of fame menu>"},
    {"Belgian League", "Belgium<%s - COMMENT - hall of fame menu>"},
    {"Brazilian League", "Brazil<%s - COMMENT - hall of fame menu>"},
    {"Croatian League", "Croatia<%s - COMMENT - hall of fame menu>"},
    {"Danish League", "Denmark<%s - COMMENT - hall of fame menu>"},
    {"English League", "England<%s - COMMENT - hall of fame menu>"},
    {"Finnish League", "Finland<%s - COMMENT - hall of fame menu>"},
    {"French League", "France<%s - COMMENT - hall of fame menu>"},
    {"German League", "Germany<%s - COMMENT - hall of fame menu>"},
    {"Greek League", "Greece<%s - COMMENT - hall of fame menu>"},
    {"Dutch League", "Holland<%s - COMMENT - hall of fame menu>"},
    {"Irish League", "Republic Of Ireland<%s - COMMENT - hall of fame menu>"},
    {"Italian League", "Italy<%s - COMMENT - hall of fame menu>"},
    {"Japanese League", "Japan<%s - COMMENT - hall of fame menu>"},
    {"Northern Irish League", "Northern Ireland<%s - COMMENT - hall of fame menu>"},
    {"Norwegian League", "Norway<%s - COMMENT - hall of fame menu>"},
    {"Polish League", "Poland<%s - COMMENT - hall of fame menu>"},
    {"Portuguese League", "Portugal<%s - COMMENT - hall of fame menu>"},
    {"Russian League", "Russia<%s - COMMENT - hall of fame menu>"},
    {"Scottish League", "Scotland<%s - COMMENT - hall of fame menu>"},
    {"Spanish League", "Spain<%s - COMMENT - hall of fame menu>"},
    {"Swedish League", "Sweden<%s - COMMENT - hall of fame menu>"},
    {"Turkish League", "Turkey<%s - COMMENT - hall of fame menu>"},
    {"United States League", "United States<%s - COMMENT - hall of fame menu>"},
    {"Welsh League", "Wales<%s - COMMENT - hall of fame menu>"},
};
// clang-format on

// The file: a head, the scrambled table, and the checksum of the plain table. It is scrambled so that nobody can write himself into
// the lists with an editor.

namespace {

constexpr int32_t MAGIC = 3850162;
struct [[gnu::packed]] FILE_HEAD {
    int32_t magic = MAGIC;
    uint8_t version = 1;
};
constexpr size_t TABLE_SIZE = HALL_OF_FAME::LISTS * HALL_OF_FAME::PLACES * sizeof(HALL_OF_FAME_ENTRY);
constexpr size_t FILE_SIZE = sizeof(FILE_HEAD) + TABLE_SIZE + sizeof(int32_t);

constexpr std::array<uint32_t, 480> KEY = [] {
    std::array<uint32_t, 480> numbers{};
    uint32_t state = MAGIC;
    for (uint32_t &number : numbers) {
        state = state * 1664525 + 1013904223;
        number = state >> 1;
    }
    return numbers;
}();
uint32_t key_at(size_t index) { return KEY[index % KEY.size()]; }

void mask(std::string &bytes)
{
    for (size_t index = 0; index < bytes.size(); index++) bytes[index] = char(bytes[index] ^ char(key_at(index)));
}

void swap_pair(std::string &bytes, size_t index)
{
    std::swap(bytes[key_at(index) % bytes.size()], bytes[key_at(index + 1) % bytes.size()]);
}

int32_t sum_of(const std::string &bytes)
{
    return std::accumulate(bytes.begin(), bytes.end(), int32_t(0), [](int32_t sum, char byte) { return sum + uint8_t(byte); });
}

} // namespace

bool HALL_OF_FAME::read_table(const std::string &path, TABLE_OF_LISTS &lists)
{
    const std::optional<std::string> file = read_file(path, FILE_SIZE + 1);
    if (!file || file->size() != FILE_SIZE) return false;
    FILE_HEAD head;
    int32_t sum = 0;
    std::memcpy(static_cast<void *>(&head), file->data(), sizeof head);
    std::memcpy(&sum, file->data() + sizeof head + TABLE_SIZE, sizeof sum);
    if (head.magic != FILE_HEAD().magic || head.version != FILE_HEAD().version) return false;

    std::string bytes = file->substr(sizeof head, TABLE_SIZE);
    for (size_t index = TABLE_SIZE; index-- > 0;) swap_pair(bytes, index);
    mask(bytes);
    if (sum_of(bytes) != sum) return false;
    std::memcpy(static_cast<void *>(&lists), bytes.data(), TABLE_SIZE);
    for (auto &list : lists)
        for (HALL_OF_FAME_ENTRY &entry : list) entry.name[sizeof entry.name - 1] = entry.teams[sizeof entry.teams - 1] = 0;
    return true;
}

bool HALL_OF_FAME::save()
{
    if (!may_write) return false;
    std::string bytes(reinterpret_cast<const char *>(&table), TABLE_SIZE);
    const FILE_HEAD head;
    const int32_t sum = sum_of(bytes);
    mask(bytes);
    for (size_t index = 0; index < TABLE_SIZE; index++) swap_pair(bytes, index);
    bytes.insert(0, reinterpret_cast<const char *>(&head), sizeof head);
    bytes.append(reinterpret_cast<const char *>(&sum), sizeof sum);
    if (write_file(FILE_NAME, bytes)) return true;
    message_box(format_message("Error saving to disk"),
                format_message("Unable to open the hall of fame file for writing extra data.\nPlease ensure that "
                               "'hall_of_fame.bin' is writable before saving."));
    return false;
}

/// Renames the file. Uses the first number that is free.
bool HALL_OF_FAME::set_damaged_file_aside()
{
    std::string name;
    for (int number = 1; name.empty() || file_exists(name); number++) name = "hall_of_fame.damaged" + std::to_string(number);
    const bool kept = copy_file(FILE_NAME, name) && delete_file(FILE_NAME);
    if (kept)
        message_box(format_message("Hall of Fame"),
                    format_message("The file 'hall_of_fame.bin' is damaged or of another version. It was renamed to "
                                   "'<%s - file name>', and a new hall of fame begins.",
                                   name));
    else
        message_box(format_message("Hall of Fame"),
                    format_message("The file 'hall_of_fame.bin' is damaged or of another version and cannot be renamed. "
                                   "It is left as it is, and no points are recorded."));
    return kept;
}

HALL_OF_FAME::HALL_OF_FAME()
{
    if (!file_exists(FILE_NAME)) {
        save();
        return;
    }
    if (read_table(FILE_NAME, table)) return;
    may_write = set_damaged_file_aside();
    save();
}

// Entries

bool HALL_OF_FAME_ENTRY::operator==(const HALL_OF_FAME_ENTRY &other) const
{
    return std::memcmp(this, &other, sizeof other) == 0;
}

void HALL_OF_FAME::place_entry(int list, const HALL_OF_FAME_ENTRY &entry)
{
    auto &places = table[size_t(list)];
    if (entry.points <= places.back().points || std::ranges::count(places, entry) > 0) return;
    places.back() = entry;
    std::ranges::stable_sort(places, [](const HALL_OF_FAME_ENTRY &a, const HALL_OF_FAME_ENTRY &b) {
        return a.points != b.points ? a.points > b.points : a.moment < b.moment;
    });
}

static std::string name_teams(const STAFF &human)
{
    const std::string club = human.club ? format_club_name(human.club) : "";
    const std::string side = human.national_side ? format_club_name(human.national_side) : "";
    if (club.empty() && side.empty()) return format_message("No Club/Nation");
    return club + (club.empty() || side.empty() ? "" : "/") + side;
}

/// True for two entries of the same manager on the same day of the same game.
static bool is_same_end_of_season(const HALL_OF_FAME_ENTRY &a, const HALL_OF_FAME_ENTRY &b)
{
    return a.game == b.game && a.day == b.day && a.year == b.year && std::string_view(a.name) == b.name;
}

void HALL_OF_FAME::add_entry(int list, const STAFF &human, int points)
{
    if (points <= 0) return;
    HALL_OF_FAME_ENTRY entry;
    copy_text(entry.name, format_staff_name(&human));
    copy_text(entry.teams, name_teams(human));
    entry.moment = int32_t(std::time(nullptr));
    entry.points = uint32_t(points);
    entry.game = game_seed;
    entry.day = game_date.day;
    entry.year = int16_t(game_date.year);
    entry.leap = game_date.leap;

    // If the seasons of his club and his national side end on the same day, only the better total counts.
    auto &places = table[size_t(list)];
    const auto other = std::ranges::find_if(places, [&](const auto &each) { return is_same_end_of_season(each, entry); });
    if (other != places.end()) {
        if (other->points >= entry.points) return;
        std::shift_left(other, places.end(), 1);
        places.back() = {};
    }
    place_entry(list, entry);
}

void HALL_OF_FAME::add_year_points(const STAFF *human, int points)
{
    constexpr int LIST_OF_THE_YEAR = 0;
    if (is_human_staff(human)) add_entry(LIST_OF_THE_YEAR, *human, points);
}

void HALL_OF_FAME::add_season_points(const STAFF *human, const NATION *nation, int points)
{
    const KEY_NATION *entry = find_key_nation(nation);
    if (is_human_staff(human) && entry) add_entry(entry->index() - FIRST_KEY_NATION + 1, *human, points);
}

// Other files

bool HALL_OF_FAME::is_hall_of_fame_file(const std::string &path)
{
    const auto lists = std::make_unique<TABLE_OF_LISTS>();
    return read_table(path, *lists);
}

bool HALL_OF_FAME::merge_file(const std::string &path)
{
    const auto lists = std::make_unique<TABLE_OF_LISTS>();
    if (!read_table(path, *lists)) return false;
    for (int list = 0; list < LISTS; list++)
        for (const HALL_OF_FAME_ENTRY &entry : (*lists)[size_t(list)])
            if (entry.moment > 0) place_entry(list, entry);
    return true;
}

static std::string day_of(const HALL_OF_FAME_ENTRY &entry)
{
    const std::time_t moment = entry.moment;
    const std::tm *local = std::localtime(&moment);
    return local ? DATE(local->tm_yday, local->tm_year + 1900).format_abbreviated() : "";
}

bool HALL_OF_FAME::export_text(const std::string &path) const
{
    std::string text = format_message("Hall of Fame") + "\n\n";
    for (int list = 0; list < LISTS; list++) {
        text += get_list_name(list) + "\n\n";
        for (int place = 0; place < PLACES; place++) {
            const HALL_OF_FAME_ENTRY &entry = get_entry(list, place);
            if (entry.points == 0) continue;
            text += format_ordinal(place + 1, ORDINAL_POSITION) + "," + entry.name + "," + entry.teams + "," + day_of(entry) +
                    "," + std::to_string(entry.points) + "\n";
        }
        text += "\n";
    }
    return write_file(path, to_utf8(text));
}

std::string HALL_OF_FAME::get_list_name(int list, bool brief) { return translate(brief ? NAMES[list].menu : NAMES[list].title); }

std::vector<int> HALL_OF_FAME::get_list_order()
{
    std::vector<int> order(LISTS);
    std::iota(order.begin(), order.end(), 0);
    std::sort(order.begin() + 1, order.end(),
              [](int a, int b) { return compare_text_language(get_list_name(a, BRIEF), get_list_name(b, BRIEF)) < 0; });
    return order;
}
