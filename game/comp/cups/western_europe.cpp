// The cups of France, Germany and the Low Countries. tournament_plans.h explains how to read them.
#include "game/comp/tournament/tournament_plans.h"

#include "game/comp/comp_util.h"

#include <algorithm>

namespace plans {

// clang-format off
/// The clubs of the National are stronger than the amateurs after them, but come first in the list because all of them begin in
/// the sixth round. Most of the amateurs begin in the seventh.
///
/// In both French cups every round names its prizes, so the prize fund stays unused.
const PLAN FRA_CUP = {
    .comp = FRENCH_CUP, .ruling_body = BODY_FRANCE, .prize_fund = 1000000,
    .entrants = {{CLUBS, 20, {FRENCH_NATIONAL}}, {CLUBS, REST, {FRENCH_CFA, A_LOWER_DIVISION, NO_DIVISION}},
                 {CLUBS, 20, {FRENCH_SECOND_DIVISION}}, {CLUBS, 18, {FRENCH_FIRST_DIVISION}}},
    .phases = {{.rounds = {
        {ROUND_6,       "10 Oct",        "Sat 6 Nov eve",     20,  40, one_match(), EARLY_CUP, {.winner = 0}},
        {ROUND_7,       "Fri 12 Nov",    "Sat 27 Nov eve",    92, 164, one_match(), EARLY_CUP,
         {.home = TWO_LEVELS_LOWER, .winner = 0}},
        {ROUND_8,       "Fri 3 Dec",     "Sat 18 Dec eve",    46,   0, one_match(), EARLY_CUP,
         {.home = TWO_LEVELS_LOWER, .winner = 0}},
        {ROUND_9,       "Thu 6 Jan +1",  "Sat 22 Jan +1 eve", 32,  18, one_match(), EARLY_CUP,
         {.home = TWO_LEVELS_LOWER, .winner = 0}},
        {ROUND_10,      "Thu 27 Jan +1", "Sat 12 Feb +1 eve", 16,   0, one_match(), EARLY_CUP,
         {.home = TWO_LEVELS_LOWER, .winner = 0}},
        {ROUND_11,      "Sun 20 Feb +1", "Sat 4 Mar +1 eve",   8,   0, one_match(), EARLY_CUP,
         {.home = TWO_LEVELS_LOWER, .winner = 0, .loser = 100000}},
        {QUARTER_FINAL, "Sun 5 Mar +1",  "Sun 19 Mar +1 eve",  4,   0, one_match(), LATE_CUP,
         {.home = TWO_LEVELS_LOWER, .winner = 0, .loser = 200000}},
        {SEMI_FINAL,    "Mon 20 Mar +1", "Wed 12 Apr +1",      2,   0, one_match(), LATE_CUP,
         {.home = TWO_LEVELS_LOWER, .winner = 0, .loser = 400000}},
        {FINAL,         "Thu 13 Apr +1", "Sat 6 May +1 eve",   1,   0, one_match(), LATE_CUP,
         {.venue = NATIONAL, .winner = 1000000, .loser = 800000}}}}},
    .levels = {{FRENCH_FIRST_DIVISION}, {FRENCH_SECOND_DIVISION}, {FRENCH_NATIONAL}, {FRENCH_CFA}}};

const PLAN FRA_LGE_CUP = {
    .comp = FRENCH_LEAGUE_CUP, .ruling_body = BODY_FRANCE, .prize_fund = 500000,
    .entrants = {{PLACED, 16, {FRENCH_NATIONAL}}, {CLUBS, 20, {FRENCH_SECOND_DIVISION}}, {CLUBS, 18, {FRENCH_FIRST_DIVISION}}},
    .phases = {{.rounds = {
        {PRELIMINARY,   "Thu 1 Sep",     "Tue 5 Oct",          8, 16, one_match(), EARLY_CUP, {.winner = 0}},
        {ROUND_1,       "Fri 15 Oct",    "Tue 16 Nov",        14, 20, one_match(), EARLY_CUP, {.winner = 0, .each = 75000}},
        {ROUND_2,       "Fri 26 Nov",    "Sat 8 Jan +1 eve",  16, 18, one_match(), EARLY_CUP, {.winner = 0, .each = 75000}},
        {ROUND_3,       "Fri 14 Jan +1", "Sat 29 Jan +1 eve",  8,  0, one_match(), EARLY_CUP, {.winner = 0, .each = 80000}},
        {QUARTER_FINAL, "Fri 3 Feb +1",  "Sat 19 Feb +1 eve",  4,  0, one_match(), EARLY_CUP, {.winner = 0, .each = 120000}},
        {SEMI_FINAL,    "Fri 4 Mar +1",  "Sat 1 Apr +1 eve",   2,  0, one_match(), LATE_CUP, {.winner = 0, .each = 120000}},
        {FINAL,         "Sun 2 Apr +1",  "Sat 22 Apr +1 eve",  1,  0, one_match(), LATE_CUP,
         {.venue = NATIONAL, .winner = 1000000, .loser = 200000}}}}}};

/// Clubs that have just been promoted to the Second Division are drawn with the amateurs, who have seed 2 in the plan below.
static void promoted_as_amateurs(TOURNAMENT &, FIELD &field)
{
    for (CUP_TEAM &team : field) {
        const ref<COMP_RECORD> before = team.club->previous_division;
        if (before && before != GERMAN_SECOND_DIVISION && before != GERMAN_FIRST_DIVISION) team.seed = 2;
    }
}

/// Clubs that have just been relegated from the Second Division are certain of a place among the amateurs.
const PLAN GER_CUP = {
    .comp = GERMAN_CUP, .ruling_body = BODY_GERMAN_CUP, .subs_named = 6, .prize_fund = 1000000,
    .entrants = {{.pick = BEST, .places = REST,
                  .from = {GERMAN_REGIONAL, GERMAN_REGIONAL_DIVISION_NORTH, GERMAN_REGIONAL_DIVISION_SOUTH, A_LOWER_DIVISION},
                           .seed = 2},
                 {.pick = CLUBS, .places = 4, .from = {GERMAN_SECOND_DIVISION}, .seed = 2, .last_season = true},
                 {.pick = CLUBS, .places = 18, .from = {GERMAN_SECOND_DIVISION}, .seed = 1},
                 {.pick = CLUBS, .places = 18, .from = {GERMAN_FIRST_DIVISION}, .seed = 1}},
    .phases = {{.rounds = {
        {ROUND_1,       "Sat 10 Jul",   "Sat 26 Aug",    32, 64, one_match(), EARLY_CUP, {.draw = SEEDED, .home = LOWER_LEVEL}},
        {ROUND_2,       "Sun 27 Aug",   "Wed 8 Nov",     16,  0, one_match(), EARLY_CUP, {.draw = SEEDED, .home = LOWER_LEVEL}},
        {ROUND_3,       "Sun 12 Nov",   "Wed 29 Nov",     8,  0, one_match(), EARLY_CUP, {.draw = SEEDED, .home = LOWER_LEVEL}},
        {QUARTER_FINAL, "Thu 30 Nov",   "Wed 20 Dec",     4,  0, one_match(), EARLY_CUP, {.home = LOWER_LEVEL}},
        {SEMI_FINAL,    "Thu 21 Dec",   "Wed 7 Feb +1",   2,  0, one_match(), LATE_CUP, {.home = LOWER_LEVEL}},
        {FINAL,         "Thu 8 Feb +1", "Sat 26 May +1",  1,  0, one_match(), LATE_CUP, {.venue = NATIONAL}}},
        .arrange = promoted_as_amateurs}},
    .levels = {{GERMAN_FIRST_DIVISION, GERMAN_SECOND_DIVISION}}};

/// After a summer without a great tournament the season begins earlier.
static void german_odd_years(const TOURNAMENT &cup, std::vector<PHASE> &phases)
{
    if (cup.season_year % 2 == 0) return;
    phases[0].rounds = {
        {QUARTER_FINAL, "Sat 1 Jul", "Fri 9 Jul", 2, 4, one_match(PENALTIES), LATE_CUP, {.venue = BETWEEN, .slots = "Sat eve"}},
        {SEMI_FINAL, "Sun 11 Jul", "Mon 12 Jul", 2, 2, one_match(PENALTIES), LATE_CUP, {.venue = BETWEEN, .slots = "Tue eve"}},
        {FINAL, "Wed 14 Jul", "Fri 16 Jul", 1, 0, one_match(PENALTIES), LATE_CUP, {.venue = NATIONAL}}};
}

/// The beaten cup finalists begin in the quarter-final, whatever their place in the league.
static void cup_finalists_first(TOURNAMENT &, FIELD &field)
{
    const CLUB *finalists = get_comp_winner(ref<COMP_RECORD>(GERMAN_CUP), 1);
    const auto found = std::ranges::find_if(field, [&](const CUP_TEAM &team) { return finalists && team.club == finalists; });
    if (found != field.end()) std::rotate(field.begin(), found, found + 1);
}

const PLAN GER_LGE_CUP = {
    .comp = GERMAN_LEAGUE_CUP, .ruling_body = BODY_GERMAN_LEAGUE, .subs_named = 6, .prize_fund = 500000,
    .entrants = {{RUNNER_UP, 1, {GERMAN_CUP}},
                 {.pick = PLACED, .places = 4, .from = {GERMAN_FIRST_DIVISION}, .last_season = true},
                 {WINNER, 1, {GERMAN_CUP}}},
    .phases = {{.rounds = {
        {QUARTER_FINAL, "Sat 1 Jul",  "Mon 24 Jul",     2, 4, one_match(PENALTIES), LATE_CUP,
         {.venue = BETWEEN, .slots = "Thu eve"}},
        {SEMI_FINAL,    "Fri 28 Jul", "Sat 29 Jul eve", 2, 2, one_match(PENALTIES), LATE_CUP,
         {.venue = BETWEEN, .slots = "Sun aft"}},
        {FINAL,         "Mon 31 Jul", "Tue 1 Aug",      1, 0, one_match(PENALTIES), LATE_CUP, {.venue = NATIONAL}}},
        .arrange = cup_finalists_first}},
    .fit = german_odd_years};

const PLAN BEL_FA_CUP = {
    .comp = BELGIAN_CUP, .ruling_body = BODY_BELGIAN_CUP, .subs_named = 4, .prize_fund = 800000,
    .entrants = {{BEST, REST,
                  {BELGIAN_FOURTH_DIVISION__A, BELGIAN_FOURTH_DIVISION__B, BELGIAN_FOURTH_DIVISION__C,
                   BELGIAN_FOURTH_DIVISION__D}},
                 {CLUBS, 32, {BELGIAN_THIRD_DIVISION, BELGIAN_THIRD_DIVISION_A, BELGIAN_THIRD_DIVISION_B}},
                 {CLUBS, 18, {BELGIAN_SECOND_DIVISION}}, {CLUBS, 18, {BELGIAN_FIRST_DIVISION}}},
    .phases = {{.rounds = {
        {ROUND_3,       "Sun 6 Aug",     "Sat 12 Aug eve",    38, 76, one_match(PENALTIES), EARLY_CUP, {.winner = 0}},
        {ROUND_4,       "Sun 13 Aug",    "Sat 19 Aug eve",    28, 18, one_match(), EARLY_CUP, {.winner = 0}},
        {ROUND_5,       "Sun 20 Aug",    "Sat 26 Aug eve",    14,  0, one_match(), EARLY_CUP, {.winner = 0}},
        {ROUND_6,       "Sun 27 Aug",    "Sun 5 Nov eve",     16, 18, one_match()},
        {ROUND_7,       "Mon 6 Nov",     "Wed 29 Nov",         8,  0, one_match()},
        {QUARTER_FINAL, "Thu 30 Nov",    "Wed 24 Jan +1",      4,  0, one_match(), LATE_CUP},
        {SEMI_FINAL,    "Thu 25 Jan +1", "Wed 28 Mar +1",      2,  0, two_legs(14), LATE_CUP},
        {FINAL,         "Thu 12 Apr +1", "Sun 27 May +1 eve",  1,  0, one_match(), LATE_CUP, {.venue = NATIONAL}}}}}};

/// The group winners play against the runners-up. The small group sends no runner-up, so last season's seventh, who skipped the
/// groups, completes the field. That club changes places with a group winner drawn by lot, who plays among the runners-up.
static void winners_against_runners_up(TOURNAMENT &, FIELD &field)
{
    constexpr size_t POT = 20;
    if (field.size() < 2 * POT) return;
    std::swap(field[random(POT)], field[2 * POT - 1]);
    FIELD pots(field.begin(), field.begin() + 2 * POT);
    draw_lots(std::span(pots).first(POT));
    draw_lots(std::span(pots).last(POT));
    for (size_t tie = 0; tie < POT; tie++) {
        const int winners_side = random(2);
        field[2 * tie + winners_side] = pots[tie];
        field[2 * tie + 1 - winners_side] = pots[POT + tie];
    }
}

const PLAN HOL_CUP = {
    .comp = DUTCH_CUP, .ruling_body = BODY_HOLLAND, .subs_named = 7, .prize_fund = 800000, .importance_base = 12,
    .entrants = {{CLUBS, REST, {A_LOWER_DIVISION}}, {CLUBS, 18, {DUTCH_FIRST_DIVISION}}, {PLACED, 18,
                                {DUTCH_PREMIER_DIVISION}}},
    .phases = {
        {.stage_code = GROUP_1,
         .tables = {.groups = 20, .fewer_from_small = 1,
                    .days = {"Wed 4 Aug", "Wed 11 Aug", "Wed 18 Aug"},
                    .tie_breaks = MUTUAL_FIRST, .priority = EARLY_CUP},
         .clubs = 79, .byes = 7, .arrange = west_to_east, .weight = {40, 40}, .texts = THROUGH_TO_FIRST_ROUND},
        {.rounds = {
            {ROUND_1,       "Thu 26 Aug",    "Sat 25 Sep eve",    20, 40, one_match(GOLDEN), EARLY_CUP, {.draw = FIXED}},
            {ROUND_2,       "Thu 30 Sep",    "Sun 31 Oct eve",    10,  0, one_match(GOLDEN)},
            {ROUND_3,       "Fri 5 Nov",     "Sat 29 Jan +1",      8,  6, one_match(GOLDEN)},
            {QUARTER_FINAL, "Sun 30 Jan +1", "Sat 12 Feb +1 eve",  4,  0, one_match(GOLDEN), LATE_CUP},
            {SEMI_FINAL,    "Sun 13 Feb +1", "Wed 12 Apr +1",      2,  0, one_match(GOLDEN), LATE_CUP},
            {FINAL,         "Thu 13 Apr +1", "Sun 21 May +1",      1,  0, one_match(GOLDEN), LATE_CUP, {.venue = NATIONAL}}},
         .arrange = winners_against_runners_up, .weight = {50, 100}}}};
// clang-format on

} // namespace plans
