#include "engine/files/file.h"
#include "game/contract/contract_manager.h"
#include "game/database/game_state.h"
#include "game/database/names.h"
#include "game/shell/game_world.h"
#include "game/transfer/clubs/shortlist_manager.h"
#include "game/transfer/transfer_manager.h"

#include <benchmark/benchmark.h>

/// Measures what the transfer market takes of a day, in the first four months, which are busy. Argument 0
/// runs two nations, 1 runs all.
static void a_day_of_the_market(benchmark::State &state)
{
    use_world_folder(program_folder() + "/world");
    if (!load_database_for_new_game(program_folder() + "/world/data")) return state.SkipWithError("no world");
    NEW_GAME_CHOICES choices{.seed = 1};
    choices.add_nations(state.range(0) ? "all" : "England,Denmark");
    choices.default_nation = key::ENGLAND;
    for (NEW_GAME_CHOICES::RUNNING_NATION &running : choices.nations) running.lower_divisions = true;
    create_new_game(choices);
    for (auto _ : state) {
        for (game_time_of_day = MORNING; game_time_of_day <= EVENING; game_time_of_day++) {
            transfer_manager->process_time_of_day(game_date, game_time_of_day);
            contract_manager->process_day(game_date, game_time_of_day); // for the players' answers
        }
        shortlist_manager->refresh_candidate_lists();
        game_time_of_day = MORNING;
        game_date = game_date.add_days(1);
        shortlist_manager->process_computer_clubs();
    }
    destroy_game_world();
}
BENCHMARK(a_day_of_the_market)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(120);
