// The finals of the world cup. tournament_plans.h explains how to read them.
#include "game/comp/tournament/tournament_plans.h"

#include "game/comp/comp_util.h"

namespace plans {

/// Returns 0 for Europe, 1 for Oceania, Asia and South America, 2 for Africa and North America.
static int pot_of_continent(const CLUB *side)
{
    const ref<CONTINENT> continent = side->nation->continent;
    if (continent == EUROPE) return 0;
    return continent == AFRICA || continent == NORTH_AMERICA ? 2 : 1;
}

/// The holders head group A, even if they are the hosts. Other hosts head group C, but a second host is a seed like the others.
static HEADS group_heads(const TOURNAMENT &finals)
{
    HEADS heads = {{get_comp_winner(finals.comp_record), 0}};
    for (const CLUB *host : finals.host_sides()) heads.emplace_back(host, heads.size() == 1 ? 2 : ANY_GROUP);
    return heads;
}

static void seeds_and_pots(TOURNAMENT &finals) { list_seeds(finals, group_heads(finals), pot_of_continent); }
static void seeds_then_pots(TOURNAMENT &finals, FIELD &field) { deal_around_seeds(finals, field, group_heads(finals)); }

// clang-format off
const PLAN WORLD_CUP = {
    .comp = FIFA_WORLD_CUP, .ruling_body = BODY_INTERNATIONAL, .subs_named = 7, .team_label_kind = COMP::NATIONAL_SIDES,
    .importance_base = 15, .every = 4, .first = 2002, .entry = "15 Dec -1",
    .entrants = {{NATIONS, REST, {EUROPE, SOUTH_AMERICA, NORTH_AMERICA, AFRICA, ASIA, OCEANIA}},
                 // Hosts and holders take one to three of the 32 places, so no more than 31 are left.
                 {.pick = ARRIVED, .places = 31, .mark = AS_QUALIFIER},
                 {.pick = HOSTS, .places = 2, .mark = AS_HOSTS},
                 {.pick = HOLDER, .places = 1, .from = {FIFA_WORLD_CUP}, .mark = AS_HOLDERS}},
    .seed = seeds_and_pots,
    .phases = {
        {.stage_code = GROUP_A,
         .tables = {.groups = 8, .draw = "27 Dec -1",
                    .days = {"Fri 12 Jun aft", "Fri 19 Jun aft", "Wed 24 Jun aft"},
                    .tie_breaks = MUTUAL_FIRST,
                    // A row for each group: weekday, time and ground of its six matches (0: the national stadium).
                    .slots = {"Wed aft 0, Wed eve 9, Tue aft 7, Tue eve 5, Tue eve 1, Tue eve 8",
                              "Thu aft 7, Thu eve 6, Wed aft 8, Wed eve 9, Tue aft 0, Tue aft 5",
                              "Fri aft 4, Fri eve 1, Thu eve 6, Thu aft 0, Wed aft 3, Wed aft 7",
                              "Fri aft 9, Sat aft 5, Sat aft 8, Sat eve 2, Wed eve 4, Wed eve 6",
                              "Sat aft 3, Sat eve 0, Sat aft 7, Sat eve 1, Thu aft 8, Thu aft 2",
                              "Sun aft 8, Mon eve 2, Sun aft 4, Sun eve 3, Thu eve 9, Thu eve 5",
                              "Mon aft 1, Mon eve 3, Mon aft 9, Mon eve 6, Fri eve 0, Fri eve 4",
                              "Sun aft 6, Sun eve 4, Sat aft 5, Sun aft 2, Fri aft 7, Fri aft 3"}},
         .clubs = 32, .arrange = seeds_then_pots, .clears_cards = true, .weight = {30, 30}},
        {.rounds = {
            {ROUND_2,       "Fri 26 Jun", "Tue 30 Jun aft", 8, 16, one_match(GOLDEN), INTERNATIONAL,
             {.draw = FIXED, .slots = "Sat aft 1, Sat eve 2, Sun eve 4, Sun aft 0, Mon eve 9, Mon aft 6, Tue eve 7, Tue aft 8"}},
            {QUARTER_FINAL, "Wed 1 Jul",  "Sat 4 Jul",      4,  0, one_match(GOLDEN), INTERNATIONAL,
             {.draw = FIXED, .slots = "Fri eve 0, Fri aft 5, Sat eve 1, Sat aft 3"}},
            {SEMI_FINAL,    "Sun 5 Jul",  "Wed 8 Jul",      2,  0, one_match(GOLDEN), INTERNATIONAL,
             {.draw = FIXED, .slots = "Tue eve 1, Wed eve 0"}},
            {FINAL,         "Thu 9 Jul",  "Sun 12 Jul",     1,  0, one_match(GOLDEN), INTERNATIONAL, {.venue = NATIONAL}},
            {THIRD_PLACE,   "Thu 9 Jul",  "Sat 11 Jul",     1,  0, one_match(), INTERNATIONAL, {.venue = GROUND_2}}},
         .ties = "A1 B2 D1 C2 E1 F2 H1 G2 B1 A2 C1 D2 F1 E2 G1 H2", .clears_cards = true, .weight = {50, 100},
         .winner_readers = ALL_HUMANS, .texts = {.tournament = true}}},
    .verdict = FINALS};
// clang-format on

} // namespace plans
