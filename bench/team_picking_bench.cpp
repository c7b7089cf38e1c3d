#include "engine/file.h"
#include "engine/random.h"
#include "game/database/database.h"
#include "game/database/key_nations.h"
#include "game/database/new_game.h"
#include "game/game_state.h"
#include "game/match/match_engine.h"
#include "game/modules.h"

#include <benchmark/benchmark.h>

/// One side, for a quick result (1) and for a match on the grid (0). Must stay well below 0.3 ms.
static void pick_team(benchmark::State &state)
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
        FIXTURE fixture = {
            .comp = clubs[0]->current_division, .home = clubs[next % clubs.size()], .away = clubs[(next + 1) % clubs.size()]};
        fixture.set_substitutes(5, 3);
        next++;
        const auto engine = std::make_unique<FBK_MATCH_ENGINE>();
        engine->fixture = &fixture;
        engine->quick_result = state.range(0);
        benchmark::DoNotOptimize(engine->managers[HOME_SIDE].pick_team(*engine, HOME_SIDE));
    }
    destroy_modules();
}
BENCHMARK(pick_team)->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);
