// The leagues of Finland: a second phase to which clubs bring points, and clubs chosen by latitude.
#include "game/comp/leagues/nations/common.h"

/// Indexes in the `stages` of the First Division.
enum { SOUTHERN_TABLE, CHAMPIONSHIP_TABLE, NORTHERN_RELEGATION, SOUTHERN_RELEGATION };

enum SIDE { UNKNOWN, NORTH, SOUTH };

static SIDE side_of(const CLUB *club)
{
    constexpr double BORDER = 61.08; // degrees of latitude
    const CITY *city = get_home_city(club);
    if (!city) return UNKNOWN;
    return city->latitude > BORDER ? NORTH : SOUTH;
}

/// Moves clubs from one list to the other, in their order, until `to` has `count`. UNKNOWN accepts clubs from both sides.
static void take(CLUB_LIST &from, CLUB_LIST &to, size_t count, SIDE side)
{
    for (auto club = from.begin(); club != from.end() && to.size() < count;)
        if (side == UNKNOWN || side_of(*club) == side) {
            to.push_back(*club);
            club = from.erase(club);
        } else ++club;
}

/// Four clubs of the lower division are promoted directly, two of them from the north if there are two. The next northern and
/// the next southern club play against the thirds of the relegation groups.
static CLUB_LIST northern_and_southern(DIVISION &first, int, CLUB_LIST clubs)
{
    if (clubs.size() < 8) return {}; // there are no opponents, so the thirds stay
    CLUB_LIST lower(clubs.begin() + 2, clubs.end()), up, north, south;
    take(lower, up, 2, NORTH);
    take(lower, up, 4, SOUTH);
    take(lower, up, 4, UNKNOWN);
    take(lower, north, 1, NORTH);
    take(lower, south, 1, SOUTH);
    take(lower, north, 1, UNKNOWN);
    take(lower, south, 1, UNKNOWN);
    // Clubs are promoted from the front of the pool. The two in the play-off return to it after their matches: a winner to the
    // front, a loser to the end.
    first.pool.clear();
    for (const CLUB_LIST &list : {up, lower})
        for (const CLUB *club : list) first.pool.emplace_back(club);
    return {clubs[0], north[0], clubs[1], south[0]};
}

// clang-format off
const DIVISION_RULES FIN_PRM = {
    .comp = FINNISH_PREMIER_DIVISION, .team_count = 12,
    .calendar = "Sat 29 Apr Wed 3 10 May Mon 15 May Sun 21 May Wed 24 May Sun 28 May Wed 31 May 7 14 Jun Mon 19 26 Jun 3 Jul "
                "Sun 9 Jul Wed 12 Jul Sun 16 Jul Wed 19 26 Jul Sun 30 Jul Wed 2 Aug Sun 6 13 20 27 Aug Wed 6 Sep "
                "Sun 10 17 Sep Wed 20 Sep Sun 1 15 22 Oct Wed 25 Oct Sat 28 Oct",
    .zone_sizes = {0, 0, 1, 1}, .meetings = 3, .has_squad_numbers = true, .prize_unit = 35000, .status_of_stayers = 1,
    .open = {{11, 11, 11, 12}}};
// clang-format on

const std::string FIN_GROUP_DAYS =
    "Sat 29 Apr Sun 7 May Sat 13 May Thu 18 May Sun 21 28 May Thu 1 8 15 Jun Sun 18 25 Jun Sat 1 Jul "
    "Sun 23 30 Jul Wed 2 Aug Sun 6 13 19 Aug";

const std::string FIN_RELEGATION_DAYS = "Sun 27 Aug Wed 30 Aug 6 Sep Sun 10 17 24 Sep 1 15 22 29 Oct";

