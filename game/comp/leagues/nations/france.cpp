// The leagues of France.
#include "game/comp/leagues/nations/common.h"

// clang-format off
const DIVISION_RULES FRA_FIRST = {
    .comp = FRENCH_FIRST_DIVISION, .team_count = 18,
    .calendar = "Sat e[Sun a Sun e] 31 Jul Fri 6 Aug Sat[Fri a Fri e] 14 Aug Fri 20 Aug Sat[Sun a Sun e] 28 Aug Fri 10 Sep "
                "Sat 18 Sep Fri 25 Sep Sat[Fri a Fri e] 2 Oct Tue 12 Oct Fri 15 Oct Sat 23 Oct Sat[Sun a Sun e] 30 Oct 6 Nov "
                "Wed[Tue e Tue e] 10 Nov Fri 19 Nov Sat[Fri a Fri e] 27 Nov Fri 3 Dec Sat[Sun a Sun e] 11 Dec Wed 15 Dec "
                "Sat 18 Dec Sat[Fri e Fri e] 15 Jan Wed 26 Jan 2 Feb Sat[Sun a Sun e] 5 Feb Wed 16 Feb Fri 27 Feb Sat 11 Mar "
                "Sat[Fri a Fri e] 25 Mar 8 Apr Sat[Sun a Sun e] 15 Apr Sat[Sun e Sun e] 29 Apr Sat[Sun a Sun e] 13 May "
                "Sat[Fri e Fri a] 20 May",
    .zone_sizes = {0, 0, 0, 3}, .league_flags = HAS_CHAMPION | PROMOTES | RETURN_ROUND_LAST, .has_squad_numbers = true,
    .prize_unit = 150000, .payment = 2500000};

const DIVISION_RULES FRA_SECOND = {
    .comp = FRENCH_SECOND_DIVISION, .team_count = 20,
    .calendar = "Sat e[Sat a] 31 Jul 7- Aug Fri 13 Aug Tue 18 Aug Sat 21 Aug Fri 27 Aug 3 Sep Tue 7 Sep Sat 11 18 25 Sep "
                "Fri 1 8 Oct Sat 16 23 30 Oct 6 Nov Tue 9 Nov Fri 12 Nov Sat 20 Nov 4 11 Dec 15 Jan Wed 26 Jan 2 Feb "
                "Sat 5 Feb Wed 16 Feb Sat 26 Feb 11 Mar Fri 24 Mar Tue 28 Mar Sat 8 15 Apr Fri 21 28 Apr 5 May Sat 13 20 May",
    .zone_sizes = {3, 0, 0, 3}, .league_flags = HAS_CHAMPION | PROMOTES | RETURN_ROUND_LAST, .has_squad_numbers = true,
    .payment = 1500000, .payment_to_relegated = 2000000};

const DIVISION_RULES FRA_THIRD = {
    .comp = FRENCH_NATIONAL, .team_count = 20,
    .calendar = "Sat e 7 Aug Fri 13 Aug Tue 17 Aug Sat 21 28 Aug Fri 3 Sep Tue 7 Sep Sat 11 18 25 Sep 2 Oct Fri 8 Oct "
                "Tue 12 Oct Sat 16 30 Oct Fri 12 Nov Sat 20 Nov Wed 1 Dec Sat 4 11 Dec Fri 7 Jan Sat 15 Jan Fri 28 Jan "
                "Sat 5 Feb Fri 18 Feb Sat 26 Feb Fri 3 Mar Sat 11 18 25 Mar Fri 31 Mar Sat 8 15 Apr Fri 21 Apr Sat 29 Apr "
                "Fri 5 May Sat 13 20 May",
    .zone_sizes = {3, 0, 0, 4}, .league_flags = HAS_CHAMPION | PROMOTES | RETURN_ROUND_LAST, .subs_named = 3,
    .prize_unit = 20000, .payment = 200000, .status_of_stayers = 1};

const PYRAMID_RULES FRA_LEAGUES = {
    .nation = FRANCE, .ruling_body = BODY_FRANCE, .divisions = {FRA_FIRST, FRA_SECOND, FRA_THIRD}, .pool = {FRENCH_CFA},
    .minor_leagues = {
        {.comp = FRENCH_CFA, .groups = 4, .team_count = 18, .calendar_of = FRENCH_FIRST_DIVISION,
         .reserves_of = {FRENCH_FIRST_DIVISION, FRENCH_SECOND_DIVISION}, .most_others = 34},
        {.comp = FRENCH_LOWER_DIVISION, .groups = 2, .team_count = 20, .calendar_of = FRENCH_SECOND_DIVISION,
         .reserves_of = {FRENCH_NATIONAL}, .most_others = 20}}};
// clang-format on
