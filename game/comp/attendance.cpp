// How many people come to see a match. `compute_attendance`, at the end, has the steps.
//
// The supporters of a club who come are its average attendance, times the interest in the match, times the share of them who
// travel to the ground. Results, rivals, television and the division change that number, and the ground limits it.
#include "engine/random.h"
#include "engine/steps.h"
#include "game/comp/cups/cup.h"
#include "game/comp/match_kind.h"
#include "game/comp/stadium_manager.h"
#include "game/comp/statistics/comp_stats.h"
#include "game/database/clubs.h"
#include "game/database/database.h"

#include <algorithm>
#include <cmath>

using enum FIXTURE::PRIORITY;

namespace {

int reputation_band(const CLUB *club) { return std::max(club->reputation / 500, 1); }
int comp_rank(const COMP_RECORD *comp) { return comp ? comp->comp_rank_value : 0; }
const CITY *home_town(const CLUB *club)
{
    if (club->stadium) return club->stadium->city;
    return is_national_team(club) && club->nation ? club->nation->capital : ref<CITY>();
}
bool is_home_league_match(const FIXTURE &fixture) { return fixture.comp && fixture.comp == fixture.home->current_division; }

/// Rates the match on the scale of the divisions' ranks, which go up to 17 for the greatest leagues. In a cup, a match of a round
/// behind the current one counts for less: even one of the latest round, because `CUP::current_round` is the next to get its
/// fixtures. It is that of the first knock-out (stage -1), even if the match belongs to a later stage. So the interest in a group
/// phase after it grows from one match day to the next.
double importance_of_match(const FIXTURE &fixture)
{
    double importance = std::max(comp_rank(fixture.comp), 1);
    if (fixture.priority == LATE_CUP || fixture.priority == CONTINENTAL || fixture.priority == INTERNATIONAL) importance += 2;
    const COMP *comp = get_comp(fixture.comp);
    if (comp && kind_of(fixture) == MATCH_KIND::COMPETITIVE)
        if (const CUP *cup = comp->get_tree(-1)) importance += std::clamp(fixture.round_index - cup->current_round, -6, 5);
    return importance;
}

/// A final interests everybody, whoever plays it, and the supporters of a small club most.
double least_interest(const FIXTURE &fixture, const CLUB *club)
{
    const bool decides_much = fixture.priority == LATE_CUP || fixture.priority == PLAY_OFFS;
    if (decides_much && fixture.round_code == FINAL) return club->reputation < 4250 ? 3.5 : 2.75;
    if (decides_much && fixture.round_code == SEMI_FINAL) return 2.5;
    if (fixture.priority == LATE_CUP || fixture.priority == INTERNATIONAL) return 1.25;
    return fixture.priority == FRIENDLY_INTERNATIONAL ? 0.8 : 0.1;
}

/// Returns how much the match interests a club's supporters. 1 is a league match against a club of the same reputation.
double interest_of(const CLUB *club, const FIXTURE &fixture)
{
    const int own = reputation_band(club), opponent = reputation_band(fixture.opponent_of(club));
    double interest = importance_of_match(fixture);
    // Supporters of the greatest clubs, with a reputation of 7,500 or more, come whoever the opponent is. Only an even greater
    // one attracts more of them.
    if (own < 15 || own < opponent) interest = interest * opponent / own;
    // A national side has no division with whose matches this one could be compared.
    if (const int division = comp_rank(club->current_division)) interest /= division;
    else interest *= fixture.priority == INTERNATIONAL ? 0.2 : 0.05;
    return std::max(interest, least_interest(fixture, club));
}

/// Returns the share of a club's supporters who travel from their home town to the ground. Some always do.
double share_who_travel(const FIXTURE &fixture, const CITY &venue, const CITY &home, double interest)
{
    // The distance is in degrees. Beyond 7.5 only those travel who always do, except to the greatest matches.
    const double north = venue.latitude - home.latitude, east = venue.longitude - home.longitude;
    const double distance = std::sqrt(north * north + east * east);
    double share = std::max(1 - distance * 2 / 15, 0.0);
    share *= share;
    // The harder it is to travel in the visitors' nation (`travel_class` 1 to 3), the fewer people come from a distance.
    if (const NATION *nation = fixture.away->nation; nation && distance > 0)
        share /= (nation->travel_class + 1) * (nation->travel_class + 1);
    // Above an interest of 14 the distance matters less and less. At 20 everybody travels, and above it the share exceeds 1.
    if (interest > 14) share = std::max(share, 1 - (20 - interest) * 0.15);
    return std::max(share, fixture.priority == INTERNATIONAL ? 0.2 : 0.15);
}

/// Returns how many more people come because of the club's recent results, per point of the division's rank.
int extra_crowd_for_form(const TEAM_STATS &row, bool big_league)
{
    const int wins = row.streaks[WON_IN_ROW].length, unbeaten = row.streaks[WITHOUT_LOSING].length;
    if (wins >= 2) return big_league ? by_steps(wins, {{6, 150}, {3, 100}}, 50) : 50;
    if (unbeaten >= 3) return big_league && unbeaten >= 4 ? 50 : 25;
    if (row.streaks[LOST_IN_ROW].length > 2) return -25;
    return row.streaks[WITHOUT_WINNING].length > 3 ? -10 : 0;
}

/// Returns how many more people come because the club is higher in the table than expected, per point of the division's rank. A
/// favourite near the top attracts them anyway.
int extra_crowd_for_standing(const TEAM_STATS &row)
{
    if (row.standing.best == row.standing.worst || row.played <= 4) return 0;
    const bool favourite = row.expected_place < 4;
    const int position = row.standing.position;
    int surprise = row.expected_place - position;
    if (favourite && surprise <= 0) {
        if (position > 3) surprise /= 4;
        else surprise = position > 1 ? 2 : 4;
    }
    const bool may_win_the_title = favourite && row.standing.best == 1;
    return surprise * (may_win_the_title ? 25 : 15);
}

/// Returns how many more people come to a league match because of the home club's season. Negative if it goes badly.
int extra_crowd_for_season(const FIXTURE &fixture)
{
    const COMP *division = is_home_league_match(fixture) ? get_comp(fixture.comp) : nullptr;
    const TEAM_STATS *row = division && division->stats ? division->stats->get_team_row(fixture.home) : nullptr;
    const int rank = comp_rank(fixture.comp);
    return row ? (extra_crowd_for_form(*row, rank >= 12) + extra_crowd_for_standing(*row)) * rank : 0;
}

/// Returns the number of supporters who come to every match. Few of them come to see the reserves.
int faithful_supporters(const CLUB *club, const FIXTURE &fixture)
{
    return fixture.team_of(club) == FIXTURE::RESERVE_TEAM ? club->average_attendance / 10 : club->minimum_attendance;
}

int within_usual_bounds(int crowd, const CLUB *club, const FIXTURE &fixture)
{
    if (club->maximum_attendance > 0) crowd = std::min<int>(crowd, club->maximum_attendance);
    return std::max(crowd, faithful_supporters(club, fixture));
}

MATCH_CROWD at_a_clubs_ground(const FIXTURE &fixture, double home_interest, double away_interest)
{
    // A club or ground whose town is not known gets a random one.
    const auto or_any = [](const CITY *city) -> const CITY & { return city ? *city : db_cities[random(db_city_count)]; };
    const CLUB *home = fixture.home, *away = fixture.away;
    const CITY &venue = or_any(fixture.stadium->city), &away_city = or_any(home_town(away));
    // The whole country supports a national side, so nobody has far to travel when it plays at home.
    const CITY &home_city = is_national_team(home) ? venue : or_any(home_town(home));
    MATCH_CROWD crowd;
    crowd.home = int(home->average_attendance * home_interest * share_who_travel(fixture, venue, home_city, home_interest));
    // The visitors count with the mean of their usual and their smallest crowd.
    crowd.away = int((away->average_attendance + faithful_supporters(away, fixture)) *
                     share_who_travel(fixture, venue, away_city, away_interest) * away_interest * 0.5);
    crowd.home = std::max(crowd.home + extra_crowd_for_season(fixture), 0);
    if (&venue == &home_city) crowd.home = within_usual_bounds(crowd.home, home, fixture);
    if (&venue == &away_city) crowd.away = within_usual_bounds(crowd.away, away, fixture);
    return crowd;
}

void add_passion(MATCH_CROWD &crowd, const FIXTURE &fixture)
{
    const bool derby = home_town(fixture.home) && home_town(fixture.home) == home_town(fixture.away);
    if (has_as_rival(fixture.home, fixture.away)) crowd.home = int(crowd.home * 1.5);
    else if (derby) crowd.home = int(crowd.home * 1.35);
    if (has_as_rival(fixture.away, fixture.home)) crowd.away = int(crowd.away * 1.35);
    if (fixture.neutral_venue || fixture.broadcaster == -1) return;
    // Television makes the match a greater occasion at home, and gives visitors a reason not to travel.
    crowd.home = int(crowd.home * 1.05);
    crowd.away = int(crowd.away * 0.85);
}

/// Raises the home crowd of a club's league match to the least that suits its division. In the lowest divisions a
/// large crowd is reduced as well: only a fifth of what is above `large` counts.
int as_befits_the_division(int crowd, int rank)
{
    if (rank > 12) return std::max(crowd, (rank - 9) * 2000);
    if (rank >= 9) return std::max(crowd, (rank - 4) * 750);
    if (rank >= 5) return std::max(crowd, (rank - 2) * 500);
    const int large = rank * 1500;
    return crowd > large ? large + (crowd - large) / 5 : std::max(crowd, rank * 250);
}

/// The visitors get the places that the home supporters leave free: 5 to 15 % of the ground, or half of a neutral one.
void fit_into_ground(MATCH_CROWD &crowd, const FIXTURE &fixture, double home_interest)
{
    int home_places = 40000, away_places = 25000;
    if (fixture.stadium) {
        const int capacity = fixture.stadium->capacity;
        const double left_over = capacity - fixture.home->average_attendance * home_interest;
        away_places = fixture.neutral_venue ? capacity / 2 : int(std::clamp(left_over, capacity * 0.05, capacity * 0.15));
        home_places = capacity - away_places;
    }
    crowd.home = std::min(crowd.home, home_places);
    crowd.away = std::min(crowd.away, away_places);
}

} // namespace

