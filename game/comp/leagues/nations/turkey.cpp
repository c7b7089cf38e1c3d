// The leagues of Turkey. For the match days see calendar.h.
//
// The Second Division has five groups until December. Then the first two of each play in one group for promotion, and the others in
// five classification groups. Play-offs for the last place above, between the winners of these groups and the third to fifth of the
// promotion group, end the season.
#include "game/comp/leagues/nations/common.h"

/// Indexes in the `stages` of the Second Division.
enum {
    SECOND_GROUP,
    THIRD_GROUP,
    FOURTH_GROUP,
    FIFTH_GROUP,
    PROMOTION_GROUP,
    CLASSIFICATION_1,
    CLASSIFICATION_2,
    CLASSIFICATION_3,
    CLASSIFICATION_4,
    CLASSIFICATION_5,
    LAST_PLAY_OFFS,
};

// clang-format off
static STAGE_RULES turkish_group(int16_t code, NAME group, uint8_t team_count, const std::string &days)
{
    return {
        .kind = S::GROUP, .stage_code = code, .group = group, .team_count = team_count,
        .table = {.calendar = days, .zone_sizes = {0, 2, 0, 0}, .league_flags = PROMOTES}};
}

/// The five classification groups are ranked together: their winners share the 11th place, the runners-up the 16th, and so on.
static STAGE_RULES turkish_classification(int16_t code, int8_t group, uint8_t last_place, const std::string &days)
{
    return {
        .kind = S::TABLE, .stage_code = code, .clubs = {{group, 3, last_place}},
        .table = {.calendar = days, .zone_sizes = {0, 1, 0, 1}, .league_flags = PROMOTES, .carry_results = true},
        .next_season = OWN, .places = {11, 16, 21, 26, 31, 36, 41, 46, 51}, .reorders_league_places = true};
}
// clang-format on

/// The winner of a classification group also plays for promotion. The last play-offs are reported like those of a cup.
static std::vector<FATE> turkish_news()
{
    std::vector<FATE> news = {{PROMOTION_GROUP, CHAMPIONS, "{}<%s - Team Name(e.g.Brighton)>{} win promotion"},
                              {.stage = LAST_PLAY_OFFS, .fate = ANY, .is_general = true}};
    for (int group = CLASSIFICATION_1; group <= CLASSIFICATION_5; group++)
        news.push_back({.stage = group,
                        .fate = PROMOTION_PLAYOFF,
                        .headline = "{}<%s Team Name>{} qualify for playoff",
                        .body = "{}<%s Team Name>{} have qualified for the playoff of the {}<%s - First Division>{}.",
                        .short_club = true,
                        .short_comp = true});
    return news;
}

/// The match days of a classification group with eight clubs.
const std::string TUR_8 = "Sun 11 18 25 Feb 4 11 18 25 Mar 8 15 22 29 Apr 6 13 20 May";

// clang-format off
const DIVISION_RULES TUR_FIRST = {
    .comp = TURKISH_FIRST_DIVISION, .team_count = 18,
    .calendar = "Sun[Sat a Fri e] 13 20 27 Aug 10 17 24 Sep Sun[Sun a Fri e] 1 Oct Sun[Sat a Fri e] 15 22 29 Oct 5 12 19 26 "
                "Nov 3 Dec Sun e 10 Dec Sun a 17 Dec 21 28 Jan 4 11 18 25 Feb 4 11 18 Mar 1 8 15 22 29 Apr 6 13- 20- May",
    .zone_sizes = {0, 0, 0, 3}, .has_squad_numbers = true, .subs_named = 7, .payment = 1000000};

