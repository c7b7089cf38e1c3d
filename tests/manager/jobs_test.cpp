#include "game/database/clubs.h"
#include "game/manager/manager_manager.h"
#include "game/shell/modules.h"
#include "tests/support/world.h"

#include <gtest/gtest.h>

namespace {

CLUB *english_club(int skip)
{
    for (CLUB &club : ordinary_clubs())
        if (club.current_division == key::ENGLISH_PREMIER_DIVISION && club.manager && skip-- == 0) return &club;
    return nullptr;
}

void take_over(CLUB *club, STAFF *person)
{
    manager_manager->remove_manager_from_club(club, MANAGER_LEAVES_SILENTLY, 0, true);
    manager_manager->appoint_manager(club, person);
}

} // namespace

TEST(ManagerJobs, AHumanMovesOnAndKeepsHisClubBesideANationalSide)
{
    load_small_world();
    create_modules(nullptr);
    STAFF &human = human_staff()[0];
    human.kind = STAFF::HUMAN_ACTIVE;
    CLUB *first = english_club(0), *second = english_club(1), *side = get_nation_main_team(first->nation);
    const STAFF *predecessor = first->manager;

    for (CLUB *post : {first, second, side}) take_over(post, &human);
    EXPECT_FALSE(predecessor->club);
    EXPECT_FALSE(first->manager);
    EXPECT_TRUE(second->manager == &human && side->manager == &human);

    manager_manager->remove_manager_from_club(side, MANAGER_SACKED, 0, false);
    EXPECT_TRUE(human.club == second && !human.national_side && !side->manager);
    EXPECT_EQ(check_world(), std::vector<std::string>());
}

TEST(ManagerJobs, APlayerManagerLeavesBothSquads)
{
    load_small_world();
    create_modules(nullptr);
    CLUB *old_club = english_club(0), *club = english_club(1);
    STAFF *player = old_club->squad[5];
    STAFF *donor = club->manager;
    player->non_player = donor->non_player;
    player->player->current_reputation = club->reputation;

    take_over(club, player);
    EXPECT_EQ(player->club_job, JOB_PLAYER_MANAGER);
    EXPECT_EQ(check_world(), std::vector<std::string>());

    manager_manager->remove_manager_from_club(club, MANAGER_SACKED, 0, false);
    EXPECT_FALSE(player->club);
    EXPECT_EQ(check_world(), std::vector<std::string>());
}
