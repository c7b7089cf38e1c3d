#include "game/contract/contract_manager.h"
#include "game/database/database.h"
#include "game/database/likes.h"
#include "game/manager/manager_manager.h"
#include "game/media/media.h"
#include "tests/support/game.h"

#include <gtest/gtest.h>

TEST(PressAnswers, TheChairmansLikingDecidesWhatAnAnswerCosts)
{
    start_small_game();
    CLUB &club = find_club("Coventry");
    const CLUB_JOB_RECORD &job = manager_manager->get_job_record(&club);
    STAFF *chairman = club.chairman, *player = club.squad[0];
    ASSERT_TRUE(chairman && player);
    chairman->preferences = &all<STAFF_PREFERENCES>()[0];
    player->preferences = &all<STAFF_PREFERENCES>()[1];
    ASSERT_FALSE(club_favours_staff(player, &club) || club_dislikes_staff(player, &club));

    using SET_LIKING = void (*)(const STAFF *person, const STAFF *other, bool replace);
    const struct {
        const char *name;
        SET_LIKING chairmans, players;
        PRESS_ANSWER answer;
        int change;
    } cases[] = {
        {"a favourite is to stay", set_staff_favoured_staff, nullptr, BACKS_HIM, 250},
        {"a favourite may leave", set_staff_favoured_staff, nullptr, CRITICISES_HIM, -500},
        {"one whom he can't stand is to stay", set_staff_disliked_staff, nullptr, BACKS_HIM, -250},
        {"one whom he can't stand may leave", set_staff_disliked_staff, nullptr, CRITICISES_HIM, 200},
        {"the player's own feelings don't count", nullptr, set_staff_favoured_staff, BACKS_HIM, 0},
        {"no comment", set_staff_favoured_staff, nullptr, NO_COMMENT, 0},
    };
    for (const auto &row : cases) {
        SCOPED_TRACE(row.name);
        for (const auto &[one, other] : {std::pair{chairman, player}, std::pair{player, chairman}}) {
            remove_staff_favoured_staff(one, other);
            remove_staff_disliked_staff(one, other);
        }
        if (row.chairmans) row.chairmans(chairman, player, true);
        if (row.players) row.players(player, chairman, true);
        manager_manager->set_confidences(&club, 6000);
        media->respond_to_player_story(player, &club, MAY_BE_LEAVING, row.answer);
        EXPECT_EQ(job.board_confidence, 6000 + row.change);
    }
}
