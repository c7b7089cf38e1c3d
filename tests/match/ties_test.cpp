// How a match ends: after ninety minutes, extra time or a shoot-out, by forfeit, or not at all.
#include "tests/support/matches.h"

#include <gtest/gtest.h>

TEST(Tie, TheRulesSayWhatFollowsALevelScore)
{
    using enum TIE_DECISION;
    constexpr int IN_FULL = ::EXTRA_TIME | ::PENALTIES;
    const struct {
        int home, away, home_first_leg, away_first_leg, rules;
        TIE_DECISION after_ninety, after_extra_time = OVER;
    } ties[] = {
        {1, 1, -1, -1, 0, OVER},
        {1, 1, -1, -1, ::PENALTIES, PENALTIES},
        {1, 1, -1, -1, SHOOT_OUT, RUN_IN_SHOOTOUT},
        {1, 1, -1, -1, IN_FULL, EXTRA_TIME, PENALTIES},
        {1, 1, -1, -1, IN_FULL | GOLDEN_GOAL, EXTRA_TIME, PENALTIES},
        {2, 1, -1, -1, IN_FULL, OVER},
        {1, 1, 0, 1, IN_FULL, OVER},
        {2, 1, 0, 1, IN_FULL, OVER},
        {2, 1, 0, 1, IN_FULL | NO_AWAY_GOALS, EXTRA_TIME, PENALTIES},
        {2, 1, 0, 1, IN_FULL | LATE_AWAY_GOALS, EXTRA_TIME, OVER},
        {2, 1, 1, 2, IN_FULL, EXTRA_TIME, PENALTIES},
    };
    for (const auto &tie : ties) {
        SCOPED_TRACE(&tie - ties);
        FIXTURE fixture;
        fixture.home_first_leg = int8_t(tie.home_first_leg);
        fixture.away_first_leg = int8_t(tie.away_first_leg);
        fixture.tie_rules = uint16_t(tie.rules);
        EXPECT_EQ(decide_tie(fixture, tie.home, tie.away, false), tie.after_ninety);
        if (tie.after_ninety != EXTRA_TIME) continue;
        EXPECT_EQ(decide_tie(fixture, tie.home, tie.away, true), tie.after_extra_time);
    }
}

TEST(Tie, ACupMatchIsPlayedUntilSomebodyHasWon)
{
    start_match_world();
    const std::vector<CLUB *> clubs = clubs_of_division();
    for (const MATCH_MODE mode : {QUICK_RESULT, ON_GRID})
        for (const int rules : {EXTRA_TIME | PENALTIES, EXTRA_TIME | SHOOT_OUT | GOLDEN_GOAL}) {
            int won_in_extra_time = 0, shootouts = 0;
            for (int number = 0; number < 300 && !(won_in_extra_time && shootouts); number++) {
                FIXTURE fixture = league_fixture(clubs[2], clubs[3]);
                fixture.tie_rules = uint16_t(rules);
                const auto match = play_match(fixture, mode);
                const bool extra_time = fixture.home_goals == fixture.away_goals;
                const bool shootout = extra_time && fixture.home_extra == fixture.away_extra;
                ASSERT_EQ(fixture.home_extra >= 0, extra_time);
                ASSERT_EQ(fixture.home_shoot_out != fixture.away_shoot_out, shootout);
                ASSERT_FALSE(extra_time && (rules & GOLDEN_GOAL) &&
                             fixture.home_extra + fixture.away_extra > fixture.home_goals + fixture.away_goals + 1);
                const int kicks = match->kicks_taken[HOME_SIDE] + match->kicks_taken[AWAY_SIDE];
                ASSERT_TRUE(!shootout || mode == QUICK_RESULT || kicks >= 6) << "nobody can be beaten after " << kicks;
                won_in_extra_time += extra_time && !shootout;
                shootouts += shootout;
            }
            EXPECT_TRUE(won_in_extra_time && shootouts);
        }
}

TEST(Tie, ASideOfSixLosesByForfeit)
{
    start_match_world();
    const std::vector<CLUB *> clubs = clubs_of_division();
    const STARTED_MATCH match(clubs[0], clubs[2]);
    match->run(100);
    for (MATCH_PLAYER &p : match->side_players(HOME_SIDE))
        if (match->count_players_on_pitch(HOME_SIDE) >= FEWEST_PLAYERS) match->send_off(p);
    EXPECT_EQ(play_to_end(*match), FBK_MATCH_ENGINE::FINISHED);
    EXPECT_EQ(std::pair(+match.fixture.home_goals, +match.fixture.away_goals), std::pair(0, 3));

    std::fill(std::begin(clubs[3]->squad) + 6, std::end(clubs[3]->squad), nullptr);
    FIXTURE no_team = league_fixture(clubs[1], clubs[3]);
    play_match(no_team, ON_GRID);
    EXPECT_EQ(std::pair(+no_team.home_goals, +no_team.away_goals), std::pair(3, 0));
}

TEST(Tie, AnAbandonedMatchHasNoResult)
{
    start_match_world();
    const STARTED_MATCH match;
    match->abandon_minute = 20;
    EXPECT_EQ(play_to_end(*match), FBK_MATCH_ENGINE::ABANDONED);
    EXPECT_NEAR(match->minute(), 20, 2);
    EXPECT_EQ(match.fixture.home_goals, FIXTURE::ABANDONED);
}
