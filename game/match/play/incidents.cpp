// Which players are unhappy before a match, and what they do during and after it.
//
// In a match, `MATCH_PLAYER::pressure` is the player's anger and `MATCH_PLAYER::consistency` his morale. `STAFF::pressure` is
// how well he copes with pressure.
#include "game/match/play/incidents.h"

#include "engine/random.h"
#include "engine/steps.h"
#include "game/comp/match_kind.h"
#include "game/contract/contract_manager.h"
#include "game/database/attributes.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/likes.h"
#include "game/database/position.h"
#include "game/match/match_engine.h"
#include "game/people/player_stats.h"

#include <utility>

namespace {

/// The reasons for unhappiness that can make a leading player blame his team-mates after a bad result.
constexpr uint32_t GRIEVANCES = WANTS_BIGGER_CLUB | WANTS_BETTER_CONTRACT | UNHAPPY_WITH_PRESS_REMARKS | TREATED_UNFAIRLY |
                                UNHAPPY_WITH_TEAM_MATE | UNHAPPY_WITH_ASSISTANT | UNHAPPY_WITH_MANAGER | UNHAPPY_WITH_ROLE |
                                UNHAPPY_AT_UNLISTING | UNHAPPY_AFTER_INCIDENT | UNHAPPY_WITH_PRESS_ANSWER | UNUSED_DISTRACTION |
                                UNUSED_GRIEVANCE;
static_assert(GRIEVANCES == 0x2F7A0B); // saved games hold these bits

/// Draws a number below each limit, the first one first. True if the first number is higher.
bool draws_higher(int first, int second)
{
    const int draw = random(first);
    return draw > random(second);
}

/// Questions about a starter's state of mind before the match.
struct TEMPERAMENT {
    const STAFF &person;
    const PLAYER &player;
    const CLUB &club;
    const STAFF_CONTRACT &contract;

    double this_season(int stat) const { return player_stats->get_player_stat(&player, SENIOR_CLUB_STATS, stat); }

    /// The player's age for this purpose: goalkeepers and defenders age later, attackers sooner, and stamina keeps a player
    /// young.
    int football_age() const
    {
        if (player.goalkeeper == NATURAL) return person.age - 2 + by_steps(player.stamina, {{10, -1}}, 0);
        const int by_stamina = by_steps(player.stamina, {{15, -2}, {10, -1}, {5, 0}}, 1);
        if (player.defender == NATURAL) return person.age - 1 + by_stamina;
        const bool attacker = player.forward == NATURAL || player.attacking_midfielder == NATURAL;
        return person.age + attacker + by_stamina;
    }

    bool is_spoiling_for_a_row() const
    {
        return contract.unhappiness_reasons & GRIEVANCES && player.current_reputation > 3750 && person.professionalism < 7 &&
               player.influence > random(7) + 6 && person.professionalism < random(15) &&
               draws_higher(player.current_reputation, club.reputation);
    }

    bool is_out_of_his_depth() const
    {
        if (football_age() >= 23 || person.international_caps || player.current_reputation >= 7000 || club.reputation <= 3250)
            return false;
        int matches_he_can_bear = std::max(person.professionalism + person.pressure + person.age - 30, 4);
        // The game's rule: below 10, more stamina lets a boy bear fewer matches.
        if (football_age() < 18 && matches_he_can_bear > 25) matches_he_can_bear = player.stamina < 10 ? 25 - player.stamina : 25;
        return matches_he_can_bear < this_season(STAT_APPEARANCES) && random(matches_he_can_bear) == 0 &&
               this_season(STAT_AVERAGE_RATING) < player_stats->get_mean_rating();
    }

    bool is_past_his_best() const
    {
        if (football_age() <= 32) return false;
        const double appearances = this_season(STAT_APPEARANCES);
        return appearances > 2 &&
               this_season(STAT_AVERAGE_RATING) < player_stats->get_mean_rating() - 1 + std::min(appearances * 0.1, 1.0);
    }

