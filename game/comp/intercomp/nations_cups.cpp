// The nations cups of the continents outside Europe, the cup of their winners, and the Olympic tournament. tournament_plans.h
// explains how to read them, and tournament_plan.h what each member means.
#include "game/comp/tournament/tournament_plans.h"

#include "game/comp/comp_util.h"
#include "game/database/clubs.h"
#include "game/database/database.h"

namespace plans {

constexpr TEXTS FOR_QUARTER_FINALS = {.through = "{}<%s - Team Name(e.g.South Africa)>{} qualify for quarter finals"};

// clang-format off
const PLAN AFRICAN_NATIONS = {
    .comp = AFRICAN_CUP_OF_NATIONS, .ruling_body = BODY_INTERNATIONAL, .subs_named = 7, .team_label_kind = COMP::NATIONAL_SIDES,
    .importance_base = 15, .every = 2, .first = 2002, .entry = "Sat 5 Oct -1",
    .entrants = {{NATIONS, REST, {AFRICA}}, {HOSTS, 2, {}}},
    .phases = {
        {.stage_code = GROUP_1,
         .tables = {.groups = 4,
                    .days = {"Sun 8 Feb", "Thu 12 Feb", "Mon 16 Feb"},
                    .slots = {"Sat aft 0, Sun aft 1, Wed aft 0, Wed eve 1, Sun aft 0, Sun aft 1",
                              "Mon aft 0, Mon eve 1, Thu aft 0, Thu eve 1, Mon aft 0, Mon aft 1",
                              "Sun aft 2, Sun eve 2, Wed eve 2, Thu eve 2, Mon eve 2, Mon eve 1",
                              "Mon eve 2, Tue eve 2, Fri aft 2, Fri eve 2, Tue aft 1, Tue aft 2"}},
         .clubs = 16, .arrange = deal_pots, .weight = {25, 25}, .texts = FOR_QUARTER_FINALS},
        {.rounds = {
            {QUARTER_FINAL, "Wed 18 Feb", "Sat 21 Feb",     4, 8, one_match(), INTERNATIONAL,
             {.slots = "Fri eve 2, Sat aft 0, Sat eve 1, Sun aft 1"}},
            {SEMI_FINAL,    "Mon 23 Feb", "Wed 25 Feb aft", 2, 0, one_match(), INTERNATIONAL, {.slots = "Wed aft 0, Wed eve 2"}},
            {FINAL,         "Thu 26 Feb", "Sat 28 Feb",     1, 0, one_match(), INTERNATIONAL, {.venue = NATIONAL}},
            {THIRD_PLACE,   "Thu 26 Feb", "Fri 27 Feb",     1, 0, one_match(), INTERNATIONAL, {.venue = GROUND_1}}},
         .weight = {40, 100}, .texts = {.tournament = true}}}};

const PLAN ASIA_NATIONS = {
    .comp = ASIAN_CUP, .ruling_body = BODY_INTERNATIONAL, .subs_named = 7, .team_label_kind = COMP::NATIONAL_SIDES,
    .importance_base = 15, .every = 4, .first = 2000, .entry = "Sat 5 Jun",
    .entrants = {{NATIONS, REST, {ASIA}}, {HOSTS, 2, {}}},
    .phases = {
        {.stage_code = GROUP_A,
         .tables = {.groups = 3, .best_next = 2,
                    .days = {"Fri 13 Oct", "Mon 16 Oct", "Thu 19 Oct"},
                    .slots = {"Thu aft 0, Thu eve 1, Sun aft 0, Sun eve 1, Wed aft 0, Wed eve 1",
                              "Fri aft 0, Fri eve 1, Mon aft 0, Mon eve 1, Thu aft 0, Thu eve 1",
                              "Sat aft 0, Sat eve 1, Tue aft 0, Tue eve 1, Fri aft 0, Fri eve 1"}},
         .clubs = 12, .arrange = pots_by_reputation, .weight = {25, 25}, .texts = FOR_QUARTER_FINALS},
        {.rounds = {
            {QUARTER_FINAL, "Sat 21 Oct", "Mon 23 Oct",     4, 8, one_match(), INTERNATIONAL,
             {.draw = FIXED, .slots = "Mon eve 1, Mon aft 0, Tue eve 1, Tue aft 0"}},
            {SEMI_FINAL,    "Wed 25 Oct", "Thu 26 Oct",     2, 0, one_match(), INTERNATIONAL, {.slots = "Thu eve 1, Thu aft 0"}},
            {FINAL,         "Fri 27 Oct", "Sun 29 Oct eve", 1, 0, one_match(), INTERNATIONAL, {.venue = NATIONAL}},
            {THIRD_PLACE,   "Fri 27 Oct", "Sun 29 Oct",     1, 0, one_match(), INTERNATIONAL, {.venue = GROUND_1}}},
         .ties = "A1 T1 B1 T2 C1 A2 B2 C2", .weight = {40, 100}, .texts = {.tournament = true}}}};

/// Despite the name: the championship of South America, with two guests from the north.
const PLAN GOLDCUP = {
    .comp = COPA_AMERICA, .ruling_body = BODY_INTERNATIONAL, .subs_named = 7, .team_label_kind = COMP::NATIONAL_SIDES,
    .importance_base = 15, .every = 2, .first = 2001, .entry = "Sat 20 Mar",
    .entrants = {{NATIONS, 10, {SOUTH_AMERICA}}, {NAMED, 2, {MEXICO, UNITED_STATES}}},
    .phases = {
        {.stage_code = GROUP_A,
         .tables = {.groups = 3, .best_next = 2,
                    .days = {"Thu 6 Jul", "Mon 10 Jul", "Thu 13 Jul"},
                    .slots = {"Wed eve 0, Thu eve 2, Sun aft 3, Sun eve 1, Wed aft 0, Wed eve 2",
                              "Fri aft 1, Fri eve 3, Mon aft 0, Mon eve 2, Thu aft 1, Thu eve 3",
                              "Sat aft 2, Sat eve 0, Tue aft 3, Tue eve 1, Fri aft 0, Fri eve 2"}},
         .clubs = 12, .arrange = deal_in_turn, .weight = {25, 25}, .texts = FOR_QUARTER_FINALS},
        {.rounds = {
            {QUARTER_FINAL, "Sat 15 Jul", "Sun 16 Jul",     4, 8, one_match(), INTERNATIONAL,
             {.slots = "Sun eve 0, Sun aft 1, Mon aft 3, Mon eve 2"}},
            {SEMI_FINAL,    "Tue 18 Jul", "Wed 19 Jul aft", 2, 0, one_match(), INTERNATIONAL, {.slots = "Wed aft 1, Wed eve 0"}},
            {FINAL,         "Thu 20 Jul", "Sun 23 Jul",     1, 0, one_match(), INTERNATIONAL, {.venue = NATIONAL}},
            {THIRD_PLACE,   "Thu 20 Jul", "Sat 22 Jul",     1, 0, one_match(), INTERNATIONAL, {.venue = GROUND_2}}},
         .weight = {40, 100}, .texts = {.tournament = true}}}};

const PLAN OCEANIA_NATIONS = {
    .comp = OCEANIA_NATIONS_CUP, .ruling_body = BODY_INTERNATIONAL, .subs_named = 7, .team_label_kind = COMP::NATIONAL_SIDES,
    .importance_base = 15, .every = 2, .first = 2002, .entry = "Sat 5 Jun",
    .entrants = {{NAMED, 2, {AUSTRALIA, NEW_ZEALAND}}, {NATIONS, 2, {MELANESIA}},
                 {.pick = NATIONS, .places = 2, .from = {POLYNESIA}, .without = {NEW_ZEALAND}}},
    .phases = {
        {.stage_code = GROUP_1,
         .tables = {.groups = 2,
                    .days = {"Fri 10 Nov", "Mon 13 Nov", "Wed 15 Nov"},
                    .slots = {"Fri aft 0, Mon aft 1, Wed aft 0", "Fri eve 1, Mon eve 0, Wed eve 1"}},
         .clubs = 6, .arrange = deal_pots, .weight = {25, 25},
         .texts = {.through = "{}<%s - Team Name(e.g.South Africa)>{} qualify for semi finals"}},
        {.rounds = {
            {SEMI_FINAL,  "Thu 16 Nov", "Fri 17 Nov aft", 2, 4, one_match(), INTERNATIONAL,
             {.draw = FIXED, .slots = "Fri eve 1, Fri aft 0"}},
            {FINAL,       "Sat 18 Nov", "Sun 19 Nov eve", 1, 0, one_match(), INTERNATIONAL, {.venue = NATIONAL}},
            {THIRD_PLACE, "Sat 18 Nov", "Sun 19 Nov",     1, 0, one_match(), INTERNATIONAL, {.venue = GROUND_1}}},
         .ties = "A1 B2 A2 B1", .weight = {40, 100}, .texts = {.tournament = true}}}};

/// Adds the first of `sides` that is not in the field yet, or else the first of the great nations that is not.
static void add_side(FIELD &field, CLUB_LIST sides)
{
    for (NAME name : {BRAZIL, ITALY, SPAIN, ARGENTINA, UNITED_STATES, AUSTRALIA, FRANCE, GERMANY})
        if (const ref<NATION> nation{name}) sides.push_back(get_nation_main_team(nation));
    const auto chosen =
        std::ranges::find_if(sides, [&](const CLUB *side) { return side && side->nation && !is_in(field, side); });
    if (chosen != sides.end()) field.push_back({ref(*chosen)});
}

/// Adds the hosts, the holders and the champions of the continents. North America has no championship, so
/// its side is drawn by lot.
static void continental_champions(TOURNAMENT &cup, FIELD &field)
{
    const auto best_of = [](NAME name) {
        const ref<COMP_RECORD> comp(name);
        return CLUB_LIST{get_comp_winner(comp, 0), get_comp_winner(comp, 1), get_comp_winner(comp, 2)};
    };
    CLUB_LIST north_americans;
    for (NAME name : {UNITED_STATES, CANADA, MEXICO, JAMAICA})
        if (const ref<NATION> nation{name}) north_americans.push_back(get_nation_main_team(nation));
    draw_lots(north_americans);
    add_side(field, cup.host_sides());
    add_side(field, best_of(CONFEDERATIONS_CUP));
    add_side(field, best_of(EUROPEAN_FOOTBALL_CHAMPIONSHIP));
    add_side(field, north_americans);
    for (NAME comp : {COPA_AMERICA, AFRICAN_CUP_OF_NATIONS, OCEANIA_NATIONS_CUP, ASIAN_CUP}) add_side(field, best_of(comp));
}

const PLAN FIFA_CONFED = {
    .comp = CONFEDERATIONS_CUP, .ruling_body = BODY_INTERNATIONAL, .subs_named = 7, .team_label_kind = COMP::NATIONAL_SIDES,
    .importance_base = 15, .every = 2, .first = 2001, .entry = "Sat 20 Feb", .choose = continental_champions,
    .phases = {
        {.stage_code = GROUP_1,
         .tables = {.groups = 2,
                    .days = {"Sat 29 Jul", "Tue 1 Aug", "Fri 4 Aug"},
                    .tie_breaks = MUTUAL_FIRST,
                    .slots = {"Sun aft 0, Sun eve 1, Tue aft 0, Tue eve 1, Thu aft 0, Thu eve 1",
                              "Sat aft 1, Sat eve 0, Wed aft 1, Wed eve 0, Fri aft 0, Fri eve 1"}},
         .clubs = 8, .arrange = deal_in_turn, .weight = {25, 25},
         .texts = {.through = "{}<%s - Team Name(e.g.South Africa)>{} qualify for semi-finals"}},
        {.rounds = {
            {SEMI_FINAL,  "Sat 5 Aug", "Sun 6 Aug",     2, 4, one_match(GOLDEN), INTERNATIONAL,
             {.draw = FIXED, .slots = "Sun aft 1, Sun aft 0"}},
            {FINAL,       "Mon 7 Aug", "Wed 9 Aug aft", 1, 0, one_match(GOLDEN), INTERNATIONAL, {.venue = NATIONAL}},
            {THIRD_PLACE, "Mon 7 Aug", "Tue 8 Aug aft", 1, 0, one_match(GOLDEN), INTERNATIONAL, {.venue = GROUND_1}}},
         .ties = "A2 B1 A1 B2", .weight = {50, 100}, .winner_readers = ALL_HUMANS, .texts = {.tournament = true}}}};

/// Returns the hosts and the best nations of each continent, group by group. Some nations send no side, nor does the Caribbean.
static std::vector<const NATION *> olympic_nations(const CLUB_LIST &hosts)
{
    constexpr NAME ABSENT[] = {SCOTLAND, ENGLAND, WALES, REPUBLIC_OF_IRELAND, NORTHERN_IRELAND, NORWAY, SWEDEN};
    // Each continent, and the number of places that it and those before it have together.
    constexpr std::pair<NAME, size_t> QUOTAS[] = {{EUROPE, 5},         {AFRICA, 8}, {NORTH_AMERICA, 10},
                                                  {SOUTH_AMERICA, 12}, {ASIA, 15},  {OCEANIA, 16}};
    // Indexes of `chosen`: four sides for each of the four groups, as far as possible from different continents.
    constexpr size_t GROUPS[] = {0, 5, 9, 13, 1, 6, 10, 14, 2, 7, 11, 15, 3, 8, 12, 4};
    std::vector<const NATION *> candidates, chosen, grouped;
    for (const NATION &nation : all_nations())
        if (nation.region != REGION_CARIBBEAN && std::ranges::none_of(ABSENT, [&](NAME name) { return ref(&nation) == name; }))
            candidates.push_back(&nation);
    std::ranges::stable_sort(candidates, std::greater(), [&](const NATION *nation) {
        return std::pair(std::ranges::count(hosts, get_nation_main_team(nation)),
                         int(get_nation_second_team(nation)->reputation));
    });
    for (const auto &[continent, places_so_far] : QUOTAS)
        for (const NATION *nation : candidates)
            if (nation->continent == continent && chosen.size() < places_so_far) chosen.push_back(nation);
    for (size_t place : GROUPS)
        if (place < chosen.size()) grouped.push_back(chosen[place]);
    return grouped;
}

/// The nations send their second sides.
static void olympic_field(TOURNAMENT &games, FIELD &field)
{
    constexpr NAME OF_2000[] = {AUSTRALIA, ITALY, NIGERIA, HONDURAS, UNITED_STATES, CZECH_REPUBLIC, CAMEROON, KUWAIT,
                                SOUTH_AFRICA, JAPAN, BRAZIL, SLOVAKIA, CHILE, MOROCCO, SOUTH_KOREA, SPAIN};
    std::vector<const NATION *> nations;
    if (games.season_year != 2000) nations = olympic_nations(games.host_sides());
    else
        for (NAME name : OF_2000) nations.push_back(ref<NATION>(name));
    for (const NATION *nation : nations)
        if (nation) field.push_back({ref(get_nation_second_team(nation))});
}

const PLAN OLYMPICS = {
    .comp = FOOTBALL_TOURNAMENT_OF_THE_OLYMPIC_GAMES, .ruling_body = BODY_INTERNATIONAL, .subs_named = 7,
    .team_label_kind = COMP::NATIONAL_SIDES, .importance_base = 15, .every = 4, .first = 2000, .entry = "Sat 20 Mar",
    .choose = olympic_field,
    .phases = {
        {.stage_code = GROUP_1,
         .tables = {.groups = 4,
                    .days = {"Wed 13 Sep", "Sat 16 Sep", "Tue 19 Sep"},
                    .slots = {"Wed aft 0, Wed aft 2, Sat aft 0, Sat aft 2, Tue aft 0, Tue aft 2",
                              "Wed aft 1, Wed aft 3, Sat aft 1, Sat aft 3, Tue aft 1, Tue aft 3",
                              "Thu aft 1, Thu aft 3, Sun aft 1, Sun aft 3, Wed aft 1, Wed aft 3",
                              "Thu aft 0, Thu aft 2, Sun aft 0, Sun aft 2, Wed aft 0, Wed aft 2"}},
         .clubs = 16, .weight = {25, 25}, .texts = FOR_QUARTER_FINALS},
        {.rounds = {
            {QUARTER_FINAL, "Thu 21 Sep", "Sat 23 Sep",     4, 8, one_match(), INTERNATIONAL,
             {.draw = FIXED, .slots = "Sat eve 3, Sat eve 2, Sat eve 1, Sat eve 0"}},
            {SEMI_FINAL,    "Sun 24 Sep", "Tue 26 Sep aft", 2, 0, one_match(), INTERNATIONAL,
             {.draw = FIXED, .slots = "Wed eve 1, Wed aft 0"}},
            {FINAL,         "Thu 28 Sep", "Sat 30 Sep",     1, 0, one_match(), INTERNATIONAL, {.venue = NATIONAL}},
            {THIRD_PLACE,   "Thu 28 Sep", "Fri 29 Sep aft", 1, 0, one_match(), INTERNATIONAL, {.venue = GROUND_1}}},
         .ties = "A1 B2 C1 D2 A2 B1 C2 D1", .weight = {40, 100}, .texts = {.tournament = true}}},
    .third = NOT_IN_CAREERS};
// clang-format on

} // namespace plans
