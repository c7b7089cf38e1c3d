// The leagues of Australia and Japan, where finals decide the title.
#include "game/comp/leagues/nations/common.h"

/// Indexes in the `stages` of the Australian league, and of the Japanese first division.
enum { MINOR_FINALS, MAJOR_FINAL, LAST_FINALS };
enum { FIRST_HALF, SECOND_HALF, TITLE_FINAL };

/// Round codes, whose names are in round_names_table.cpp.
enum { ELIMINATION_FINAL = 320, MINOR_SEMI_FINAL = 330, MAJOR_SEMI_FINAL = 340, PRELIMINARY_FINAL = 350, GRAND_FINAL = 360 };

// clang-format off
const std::vector<FATE> AUS_NEWS = {
    {OWN, QUALIFIED, "{}<%s - Team Name>{} qualify for playoffs",
     "{}<%s - Team Name>{} have qualified for the later stages of the {}<%s - Competition>{}."},
    {MINOR_FINALS, CUP_WINNER, "{}<%s - Team Name)>{} qualify for preliminary final"},
    {MAJOR_FINAL, CUP_WINNER, "{}<%s - Team Name)>{} qualify for grand final"},
    {MAJOR_FINAL, CUP_RUNNER_UP, "{}<%s - Team Name)>{} qualify for preliminary final"},
};

const std::vector<ROUND> AUSTRALIAN_MINOR_FINALS = {
    {ELIMINATION_FINAL, "Mon 8 May +1",  "Sat 13 May +1", 2, 4, two_legs(7, GOLDEN), PLAY_OFFS,
     {.draw = FIXED, .home = LOWER_SEED}},
    {MINOR_SEMI_FINAL,  "Sun 21 May +1", "Fri 26 May +1", 1, 0, one_match(GOLDEN), PLAY_OFFS, {.home = LOWER_SEED}},
};
const std::vector<ROUND> AUSTRALIAN_FINALS = {
    {PRELIMINARY_FINAL, "Sun 28 May +1", "Sat 3 Jun +1",  1, 2, one_match(GOLDEN), PLAY_OFFS, {.home = LOWER_SEED}},
    {GRAND_FINAL,       "Sun 4 Jun +1",  "Sat 10 Jun +1", 1, 1, one_match(GOLDEN), PLAY_OFFS,
     {.home = LOWER_SEED, .venue = BETWEEN | SIZED, .winner = 100000, .loser = 40000}},
};

/// The seed is the league place, so in the finals the better club plays at home, or at home first. Only the grand final is on a
/// neutral ground. The two clubs of the preliminary final both count as third until then, but can still win the title. The
/// history names the two clubs of the grand final, and as third the winner of the table, which may be one of them.
const DIVISION_RULES AUS_NSL = {
    .comp = AUSTRALIAN_NATIONAL_SOCCER_LEAGUE, .team_count = 16,
    .calendar = "Sat[Sun e] 2 9 16 23 30 Oct 6 13 20 27 Nov 4 11 20 Dec on 28! Dec Wed 5 Jan Sat 8 15 Jan on 26 Jan "
                "Sat 5 12 19 26 Feb 4 11 18 25 Mar 1 8 15 Apr on 25 Apr Sun e 7 May",
    .zone_sizes = {6, 0, 0, 0}, .tie_break_rules = {GOAL_DIFFERENCE, GOALS_SCORED, MUTUAL_RESULTS},
    .league_flags = QUALIFIES | MARKS_SAFE, .has_squad_numbers = true, .subs_named = 3, .importance_base = 10,
    .open = {{1, 6, 1, 6}},
    .stages = {
        {.kind = S::CUP, .importance_base = 18, .clubs = {{OWN, 3}, {OWN, 6}, {OWN, 4}, {OWN, 5}},
         .cup = {.rounds = AUSTRALIAN_MINOR_FINALS, .subs_named = 5, .round_points = {50, 70},
                 .loser = {.is_recorded = true}},
         .open = {{3, 3, 1, 3}}, .places = {3, 4, 5, 5}},
        {.kind = S::CUP, .importance_base = 18, .clubs = {{OWN, 1, 2}},
         .cup = {.rounds = {
                     {MAJOR_SEMI_FINAL, "Mon 8 May +1", "Sat 20 May +1", 1, 2, two_legs(7, GOLDEN), PLAY_OFFS,
                      {.home = LOWER_SEED}}},
                 .subs_named = 5},
         .open = {{1, 3, 1, 3}}, .places = {1, 3}},
        {.kind = S::CUP, .clubs = {{MAJOR_FINAL, 2}, {MINOR_FINALS, 1}, {MAJOR_FINAL, 1}},
         .cup = {.rounds = AUSTRALIAN_FINALS, .subs_named = 5}}},
    .honours = {{LAST_FINALS, 1, 2}, {OWN, 1}}, .playoff = {PLAY_OFF}, .news = AUS_NEWS};

