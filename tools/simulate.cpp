// The team's measuring stick: starts a game without humans, lets it run, checks it every evening and prints what it measured.
#include "engine/files/file.h"
#include "engine/language/characters.h"
#include "engine/parallel.h"
#include "engine/platform/platform.h"
#include "engine/program.h"
#include "engine/report.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/match_day/match_day.h"
#include "game/shell/day_loop.h"
#include "game/shell/game_world.h"
#include "game/shell/save_game.h"
#include "tools/simulate/holiday.h"
#include "tools/simulate/survey.h"
#include "tools/simulate/tactics.h"

#include <charconv>
#include <chrono>
#include <filesystem>
#include <iostream>
#include <sys/resource.h>

static const char *const USAGE = R"(simulate [--nations England,Denmark | all] [--seasons 1] [--seed 1] [options]
  --grid            play every match on the grid
  --report FILE     also write the figures there, after every season
  --size SIZE       normal, small or smallest
  --shuffled        "Use Real Players: No"
  --top-divisions   leave out the optional lower divisions
  --days N          stop after N days instead
  --save FILE       save the game at the end, and load it once more
  --world FOLDER    another built world than the one beside this program
  --dismissals      only list the managers who are dismissed, with place, aim, last matches and the words of their boards
  --holiday         only compare what clubs win while a human manager is on holiday and under the computer; at most 16 clubs
                    with about 35 matches a season each, so take several seasons to see differences below a tenth
  --tactics N       only print what each way to play is worth, in N replayed matches a row (2000 for an error of 0.03)
  --rows TEXT       with --tactics: only the rows whose name contains it
)";

using SURVEYS = std::vector<std::unique_ptr<SURVEY>>;

[[noreturn]] static void fail(const std::string &why)
{
    std::cerr << to_utf8(why) << "\n";
    std::exit(1);
}

static int number_of(const char *option, int otherwise)
{
    if (!has_switch(option)) return otherwise;
    const std::string text = get_switch_value(option).value_or("");
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < 1)
        fail(std::string(option) + " needs a number from 1 up");
    return number;
}

static NEW_GAME_CHOICES read_choices()
{
    NEW_GAME_CHOICES choices{.seed = number_of("--seed", 1)};
    const std::string nations = from_utf8(get_switch_value("--nations").value_or("England,Denmark"));
    for (const std::string &unknown : choices.add_nations(nations)) fail("no leagues of \"" + unknown + "\" can be played");
    if (choices.nations.empty()) fail(USAGE);
    if (nations == "all") choices.default_nation = key::ENGLAND;
    for (NEW_GAME_CHOICES::RUNNING_NATION &running : choices.nations) running.lower_divisions = !has_switch("--top-divisions");
    const std::string size = get_switch_value("--size").value_or("normal");
    if (size != "normal" && size != "small" && size != "smallest") fail(USAGE);
    if (size == "small") choices.size = SMALL_GAME;
    if (size == "smallest") choices.size = SMALLEST_GAME;
    choices.real_players = !has_switch("--shuffled");
    return choices;
}

static REPORT collect(const SURVEYS &surveys)
{
    REPORT report;
    for (const auto &survey : surveys) survey->report(report);
    return report;
}

static void stop_at_a_breach(const SURVEYS &surveys)
{
    std::vector<std::vector<std::string>> found(surveys.size());
    share_among_cores(surveys.size(), [&](size_t number) { found[number] = surveys[number]->check(); });
    std::string breaches = error_report_count() ? "\nan error was reported" : "";
    for (const std::vector<std::string> &by_survey : found)
        for (const std::string &breach : by_survey) breaches += "\n" + breach;
    if (breaches.empty()) return;
    std::cout << to_utf8(collect(surveys).text) << std::flush;
    fail("On " + game_date.format_long() + ":" + breaches.substr(0, 2000));
}

static void play_a_day(const SURVEYS &surveys)
{
    do {
        play_time_of_day();
        for (const auto &survey : surveys) survey->observe();
        if (game_time_of_day == EVENING) stop_at_a_breach(surveys);
        advance_time_of_day();
    } while (game_time_of_day != MORNING);
}

static double seconds_since(std::chrono::steady_clock::time_point start)
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

static int peak_memory_mb()
{
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return int(usage.ru_maxrss / 1024);
}

