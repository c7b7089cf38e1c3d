#include "tests/support/matches.h"

#include "engine/random.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/comp/squad_manager.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/names.h"
#include "game/injury/injury.h"
#include "game/people/availability.h"
#include "game/people/ratings.h"
#include "game/shell/modules.h"
#include "game/tactics/tactics.h"
#include "tests/support/dates.h"
#include "tests/support/world.h"

#include <algorithm>
#include <numeric>

void start_match_world()
{
    load_small_world();
    game_date = day(2, SEPTEMBER, 2000);
    create_modules(nullptr);
    for (STAFF &person : all_staff())
        if (person.player) {
            injury->reset_person(&person);
            injury->set_condition(&person, 10000, 0);
        }
}

std::vector<CLUB *> clubs_of_division(NAME division)
{
    std::vector<CLUB *> clubs;
    for (CLUB &club : ordinary_clubs())
        if (club.current_division == division) clubs.push_back(&club);
    return clubs;
}

std::vector<CLUB *> clubs_of_division() { return clubs_of_division(key::ENGLISH_PREMIER_DIVISION); }

FIXTURE arrange_friendly(CLUB &home, CLUB &away, int tie_rules)
{
    FIXTURE fixture;
    fixture.comp = named<COMP_RECORD>(key::FRIENDLY);
    fixture.stadium = home.stadium;
    fixture.home = &home;
    fixture.away = &away;
    fixture.tie_rules = uint16_t(tie_rules);
    fixture.time_of_day = EVENING;
    fixture.set_date(game_date);
    fixture.set_substitutes(5, 3);
    return fixture_manager->store_fixture(fixture);
}

void pick_team(const CLUB *club, const FIXTURE &fixture)
{
    std::vector<STAFF *> candidates;
    for (STAFF *person : club->squad)
        if (person && person->player && is_player_available_for_fixture(person, &fixture, club, game_date))
            candidates.push_back(person);
    std::vector<TEAM_PLACE> places;
    for (int slot = 0; slot < PLAYERS_PER_TEAM; slot++) places.push_back({tactics->get_club_formation(club)->get_position(slot)});
    // The substitutes are chosen as midfielders.
    places.resize(PLAYERS_PER_TEAM + fixture.subs_named(), {ROLE_MIDFIELDER});
    tactics->clear_squad(club);
    for (int slot = 0;
         const STAFF *person : select_players_for_positions(candidates, places, fixture.subs_named(), {.club = club}))
        tactics->set_squad_player(club, slot++, person);
}

FIXTURE league_fixture(CLUB *home, CLUB *away)
{
    FIXTURE fixture = {
        .comp = home->current_division, .stadium = home->stadium, .home = ref<CLUB>(home), .away = ref<CLUB>(away)};
    fixture.set_date(game_date);
    fixture.set_substitutes(5, 3);
    fixture.priority = FIXTURE::LEAGUE_MATCH;
    fixture.referee = int16_t(random(db_official_count));
    return fixture;
}

std::unique_ptr<FBK_MATCH_ENGINE> start_match(FIXTURE &fixture, MATCH_MODE mode)
{
    auto match = std::make_unique<FBK_MATCH_ENGINE>();
    match->start_match(&fixture, mode);
    match->abandon_minute = -1; // it is not abandoned
    return match;
}

FBK_MATCH_ENGINE::RESULT play_to_end(FBK_MATCH_ENGINE &match)
{
    FBK_MATCH_ENGINE::RESULT result;
    do result = match.run(-1);
    while (!FBK_MATCH_ENGINE::is_over(result));
    return result;
}

std::unique_ptr<FBK_MATCH_ENGINE> play_match(FIXTURE &fixture, MATCH_MODE mode)
{
    auto match = start_match(fixture, mode);
    play_to_end(*match);
    return match;
}

double squad_ability(const CLUB *club)
{
    constexpr size_t BEST = 16;
    std::vector<int> abilities;
    for (const STAFF *person : copy_club_squad(club)) abilities.push_back(person->player->current_ability);
    std::sort(abilities.rbegin(), abilities.rend());
    abilities.resize(BEST);
    return std::accumulate(abilities.begin(), abilities.end(), 0) / double(BEST);
}

std::vector<int> play_season(const std::vector<CLUB *> &clubs, MATCH_MODE mode,
                             const std::function<void(FBK_MATCH_ENGINE &)> &observe)
{
    std::vector<int> points(clubs.size());
    for (size_t home = 0; home < clubs.size(); home++)
        for (size_t away = 0; away < clubs.size(); away++) {
            if (home == away) continue;
            FIXTURE fixture = league_fixture(clubs[home], clubs[away]);
            const auto match = play_match(fixture, mode);
            if (observe) observe(*match);
            const auto points_for = [](int lead) {
                if (lead == 0) return 1;
                return lead > 0 ? 3 : 0;
            };
            points[home] += points_for(fixture.home_goals - fixture.away_goals);
            points[away] += points_for(fixture.away_goals - fixture.home_goals);
        }
    return points;
}

double rank_correlation(const std::vector<double> &a, const std::vector<double> &b)
{
    const auto rank = [](const std::vector<double> &values, size_t index) {
        double below = 0;
        for (double value : values) below += 0.5 * (value < values[index]) + 0.5 * (value <= values[index]);
        return below;
    };
    double squares = 0;
    for (size_t i = 0; i < a.size(); i++) squares += (rank(a, i) - rank(b, i)) * (rank(a, i) - rank(b, i));
    const double count = double(a.size());
    return 1 - 6 * squares / (count * (count * count - 1));
}