    bool is_on_a_short_fuse() const
    {
        return player.volatility > 15 && football_age() > 23 && random(person.temperament) == 0 &&
               game_date.days_between(person.club_joined) > random(200) + 50 && contract.picked_run > random(4) + 2;
    }
};

/// Draws whether a quarrel after a bad result comes out: the assistant sees it and tells the manager, or else the player is
/// famous enough for the papers. The game's rule: at a club without an assistant manager it never comes out.
bool row_comes_out(MATCH_INCIDENT &incident, FBK_MATCH_ENGINE &engine)
{
    const CLUB &club = *incident.club;
    const bool at_home = incident.side == HOME_SIDE;
    const int lead = (engine.fixture->home_goals - engine.fixture->away_goals) * (at_home ? 1 : -1);
    const bool held_by_minnows = engine.club_of(other_side(incident.side))->reputation < (at_home ? 0.6 : 0.7) * club.reputation;
    if (lead > 0 || (lead == 0 && !held_by_minnows) || !club.assistant_manager || !club.assistant_manager->non_player)
        return false;

    const NON_PLAYER &assistant = *club.assistant_manager->non_player;
    const int eye = ability_to_rating(&assistant, assistant.judging_ability);
    if ((at_home ? random(eye) > 5 : draws_higher(eye, 20)) && assistant.discipline > 5) {
        incident.assistant = club.assistant_manager;
        return true;
    }
    const int fame = incident.person->player->current_reputation, gossip = random(1000);
    return fame > club.reputation - gossip + random(1000) || fame > 7000;
}

/// Decides after the match whether an incident that was possible before it has really happened.
bool is_borne_out(MATCH_INCIDENT &incident, FBK_MATCH_ENGINE &engine)
{
    if (incident.code == BLAMES_TEAM_MATES) return row_comes_out(incident, engine);
    const MATCH_PLAYER *player = engine.managers[incident.side].find_match_player(incident.person);
    if (!player) return false;
    if (incident.code == TOO_INDISCIPLINED) return player->done.dismissals || player->done.bookings >= 2;
    return player->on_pitch() && player->display_rating < 7 && random(player->consistency) == 0;
}

/// True for an ambitious, unprofessional regular who was taken off while he was still fresh.
bool resents_substitution(const MATCH_PLAYER &player, const FIXTURE &fixture)
{
    const STAFF &person = *player.person;
    if (player.minute_subbed_off < 0 || player.minute_injured_off >= 0 || person.professionalism >= 6 || person.ambition <= 10)
        return false;
    if (player.player->current_reputation <= 4250 || player.club->manager == &person || kind_of(fixture) == MATCH_KIND::FRIENDLY)
        return false;
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract_for_club(&person, player.club);
    return contract && contract->playing_time_mood > 0 && draws_higher(player.pressure, 100) &&
           draws_higher(10, person.temperament) && player.condition > random(1500) + 7500 &&
           draws_higher(person.ambition, person.professionalism);
}

/// Draws whether the player provokes the opponent's supporters. Only an unprofessional, hot-tempered player does. It is
/// likelier if he and the other club dislike each other.
bool misbehaves(const MATCH_PLAYER &player, const CLUB *opponent)
{
    const STAFF *person = player.person;
    if (person->professionalism >= 6 || person->temperament >= 10) return false;
    int bad_blood = (has_as_rival(player.club, opponent) ? 10 : 0) - player.opposition_feeling;
    if (club_dislikes_staff(person, opponent)) bad_blood += 10;
    else if (club_favours_staff(person, opponent)) bad_blood -= 10;
    if (staff_dislikes_club(person, opponent)) bad_blood += 10;
    else if (staff_favours_club(person, opponent)) bad_blood -= 20;
    return draws_higher(bad_blood + 50, (person->pressure * person->professionalism * person->temperament + 20) * 100);
}

/// Returns the minutes for which the player's rating counts. In a quick result that is the whole match for every starter, even if he
/// was sent off.
int minutes_for_rating(const MATCH_PLAYER &player, const FBK_MATCH_ENGINE &engine)
{
    const bool started = player.squad_no < PLAYERS_PER_TEAM;
    if (started && engine.quick_result) return 90;
    int until = engine.minute();
    if (player.minute_subbed_off >= 0) until = player.minute_subbed_off;
    if (player.minute_off >= 0) until = player.minute_off;
    return std::max(until - (started ? 0 : player.entry_minute), 0);
}

void update_side(FBK_MATCH_ENGINE &engine, int side, bool with_incidents)
{
    const FIXTURE &fixture = *engine.fixture;
    CLUB *club = engine.club_of(side), *opponent = engine.club_of(other_side(side));
    int minutes = 0, rated_minutes = 0;
    for (MATCH_PLAYER &player : engine.side_players(side)) {
        if (!player.took_part()) continue;
        const int played = minutes_for_rating(player, engine);
        minutes += played;
        rated_minutes += played * player.display_rating;
        if (!is_real_person(player.person) || !player.person->player) continue;
        update_player_reputations(&player, player.person, club, opponent, fixture, player.display_rating);
        if (!with_incidents || is_national_team(club)) continue;
        if (resents_substitution(player, fixture))
            engine.incidents.push_back({.person = player.person, .club = club, .side = side, .code = ANGRY_AT_LEAVING_PITCH});
        if (misbehaves(player, opponent))
            engine.incidents.push_back({.person = player.person, .club = club, .side = side, .code = INCITED_CROWD});
    }
    // Reserve matches are about the players. They would change the names of the club and its manager only by what is lost in
    // rounding, and undo what the first team has gained on the same day.
    if (!minutes || !engine.is_first_team(side)) return;
    // The same performance is worth more away from home.
    const float rating = float(rated_minutes) / minutes + (get_fixture_side(club, fixture) == AT_HOME_GROUND ? -0.1f : 0.2f);
    update_manager_reputations(engine, side, rating);
    if (!is_national_team(club)) update_club_reputation(engine, side, rating);
}

} // namespace

