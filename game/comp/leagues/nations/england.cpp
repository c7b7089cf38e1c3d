// The leagues of England.
#include "game/comp/leagues/nations/common.h"

/// The days from Christmas to New Year, by the day of the month of the match day before them.
const std::string ENG_CHRISTMAS =
    "{16: on 23 26 30 Dec 1 Jan|15: on 22 26 29 Dec 1 Jan|14: on 21 26 28 Dec 1 Jan|13: on 20 27 Dec on e 30 Dec "
    "on a 3 Jan|19: on 26 Dec on e 28 Dec on a 2 Jan on e 5 Jan|18: on e 22 Dec on a 26 Dec on e 28 Dec "
    "on a 1 Jan|17: on e 21 Dec on a 26 31 Dec on e 4 Jan} ";

// clang-format off
/// Returns the promotion play-offs of the four clubs from place `first` on. In the semi-finals the best club meets the worst, and
/// the worse club of each tie is at home first. The losers of the semi-finals get the same place in the division.
static std::vector<STAGE_RULES> eng_playoffs(uint8_t first, DAY final_date)
{
    const auto place = [first](int below) { return uint8_t(first + below); };
    return {
        {.kind = S::CUP, .stage_code = PLAY_OFF, .clubs = {{OWN, place(3)}, {OWN, first}, {OWN, place(2)}, {OWN, place(1)}},
         .cup = {.rounds = {
                     {SEMI_FINAL, "Mon 7 May +1", "Sat 12 May +1", 2, 4, two_legs(4, DECIDE, NO_AWAY_GOALS), PLAY_OFFS,
                      {.draw = FIXED}},
                     {FINAL, "Thu 17 May +1", final_date, 1, 0, one_match(), PLAY_OFFS, {.venue = NATIONAL}}},
                 .round_points = {15, 15}, .winner = {.is_told_to_all = true}},
         .next_season = ABOVE, .places = {first, place(1), place(2), place(2)}},
    };
}

const DIVISION_RULES ENG_PRM = {
    .comp = ENGLISH_PREMIER_DIVISION, .team_count = 20,
    .calendar = "Sat[Sun a Mon e] 19- Aug Wed[Tue e] 23 Aug Sat 26 Aug Wed 6 Sep Sat 9 16 23 Sep Sat[Sun a] 30 Sep "
                "Sat[Sun a Mon e] 13 Oct Sat[Sun a Sun m] 21 Oct Sat[Sun a Mon e] 28 Oct 4 11 18 Nov Sat[Sun a Sun m] 25 Nov "
                "Sat[Sun a Mon e] 2 9 16 Dec " + ENG_CHRISTMAS + "Sat 13 20 Jan Wed 31 Jan Sat 3 10 24 Feb 3 17 31 Mar 7 14- "
                "Apr Wed 18- Apr Sat 21 28 Apr 5 May Sun 19 May",
    .zone_sizes = {0, 0, 0, 3}, .has_squad_numbers = true, .prize_unit = 250000, .payment = 5000000,
    .required_capacity = 10000, .required_seating = 10000};

const DIVISION_RULES ENG_FIRST = {
    .comp = ENGLISH_FIRST_DIVISION, .team_count = 24,
    .calendar = "Sat[Sun a] 12 19 Aug Sat[Fri e Sun a] 26 Aug Mon 28 Aug Sat[Fri e] 2 Sep Sat[Fri e Sun a] 9 Sep "
                "Wed a 13 Sep Sat 16 23 30 Sep 7 Oct Sat[Sun a] 14 Oct Tue[Wed e Wed e] 17 Oct Sat[Fri e] 21 Oct Tue 24 Oct "
                "Sat[Fri e Sun a] 28 Oct Sat[Sun a] 4 Nov Sat[Fri e Sun a] 11 Nov Sat[Fri e] 18 25 Nov Sat[Sun a] 2 Dec "
                "Sat[Fri e Sun a] 9 Dec Sat[Sun a] 16 Dec " + ENG_CHRISTMAS + "Sat[Fri e Sun a] 13 20 Jan 3 10 17 Feb "
                "Tue[Wed e] 20 Feb Sat 24 Feb 3 Mar Wed e 7 Mar Sat 10- Mar Tue[Wed e Wed e] 17 Mar Sat[Fri e] 24 31 Mar "
                "Sat[Fri e Sun a] 7 Apr Sat[Fri e] 14 Apr Mon 16 Apr Sat 21 28 Apr Sun 6 May",
    .zone_sizes = {2, 4, 0, 3}, .has_squad_numbers = true, .prize_unit = 70000, .payment = 1000000, .open = {{3, 6, 3, 6}},
    .stages = eng_playoffs(3, "Mon 28 May +1"), .playoff_points = 30};
