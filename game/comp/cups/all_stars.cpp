// The all-star game of the American major league: the best players of its eastern clubs against those of its western clubs.
#include "game/comp/tournament/tournament_plans.h"

#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/position.h"
#include "game/injury/injury.h"
#include "game/national/national_teams.h"
#include "game/people/ratings.h"

namespace plans {

/// Returns the clubs from which a side is picked.
static CLUB_LIST clubs_of_side(const CLUB *side)
{
    constexpr NAME EAST[] = {NEW_ENGLAND_REVOLUTION, NY_NJ_METROSTARS, WASHINGTON_DC_UNITED,
                             MIAMI_FUSION_FC,        COLUMBUS_CREW,    TAMPA_BAY_MUTINY};
    CLUB_LIST clubs;
    for (CLUB &club : ordinary_clubs()) {
        const bool eastern = std::ranges::any_of(EAST, [&](NAME name) { return ref(&club) == name; });
        if (club.current_division && club.current_division == AMERICAN_MAJOR_LEAGUE &&
            eastern == (ref(side) == MLS_ALL_STARS_EAST))
            clubs.push_back(&club);
    }
    return clubs;
}

/// The clubs of the Central Conference play for either side, but lend no ground.
static bool lends_its_ground(const CLUB *club)
{
    constexpr NAME CENTRAL[] = {COLUMBUS_CREW, TAMPA_BAY_MUTINY, DALLAS_BURN, CHICAGO_FIRE};
    return std::ranges::none_of(CENTRAL, [&](NAME name) { return ref(club) == name; });
}

/// The East is at home in odd years, the West in even ones. Each side borrows the ground of one of its clubs.
static void all_star_sides(TOURNAMENT &game, FIELD &field)
{
    for (NAME name : {MLS_ALL_STARS_EAST, MLS_ALL_STARS_WEST}) {
        CLUB *side = ref<CLUB>(name);
        CLUB_LIST clubs = side ? clubs_of_side(side) : CLUB_LIST();
        std::erase_if(clubs, [](const CLUB *club) { return !lends_its_ground(club); });
        if (clubs.empty()) continue;
        side->nation = ref<NATION>(UNITED_STATES);
        side->stadium = clubs[random(int(clubs.size()))]->stadium;
        side->owns_stadium = false;
        const bool at_home = game.season_year % 2 == (name == MLS_ALL_STARS_EAST ? 1 : 0);
        field.push_back({ref(side), int8_t(at_home ? 1 : 0)}); // the higher seed plays at home
    }
}

/// The players stay with their clubs. The side's squad only lists them.
static void pick_all_star_squad(CLUB &side, DATE match_day)
{
    constexpr size_t MOST_CANDIDATES = 127; // the game's rule: less known players are not considered
    constexpr TEAM_PLACE KEEPER = {ROLE_GOALKEEPER}, DEFENDER = {ROLE_DEFENDER}, MIDFIELDER = {ROLE_MIDFIELDER};
    constexpr TEAM_PLACE CENTRE_BACK = {ROLE_DEFENDER | LANE_CENTRE}, CENTRE_MIDFIELDER = {ROLE_MIDFIELDER | LANE_CENTRE};
    constexpr TEAM_PLACE FORWARD = {ROLE_FORWARD};
    // clang-format off
    constexpr TEAM_PLACE PLACES[] = {
        KEEPER, KEEPER, KEEPER,
        {ROLE_DEFENDER | LANE_RIGHT}, {ROLE_DEFENDER | LANE_LEFT}, DEFENDER, DEFENDER, CENTRE_BACK, CENTRE_BACK, CENTRE_BACK,
        {ROLE_MIDFIELDER | LANE_RIGHT}, {ROLE_MIDFIELDER | LANE_LEFT}, MIDFIELDER, MIDFIELDER,
        CENTRE_MIDFIELDER, CENTRE_MIDFIELDER, FORWARD, FORWARD, FORWARD, FORWARD};
    // clang-format on
    for (size_t place = 0; place < std::size(side.squad); place++) side.squad[place] = nullptr;
    std::vector<STAFF *> candidates;
    for (const CLUB *club : clubs_of_side(&side))
        for (STAFF *person : club->squad)
            if (person && person->player && person->club == club && injury->get_injury_status(person) != INJURY::INJURED &&
                !national_teams->get_international_duty(person, match_day))
                candidates.push_back(person);
    std::ranges::stable_sort(candidates, std::greater(),
                             [](const STAFF *person) { return int(person->player->current_reputation); });
    candidates.resize(std::min(candidates.size(), MOST_CANDIDATES));
    int filled = 0;
    for (const STAFF *person : select_players_for_positions(candidates, PLACES, 0, {.flags = RATE_CLUB_FORM}))
        if (person) side.squad[filled++] = person;
}

/// Runs every evening, and picks the squads a week before the match. If the match gets another day in the plan below, change
/// this day too.
static void pick_all_star_squads(TOURNAMENT &game)
{
    if (game_date != DAY("Sun 26 Jul").date(game.season_year)) return;
    for (CLUB *side : game.collect_teams()) pick_all_star_squad(*side, game.get_first_match_date());
}

// clang-format off
// A domestic match, but it counts as a continental one wherever a rule reads its priority.
const PLAN USA_MLS_ALL_STARS = {
    .comp = AMERICAN_MLS_ALL_STARS, .choose = all_star_sides,
    .phases = {{.rounds = {
        {0, "Sat 15 Jun", "Sun 2 Aug", 1, 2, one_match(SHOOT_OUT), CONTINENTAL, {.home = HIGHER_SEED}}}}},
    .evening = pick_all_star_squads};
// clang-format on

} // namespace plans
