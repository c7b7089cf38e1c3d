// A club's reputation, adjusted for its place in the division.
#include "game/comp/statistics/comp_stats.h"
#include "game/contract/contract_manager.h"
#include "game/database/likes.h"
#include "game/people/club_rating.h"
#include "game/people/player_stats.h"

#include <algorithm>

namespace {

constexpr int FACTOR_PLACES = 20;
constexpr double USUAL_FACTOR = 1.3;

/// Returns the points per match that belong to a place. The table has 20 places; others are scaled to it. The game's rule: the
/// tenth and the eleventh place have the same points.
double place_factor(int place, int teams)
{
    static constexpr double FACTORS[FACTOR_PLACES] = {2.1,  2.025, 1.95, 1.85, 1.75, 1.65, 1.55, 1.45, 1.4,  1.35,
                                                      1.35, 1.3,   1.25, 1.2,  1.15, 1.1,  1.05, 1.0,  0.95, 0.9};
    return FACTORS[std::clamp((place - 1) * FACTOR_PLACES / (teams ? teams : FACTOR_PLACES), 0, FACTOR_PLACES - 1)];
}

/// Returns the points per match that belong to the club's place. Until it has played 20 matches, last season's place counts too.
double season_factor(const CLUB &club, const COMP &division)
{
    const TEAM_STATS *row = division.stats ? division.stats->get_team_row(&club) : nullptr;
    const int teams = division.team_count, played = row ? std::min<int>(row->played, FACTOR_PLACES) : 0;
    const double now = row ? place_factor(row->standing.position, teams) : 0;
    if (played == FACTOR_PLACES) return now;

    // The game's rule: a club without a place last season gets the usual factor only if the division has 20 teams. In a division
    // of another size it counts as the first.
    const bool of_twenty = teams == 0 || teams == FACTOR_PLACES;
    const bool no_place = of_twenty && (club.league_position < 1 || club.league_position > FACTOR_PLACES);
    const double before =
        club.previous_division != club.current_division || no_place ? USUAL_FACTOR : place_factor(club.league_position, teams);
    return (before * (FACTOR_PLACES - played) + now * played) * 0.05;
}

bool is_own_player(const CLUB *club, const STAFF *person)
{
    const STAFF_CONTRACT *contract =
        person && person->player && contract_manager ? contract_manager->get_staff_contract(person) : nullptr;
    return contract && contract->club == club;
}

int affection_for(const CLUB *club, const STAFF *player)
{
    constexpr int AFFECTION = 500;
    if (staff_favours_club(player, club)) return AFFECTION;
    return staff_dislikes_club(player, club) ? -AFFECTION : 0;
}

} // namespace

int get_effective_club_reputation(const CLUB *club, const STAFF *player)
{
    constexpr int REPUTATION_PER_RANK = 500;
    if (!club->current_division) return club->reputation;
    const bool own_player = is_own_player(club, player);
    const int bonus = own_player ? affection_for(club, player) : 0;
    const COMP *division = get_comp(club->current_division);
    const int level_of_division = club->current_division->comp_rank_value * REPUTATION_PER_RANK;
    if (!division || level_of_division <= club->reputation) return club->reputation + bonus;

    double success = season_factor(*club, *division);
    if (own_player && player_stats)
        success =
            (player_stats->get_player_stat(player->player, SENIOR_CLUB_STATS, STAT_STEADIED_POINTS, float(success)) + success) *
            0.5;
    // Below about 1.3 points a match only the club's reputation counts, and from 2 on only the level of its division.
    const double tenths_of_division = std::clamp(success * 14 - 18, 0.0, 10.0);
    return bonus + int(((10 - tenths_of_division) * club->reputation + tenths_of_division * level_of_division) * 0.1);
}
