#include "engine/files/saved_game.h"
#include "game/people/player_stats.h"
#include "tests/support/game.h"

#include <gtest/gtest.h>

TEST(PlayerHistory, ANewcomersSpellsTakeThePlacesOfHisPredecessors)
{
    start_small_game();
    const CLUB &club = find_club("Arsenal");
    const STAFF *person = *std::ranges::find_if(club.squad, [](const STAFF *one) { return one && one->player; });
    const auto size_after_spells = [&] {
        for (int spell = 0; spell < 3; spell++) player_stats->archive_player_stats(person, -1, LOAN_OR_RELEASE);
        SAVED_GAME save;
        player_stats->save_to_disk(save);
        return save.sections["player stats.dat"].size();
    };
    const size_t size = size_after_spells();
    player_stats->clear_player_stats(person);
    EXPECT_EQ(size_after_spells(), size);
    EXPECT_GT(size_after_spells(), size);
}