/// Saves the game, loads it again, and reports how long both take and how big it is. Returns false if one of them fails.
static bool save_and_load(const std::string &path, REPORT &report)
{
    auto start = std::chrono::steady_clock::now();
    if (!save_game_data(path)) return false;
    report.add("seconds_to_save", seconds_since(start));
    report.add("saved_mb", double(std::filesystem::file_size(path)) / 1e6);
    start = std::chrono::steady_clock::now();
    if (!load_game_data(path)) return false;
    report.add("seconds_to_load", seconds_since(start));
    report.add("peak_memory_mb_when_saving_and_loading", peak_memory_mb());
    return true;
}

static void write_report(const REPORT &report)
{
    const auto path = get_switch_value("--report");
    if (path && !write_file(*path, to_utf8(report.text))) fail(last_file_error());
}

static SURVEYS make_surveys()
{
    SURVEYS surveys;
    if (has_switch("--dismissals")) {
        surveys.push_back(make_dismissals_survey());
        return surveys;
    }
    for (const auto make : {make_football_survey, make_international_survey, make_people_survey, make_money_survey,
                            make_market_survey, make_jobs_survey, make_awards_survey, make_records_survey})
        surveys.push_back(make());
    return surveys;
}

/// How long the user wants to play. If `days` is not 0, it counts instead of `seasons`.
struct GAME_LENGTH {
    int seasons, days;
};
struct COURSE {
    int days = 0;
    std::vector<double> seconds_by_season;
};
static COURSE play(const SURVEYS &surveys, GAME_LENGTH length)
{
    // The humans begin shortly before a roll-over, which opens the first season.
    const int end_year = SEASON::of(default_nation).year + 1 + length.seasons;
    COURSE course;
    auto season_start = std::chrono::steady_clock::now();
    for (; length.days ? course.days < length.days : SEASON::of(default_nation).year < end_year; course.days++) {
        const int year = SEASON::of(default_nation).year;
        play_a_day(surveys);
        if (SEASON::of(default_nation).year == year) continue;
        course.seconds_by_season.push_back(seconds_since(season_start));
        season_start = std::chrono::steady_clock::now();
        std::cerr << game_date.format_long() << ": " << course.seconds_by_season.back() << " s\n";
        write_report(collect(surveys));
    }
    return course;
}

/// False when the game could not be saved and loaded as the user wished.
static bool simulate(GAME_LENGTH length, std::chrono::steady_clock::time_point start, REPORT &report)
{
    every_match_on_the_grid = has_switch("--grid");
    create_new_game(read_choices());
    const double set_up_seconds = seconds_since(start);
    const SURVEYS surveys = make_surveys();
    const auto [days, seconds_by_season] = play(surveys, length);
    const double seconds = seconds_since(start), seconds_per_day = (seconds - set_up_seconds) / days;

    report = collect(surveys);
    report.add("days", days);
    report.add("error_reports", error_report_count());
    report.add("seconds", seconds);
    report.add("seconds_to_set_up", set_up_seconds);
    report.add("seconds_per_day", seconds_per_day);
    report.add("seconds_per_season", seconds_per_day * 365);
    for (size_t season = 0; season < seconds_by_season.size(); season++)
        report.add("seconds_of_season_" + std::to_string(season), seconds_by_season[season]);
    report.add("peak_memory_mb", peak_memory_mb());
    report.add("state_hash", std::to_string(get_state_hash(make_saved_game())));
    const auto path = get_switch_value("--save");
    return !path || save_and_load(*path, report);
}

int main(int count, char **arguments)
{
    start_program(count, arguments);
    if (has_switch("--help")) {
        std::cout << USAGE;
        return 0;
    }
    platform::headless::start();
    use_world_folder(get_switch_value("--world").value_or(join_path(program_folder(), "world")));
    const GAME_LENGTH length{.seasons = number_of("--seasons", 1), .days = number_of("--days", 0)};
    const auto start = std::chrono::steady_clock::now();
    if (!load_database_for_new_game(get_folder(FBK_DATA))) return 1;
    REPORT report;
    bool saved = true;
    if (has_switch("--holiday")) compare_holidays(read_choices(), length.seasons, report);
    else if (has_switch("--tactics"))
        compare_tactics(read_choices(), number_of("--tactics", 2000), get_switch_value("--rows").value_or(""), report);
    else saved = simulate(length, start, report);
    std::cout << to_utf8(report.text);
    write_report(report);
    if (!saved) return 1;
    destroy_game_world();
}
