// Measures loading the database, and shaping it for a new game with all nations.
#include "engine/files/file.h"
#include "engine/files/saved_game.h"
#include "engine/random.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/new_game.h"

#include <benchmark/benchmark.h>

static bool load_whole_database() { return load_database_from_files(program_folder() + "/world/data"); }

/// Must take less than half a second.
static void load_database(benchmark::State &state)
{
    for (auto _ : state)
        if (!load_whole_database()) state.SkipWithError(database_failure().c_str());
}
BENCHMARK(load_database)->Unit(benchmark::kMillisecond);

static void prepare_database_for_all_nations(benchmark::State &state)
{
    for (auto _ : state) {
        if (!load_whole_database()) return state.SkipWithError(database_failure().c_str());
        for (const KEY_NATION &entry : key_nations)
            if (entry.nation) entry.nation->league_status = NATION::FOREGROUND;
        game_date = get_initial_game_date();
        seed_random(1);
        prepare_database_for_new_game(NORMAL_GAME, game_date);
    }
    state.counters["people"] = db_staff_count;
}
BENCHMARK(prepare_database_for_all_nations)->Unit(benchmark::kMillisecond);