const DIVISION_RULES TUR_SECOND = {
    .comp = TURKISH_SECOND_DIVISION, .team_count = 10,
    .calendar = "Sun[Sat a] 13 Aug Sun[] 20 27 Aug 3 10 Sep Sun[Sat a] 17 Sep Sun[] 24 Sep 1 8 15 Oct Sun[Sat a] 22 Oct "
                "Sun[] 29 Oct 5 12 19 Nov Sun[Sat a] 26 Nov Sun[] 3 10 Dec",
    .zone_sizes = {0, 2, 0, 0}, .tie_break_rules = {GOAL_DIFFERENCE, GOALS_SCORED}, .league_flags = PROMOTES, .subs_named = 7,
    .group = TURKISH_SECOND_DIVISION_GROUP_1, .stage_code = GROUP_1,
    .regions = {
        {TURKISH_SECOND_DIVISION_GROUP_1, 10, MAP_REGION::WEST},
        {TURKISH_SECOND_DIVISION_GROUP_2, 11, MAP_REGION::WEST},
        {TURKISH_SECOND_DIVISION_GROUP_3, 10, MAP_REGION::WEST},
        {TURKISH_SECOND_DIVISION_GROUP_4, 10, MAP_REGION::WEST},
        {TURKISH_SECOND_DIVISION_GROUP_5, 10, MAP_REGION::WEST}},
    .status_of_stayers = 1,
    .stages = {
        turkish_group(GROUP_2, TURKISH_SECOND_DIVISION_GROUP_2, 11, "Sun 13 20 27 Aug Wed 30 Aug Sun[Sat a] 3 Sep Sun[] "
                      "Wed 6 Sep Sun 10 17 24 Sep 1 8 Oct Wed 11 Oct Sun 15 22 Oct Sun[Sat a] 29 Oct Sun[] Wed 1 Nov "
                      "Sun 5 12 19 Nov Sun[Sat a] 26 Nov Sun[] 3 10 Dec"),
        turkish_group(GROUP_3, TURKISH_SECOND_DIVISION_GROUP_3, 10, "Sun 13 20 27 Aug Sun[Sat a] 3 Sep "
                      "Sun[] 10 17 24 Sep 1 Oct Sun[Sat a] 8 Oct Sun[] 15 22 29 Oct 5 Nov Sun[Sat a] 12 Nov "
                      "Sun[] 19 26 Nov 3 10 Dec"),
        turkish_group(GROUP_4, TURKISH_SECOND_DIVISION_GROUP_4, 10, "Sun 13 20 Aug Sun[Sat a] 27 Aug Sun[] 3 10 17 24 Sep "
                      "Sun[Sat a] 1 Oct Sun[] 8 15 22 29 Oct Sun[Sat a] 5 Nov Sun[] 12 19 26 Nov 3 Dec Sun[Sat a] 10 Dec"),
        turkish_group(GROUP_5, TURKISH_SECOND_DIVISION_GROUP_5, 10, "Sun 13 Aug Sun[Sat a] 20 Aug Sun[] 27 Aug 3 10 17 Sep "
                      "Sun[Sat a] 24 Sep Sun[] 1 8 15 22 Oct Sun[Sat a] 29 Oct Sun[] 5 12 19 26 Nov Sun[Sat a] 3 Dec "
                      "Sun[] 10 Dec"),
        {.kind = S::TABLE, .stage_code = PROMOTION_PLAY_OFF,
         .clubs = {{OWN, 1, 2}, {SECOND_GROUP, 1, 2}, {THIRD_GROUP, 1, 2}, {FOURTH_GROUP, 1, 2}, {FIFTH_GROUP, 1, 2}},
         .table = {.calendar = "Sun[Sat a] 14 21 28 Jan 4 11 18 25 Feb 4 11 25 Mar 1 8 15 22 29 Apr 6 13 20 May",
                   .zone_sizes = {2, 3, 0, 0}, .tells_playoff_places = false, .is_title = false},
         .next_season = ABOVE, .manager_points = 100},
        turkish_classification(CLASSIFICATION_GROUP_1, OWN, 10, TUR_8),
        turkish_classification(CLASSIFICATION_GROUP_2, SECOND_GROUP, 11, "Sun 11 Feb Wed 14 Feb Sun 18 25 Feb 4 Mar Wed 7 Mar "
                               "Sun 11 18 25 Mar Wed 28 Mar Sun 8 15 22 Apr Wed 25 Apr Sun 29 Apr 6 13 20 May"),
        turkish_classification(CLASSIFICATION_GROUP_3, THIRD_GROUP, 10, TUR_8),
        turkish_classification(CLASSIFICATION_GROUP_4, FOURTH_GROUP, 10, TUR_8),
        turkish_classification(CLASSIFICATION_GROUP_5, FIFTH_GROUP, 10, TUR_8),
        {.kind = S::CUP, .stage_code = PLAY_OFF,
         .clubs = {{PROMOTION_GROUP, 3, 5}, {CLASSIFICATION_1, 1}, {CLASSIFICATION_2, 1}, {CLASSIFICATION_3, 1},
                   {CLASSIFICATION_4, 1}, {CLASSIFICATION_5, 1}},
         .cup = {.rounds = {
                     {QUARTER_FINAL, "Mon 21 May +1", "Sat 26 May +1", 4, 8, one_match(), PLAY_OFFS,
                      {.venue = BETWEEN | SIZED}},
                     {SEMI_FINAL,    "Sun 27 May +1", "Mon 28 May +1", 2, 0, one_match(), PLAY_OFFS,
                      {.venue = BETWEEN | SIZED}},
                     {FINAL,         "Tue 29 May +1", "Wed 30 May +1", 1, 0, one_match(), PLAY_OFFS,
                      {.venue = BETWEEN | SIZED}}}},
         .next_season = ABOVE, .manager_points = 100}},
    .honours = {{PROMOTION_GROUP, 1, 3}}, .news = turkish_news()};

const PYRAMID_RULES TUR_LEAGUES = {
    .nation = TURKEY, .ruling_body = BODY_TURKISH_LEAGUE, .divisions = {TUR_FIRST, TUR_SECOND},
    .pool = {TURKISH_LOWER_DIVISION}};
// clang-format on