const PYRAMID_RULES AUS_LEAGUES = {.nation = AUSTRALIA, .ruling_body = BODY_AUSTRALIA, .divisions = {AUS_NSL}};

const std::vector<FATE> J1_NEWS = {
    {ANY, QUALIFIED, "{}<%s - Club Name(e.g.Grampus Eight)>{} win {}<%s - League Name(e.g.Japanese J-League)>{}",
     "{}<%s - Club Name(e.g.Grampus Eight)>{} have won the {}<%s - League Name(e.g.Japanese J-League)>{} by finishing top of "
     "both stages.",
     NONE, WON_BOTH_PERIODS},
    {FIRST_HALF, QUALIFIED, "{}<%s - Club Name(e.g.Grampus Eight)>{} win first stage",
     "{}<%s - Club Name(e.g.Grampus Eight)>{} have won the first stage of the {}<%s - League Name(e.g.Japanese J-League)>{}."},
    {SECOND_HALF, QUALIFIED, "{}<%s - Club Name(e.g.Grampus Eight)>{} win second stage",
     "{}<%s - Club Name(e.g.Grampus Eight)>{} have qualified for the final of the "
     "{}<%s - League Name(e.g.Japanese J-League)>{} having won the second stage of the competition."},
    {TITLE_FINAL, CUP_RUNNER_UP,
     "{}<%s - Club Name(e.g.Grampus Eight)>{} lose {}<%s - League Name(e.g.Japanese J-League)>{} final"},
};

/// The game's rule: in the statistics, a club that can finish second to fifth keeps all these places open (`open`).
const DIVISION_RULES JAP_J1 = {
    .comp = JAPANESE_J_LEAGUE_1, .team_count = 16,
    .calendar = "Sat 11 18 25 Mar 1 Apr Wed 5 Apr Sat 8 15 22 29 Apr Wed 3 May Sat 6 13 May Wed 17 May "
                "Sat 20 27 May 24 Jun 1 8 15 22 Jul Wed 26 Jul Sat 29 Jul 5 12 19 Aug Wed 8 Nov Sat 11 18 Nov Thu 23 Nov "
                "Sun 26 Nov",
    .zone_sizes = {0, 0, 0, 2}, .tie_break_rules = {GOAL_DIFFERENCE, GOALS_SCORED, MUTUAL_RESULTS}, .league_flags = QUALIFIES,
    .result_rules = EXTRA_TIME | GOLDEN_GOAL, .extra_time_win = 2, .has_squad_numbers = true, .importance_base = 15,
    .prize_unit = 100000, .payment = 3000000, .open = {{2, 5, 2, 5}},
    .stages = {
        {.kind = S::PERIOD, .stage_code = FIRST_PERIOD, .period = {.until = 15}},
        {.kind = S::PERIOD, .stage_code = SECOND_PERIOD, .period = {.until = 30}},
        {.kind = S::CUP, .clubs = {{FIRST_HALF, 1}, {SECOND_HALF, 1}},
         .cup = {.rounds = {{FINAL, "Mon 27 Nov", "Sat 2 Dec", 1, 2, two_legs(7, GOLDEN), PLAY_OFFS}},
                 .winner = {.is_told_to_all = true}, .loser = {.is_recorded = true}}}},
    .honours = {{TITLE_FINAL, 1, 2}}, .news = J1_NEWS};

const DIVISION_RULES JAP_J2 = {
    .comp = JAPANESE_J_LEAGUE_2, .team_count = 11,
    .calendar = "Sun 12 19 26 Mar 2 9 16 23 Apr Thu 27 Apr Sun 1 May Wed 3 May Sun 7 14 21 May Sat 27 May Sun 25 Jun 2 9 Jul "
                "Sat 15 Jul Sun 30 Jul Wed 2 Aug Sun 6 13 20 Aug Wed 23 Aug Sun 27 Aug 3 Sep Wed 6 Sep Sun 10 Sep Wed 13 Sep "
                "Sun 17 24 Sep 1 Oct Wed 4 Oct Sat 7 Oct Wed 11 Oct Sun 15 22 29 Oct Wed 1 Nov Sun 5 Nov Wed 8 Nov "
                "Sun 12 19 26 Nov",
    .zone_sizes = {2, 0, 0, 0}, .meetings = 4, .tie_break_rules = {GOAL_DIFFERENCE, GOALS_SCORED, MUTUAL_RESULTS},
    .result_rules = EXTRA_TIME | GOLDEN_GOAL, .extra_time_win = 2};

const PYRAMID_RULES JAP_LEAGUES = {.nation = JAPAN, .ruling_body = BODY_JAPANESE_LEAGUE, .divisions = {JAP_J1, JAP_J2}};
// clang-format on