// clang-format off
const DIVISION_RULES FIN_FIRST = {
    .comp = FINNISH_FIRST_DIVISION, .team_count = 10, .calendar = FIN_GROUP_DAYS, .zone_sizes = {5, 0, 0, 0},
    .league_flags = QUALIFIES, .has_squad_numbers = true, .prize_unit = 10000, .group = FINNISH_FIRST_DIVISION_NORTH,
    .stage_code = NORTHERN_SECTION, .regions = {{FINNISH_FIRST_DIVISION_SOUTH, 10}, {FINNISH_FIRST_DIVISION_NORTH, 10}},
    .stages = {
        {.kind = S::GROUP, .stage_code = SOUTHERN_SECTION, .group = FINNISH_FIRST_DIVISION_SOUTH, .team_count = 10,
         .table = {.calendar = FIN_GROUP_DAYS, .zone_sizes = {5, 0, 0, 0}, .league_flags = QUALIFIES, .prize_unit = 10000}},
        // The clubs begin with 5, 3, 2, 1 or 0 points for their places in the groups. Both winners get 5, not 4.
        {.kind = S::TABLE, .stage_code = CHAMPIONSHIP_GROUP,
         .clubs = {{OWN, 1}, {SOUTHERN_TABLE, 1}, {OWN, 2}, {SOUTHERN_TABLE, 2}, {OWN, 3}, {SOUTHERN_TABLE, 3}, {OWN, 4},
                   {SOUTHERN_TABLE, 4}, {OWN, 5}, {SOUTHERN_TABLE, 5}},
         .table = {.calendar = "Sun 27 Aug Wed 6 Sep Sun 10 17 24 Sep 1 15 22 29 Oct", .meetings = 1,
                   .zone_sizes = {1, 1, 0, 0}, .fixture_priority = PLAY_OFFS, .start_points = {5, 5, 3, 3, 2, 2, 1, 1, 0, 0}},
         .open = {{2, 2, 1, 2}}, .next_season = ABOVE},
        {.kind = S::TABLE, .stage_code = NORTHERN_RELEGATION_SECTION, .clubs = {{OWN, 6, 10}},
         .table = {.calendar = FIN_RELEGATION_DAYS, .zone_sizes = {0, 0, 1, 2}, .league_flags = PROMOTES,
                   .fixture_priority = PLAY_OFFS, .carry_results = true},
         .open = {{15, 15, 15, 17}}, .next_season = OWN, .places = {11, 13, 15, 17, 19}},
        {.kind = S::TABLE, .stage_code = SOUTHERN_RELEGATION_SECTION, .clubs = {{SOUTHERN_TABLE, 6, 10}},
         .table = {.calendar = FIN_RELEGATION_DAYS, .zone_sizes = {0, 0, 1, 2}, .league_flags = PROMOTES,
                   .fixture_priority = PLAY_OFFS, .carry_results = true},
         .open = {{15, 15, 15, 17}}, .next_season = OWN, .places = {11, 13, 15, 17, 19}},
        {.kind = S::CUP, .stage_code = PROMOTION_PLAY_OFF, .clubs = {{CHAMPIONSHIP_TABLE, 2}, {ABOVE, 11}},
         .cup = {.rounds = {{0, "Mon 30 Oct", "Sun 5 Nov", 1, 2, two_legs(7), PLAY_OFFS}}}, .next_season = ABOVE,
         .places = {1, 2}, .places_above = {11, 12}},
        {.kind = S::CUP, .stage_code = RELEGATION_PLAY_OFF,
         .clubs = {{NORTHERN_RELEGATION, 3}, {SOUTHERN_RELEGATION, 3}, {POOL, 1, 50}}, .choose = northern_and_southern,
         .cup = {.rounds = {{0, "Mon 30 Oct", "Sun 5 Nov", 2, 4, two_legs(7), PLAY_OFFS, {.draw = FIXED}}},
                 .draws_home_sides = true},
         .next_season = OWN, .winners = 2, .places = {15, 15, 17, 17}}},
    .honours = {{CHAMPIONSHIP_TABLE, 1, 3}},
    .news = {
        {.stage = OWN, .fate = QUALIFIED, .headline = "{}<%s Team Name>{} qualify for championship group",
         .body = "{}<%s Team Name>{} have qualified for the championship group stage of the {}<%s - Premier Division>{}.",
         .short_comp = true}}};

const PYRAMID_RULES FIN_LEAGUES = {
    .nation = FINLAND, .ruling_body = BODY_FINNISH_LEAGUE, .divisions = {FIN_PRM, FIN_FIRST},
    .pool = {FINNISH_LOWER_DIVISION}};
// clang-format on