// clang-format on

const std::string ENG_LOWER_DAYS =
    "Sat 12 19 26 Aug Mon 28 Aug Sat 2 9 Sep Wed 13 Sep Sat 16 23 30 Sep 7 14 Oct Tue 17 Oct Sat 21 Oct "
    "Tue 24 Oct Sat 28 Oct 4 11 18 25 Nov 2 9 16 Dec " +
    ENG_CHRISTMAS +
    "Sat 13 20 Jan 3 10 17 Feb Tue 20 Feb Sat 24 Feb 3 Mar Wed 7 Mar Sat 10 Mar Tue 17 Mar "
    "Sat 24 31 Mar 7 14 Apr Mon 16 Apr Sat 21 28 Apr Sun 6 May";

// clang-format off
const DIVISION_RULES ENG_SECOND = {
    .comp = ENGLISH_SECOND_DIVISION, .team_count = 24, .calendar = ENG_LOWER_DAYS, .zone_sizes = {2, 4, 0, 4},
    .has_squad_numbers = true, .prize_unit = 20000, .payment = 300000, .open = {{3, 6, 3, 6}},
    .stages = eng_playoffs(3, "Sun 27 May +1"), .playoff_points = 30};

const DIVISION_RULES ENG_THIRD = {
    .comp = ENGLISH_THIRD_DIVISION, .team_count = 24, .calendar = ENG_LOWER_DAYS, .zone_sizes = {3, 4, 0, 1},
    .has_squad_numbers = true, .prize_unit = 10000, .payment = 200000, .required_capacity = 6000, .required_seating = 1000,
    .refuses_small_grounds = true, .status_of_stayers = 1, .open = {{4, 7, 4, 7}}, .stages = eng_playoffs(4, "Sat 26 May +1"),
    .playoff_points = 30};

const DIVISION_RULES ENG_CONF = {
    .comp = ENGLISH_CONFERENCE, .team_count = 22,
    .calendar = "Sat 15 Aug Tue 18 Aug Sat 22 Aug Wed a 26 Aug Sat 29 Aug Mon 31 Aug Sat 5 Sep Tue 8 Sep Sat 12 19 Sep "
                "Tue 22 Sep Sat 26 Sep 3 10 24 Oct 7 14 28 Nov 5 12 19 Dec {16: on 23 26 Dec|22: on 26 29 Dec|21: "
                "on 26 28 Dec|20: on 27 Dec on e 30 Dec|19: on 26 Dec on e 28 Dec|18: on 26 Dec on e 29 Dec|17: on e 21 Dec "
                "on a 26 Dec} Sat 2 9 16 23 30 Jan 6 13 20 27 Feb 6 Mar Tue 9 Mar Sat 13 20 27 Mar 3 Apr Mon 5 Apr "
                "Sat 10 24 Apr 1 May",
    .zone_sizes = {1, 0, 0, 3}, .prize_unit = 5000, .required_capacity = 1000, .required_seating = 600, .lower_league = true,
    .status_of_stayers = 2};

const PYRAMID_RULES ENG_LEAGUES = {
    .nation = ENGLAND, .ruling_body = BODY_ENGLAND, .divisions = {ENG_PRM, ENG_FIRST, ENG_SECOND, ENG_THIRD, ENG_CONF},
    .pool = {A_LOWER_DIVISION}, .tv_code = 2};
// clang-format on