void find_possible_incidents(FBK_MATCH_ENGINE &engine)
{
    const FIXTURE &fixture = *engine.fixture;
    if (engine.quick_result || is_national_team(fixture.home) || kind_of(fixture) == MATCH_KIND::FRIENDLY) return;
    for (const MATCH_PLAYER &man : engine.players) {
        if (!man.on_pitch() || !man.person->player || !man.club->nation || is_national_team(man.club)) continue;
        const STAFF_CONTRACT *contract = contract_manager->get_staff_contract_for_club(man.person, man.club);
        if (!contract) continue;
        const auto note = [&](PRESS_CODE code) {
            const bool captain = engine.side_stats[man.side].captain == man.squad_no;
            engine.incidents.push_back(
                {.person = man.person, .club = man.club, .is_captain = captain, .side = man.side, .code = code});
        };
        const TEMPERAMENT temperament{*man.person, *man.player, *man.club, *contract};
        if (temperament.is_spoiling_for_a_row()) note(BLAMES_TEAM_MATES);
        if (temperament.is_out_of_his_depth()) note(COPES_BADLY);
        if (temperament.is_past_his_best()) note(TOO_OLD);
        if (temperament.is_on_a_short_fuse()) note(TOO_INDISCIPLINED);
    }
}

void after_match_updates(FBK_MATCH_ENGINE &engine)
{
    // The game's rule: when reserves are at home, neither side has incidents.
    const bool with_incidents = engine.is_first_team(HOME_SIDE) && !engine.is_simulated();
    for (MATCH_INCIDENT incident : std::exchange(engine.incidents, {}))
        if (with_incidents && is_borne_out(incident, engine)) engine.incidents.push_back(incident);
    for (int side : {HOME_SIDE, AWAY_SIDE}) update_side(engine, side, with_incidents);
}
