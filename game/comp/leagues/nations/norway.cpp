// The leagues of Norway.
#include "game/comp/leagues/nations/common.h"

/// The match days around 1 May, by the day of the month of the match day before them.
const std::string MAY_DAY = "{16-17: Sun 26- Apr on e 30 Apr|: on e 30 Apr Sun 3- May} ";

/// The match days around the national holiday on 17 May, when nobody plays, chosen in the same way.
const std::string CONSTITUTION = "{7-11: Wed 13 May on a 16 May|: on a 16 May Wed 20 May} ";

// clang-format off
const DIVISION_RULES NOR_PRM = {
    .comp = NORWEGIAN_PREMIER_DIVISION, .team_count = 14,
    .calendar = "Sun[Sat a] {even: Sun 5 Apr Wed 8 Apr Sun 12 Apr Wed 15 Apr Sun 19 Apr " + MAY_DAY +
                "Wed 6 May Sun 10- May " + CONSTITUTION + "Sun 24 31- May 26 Jul Wed 29 Jul Sun 2 Aug Wed 5 Aug "
                "Sun 9 23 30 Aug 13 20 27 Sep Wed 30 Sep Sun 4 18 Oct|odd: Sun 12 19 Apr " + MAY_DAY +
                "Wed 6 May Sun 10- May " + CONSTITUTION + "Sun 24 31- May 14- Jun Wed 17 Jun "
                "Sun 21- 28 Jun 5 12- 26 Jul 2 9 23 30 Aug 13 20 27 Sep 4 18- Oct}",
    .zone_sizes = {0, 0, 1, 2}, .has_squad_numbers = true, .subs_named = 7, .prize_unit = 50000, .open = {{12, 12, 11, 14}}};

/// See `tie_with_above` for the places that the clubs of the play-off get.
const DIVISION_RULES NOR_FIRST = {
    .comp = NORWEGIAN_FIRST_DIVISION, .team_count = 16,
    .calendar = "{even: Wed 8 Apr Sun 12 Apr Wed 15 Apr Sun 19 Apr " + MAY_DAY + "Wed 6 May Sun 10 May " + CONSTITUTION +
                "Sun 24 May Wed 27 May Sun 31 May Wed 22 Jul Sun 26 Jul Wed 29 Jul Sun 2 Aug Wed 5 Aug Sun 9 Aug Wed 12 Aug "
                "Sun 16 Aug Wed 19 Aug Sun 23 30 Aug Wed 9 Sep Sun 13 20 Sep Wed 23 Sep Sun 27 Sep 4 Oct|odd: Sun 19 Apr " +
                MAY_DAY + "Wed 6 May Sun 10 May " + CONSTITUTION + "Sun 24 May Wed 27 May Sun 31 May 7 Jun Wed 10 Jun "
                "Sun 14 Jun Wed 17 Jun Sun 21 28 Jun 5 12 26 Jul Wed 29 Jul Sun 2 Aug Wed 5 Aug "
                "Sun 9 16 23 30 Aug 13 20 27 Sep 4 Oct}",
    .zone_sizes = {2, 1, 0, 4}, .has_squad_numbers = true, .subs_named = 7, .open = {{3, 3, 2, 4}},
    .stages = tie_with_above({OWN, 3}, {ABOVE, 12}, "Mon 19 Oct", "Sun 25 Oct", 7, {2, 4}, {11, 14}),
    .news = news_of_tie_with_above()};

const PYRAMID_RULES NOR_LEAGUES = {
    .nation = NORWAY, .ruling_body = BODY_NORWEGIAN_LEAGUE, .divisions = {NOR_PRM, NOR_FIRST},
    .pool = {NORWEGIAN_SECOND_DIVISION_GROUP_1, NORWEGIAN_SECOND_DIVISION_GROUP_2, NORWEGIAN_SECOND_DIVISION_GROUP_3,
             NORWEGIAN_SECOND_DIVISION_GROUP_4, NORWEGIAN_SECOND_DIVISION_GROUP_5, NORWEGIAN_SECOND_DIVISION_GROUP_6,
             NORWEGIAN_SECOND_DIVISION_GROUP_7, NORWEGIAN_SECOND_DIVISION_GROUP_8},
    .pool_regions = {{NORWEGIAN_SECOND_DIVISION_GROUP_1, 12}, {NORWEGIAN_SECOND_DIVISION_GROUP_2, 12},
                     {NORWEGIAN_SECOND_DIVISION_GROUP_3, 12}, {NORWEGIAN_SECOND_DIVISION_GROUP_4, 12},
                     {NORWEGIAN_SECOND_DIVISION_GROUP_5, 12}, {NORWEGIAN_SECOND_DIVISION_GROUP_6, 12},
                     {NORWEGIAN_SECOND_DIVISION_GROUP_7, 12}, {NORWEGIAN_SECOND_DIVISION_GROUP_8, 12}}};
// clang-format on
