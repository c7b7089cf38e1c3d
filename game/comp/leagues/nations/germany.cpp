// The leagues of Germany.
#include "game/comp/leagues/nations/common.h"

/// Forms the two groups by latitude. One grows from the coast southwards, the other from the Alps northwards.
static void split_regional_groups()
{
    constexpr int PASSES = 60; // each moves both borders by about 0.3 degrees of latitude
    REGROUPING groups(GERMAN_REGIONAL, {GERMAN_REGIONAL_DIVISION_NORTH, GERMAN_REGIONAL_DIVISION_SOUTH}, 18);
    for (int pass = 0; pass < PASSES; pass++)
        groups.place_where([pass](const CITY &city, NAME group) {
            return group == GERMAN_REGIONAL_DIVISION_NORTH ? city.latitude > 54.321 - 0.3 * pass
                                                           : city.latitude < 47.55 + 0.278 * pass;
        });
    groups.finish(2);
}

// clang-format off
const DIVISION_RULES GER_FIRST = {
    .comp = GERMAN_FIRST_DIVISION, .team_count = 18,
    .calendar = "Sat[Sun a Sun a Sat e Fri e] 12 19 Aug Wed 6 Sep Sat[Sun a Sun a Sat e] 9 Sep "
                "Sat[Sun a Sun a Sat e Fri e] 16 23 30 Sep 14 21 28 Oct 4 11 18 25 Nov 2 9 Dec Wed 13 Dec "
                "Sat[Sun a Sun a Sat e] 16 Dec Sat[Sun a Sun a Sat e Fri e] 27 Jan 3 10 17 24 Feb 3 10 17 31 Mar 7 14 21 28 "
                "Apr 5 12- 19- May",
    .zone_sizes = {0, 0, 0, 3}, .has_squad_numbers = true, .subs_named = 6, .prize_unit = 200000, .payment = 5000000};

const DIVISION_RULES GER_SECOND = {
    .comp = GERMAN_SECOND_DIVISION, .team_count = 18,
    .calendar = "Sun[Mon e Fri e Fri e] 13 Aug Sun[Fri e Fri e] 20 Aug Wed 6 Sep Sun[Mon e] 10 Sep "
                "Sun[Mon e Fri e Fri e] 17 24 Sep 1 15 22 29 Oct 5 12 19 26 Nov 3 Dec Sun[Fri e Fri e] 10 Dec Wed 13 Dec "
                "Sun[Mon e Fri e Fri e] 17- Dec 28- Jan 4 11 18 25 Feb 4 11 18 Mar 1 8 15 22 29 Apr 6 13- 20- May",
    .zone_sizes = {3, 0, 0, 4}, .has_squad_numbers = true, .subs_named = 6, .prize_unit = 50000, .refuses_reserve_sides = true,
    .status_of_stayers = 1};

const DIVISION_RULES GER_REGIONAL = {
    .comp = GERMAN_REGIONAL, .team_count = 18,
    .calendar = "Sun 30 Jul 6 13 20 Aug 3 10 17 24 Sep 1 8 15 Oct Wed 18 Oct Sun 22 29 Oct 5 12 19 26 Nov 3 10 Dec 28 Jan 4 "
                "11 18 25 Feb 11 18 Mar 1 8 22 Apr 6 13 20 27 May",
    .zone_sizes = {2, 0, 0, 4}, .tie_break_rules = {GOAL_DIFFERENCE, GOALS_SCORED}, .league_flags = PROMOTES | DAYS_IN_ORDER,
    .lower_league = true, .group = GERMAN_REGIONAL_DIVISION_NORTH, .stage_code = THE_NORTH,
    .stages = {
        {.kind = S::GROUP, .stage_code = THE_SOUTH, .group = GERMAN_REGIONAL_DIVISION_SOUTH, .team_count = 18,
         .table = {.calendar = "Sun 30 Jul 6 13 20 27 Aug 3 10 17 24 Sep 1 8 15 22 29 Oct 5 12 19 26 Nov 3 10 Dec 25 Feb 4 "
                               "11 18 Mar 1 8 15 22 29 Apr 6 13 20 May Thu 24 May Sun 27 May",
                   .zone_sizes = {2, 0, 0, 4}, .league_flags = PROMOTES | DAYS_IN_ORDER}}}};

const PYRAMID_RULES GER_LEAGUES = {
    .nation = GERMANY, .ruling_body = BODY_GERMAN_LEAGUE, .divisions = {GER_FIRST, GER_SECOND, GER_REGIONAL},
    .pool = {A_LOWER_DIVISION}, .regroup = split_regional_groups};
// clang-format on
