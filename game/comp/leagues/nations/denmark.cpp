// The leagues of Denmark.
#include "game/comp/leagues/nations/common.h"

// clang-format off
const DIVISION_RULES DEN_PRM = {
    .comp = DANISH_PREMIER_DIVISION, .team_count = 12,
    .calendar = "Sun[Sun e Mon e] 27 Jul 3 10 17 24 31 Aug 7 14 21 28 Sep 5 12 19 26 Oct 2 9 16 23 Nov {even: "
                "Sun 15 22 29 Mar 5 12 19 26 Apr 3 10 17 24 May Wed 28 May Sun 31 May 7 14- Jun|odd: Sun 1 Mar Wed 4 Mar "
                "Sun 8 Mar Wed 11 Mar Sun 15 22 29 Mar 5 12 19 26 Apr 3 10 17 24- May}",
    .zone_sizes = {0, 0, 0, 2}, .meetings = 3, .tie_break_rules = {GOAL_DIFFERENCE, GOALS_SCORED}, .has_squad_numbers = true,
    .subs_named = 4, .prize_unit = 50000, .payment = 100000, .status_of_stayers = 1};

const DIVISION_RULES DEN_FIRST = {
    .comp = DANISH_FIRST_DIVISION, .team_count = 16,
    .calendar = "Sun 3 10 17 24 31 Aug 7 14 21 28 Sep 5 12 19 26 Oct 2 9 Nov {even: Sun 15 22 Mar Wed 25 Mar "
                "Sun 29 Mar 5 Apr Wed 8 Apr Sun 12 19 26 Apr 3 10 17 24 31 May 7 Jun|odd: Wed 4 Mar Sun 8 15 22 Mar "
                "Wed 25 Mar Sun 29 Mar 5 Apr Wed 8 Apr Sun 12 19 26 Apr 3 10 17 24 May}",
    .zone_sizes = {2, 0, 0, 3}, .tie_break_rules = {GOAL_DIFFERENCE, GOALS_SCORED}, .subs_named = 4, .prize_unit = 10000,
    .status_of_stayers = 1};

const DIVISION_RULES DEN_SECOND = {
    .comp = DANISH_SECOND_DIVISION, .team_count = 16,
    .calendar = "Sun 2 9 16 23 30 Aug 6 13 20 27 Sep 4 11 18 25 Oct 1 8 Nov {even: Sun 29 Mar Wed 1 Apr Sun 5 12 Apr "
                "Wed 15 Apr Sun 19 26 Apr 3 10 May Wed 13 May Sun 17 24 31 May 7 14 Jun|odd: Sun 15 22 29 Mar Wed 1 Apr "
                "Sun 5 12 Apr Wed 15 Apr Sun 19 26 Apr 3 10 May Wed 13 May Sun 17 24 31 May}",
    .zone_sizes = {3, 0, 0, 4}, .tie_break_rules = {GOAL_DIFFERENCE, GOALS_SCORED}, .subs_named = 4, .prize_unit = 5000,
    .status_of_relegated = -2};

const PYRAMID_RULES DEN_LEAGUES = {
    .nation = DENMARK, .ruling_body = BODY_DENMARK, .divisions = {DEN_PRM, DEN_FIRST, DEN_SECOND},
    .pool = {DANISH_KVALIFIKATIONSR_KKEN}};
// clang-format on
