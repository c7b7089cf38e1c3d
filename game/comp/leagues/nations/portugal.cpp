// The leagues of Portugal.
#include "game/comp/leagues/nations/common.h"

const std::string POR_B_DAYS = "Sun 29 Aug 12 26 Sep Sat 2 Oct Sun 17 24 31 Oct 7 21 28 Nov Sat 4 Dec Wed 8 Dec "
                               "Sun 12 19 Dec 2 16 23 30 Jan 6 13 20 27 Feb Sat 4 Mar Sun 12 19 26 Mar 2 9 16 Apr Sat 22 Apr "
                               "Sun 30 Apr 7 May Wed 10 May Sun 14 May Sat 20 May Sun 28 May 4 11 Jun";

// clang-format off
const DIVISION_RULES POR_PRM = {
    .comp = PORTUGUESE_PREMIER_DIVISION, .team_count = 18,
    .calendar = "Sun[Fri e Sat e Mon e] 22 29 Aug 12 19 26 Sep 3 17 24 31 Oct 7 21 28 Nov 5 12 19 Dec 2 16 23 30 Jan 6 13 20 "
                "27 Feb Sat[Fri e Sat e] 4 Mar Sun 12 19 26 Mar 2 9 16 Apr Sat 22 Apr Sun 30 Apr 7 14- May",
    .zone_sizes = {0, 0, 0, 3}, .tie_break_rules = {MUTUAL_RESULTS, GOAL_DIFFERENCE, GOALS_SCORED, WINS},
    .has_squad_numbers = true, .subs_named = 7, .prize_unit = 100000, .payment = 1000000};

const DIVISION_RULES POR_SECOND = {
    .comp = PORTUGUESE_SECOND_DIVISION, .team_count = 18,
    .calendar = "Sun[Sun e] 22 29 Aug 12 19 26 Sep Sat 2 Oct Sun 17 24 31 Oct 7 21 28 Nov 5 12 19 Dec 2 16 23 30 Jan 6 13 20 "
                "27 Feb Sat 4 Mar Sun 12 19 26 Mar 2 9 16 Apr Sat 22 Apr Sun 30- Apr 7- 14- May",
    .zone_sizes = {3, 0, 0, 3}, .tie_break_rules = {MUTUAL_RESULTS, GOAL_DIFFERENCE, GOALS_SCORED, WINS},
    .has_squad_numbers = true, .subs_named = 7, .prize_unit = 50000};

/// The central group has only 19 clubs, one of which is free on each match day.
const DIVISION_RULES POR_SECOND_B = {
    .comp = PORTUGUESE_SECOND_DIVISION_B, .team_count = 20, .calendar = POR_B_DAYS, .zone_sizes = {1, 0, 0, 4},
    .tie_break_rules = {MUTUAL_RESULTS, GOAL_DIFFERENCE, GOALS_SCORED}, .lower_league = true,
    .group = PORTUGUESE_SECOND_DIVISION_B_NORTH, .stage_code = THE_NORTH,
    .regions = {
        {PORTUGUESE_SECOND_DIVISION_B_SOUTH, 20},
        {PORTUGUESE_SECOND_DIVISION_B_CENTRAL, 19},
        {PORTUGUESE_SECOND_DIVISION_B_NORTH, 20}},
    .stages = {
        {.kind = S::GROUP, .stage_code = THE_CENTRE, .group = PORTUGUESE_SECOND_DIVISION_B_CENTRAL, .team_count = 19,
         .table = {.calendar = POR_B_DAYS, .zone_sizes = {1, 0, 0, 4}}},
        {.kind = S::GROUP, .stage_code = THE_SOUTH, .group = PORTUGUESE_SECOND_DIVISION_B_SOUTH, .team_count = 20,
         .table = {.calendar = POR_B_DAYS, .zone_sizes = {1, 0, 0, 4}}}}};

const PYRAMID_RULES POR_LEAGUES = {
    .nation = PORTUGAL, .ruling_body = BODY_PORTUGAL, .divisions = {POR_PRM, POR_SECOND, POR_SECOND_B},
    .pool = {PORTUGUESE_THIRD_DIVISION, A_LOWER_DIVISION}};
// clang-format on
