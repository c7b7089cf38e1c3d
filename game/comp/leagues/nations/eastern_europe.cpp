// The leagues of Croatia, Poland and Russia.
#include "game/comp/leagues/nations/common.h"

// clang-format off
const DIVISION_RULES CRO_FIRST = {
    .comp = CROATIAN_FIRST_DIVISION, .team_count = 12,
    .calendar = "Sat 29 Jul 5 12 19 26 Aug 9 16 23 30 Sep 7 14 21 28 Oct 4 11 18 25 Nov 17 24 Feb 3 10 17 Mar",
    .zone_sizes = {0, 0, 0, 2}, .has_squad_numbers = true, .subs_named = 7, .prize_unit = 20000, .payment = 100000,
    .split = {6, 2, "Sat 31 Mar Tue 3 Apr Sat 7 14 21 28 Apr 5 12 19 26 May"}};

const DIVISION_RULES CRO_SECOND = {
    .comp = CROATIAN_SECOND_DIVISION, .team_count = 18,
    .calendar = "Sat 26 Aug 2 9 Sep Tue 12 Sep Sat 16 23 30 Sep 7 14 21 Oct Tue 24 Oct Sat 28 Oct 4 11 18 25 Nov 2 Dec 19 "
                "Feb Tue 22 Feb Sat 26 Feb 4 Mar Tue 7 Mar Sat 11 Mar Tue 14 Mar Sat 18 25 Mar Tue 28 Mar Sat 1 Apr "
                "Tue 4 Apr Sat 8 15 22 29 Apr 6 May",
    .zone_sizes = {2, 0, 0, 5}, .subs_named = 7, .prize_unit = 10000};

const PYRAMID_RULES CRO_LEAGUES = {
    .nation = CROATIA, .ruling_body = BODY_CROATIA, .divisions = {CRO_FIRST, CRO_SECOND},
    .pool = {A_LOWER_DIVISION, CROATIAN_THIRD_DIVISION_NORTH, CROATIAN_THIRD_DIVISION_EAST, CROATIAN_THIRD_DIVISION_SOUTH,
             CROATIAN_THIRD_DIVISION_WEST}};

const DIVISION_RULES POL_FIRST = {
    .comp = POLISH_FIRST_DIVISION, .team_count = 16,
    .calendar = "Sat 17 24 31 Jul 7 14 21 28 Aug 11 18 25 Sep 2 16 23 30 Oct 6 Nov 4 11 Mar Wed 15 Mar "
                "Sat 18 25 Mar 1 8 15 22 29 Apr 6 13 20 May Wed 24 May Sat 27 May",
    .zone_sizes = {0, 0, 1, 2}, .tie_break_rules = {MUTUAL_RESULTS, GOAL_DIFFERENCE, GOALS_SCORED}, .subs_named = 6,
    .prize_unit = 50000};

/// The season begins two weeks after that of the First Division, because until then the clubs play for the League Cup on Saturdays.
/// See `tie_with_above` for the places that the clubs of the play-off get.
const DIVISION_RULES POL_SECOND = {
    .comp = POLISH_SECOND_DIVISION, .team_count = 20,
    .calendar = "Sat 31 Jul 7 14 Aug Wed 18 Aug Sat 21 28 Aug 11 18 Sep Wed 22 Sep Sat 25 Sep 2 9 16 23 30 Oct 6 13 20 27 "
                "Nov 4 11 Dec 5 12 19 26 Feb 4 11 18 25 Mar 1 8 15 22 29 Apr 6 13 20 27 May",
    .zone_sizes = {2, 1, 0, 4}, .tie_break_rules = {MUTUAL_RESULTS, GOAL_DIFFERENCE, GOALS_SCORED}, .subs_named = 6,
    .prize_unit = 20000, .open = {{3, 3, 2, 4}},
    .stages = tie_with_above({OWN, 3}, {ABOVE, 14}, "Sun 28 May +1", "Sat 3 Jun +1", 4, {2, 4}, {13, 16}),
    .news = news_of_tie_with_above()};

const PYRAMID_RULES POL_LEAGUES = {
    .nation = POLAND, .ruling_body = BODY_POLAND, .divisions = {POL_FIRST, POL_SECOND}, .pool = {POLISH_LOWER_DIVISION}};
// clang-format on

