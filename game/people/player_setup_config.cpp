#include "game/people/player_setup_config.h"

#include "engine/files/file.h"
#include "engine/language/text.h"
#include "engine/program.h"
#include "engine/report.h"
#include "game/contract/contract_manager.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/database/runtime_data.h"
#include "game/injury/injury.h"
#include "game/manager/manager_manager.h"
#include "game/transfer/transfer_manager.h"

#include <algorithm>
#include <charconv>

namespace {

/// Indexed by the number of the injury. One injury has no name here.
// clang-format off
constexpr std::string_view INJURY_NAMES[] = {
    "COLD", "FLU", "VIRUS", "FOOD_POISONING", "SERIOUS_VIRAL_INFECTION", "TWISTED_ANKLE", "SPRAINED_ANKLE",
    "DAMAGED_FOOT", "STUBBED_TOE", "DAMAGED_HEEL", "BROKEN_TOE", "STRAINED_ANKLE_LIG", "DAMAGED_ACHILLES_TEN",
    "TORN_ANKLE_LIG", "BROKEN_ANKLE", "BROKEN_FOOT", "BRUISED_SHIN", "CALF_STRAIN", "TORN_CALF_MUSCLE",
    "GASHED_LEG_1", "SHIN_SPLINTS", "BROKEN_LEG_1", "TWISTED_KNEE", "STRAINED_KNEE_LIG", "DAMAGED_KNEE_CAP",
    "DAMAGED_KNEE_CART", "TORN_KNEE_LIG", "DAMAGED_CRUCIATE_LIG", "PULLED_HAMSTRING", "BRUISED_THIGH", "THIGH_STRAIN",
    "TORN_HAMSTRING", "DEAD_LEG", "GASHED_LEG_2", "BROKEN_LEG_2", "GROIN_STRAIN", "TORN_GROIN_MUSCLE", "HIP_INJURY",
    "BROKEN_PELVIS", "BRUISED_RIB", "CHEST_INJURY", "BACK_STRAIN", "FRACTURED_RIBS", "BROKEN_RIBS", "SLIPPED_DISC",
    "DAMAGED_SPINE", "STUBBED_FINGER", "CUT_HAND", "BROKEN_FINGER", "BROKEN_HAND", "SPRAINED_WRIST", "STRAINED_WRIST",
    "DAMAGED_ELBOW", "FRACTURED_WRIST", "GASHED_ARM", "FRACTURED_ARM", "BROKEN_WRIST", "BROKEN_ARM",
    "DAMAGED_SHOULDER", "DISLOCATED_SHOULDER", "BROKEN_SHOULDER", "STRAINED_NECK", "DAMAGED_NECK",
    "BROKEN_COLLARBONE", "BRUISED_HEAD", "FACIAL_INJURY", "GASHED_HEAD", "BRUISED_JAW", "CONCUSSION", "BROKEN_NOSE",
    "FRACTURED_JAW", "DISLOCATED_JAW", "FRACTURED_CHEEKBONE", "BROKEN_CHEEKBONE", "BROKEN_JAW", "", "ARTHRITIS",
};
// clang-format on
static_assert(std::size(INJURY_NAMES) == INJURY_TYPE_COUNT);

int get_injury_type_by_name(std::string_view name)
{
    const auto found = name.empty() ? std::end(INJURY_NAMES) : std::ranges::find(INJURY_NAMES, name);
    return found == std::end(INJURY_NAMES) ? NO_INJURY : int(found - INJURY_NAMES);
}

bool skip(std::string_view &text, std::string_view start)
{
    if (!text.starts_with(start)) return false;
    text.remove_prefix(start.size());
    return true;
}

/// An injury. "PERMANENT_" before its name means that it keeps coming back; the line then ends with a number, which
/// `INJURY::mark_recurring` explains. "FUTURE_" before that means that the player does not have it yet.
struct INJURY_WORD {
    int type = NO_INJURY;
    bool permanent = false, future = false;

