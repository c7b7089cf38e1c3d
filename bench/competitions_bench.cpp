#include "engine/files/file.h"
#include "engine/random.h"
#include "game/comp/competitions.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/new_game.h"
#include "game/shell/modules.h"

#include <benchmark/benchmark.h>

/// Creates all competitions of a year and draws their fixtures: about 30,000, each of which is checked for clashes.
static void draw_a_season_of_all_nations(benchmark::State &state)
{
    use_world_folder(program_folder() + "/world");
    if (!load_database_from_files(program_folder() + "/world/data")) return state.SkipWithError(database_failure().c_str());
    game_date = game_start_date = get_initial_game_date();
    seed_random(1);
    for (const KEY_NATION &entry : key_nations)
        if (entry.nation) entry.nation->league_status = NATION::FOREGROUND | NATION::LOWER_DIVISIONS;
    prepare_database_for_new_game(NORMAL_GAME, game_start_date);
    for (auto _ : state) {
        state.PauseTiming();
        // This creates the competitions too. They are removed again, so that creating them can be measured.
        create_modules();
        destroy_competitions();
        delete fixture_manager;
        fixture_manager = new FIX_MAN(nullptr);
        state.ResumeTiming();
        create_competitions(nullptr);
    }
    destroy_modules();
}
BENCHMARK(draw_a_season_of_all_nations)->Unit(benchmark::kMillisecond)->Iterations(3);
