// How a decided tie is judged and reported.
#include "game/comp/comp_news.h"
#include "game/comp/cups/cup_news.h"
#include "game/comp/cups/cup_report.h"
#include "game/comp/leagues/league.h"
#include "game/database/names.h"
#include "game/news/news.h"
#include "game/shell/modules.h"
#include "tests/support/game.h"
#include "tests/support/world.h"

#include <gtest/gtest.h>

namespace {

FIXTURE tie_of(int home_goals, int away_goals)
{
    FIXTURE match;
    match.comp = key::UEFA_CUP;
    match.home = &find_club("Arsenal");
    match.away = &find_club("Leeds");
    match.round_code = SEMI_FINAL;
    match.home_goals = int8_t(home_goals);
    match.away_goals = int8_t(away_goals);
    return match;
}

} // namespace

TEST(CupReport, GradesAResultByTheStandingOfTheClubs)
{
    load_small_world();
    constexpr struct {
        int16_t home_reputation, away_reputation;
        int home_goals, away_goals;
        CUP_GRADE home, away;
    } CASES[] = {
        {2000, 7000, 1, 0, SHOCK_RESULT, SHOCK_RESULT},
        {7000, 2000, 0, 1, SHOCK_RESULT, EXCELLENT_RESULT},
        {5000, 5000, 5, 0, ROUT, AS_EXPECTED},
        {5000, 6500, 2, 1, FINE_RESULT, DISAPPOINTING},
        {3000, 6500, 2, 1, EXCELLENT_RESULT, VERY_DISAPPOINTING},
        {3000, 6500, 2, 0, AS_EXPECTED, AS_EXPECTED}, // a win by exactly two goals is praised only as a shock
        {3000, 6500, 1, 1, FINE_RESULT, DISAPPOINTING},
    };
    for (const auto &row : CASES) {
        const FIXTURE match = tie_of(row.home_goals, row.away_goals);
        match.home->reputation = row.home_reputation;
        match.away->reputation = row.away_reputation;
        EXPECT_EQ(grade_cup_result(match.home, match), row.home) << &row - CASES;
        EXPECT_EQ(grade_cup_result(match.away, match), row.away) << &row - CASES;
    }
}

TEST(CupReport, TellsBothSidesHowTheTieEnded)
{
    load_small_world();
    create_modules();
    const STAFF &reader = add_human_at(find_club("Arsenal"));
    const auto expect = [&](const FIXTURE &match, int next_round, const std::string &of_winners, const std::string &of_losers) {
        for (const bool home : {true, false}) {
            NEWS_TEXT text{reader, false};
            say_cup_report(text, home ? match.home : match.away, match, home ? STILL_IN : KNOCKED_OUT, AS_EXPECTED, next_round);
            EXPECT_NE(text.text.text.find(home ? of_winners : of_losers), std::string::npos) << text.text.text;
        }
    };
    FIXTURE match = tie_of(2, 1);
    expect(match, FINAL, "are through to the Final with a 2-1 win over", "Semi Final with a 2-1 defeat by");
    expect(match, TO_THE_NEXT_STAGE, "are through to the next stage with a 2-1 win over", "Semi Final with a 2-1 defeat by");
    match.home_first_leg = 2;
    match.away_first_leg = 1;
    expect(match, FINAL, "with a 4-2 aggregate win over", "with a 4-2 aggregate defeat by");
    match.home_first_leg = 2;
    match.away_first_leg = 3;
    match.home_outcome = FIXTURE::WON_ON_AWAY_GOALS;
    expect(match, FINAL, "on away goals after a 4-4 aggregate draw", "on away goals after a 4-4 aggregate draw");
    match = tie_of(0, 1);
    match.stadium = match.home->stadium;
    match.home_first_leg = 1;
    match.away_first_leg = 0;
    match.home_extra = match.away_extra = 1;
    match.home_outcome = FIXTURE::WON_IN_EXTRA_TIME;
    expect(match, FINAL, "with a 2-1 aggregate win over", "with a 2-1 aggregate defeat by");
    match.home_extra = 0;
    match.home_outcome = FIXTURE::WON_ON_PENALTIES;
    expect(match, FINAL, "on penalties after a 1-1 aggregate draw with Leeds United.",
           "on penalties after a 1-1 aggregate draw with Arsenal.");

    match = tie_of(1, 1);
    match.round_code = FINAL;
    match.stadium = match.home->stadium;
    match.home_outcome = FIXTURE::WON_ON_PENALTIES;
    expect(match, -1, "have won the UEFA Cup on penalties after a 1-1 draw", std::string(" at ") + match.stadium->name);
    match.home_extra = 3;
    match.away_extra = 1;
    match.home_outcome = FIXTURE::WON_IN_EXTRA_TIME;
    expect(match, -1, "with a 3-1 win after extra time", "with a 3-1 defeat after extra time");
    match.home_outcome = FIXTURE::PLAIN;
    match.home_series = match.away_series = 4; // the points of both sides in a series of matches
    expect(match, -1, "by being the higher seeded team", "by being the lower seeded team");
    match.home_series = 6;
    expect(match, -1, "after beating", "UEFA Cup Final to ");

    match = tie_of(0, 0);
    match.tie_rules = SERIES_BY_WINS | SHOOT_OUT;
    match.home_series = 2;
    match.home_shoot_out = 3;
    match.away_shoot_out = 1;
    match.comp = key::EUROPEAN_CHAMPIONS_CUP;
    match.round_code = SEMI_FINAL + SECOND_LEG;
    send_cup_news(match.home, STILL_IN, 0, match, FINAL, COMP::USUAL_READERS);
    std::string told;
    for (NEWS_ITEM item : news->get_human_items(reader, NEWS_COMPETITIONS))
        for (const bool body : {false, true}) told += build_news_text(item, reader, body).text + "\n";
    EXPECT_NE(told.find(std::string("Arsenal win in ") + match.comp->short_name + " Semi Final\n"), std::string::npos) << told;
    EXPECT_NE(told.find("on shootouts after a 0-0 draw"), std::string::npos) << told;
}

TEST(CupReport, NamesTheGroupThatASideHasComeThroughOrNot)
{
    load_small_world();
    create_modules();
    const STAFF &reader = add_human_at(find_club("Arsenal"));
    const ref<COMP_RECORD> finals = key::FIFA_WORLD_CUP;
    constexpr int GROUP_B_STAGE = 0; // Group A is stage -1, the competition itself
    for (const auto &[fate, words] : {std::pair(QUALIFIED, "have qualified from Group B in the FIFA World Cup."),
                                      {SAFE, "have failed to qualify from Group B in the FIFA World Cup."}}) {
        NEWS_TEXT text{reader, false};
        say_fate(text, get_comp(finals)->own_fates(), reader.club, finals, GROUP_B_STAGE, fate, 0);
        EXPECT_TRUE(text.text.text.ends_with(words)) << text.text.text;
    }
    const ref<COMP_RECORD> single_table = key::WORLD_CUP_SOUTH_AMERICAN_QUALIFYING_SECTION;
    NEWS_TEXT headline{reader, true};
    say_fate(headline, get_comp(single_table)->own_fates(), reader.club, single_table, -1, SAFE, 0);
    EXPECT_EQ(headline.text.text, "");
}
