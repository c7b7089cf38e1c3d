// With all nations, the widest search and the sorting of its result may take 0.2 seconds each.
#include "engine/files/file.h"
#include "game/database/database.h"
#include "game/database/names.h"
#include "game/manager/human_slots.h"
#include "game/screens/search/search_screens.h"
#include "game/shell/game_world.h"

#include <benchmark/benchmark.h>

static STAFF *start_as_a_manager()
{
    use_world_folder(program_folder() + "/world");
    if (!load_database_for_new_game(program_folder() + "/world/data")) return nullptr;
    NEW_GAME_CHOICES choices{.seed = 1};
    choices.add_nations("all");
    choices.default_nation = key::ENGLAND;
    create_new_game(choices);
    CLUB &club = *std::ranges::max_element(ordinary_clubs(), {}, [](const CLUB &each) { return int(each.reputation); });
    STAFF *human = add_human_manager({.first_name = "Alex", .second_name = "Tester", .nation = club.nation});
    take_control(*human, club);
    return human;
}

/// The manager's searches for players and for staff.
constexpr int PLAYERS_SLOT = 1, STAFF_SLOT = 2;

/// The argument is the slot of the search. The list is made anew each time.
static void widest_search(benchmark::State &state)
{
    const STAFF *human = start_as_a_manager();
    if (!human) return state.SkipWithError("no world");
    size_t found = 0;
    for (auto _ : state) {
        PLAYER_SEARCH search(*human, int(state.range(0)));
        found = search.run_search(scout_manager->get_searches(*human)).entries.size();
    }
    state.counters["people"] = double(found);
    destroy_game_world();
}
BENCHMARK(widest_search)->Arg(PLAYERS_SLOT)->Arg(STAFF_SLOT)->Unit(benchmark::kMillisecond)->Iterations(5);

/// Sorts players by the marks of their status, such as "Inj", which take longest to compute, or staff by name.
static void sorting_its_result(benchmark::State &state, int slot, SEARCH_LIST_VIEW::ORDER order)
{
    const STAFF *human = start_as_a_manager();
    if (!human) return state.SkipWithError("no world");
    SEARCH_EDIT_SESSION session(*human, slot);
    session.current().view.order = order;
    find_results(session);
    for (auto _ : state) {
        session.forget_results();
        find_results(session);
    }
    destroy_game_world();
}
BENCHMARK_CAPTURE(sorting_its_result, players, PLAYERS_SLOT, SEARCH_LIST_VIEW::BY_STATUS)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(5);
BENCHMARK_CAPTURE(sorting_its_result, staff, STAFF_SLOT, SEARCH_LIST_VIEW::BY_NAME)->Unit(benchmark::kMillisecond)->Iterations(5);
