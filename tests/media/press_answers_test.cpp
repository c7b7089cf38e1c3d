// The effects of a manager's answer to the press.
#include "game/contract/contract_manager.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/manager/manager_manager.h"
#include "game/match/play/incidents.h"
#include "game/media/media.h"
#include "game/media/press_news.h"
#include "game/news/news.h"
#include "tests/support/game.h"
#include "tests/support/news_types.h"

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

    using SET_LIKING = void (*)(const STAFF *person, const STAFF *other, WHEN_FULL when_full);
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
        if (row.chairmans) row.chairmans(chairman, player, REPLACE_ONE);
        if (row.players) row.players(player, chairman, REPLACE_ONE);
        manager_manager->set_confidences(&club, 6000);
        media->respond_to_player_story(player, &club, MAY_BE_LEAVING, row.answer);
        EXPECT_EQ(job.board_confidence, 6000 + row.change);
    }
}

/// The average effect of an answer about a player who is out of form, and how often he reacted in all.
struct OUTCOME {
    double morale = 0, happiness = 0, board = 0, supporters = 0;
    int reactions = 0;
};

static OUTCOME answer_often(CLUB &club, STAFF &player, PRESS_ANSWER answer, int8_t character)
{
    constexpr int TIMES = 40;
    STAFF_CONTRACT &contract = *contract_manager->get_staff_contract(&player);
    const CLUB_JOB_RECORD &job = manager_manager->get_job_record(&club);
    OUTCOME outcome;
    for (int time = 0; time < TIMES; time++) {
        player.professionalism = player.temperament = player.pressure = player.loyalty = character;
        player.player->morale = 10;
        contract.happiness = 0;
        contract.unhappiness_reasons = 0;
        contract.playing_time_mood = 100; // he plays a lot, so he hears four answers in five
        remove_staff_disliked_staff(&player, club.manager);
        remove_staff_favoured_staff(&player, club.manager);
        manager_manager->set_confidences(&club, 6000);
        const int read = news->count_unread(*club.manager);
        media->respond_to_player_story(&player, &club, OUT_OF_FORM, answer);
        outcome.morale += double(player.player->morale - 10) / TIMES;
        outcome.happiness += double(contract.happiness) / TIMES;
        outcome.board += double(job.board_confidence - 6000) / TIMES;
        outcome.supporters += double(job.supporter_confidence - 6000) / TIMES;
        outcome.reactions += news->count_unread(*club.manager) - read;
        news->clear_human_news(*club.manager);
    }
    return outcome;
}

TEST(PressAnswers, ATouchyManTakesCriticismWorse)
{
    start_small_game();
    CLUB &club = find_club("Coventry");
    add_human_at(club);
    STAFF &player = *club.squad[0];
    player.club_joined = game_date; // he is new, so the press has no case against him
    const struct {
        const char *name;
        PRESS_ANSWER answer;
        double least_morale, most_morale;
    } cases[] = {{"backed", BACKS_HIM, 2, 10}, {"criticised", CRITICISES_HIM, -10, -1}, {"no comment", NO_COMMENT, -1, 1}};
    for (const auto &row : cases) {
        SCOPED_TRACE(row.name);
        const OUTCOME steady = answer_often(club, player, row.answer, 18), touchy = answer_often(club, player, row.answer, 2);
        for (const OUTCOME &outcome : {steady, touchy}) {
            EXPECT_TRUE(outcome.morale >= row.least_morale && outcome.morale <= row.most_morale) << outcome.morale;
            EXPECT_TRUE(outcome.board && outcome.supporters) << "nobody has heard it";
        }
        // A touchy player who is defended reacts only about once in sixty times.
        EXPECT_EQ(steady.reactions + touchy.reactions > 0, row.answer != NO_COMMENT);
        if (row.answer == CRITICISES_HIM) EXPECT_LT(touchy.happiness, steady.happiness - 5);
        else EXPECT_EQ(touchy.happiness, 0);
    }
}

TEST(PressAnswers, SupportersAreMorePleasedWithAManagerWhomTheyLike)
{
    start_small_game();
    CLUB &club = find_club("Coventry");
    STAFF &manager = add_human_at(club), &player = *club.squad[0];
    const double usual = answer_often(club, player, CRITICISES_HIM, 10).supporters;
    set_club_favoured_staff(&club, &manager, REPLACE_ONE);
    EXPECT_GT(usual, 0);
    EXPECT_GT(answer_often(club, player, CRITICISES_HIM, 10).supporters, 1.3 * usual);
}

TEST(PressAnswers, TeamMatesResentTheDefenceOfAManWhoHasBlamedThem)
{
    start_small_game();
    CLUB &club = find_club("Coventry");
    add_human_at(club);
    STAFF &player = *club.squad[0];
    const auto contract_of = [](const STAFF *person) { return contract_manager->get_staff_contract(person); };
    const std::vector<STAFF *> squad = copy_club_squad(&club);
    for (STAFF *member : squad) {
        member->temperament = member->professionalism = member == &player ? 20 : 1;
        contract_of(member)->playing_time_mood = 100; // he plays a lot, so he hears four answers in five
    }
    media->respond_to_player_story(&player, &club, BLAMES_TEAM_MATES, BACKS_HIM);
    const auto resents = [&](const STAFF *member) {
        return contract_of(member)->unhappiness_reasons & UNHAPPY_WITH_PRESS_REMARKS;
    };
    EXPECT_GT(std::ranges::count_if(squad, resents), 0);
    EXPECT_FALSE(resents(&player) || staff_dislikes_staff(club.manager, &player));
}

TEST(PressAnswers, AManWhoHasPlayedBadlyApologisesForThatButNotForPraise)
{
    start_small_game();
    CLUB &club = find_club("Coventry");
    STAFF &human = add_human_at(club);
    const std::vector<STAFF *> squad = copy_club_squad(&club);
    const auto count_apologies = [&](PRESS_CODE story) {
        int apologies = 0;
        for (size_t time = 0; time < 400; time++) {
            STAFF &player = *squad[time % squad.size()];
            player.professionalism = player.loyalty = player.pressure = 20;
            contract_manager->get_staff_contract(&player)->happiness = 100; // then he asks more of himself
            media->respond_to_player_story(&player, &club, story, CRITICISES_HIM);
            apologies += count_news(human, APOLOGY_NEWS::ID);
            news->clear_human_news(human);
        }
        return apologies;
    };
    EXPECT_GT(count_apologies(PLAYER_CRITICISED), 0);
    EXPECT_EQ(count_apologies(NEAR_FIRST_CAP), 0);
}

TEST(PressAnswers, AnOutburstMakesSomeEnemiesButNotOfHalfTheSquad)
{
    start_small_game();
    CLUB &club = find_club("Coventry");
    const std::vector<STAFF *> squad = copy_club_squad(&club);
    for (const STAFF *member : squad) contract_manager->get_staff_contract(member)->playing_time_mood = 100;
    size_t enemies = 0, colleagues = 0;
    for (STAFF *player : squad) {
        player->player->current_reputation = 7000; // the press writes about him
        media->process_player_statement({.person = player, .club = &club, .code = BLAMES_TEAM_MATES}, nullptr);
        colleagues += squad.size() - 1;
        enemies += size_t(std::ranges::count_if(squad, [&](const STAFF *other) { return staff_dislikes_staff(player, other); }));
    }
    EXPECT_GT(enemies, 0u);
    EXPECT_LT(enemies, colleagues / 3) << "a manager could never defend such a player";
}
