// Which foreigners a computer club knows when it looks for players.
#include "game/database/database.h"
#include "game/database/names.h"
#include "game/transfer/clubs/target_search.h"
#include "tests/support/game.h"

#include <gtest/gtest.h>

TEST(Scouting, SmallClubsKnowOnlyFamousForeignersOfTheirRegionAndGreatClubsAllOfThem)
{
    start_small_game();
    CLUB &club = find_club("Barnet");
    const struct {
        int16_t club, player;
        NAME nation;
        double least, most; ///< the share of such players whom the club knows
        bool is_international = false;
    } cases[] = {
        {2500, 8000, key::WALES, 1, 1},         {2500, 8000, key::DENMARK, 0, 0.01}, {2500, 1000, key::WALES, 0, 0.01},
        {7000, 8000, key::DENMARK, 1, 1},       {7000, 1000, key::DENMARK, 0, 0.5},  {2500, 1000, key::DENMARK, 0, 0.01, true},
        {7000, 1000, key::DENMARK, 1, 1, true},
    };
    for (const auto &test : cases) {
        club.reputation = test.club;
        const SHORTLIST_ENTRY place = {.importance = STATUS_FIRST_TEAM};
        const SCOUTING scouting(&club, place);
        const int16_t nation = int16_t(named<NATION>(test.nation)->id);
        int known = 0, all = 0;
        for (const STAFF &person : computer_staff()) {
            all++;
            known += scouting.knows({.person = ref(&person),
                                     .nation = nation,
                                     .club_nation = nation,
                                     .world_reputation = test.player,
                                     .home_reputation = test.player,
                                     .flags = uint8_t(test.is_international ? CANDIDATE::INTERNATIONAL : 0)});
        }
        const double share = double(known) / all;
        EXPECT_TRUE(share >= test.least && share <= test.most) << test.club << " " << test.player << ": " << share;
    }
}