static CLUB_LIST level_at_the_top(DIVISION &division, int, CLUB_LIST)
{
    return level_at_a_boundary(division, {1}, AS_THEY_STAND);
}

/// Eighteen clubs need only the first 34 of these days. Matches can be put off until the last one.
const std::string RUS_FIRST_DAYS =
    "Sun 9 Apr Wed 12 19 Apr Sat 22 29 Apr Tue 2 9 May Fri 12 19 May Mon 22 29 May Thu 1 8 Jun Sun 11 18 Jun "
    "Wed 28 Jun Sat 1 8 Jul {2000: Tue 11 Jul} Fri 4 Aug Mon 7 14 Aug Thu 24 Aug Sun 27 Aug 3 Sep Wed 6 13 Sep "
    "Sat 16 23 Sep Tue 26 Sep 3 Oct Fri 6 13 Oct Mon 16 Oct {2000: Mon 23 Oct} Thu 26 Oct Wed 1 Nov Sat 4 Nov";

// clang-format off
static DIVISION_RULES russian_first(NAME comp, int last_season, uint8_t team_count, uint8_t relegated)
{
    return {
        .comp = comp, .team_count = team_count, .calendar = RUS_FIRST_DAYS, .zone_sizes = {2, 0, 0, relegated},
        .tie_break_rules = {WINS, MUTUAL_RESULTS, GOAL_DIFFERENCE, GOALS_SCORED}, .has_squad_numbers = true, .subs_named = 7,
        .last_season = last_season, .status_of_stayers = 1};
}

const DIVISION_RULES RUS_PRM = {
    .comp = RUSSIAN_PREMIER_DIVISION, .team_count = 16,
    .calendar = "{finals: Sat 25 Mar 1 8 Apr Wed 12 Apr Sat 15 22 Apr Wed 26 Apr Sun 30 Apr 7 May Sat 13 May Wed 17 May "
                "Sat 20 May Sun 28 May Wed 31 May Sat 22 29 Jul 5 Aug Wed 9 Aug Sun 13 Aug Sat 19 Aug Sun 27 Aug "
                "Wed 30 Aug 6 20 Sep Sat 23 Sep Sun 1 Oct Sat 14 21 28 Oct Sun 5 Nov|: Sat 25 Mar 1 8 15 22 Apr "
                "Sun 30 Apr 7 May Sat 13 May Wed 17 May Sun 26 May Thu 8 Jun Mon 12 Jun Sun 18 23 Jun Tue 27 Jun "
                "Sat 8 15 22 29 Jul 5 Aug Sun 13 Aug Sat 19 Aug Sun 27 Aug Wed 6 Sep Sat 23 Sep Sun 1 Oct Sat 14 21 Oct "
                "Sun 5 12 Nov}",
    .zone_sizes = {0, 0, 0, 2}, .tie_break_rules = {WINS, MUTUAL_RESULTS, GOAL_DIFFERENCE, GOALS_SCORED},
    .league_flags = HAS_CHAMPION | PROMOTES | DAYS_IN_ORDER, .has_squad_numbers = true, .subs_named = 7, .prize_unit = 50000,
    .payment = 300000, .stages = {deciding_matches(level_at_the_top, "Mon 13 Nov", "Sat 18 Nov", OWN_GROUND)}};
// clang-format on

/// In 2000 the division still has nineteen clubs, and shrinks to eighteen.
const DIVISION_RULES RUS_FIRST_2000 = russian_first(RUSSIAN_FIRST_DIVISION, 2000, 19, 4);

const DIVISION_RULES RUS_FIRST = russian_first(RUSSIAN_FIRST_DIVISION, 9999, 18, 3);

// clang-format off
const PYRAMID_RULES RUS_LEAGUES = {
    .nation = RUSSIA, .ruling_body = BODY_RUSSIA, .divisions = {RUS_PRM, RUS_FIRST_2000, RUS_FIRST},
    .pool = {RUSSIAN_SECOND_DIVISION___CENTRAL, RUSSIAN_SECOND_DIVISION___WEST, RUSSIAN_SECOND_DIVISION___SOUTH,
             RUSSIAN_SECOND_DIVISION___VOLGA, RUSSIAN_SECOND_DIVISION___URAL, RUSSIAN_SECOND_DIVISION___EAST}};
// clang-format on
