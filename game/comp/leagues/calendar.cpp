#include "game/comp/leagues/calendar.h"

#include "engine/report.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/database/clubs.h"
#include "game/database/game_state.h"
#include "game/database/names.h"

#include <algorithm>
#include <charconv>

constexpr std::string_view WEEKDAYS[] = {"Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun", "on"};
constexpr std::string_view MONTHS[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
constexpr std::string_view TIMES = "mae";

static int find_word(std::string_view word, std::span<const std::string_view> words)
{
    const auto found = std::ranges::find(words, word);
    return found == words.end() ? -1 : int(found - words.begin());
}

static int number(std::string_view digits)
{
    int value = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), value);
    return value;
}

/// Removes the text up to `end` from the front and returns it. An `end` within braces does not count.
static std::string_view take(std::string_view &text, char end)
{
    size_t length = 0;
    for (int depth = 0; length < text.size() && (depth || text[length] != end); length++) {
        if (text[length] == '{') depth++;
        if (text[length] == '}') depth--;
    }
    const std::string_view piece = text.substr(0, length);
    text.remove_prefix(std::min(length + 1, text.size()));
    return piece;
}

LEAGUE_CALENDAR::LEAGUE_CALENDAR(const NATION *of_nation, int year, std::string_view text, int kind)
    : nation(of_nation), season_year(year), tv_code(kind), season(text)
{
    read_words(season);
}

std::vector<LEAGUE_ROUND> LEAGUE_CALENDAR::read(std::string_view text)
{
    weekday = KEPT;
    habits = {};
    days.clear();
    read_words(text);
    separate_days();
    return days;
}

void LEAGUE_CALENDAR::read_words(std::string_view text)
{
    std::vector<std::string_view> dates;
    while (!text.empty()) {
        const char first = text.front();
        if (first == ' ' || first == '{' || first == '[') {
            text.remove_prefix(1);
            if (first == '{') read_cases(take(text, '}'));
            if (first == '[') habits[weekday].moves = take(text, ']');
            continue;
        }
        const std::string_view word = text.substr(0, text.find_first_of(" {["));
        text.remove_prefix(word.size());
        if (first >= '0' && first <= '9') dates.push_back(word);
        else if (word.size() == 1) habits[weekday].time = int(TIMES.find(first));
        else if (const int month = find_word(word, MONTHS); month >= 0) {
            for (const std::string_view date : dates) add_day(date, month);
            dates.clear();
        } else if (const int day = find_word(word, WEEKDAYS); day >= 0) weekday = day;
        else report_error("a calendar has no day or month \"" + std::string(word) + '"');
    }
}

void LEAGUE_CALENDAR::read_cases(std::string_view cases)
{
    while (!cases.empty()) {
        std::string_view text = take(cases, '|');
        if (holds(take(text, ':'))) return read_words(text);
    }
}

/// Until the finals have chosen their entrants, `seed_list` has the sides that have qualified.
static bool plays_in_finals(const NATION *nation, int year)
{
    const CLUB *side = nation ? get_nation_main_team(nation) : nullptr;
    return side && std::ranges::any_of(std::array{key::FIFA_WORLD_CUP, key::EUROPEAN_FOOTBALL_CHAMPIONSHIP}, [&](NAME name) {
               const COMP *finals = get_comp(named<COMP_RECORD>(name));
               const auto is_side = [side](const SEED &seed) { return seed.club == side; };
               return finals && finals->season_year == year &&
                      (finals->contains_team(side) || std::ranges::any_of(finals->seed_list, is_side));
           });
}

bool LEAGUE_CALENDAR::holds(std::string_view name) const
{
    if (name.empty()) return true;
    if (name == "even") return season_year % 2 == 0;
    if (name == "odd") return season_year % 2 == 1;
    if (name == "leap") return season_year % 4 == 0;
    if (name == "finals") return plays_in_finals(nation, season_year);
    const int from = number(name), to = number(name.substr(name.find('-') + 1));
    // Numbers above 31 are years, others days of the month.
    const int value = from > 31 ? season_year : days.back().date(season_year).get_day_of_month();
    return value >= from && value <= to;
}

void LEAGUE_CALENDAR::add_day(std::string_view date, int month)
{
    if (first_month < 0) first_month = month;
    const HABIT &habit = habits[weekday];
    const int year = month < first_month ? season_year + 1 : season_year;
    const int usual_time = weekday >= SATURDAY ? AFTERNOON : EVENING, time = habit.time >= 0 ? habit.time : usual_time;
    LEAGUE_ROUND &day = days.emplace_back(DATE::from_day_month_year(number(date), month, year, weekday == KEPT ? -1 : weekday),
                                          time, season_year);

    if (date.back() == '!') day.add_entry(-1, -1, MATCHDAY_ENTRY::SETTLED_DATE);
    if (date.back() == '!' || date.back() == '-') return;
    for (std::string_view moves = habit.moves; !moves.empty();) {
        const int to = find_word(take(moves, ' '), WEEKDAYS);
        const std::string_view when = take(moves, ' ');
        day.add_entry(to, int(TIMES.find(when[0])), when.size() > 1 ? number(when.substr(1)) : tv_code);
    }
}

/// True if the nation plays on `date`, and none of the first `among` days is on or next to it. Day number `own` is
/// not compared with itself.
bool LEAGUE_CALENDAR::is_free(DATE date, size_t own, size_t among) const
{
    for (size_t other = 0; other < among; other++)
        if (other != own && std::abs(date.days_between(days[other].date(season_year))) < 2) return false;
    return !is_barred_date(nation, date);
}

void LEAGUE_CALENDAR::separate_days()
{
    for (size_t index = 0; index < days.size(); index++) {
        const DATE planned = days[index].date(season_year);
        if (is_free(planned, index, index)) continue;
        DATE date = planned;
        // Goes further and further away from the planned day, before and after it in turn.
        for (int step = 1; date.get_weekday() != WEDNESDAY || !is_free(date, index, days.size()); step++)
            date = planned.add_days(step % 2 ? -(step + 1) / 2 : step / 2);
        days[index] = LEAGUE_ROUND(date, EVENING, season_year); // without the moves of the planned day
    }
    std::ranges::stable_sort(days, {}, [this](const LEAGUE_ROUND &day) { return day.date(season_year); });
}
