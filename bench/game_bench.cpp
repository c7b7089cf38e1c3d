// Measures how long the player of a game with two nations waits. He may have to wait one second for the main menu, a save or a
// load, 15 seconds for a new game, and 20 for a season.
#include "engine/files/file.h"
#include "engine/program.h"
#include "game/database/game_state.h"
#include "game/match_day/match_day.h"
#include "game/shell/day_loop.h"
#include "game/shell/game_world.h"
#include "game/shell/save_game.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <cstdlib>
#include <numeric>

static bool start_game()
{
    if (!load_database_for_new_game(get_folder(FBK_DATA))) return false;
    NEW_GAME_CHOICES choices{.seed = 1};
    choices.add_nations("England+,Denmark"); // "+" adds the lower divisions
    create_new_game(choices);
    return true;
}

/// Runs the whole program until the main menu can be read.
static void start_to_main_menu(benchmark::State &state)
{
    const std::string command = "cd \"$FOLDER\" && printf 'texts\\nquit\\n' | \"$GAME\" -headless | grep -q 'Start New Game'";
    setenv("FOLDER", get_folder(FBK_TEMP).c_str(), true);
    setenv("GAME", join_path(program_folder(), "fenbrook").c_str(), true);
    for (auto _ : state)
        if (std::system(command.c_str()) != 0) return state.SkipWithError("the program showed no main menu");
}
BENCHMARK(start_to_main_menu)->Unit(benchmark::kMillisecond)->Iterations(5);

/// Also measures the longest time without a change of the progress line.
static void new_game(benchmark::State &state)
{
    using CLOCK = std::chrono::steady_clock;
    CLOCK::time_point last = CLOCK::now();
    std::chrono::duration<double, std::milli> longest{};
    progress_listener = [&](const std::string &, int, int) {
        longest = std::max<decltype(longest)>(longest, CLOCK::now() - last);
        last = CLOCK::now();
    };
    for (auto _ : state)
        if (!start_game()) state.SkipWithError("no world");
    report_progress("", 0, 0); // ends the last measurement
    progress_listener = nullptr;
    state.counters["ms_without_progress"] = longest.count();
    destroy_game_world();
}
BENCHMARK(new_game)->Unit(benchmark::kMillisecond)->Iterations(1);

static void a_season(benchmark::State &state)
{
    if (!start_game()) return state.SkipWithError("no world");
    for (auto _ : state)
        for (int day = 0; day < 365; day++) play_day_without_humans();
    destroy_game_world();
}
BENCHMARK(a_season)->Unit(benchmark::kMillisecond)->Iterations(1);

/// Measures the longest days and the average day of an autumn in England, with every match played on the grid.
static void autumn_on_the_grid(benchmark::State &state)
{
    if (!load_database_for_new_game(get_folder(FBK_DATA))) return state.SkipWithError("no world");
    NEW_GAME_CHOICES choices{.seed = 1};
    choices.add_nations("England+");
    create_new_game(choices);
    while (game_date.get_month() != AUGUST) play_day_without_humans();
    every_match_on_the_grid = true;
    std::vector<double> days;
    for (auto _ : state)
        while (game_date.get_month() != DECEMBER) {
            const auto start = std::chrono::steady_clock::now();
            play_day_without_humans();
            days.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        }
    every_match_on_the_grid = false;
    std::ranges::sort(days, std::greater());
    state.counters["ms_longest"] = days[0];
    state.counters["ms_10th_longest"] = days[9];
    state.counters["ms_mean"] = std::accumulate(days.begin(), days.end(), 0.0) / double(days.size());
    destroy_game_world();
}
BENCHMARK(autumn_on_the_grid)->Unit(benchmark::kMillisecond)->Iterations(1);

/// Saves or loads a game in November. Loading replaces a running game, which takes longer than loading without one.
static void in_mid_season(benchmark::State &state, bool (*work)(const std::string &, GAME_FILE_KIND))
{
    const std::string path = make_path(FBK_TEMP, "bench.sav");
    if (!start_game()) return state.SkipWithError("no world");
    if (file_exists(path)) load_game_data(path); // an earlier run has played to November already
    while (game_date.get_month() != NOVEMBER) play_day_without_humans();
    save_game_data(path);
    for (auto _ : state)
        if (!work(path, GAME_FILE_KIND::SAVE_GAME)) state.SkipWithError("it failed");
    destroy_game_world();
}
BENCHMARK_CAPTURE(in_mid_season, save, save_game_data)->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(in_mid_season, load, load_game_data)->Unit(benchmark::kMillisecond)->Iterations(5);