void STADIUM_MANAGER::enlarge_small_ground(const FIXTURE &fixture)
{
    if (fixture.stadium && fixture.stadium->capacity < SMALLEST_GROUND)
        fixture.stadium->capacity = std::max(reputation_band(fixture.home) * 1000, SMALLEST_GROUND);
}

MATCH_CROWD STADIUM_MANAGER::compute_attendance(const FIXTURE &fixture) const
{
    const double home_interest = interest_of(fixture.home, fixture), away_interest = interest_of(fixture.away, fixture);
    MATCH_CROWD crowd{.home = int(fixture.home->average_attendance * home_interest),
                      .away = int(fixture.away->average_attendance * away_interest)};
    if (fixture.stadium && !fixture.neutral_venue) crowd = at_a_clubs_ground(fixture, home_interest, away_interest);
    add_passion(crowd, fixture);
    if (is_home_league_match(fixture)) crowd.home = as_befits_the_division(crowd.home, comp_rank(fixture.comp));
    if (crowd.home + crowd.away > 0) fit_into_ground(crowd, fixture, home_interest);
    else {
        crowd.home = 1 + random(50);
        crowd.away = 1 + random(15);
    }
    crowd.total = crowd.home + crowd.away - random(50);
    if (crowd.total <= 0) crowd.total = 45 + random(150);
    return crowd;
}