    explicit INJURY_WORD(std::string_view text)
    {
        future = skip(text, "FUTURE_");
        permanent = skip(text, "PERMANENT_");
        // Only an injury that keeps coming back can begin later.
        if (permanent || !future) type = get_injury_type_by_name(text);
    }
};

/// A line of the file. The texts are in the order of the file.
struct LINE {
    PLAYER_SETUP_SECTION section = {};
    std::string first_name, common_name, second_name, club, parameter;
    std::vector<int> numbers;
    std::string text; ///< everything after the keyword
    bool sound = false;

    explicit LINE(std::string_view line);

private:
    std::optional<std::string> read_quoted_token(std::string_view &rest);
    bool read_numbers(std::string_view rest);
    bool has_fitting_numbers() const;
};

/// Turns a year with two digits into one from 1910 to 2009.
int whole_year(int year)
{
    if (year < 10) return 2000 + year;
    return year < 100 ? 1900 + year : year;
}

DATE read_date(const LINE &line, size_t first)
{
    return DATE::from_day_month_year(line.numbers[first], line.numbers[first + 1] - 1, whole_year(line.numbers[first + 2]));
}

bool is_day(const std::vector<int> &numbers, size_t first)
{
    const int day = numbers[first], month = numbers[first + 1], year = numbers[first + 2];
    return day >= 1 && day <= 31 && month >= 1 && month <= 12 && ((year >= 0 && year <= 99) || (year >= 1980 && year <= 2200));
}

/// The format of a line, for each section. Two words in the messages are mistakes that have been kept: "paramaters", and
/// "(CFG_INJURY)" in the row of AWOL.
constexpr struct SECTION_RULES {
    std::string_view keyword;
    PLAYER_SETUP_SECTION section;
    bool names_somebody, has_parameter;
    size_t numbers;
    const char *numbers_word;   ///< used in messages
    const char *name;           ///< used in messages
    const char *before_missing; ///< separates the name from what is missing, in messages
} SECTIONS[] = {
    {"INJURY", CFG_INJURY, true, true, 0, "parameters", "(CFG_INJURY)", " - "},
    {"MANAGER_CONF", CFG_MANAGER_CONF, true, false, 1, "parameter", "(CFG_MANAGER_CONF)", " - "},
    {"INT_RETIREMENT", CFG_INT_RETIREMENT, true, false, 0, "parameters", "(CFG_INT_RETIREMENT)", " - "},
    {"FUTURE_TRANSFER", CFG_FUTURE_TRANSFER, true, true, 6, "paramaters", "(CFG_FUTURE_TRANSFER)", " - "},
    {"LOAN", CFG_LOAN, true, true, 6, "parameters", "(CFG_LOAN)", " "},
    {"ARSE", CFG_ESTIMATED_ABILITY, false, false, 0, "parameters", "", ""},
    {"AWOL", CFG_AWOL, true, false, 0, "parameters", "(CFG_INJURY)", " - "},
};

const SECTION_RULES *get_player_setup_section(std::string_view keyword)
{
    const auto found = std::ranges::find(SECTIONS, keyword, &SECTION_RULES::keyword);
    return found == std::end(SECTIONS) ? nullptr : &*found;
}
const SECTION_RULES &rules_of(PLAYER_SETUP_SECTION section)
{
    return *std::ranges::find(SECTIONS, section, &SECTION_RULES::section);
}

LINE::LINE(std::string_view line)
{
    const std::optional<std::string> keyword = read_quoted_token(line);
    text = line;
    const SECTION_RULES *rules = keyword ? get_player_setup_section(*keyword) : nullptr;
    if (!rules) return;
    section = rules->section;
    std::vector<std::string *> words;
    if (rules->names_somebody) words = {&first_name, &common_name, &second_name, &club};
    if (rules->has_parameter) words.push_back(&parameter);
    for (std::string *word : words) {
        std::optional<std::string> token = read_quoted_token(line);
        if (!token) return;
        *word = std::move(*token);
    }
    sound = read_numbers(line) && has_fitting_numbers();
}

/// Returns nothing if a quote is missing.
std::optional<std::string> LINE::read_quoted_token(std::string_view &rest)
{
    const size_t open = rest.find('"');
    const size_t close = open == rest.npos ? rest.npos : rest.find('"', open + 1);
    if (close == rest.npos) return {};
    std::string token(rest.substr(open + 1, close - open - 1));
    token.erase(0, token.find_first_not_of(' '));
    rest.remove_prefix(close + 1);
    return token;
}

bool LINE::read_numbers(std::string_view rest)
{
    while (true) {
        while (rest.starts_with(' ') || rest.starts_with('\t')) rest.remove_prefix(1);
        if (rest.empty()) return true;
        int number = 0;
        const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
        if (error != std::errc()) return false;
        numbers.push_back(number);
        rest.remove_prefix(size_t(end - rest.data()));
        if (!rest.empty() && rest[0] != ' ' && rest[0] != '\t') return false;
    }
}

bool LINE::has_fitting_numbers() const
{
    if (section == CFG_INJURY) {
        const INJURY_WORD word(parameter);
        return word.type != NO_INJURY && numbers.size() == size_t(word.permanent);
    }
    if (numbers.size() != rules_of(section).numbers) return false;
    if (section == CFG_FUTURE_TRANSFER) {
        const int years_of_contract = numbers[5];
        return is_day(numbers, 0) && years_of_contract <= 10;
    }
    return section != CFG_LOAN || (is_day(numbers, 0) && is_day(numbers, 3));
}

// ---- Finding people

/// A name that the line or the person doesn't have is not compared.
bool is_called(const STAFF &person, const LINE &line)
{
    const auto fits = [](const std::string &wanted, const PERSON_NAME *name) {
        return wanted.empty() || !name || wanted == name->text;
    };
    return fits(line.first_name, person.first_name) && fits(line.second_name, person.second_name) &&
           fits(line.common_name, person.common_name);
}

CLUB *find_club(const std::string &name)
{
    const auto found = std::ranges::find_if(ordinary_clubs(), [&](const CLUB &club) { return name == club.name; });
    return found == ordinary_clubs().end() ? nullptr : &*found;
}

STAFF *find_anywhere(const LINE &line)
{
    const auto found = std::ranges::find_if(computer_staff(), [&](const STAFF &person) { return is_called(person, line); });
    return found == computer_staff().end() ? nullptr : &*found;
}

STAFF *find_manager(const LINE &line)
{
    for (const CLUB &club : ordinary_clubs())
        if (club.manager && (line.club.empty() || &club == find_club(line.club)) && is_called(*club.manager, line))
            return club.manager;
    return nullptr;
}

/// Returns the manager if the line is about managers, else a player of the club or of its reserve side. If the line names no club,
/// returns anybody with these names.
STAFF *find_staff_by_names(const LINE &line)
{
    if (line.section == CFG_MANAGER_CONF) return find_manager(line);
    if (line.club.empty()) return find_anywhere(line);
    const CLUB *club = find_club(line.club);
    if (!club) return nullptr;
    for (const CLUB *side : {club, static_cast<const CLUB *>(club->reserve_side)})
        if (side)
            for (STAFF *person : side->squad)
                if (person && is_called(*person, line)) return person;
    return nullptr;
}

// ---- Effects of the lines

void injure(STAFF &person, const LINE &line)
{
    const INJURY_WORD word(line.parameter);
    const int recurrence = word.permanent ? line.numbers[0] : 0;
    if (word.future) injury->mark_recurring(&person, word.type, recurrence);
    else injury->create_injury(word.type, &person, {.already_running = true, .match = {}, .recurrence = recurrence});
}

/// A player who has retired from international football is stored as one who dislikes his national side.
void retire_from_national_side(const STAFF &person)
{
    set_staff_disliked_club(&person, get_nation_main_team(person.nation), REPLACE_ONE);
}

void agree_transfer(STAFF &person, const LINE &line)
{
    if (CLUB *club = find_club(line.parameter))
        transfer_manager->setup_future_transfer(&person, club, read_date(line, 0), line.numbers[3], line.numbers[4],
                                                line.numbers[5]);
}

void lend(STAFF &person, const LINE &line)
{
    if (CLUB *club = find_club(line.parameter))
        transfer_manager->setup_loan(&person, club, read_date(line, 0), read_date(line, 3));
}

void apply_player_setup_line(const LINE &line)
{
    if (line.section == CFG_ESTIMATED_ABILITY) return; // ARSE: true of everybody in this world, so there is nothing to set
    STAFF *person = find_staff_by_names(line);
    if (!person) return;
    switch (line.section) {
    case CFG_INJURY: return injure(*person, line);
    case CFG_MANAGER_CONF: return manager_manager->set_confidences(person->club, line.numbers[0]);
    case CFG_INT_RETIREMENT: return retire_from_national_side(*person);
    case CFG_FUTURE_TRANSFER: return agree_transfer(*person, line);
    case CFG_LOAN: return lend(*person, line);
    default: return;
    }
}

// ---- Reading the file

std::string config_path() { return make_path(FBK_DATA, "player_setup.cfg"); }

/// Returns what is wrong with the format of a line, or an empty text. The database does not matter here.
std::string find_fault_of_form(const LINE &line)
{
    if (line.sound) return "";
    if (!line.section) return "Player config - unknown type\n" + line.text;
    const SECTION_RULES &rules = rules_of(line.section);
    return "Player config " + std::string(rules.name) + " - invalid " + rules.numbers_word + "\n" + line.text;
}

std::string in_quotes(std::initializer_list<std::string> words)
{
    std::string text;
    for (const std::string &word : words) text += (text.empty() ? "'" : " '") + word + "'";
    return text;
}

/// Returns a message about a person or club that is not in the database, or an empty text.
std::string find_missing(const LINE &line)
{
    const SECTION_RULES &rules = rules_of(line.section);
    if (!rules.names_somebody) return "";
    const std::string start = "Player config " + std::string(rules.name);
    if (line.section == CFG_MANAGER_CONF && !line.club.empty() && !find_club(line.club))
        return start + " - " + in_quotes({line.club}) + " not found";
    if (!find_staff_by_names(line)) {
        const STAFF *elsewhere = find_anywhere(line);
        if (!elsewhere)
            return start + rules.before_missing + in_quotes({line.first_name, line.common_name, line.second_name, line.club}) +
                   " not found";
        return start + " - " + in_quotes({line.first_name, line.common_name, line.second_name}) + " found at club " +
               in_quotes({elsewhere->club ? elsewhere->club->name : "None"});
    }
    const bool names_destination = line.section == CFG_FUTURE_TRANSFER || line.section == CFG_LOAN;
    if (names_destination && !find_club(line.parameter))
        return start + rules.before_missing + in_quotes({line.parameter}) + " not found";
    return "";
}

} // namespace

void read_player_setup_config(int sections)
{
    std::vector<LINE> lines;
    for (const std::string &line : read_config_file(config_path()).value_or(std::vector<std::string>())) lines.emplace_back(line);
    const auto damaged = std::ranges::find(lines, false, &LINE::sound);
    if (damaged != lines.end()) {
        if (sections & SETUP_BEFORE_THE_SQUADS) // so that the message is shown only once
            report_failure(FAILURE::DISK_IO, "player_setup.cfg is damaged. " + find_fault_of_form(*damaged));
        return;
    }
    for (const LINE &line : lines)
        if (line.section & sections) apply_player_setup_line(line);
}

std::vector<std::string> verify_player_setup_config()
{
    std::vector<std::string> faults;
    for (const std::string &text : read_config_file(config_path()).value_or(std::vector<std::string>())) {
        const LINE line(text);
        const std::string fault = line.sound ? find_missing(line) : find_fault_of_form(line);
        if (!fault.empty()) faults.push_back(fault);
    }
    return faults;
}
