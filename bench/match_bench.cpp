// Measures matches of the English top division, and counts the allocations of memory during the play.
#include "engine/files/file.h"
#include "engine/random.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/database/new_game.h"
#include "game/match/match_engine.h"
#include "game/shell/modules.h"

#include <benchmark/benchmark.h>
#include <cstdlib>

static int64_t allocations = 0;

[[gnu::noinline]] void *operator new(size_t size)
{
    allocations++;
    if (void *memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void *memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void *memory, size_t) noexcept { std::free(memory); }

/// Calls `use` with a new engine and a match of the English top division, for each run of the benchmark.
static void for_each_match(benchmark::State &state, auto use)
{
    destroy_modules();
    use_world_folder(program_folder() + "/world-small");
    if (!load_database_from_files(program_folder() + "/world-small/untrimmed"))
        return state.SkipWithError(database_failure().c_str());
    game_date = get_initial_game_date();
    seed_random(1);
    initialise_players(game_date);
    create_modules(nullptr);
    std::vector<ref<CLUB>> clubs;
    for (const CLUB &club : ordinary_clubs())
        if (club.current_division == key::ENGLISH_PREMIER_DIVISION) clubs.emplace_back(&club);

    size_t next = 0;
    for (auto _ : state) {
        const ref<CLUB> home = clubs[next % clubs.size()], away = clubs[(next + 1) % clubs.size()];
        next++;
        FIXTURE fixture = {.comp = home->current_division, .stadium = home->stadium, .home = home, .away = away};
        fixture.set_date(game_date);
        fixture.set_substitutes(5, 3);
        use(*std::make_unique<FBK_MATCH_ENGINE>(), fixture);
    }
    destroy_modules();
}

static void play_to_end(FBK_MATCH_ENGINE &engine)
{
    while (!FBK_MATCH_ENGINE::is_over(engine.run(-1))) {
    }
}

/// Picks one team, for a quick result (1) or a match on the grid (0). Must take far less than 0.3 ms.
static void pick_team(benchmark::State &state)
{
    for_each_match(state, [&](FBK_MATCH_ENGINE &engine, FIXTURE &fixture) {
        engine.fixture = &fixture;
        engine.quick_result = state.range(0);
        benchmark::DoNotOptimize(engine.managers[HOME_SIDE].pick_team(engine, HOME_SIDE));
    });
}
BENCHMARK(pick_team)->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);

/// Includes the picking of both teams. A quick result (1) must take less than 1 ms, a match on the grid (0) less than 15.
static void whole_match(benchmark::State &state)
{
    for_each_match(state, [&](FBK_MATCH_ENGINE &engine, FIXTURE &fixture) {
        engine.start_match(&fixture, state.range(0) ? QUICK_RESULT : ON_GRID);
        play_to_end(engine);
    });
}
BENCHMARK(whole_match)->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);

/// The play must not allocate memory. A computer manager does so when he considers a substitution, so here both
/// sides count as run by humans.
static void play_without_allocation(benchmark::State &state)
{
    int64_t in_play = 0;
    for_each_match(state, [&](FBK_MATCH_ENGINE &engine, FIXTURE &fixture) {
        engine.start_match(&fixture, ON_GRID);
        engine.run_by_human[HOME_SIDE] = engine.run_by_human[AWAY_SIDE] = true;
        for (int64_t before = allocations; !FBK_MATCH_ENGINE::is_over(engine.run(1)); before = allocations)
            in_play += allocations - before;
    });
    state.counters["allocations"] = benchmark::Counter(double(in_play), benchmark::Counter::kAvgIterations);
}
BENCHMARK(play_without_allocation)->Unit(benchmark::kMillisecond);
