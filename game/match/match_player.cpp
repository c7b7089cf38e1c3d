// A player's mood before the match, and how he tires, recovers and is rated during it.
#include "game/match/play/pitch.h"

#include "engine/steps.h"
#include "game/comp/comp.h"
#include "game/comp/comp_util.h"
#include "game/contract/contract_manager.h"
#include "game/database/attributes.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/key_nations.h"
#include "game/database/likes.h"
#include "game/database/position.h"
#include "game/injury/injury.h"
#include "game/injury/injury_types.h"
#include "game/match/match_tuning.h"
#include "game/people/player_stats.h"

#include <cmath>

static void set_feelings(MATCH_PLAYER &p, const CLUB *opponent)
{
    const bool derby = has_as_rival(opponent, p.club);
    p.opposition_feeling = club_dislikes_staff(p.person, opponent) ? -20 : 0;
    if (club_favours_staff(p.person, opponent)) p.opposition_feeling = 10;
    p.club_feeling = club_dislikes_staff(p.person, p.club) ? 0 : 10;
    if (club_favours_staff(p.person, p.club)) p.club_feeling = 40;
    if (!derby) return;
    p.opposition_feeling -= 10;
    p.club_feeling += 5;
}

/// Fills the career figures whose landmarks the commentary mentions.
static void look_up_career(MATCH_PLAYER &p)
{
    const FBK_MATCH_ENGINE &match = *p.engine;
    if (p.generated || !match.is_first_team(p.side)) return;
    if (is_national_team(p.club)) {
        if (is_nation_second_team(p.club)) return;
        p.debut = p.person->international_caps == 0;
        p.career_figures[MATCH_PLAYER::INTERNATIONAL_GOALS] = p.person->international_goals;
        return;
    }
    if (!match.shown || match.fixture->priority == FIXTURE::FRIENDLY_MATCH || !club_is_in_active_competition(p.club)) return;

    // If a player has long been at the club without a match on record, the records are incomplete, so the commentary mentions no
    // figures.
    const bool has_played = player_stats->get_appearances_for_club(p.person, p.club) > 0;
    const DATE joined = p.person->club_joined;
    if (!has_played && game_start_date.days_between(joined) > 90 && p.person->age > 20) return;

    p.debut = !has_played;
    p.career_figures[MATCH_PLAYER::GOALS_FOR_CLUB] = player_stats->get_goals_for_club(p.person, p.club);
    if (is_club_league_comp(match.fixture->comp)) {
        p.career_figures[MATCH_PLAYER::LEAGUE_GOALS] = int(player_stats->get_career_total(p.player, STAT_GOALS));
        p.career_figures[MATCH_PLAYER::CAREER_GOALS] = player_stats->get_career_goals(p.person);
    }

    // Only the appearances decide: `club_is_in_key_nation` returns an index, which is above 0 for every club.
    if (club_is_in_key_nation(p.club) && player_stats->get_player_stat(p.player, SENIOR_CLUB_STATS, STAT_APPEARANCES) >= 3)
        p.career_figures[MATCH_PLAYER::SEASON_GOALS] =
            int(player_stats->get_player_stat(p.player, SENIOR_CLUB_STATS, STAT_GOALS));
}

/// How much a match means to the player: little to a regular, much to one who seldom plays.
static double weight_of_selection(const MATCH_PLAYER &p)
{
    if (is_national_team(p.club)) return 5;
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract_for_club(p.person, p.club);
    if (!contract) return 1;
    double weight = 3;
    if (contract->squad_status == STATUS_KEY) weight = 0.3;
    if (contract->squad_status == STATUS_FIRST_TEAM) weight = 0.5;
    if (contract->squad_status == STATUS_ROTATION) weight = 0.75;
    return weight * (1 + 0.005 * contract->happiness);
}

/// How big the match is for the player; 1 for an ordinary match.
static double size_of_occasion(const MATCH_PLAYER &p, const CLUB *opponent)
{
    const FIXTURE &fixture = *p.engine->fixture;
    int standing = fixture.comp ? fixture.comp->comp_rank_value : 0;
    // The game's rule: when reserves are at home, the opponent's reputation counts for neither side.
    if (p.engine->is_first_team(HOME_SIDE)) standing = (opponent->reputation / 500 + standing) / 2;
    if (has_as_rival(opponent, p.club)) standing += 10;
    const COMP *comp = get_comp(fixture.comp);
    if (comp && !comp->has_stake_for_team(p.club)) standing -= 10;
    return std::pow(1 + 0.05 * (standing - 10), 6);
}

/// The fuller the stadium, the more professional the player and the bigger the match, the higher is `lift`, and the likelier he gains
/// up to 9 points. Otherwise he loses up to 9. The game's rule: if `lift` is very low, he loses only up to 4.
static int lift_from_crowd(const MATCH_PLAYER &p, double occasion)
{
    const FBK_MATCH_ENGINE &match = *p.engine;
    const STADIUM *stadium = match.fixture->stadium;
    const double filled = double(match.attendance) / (stadium && stadium->capacity > 0 ? stadium->capacity : 1500);
    // If the crowd isn't hostile to the visitors, a home player's own tolerance of crowds doesn't count: he gets the value of an
    // average player.
    const double backing =
        p.side == HOME_SIDE && match.crowd_factor[AWAY_SIDE] == 0 ? 2000 : 100 * (p.player->crowd_tolerance + 10);
    const int lift =
        roll(backing * filled * p.person->professionalism * p.person->professionalism * weight_of_selection(p) * occasion);
    if (lift > roll(2'000'000)) return roll(10);
    if (lift > roll(1'000'000)) return roll(5);
    if (lift < roll(100'000)) return -roll(5);
    return lift > roll(10'000) ? -roll(10) : 0;
}

static int draw_nerves(const MATCH_PLAYER &p, const CLUB *opponent)
{
    const FBK_MATCH_ENGINE &match = *p.engine;
    int nerves = 0;
    double stage = 1;
    if (!match.quick_result && !p.generated) {
        const double occasion = size_of_occasion(p, opponent);
        nerves = lift_from_crowd(p, occasion);
        stage = occasion > 1 ? occasion / 7 + 0.858 : occasion;
    }
    nerves += roll((p.player->crowd_tolerance - 10) * stage);
    nerves = int((1 - 0.0025 * p.player->current_ability) * nerves);
    // The game's rule: when reserves are at home, the opponent's manager counts for neither side.
    if (match.is_first_team(HOME_SIDE) && staff_dislikes_staff(p.person, opponent->manager)) nerves += 10;

    // The abilities of a human manager don't count. His players get what a good motivator gives them.
    const NON_PLAYER *manager = match.is_run_by_human(p.side) ? nullptr : match.managers[p.side].manager_data;
    return nerves + roll(manager ? ability_to_rating(manager, manager->motivating) - 10 : 5);
}

static int resting_composure(const MATCH_PLAYER &p) { return (p.player->volatility + p.nerves / 2 + 10) / 4; }

void MATCH_PLAYER::setup(FBK_MATCH_ENGINE *match, STAFF *who, int his_side, int number, int slot)
{
    *this = {};
    engine = match;
    person = who;
    side = his_side;
    squad_no = number;
    selected_slot = slot;
    club = match->club_of(side);
    generated = is_virtual_player(person);
    player = person->player ? person->player : &db_players[roll(db_player_count)]; // a coach who makes up the numbers
    reputations[CURRENT_REPUTATION] = player->current_reputation;
    reputations[HOME_REPUTATION] = player->home_reputation;
    reputations[WORLD_REPUTATION] = player->world_reputation;
    consistency = generated ? 10 : std::clamp<int>(player->morale, 1, 20);
    condition = start_condition = float(injury->get_fitness(person));
    if (const INJURY_RECORD *old = injury->get_current_injury(person)) weak_part = get_injury_type_value(old->type);

    if (injury->get_injury_status(person) == INJURY::INJURED) position = UNFIT;
    else if (slot >= 0 && slot < PLAYERS_PER_TEAM) position = int8_t(slot);
    else {
        position = ON_BENCH;
        match_rating = 6400; // a little more than a starter's
    }

    const CLUB *opponent = match->club_of(other_side(side));
    pressure = (25.0f - person->temperament) * 2;
    set_feelings(*this, opponent);
    look_up_career(*this);
    stronger_foot = player->left_foot > player->right_foot ? LEFT_FOOT : RIGHT_FOOT;
    weak_foot_penalty = 20 - std::min(player->left_foot, player->right_foot);
    form_roll = roll(20);
    bad_day_roll = roll(player->goalkeeper == NATURAL ? 40 - player->reliability : (30 - player->reliability) * 2);
    nerves = draw_nerves(*this, opponent);
    composure = resting_composure(*this);
    facing = facing_forward(side);
}

int MATCH_PLAYER::get_authority() const { return get_player_authority(*person, *player, club); }

int MATCH_PLAYER::get_judged_rating() const
{
    if (!person || engine->quick_result) return match_rating; // quick results have been scaled already
    const int for_goals = done.goals * tuning::GRID_RATING_FOR_GOAL;
    const bool starter = selected_slot < PLAYERS_PER_TEAM;
    const int role = starter ? role_index(engine->formations[side].general_positions[selected_slot]) : -1;
    return for_goals + (role < 0 ? match_rating : tuning::GRID_RATINGS[role].apply(match_rating));
}

void MATCH_PLAYER::round_rating() { display_rating = std::clamp((get_judged_rating() + 500) / 1000, 1, 10); }

void MATCH_PLAYER::roll_tick_values()
{
    const ROLLED_ABILITIES &range = rolled_abilities;
    pace_roll = best_of_two(std::max(int(condition * 0.0025f) + range.pace - 25, 0));
    anticipation_roll = roll(range.anticipation);
    decisions_roll = best_of_two(range.decisions);
    off_ball_roll = roll(range.off_ball);
    marking_roll = roll(range.marking);
    flair_roll = roll(range.flair);
    positioning_roll = best_of_two(range.positioning);
    creativity_roll = best_of_two(range.creativity);
    agility_roll = roll(range.agility);
    work_rate_roll = roll(range.work_rate);
}

/// A goalkeeper's rating depends on the shots that he has faced and the goals that he has conceded. It is at most 7,000, and 500
/// more for each shot on target. While he concedes nothing, it is at least 6,000, and 300 more for each. After one goal it still
/// rises slowly, after more it falls.
static void drift_as_goalkeeper(MATCH_PLAYER &p)
{
    const int faced = p.engine->side_stats[other_side(p.side)].shots_on_target;
    const int conceded = p.done.goals_conceded;
    int &rating = p.match_rating;
    if (rating < 7350 && chance_1_in(conceded * conceded)) rating++;
    rating = std::min(rating, 500 * (faced + 14));
    if (conceded == 0) {
        rating = std::max(rating, 300 * (faced + 20));
        if (rating < 250 * (std::min(faced, 2) + 28)) rating++;
    } else if (rating <= 4250) return;
    else if (chance_1_in(conceded)) {
        if (rating > 250 * (faced + 25) && chance_1_in(90 - p.engine->minute())) rating--;
    } else if (conceded > 2 && rating > 7750) rating = 7750;
    else rating -= by_steps(rating, {{8750, 25}, {7250, conceded}}, 1);
}

/// A defender's rating rises while his side concedes nothing. It does not stay high without a deed such as a key tackle, a key
/// header or a chance created. The game's rule: a sweeper's rating rises only as far as that of a defender without such a deed.
static void drift_as_defender(MATCH_PLAYER &p, int role)
{
    const bool holding = role == ROLE_DEFENSIVE_MIDFIELDER;
    const bool no_deed = p.done.blocks_in_area + p.done.key_headers + p.done.chances_created == 0;
    int &rating = p.match_rating;
    if (chance_1_in(holding ? 500 : 75)) rating--;
    if (no_deed && (holding || p.done.assists == 0) && rating > 7500) rating -= 10;
    if (p.engine->side_stats[other_side(p.side)].goals > 0) return;
    if (role == ROLE_SWEEPER || (no_deed && p.done.assists == 0)) {
        if (rating < 5750) rating++;
    } else if (rating < 5750) rating += 5;
    else if (rating < (holding ? 6250 : 6500)) rating++;
}

/// An attacker's rating rises after his goals. It does not stay high without a goal, an assist or a shot on target.
static void drift_as_attacker(MATCH_PLAYER &p, int role)
{
    const bool forward = role == ROLE_FORWARD;
    int &rating = p.match_rating;
    const int steadiness = role == ROLE_MIDFIELDER ? 1000 : 500;
    if (chance_1_in(forward ? 150 : steadiness)) rating--;
    if (p.done.goals > 0 && role != ROLE_MIDFIELDER && rating < 6750 + 500 * p.done.goals) rating += 5 * p.done.goals;
    if (p.done.goals + p.done.assists > 0 || (forward && p.done.shots_on_target > 0)) return;
    const int bar = forward ? 7750 : 7250;
    const int deeds = p.done.chances_created + (forward ? p.done.key_headers : p.done.shots_on_target);
    if (deeds == 0 && rating > bar) rating -= 10;
    if (deeds > 0 && rating > bar + 500) rating -= 5;
}

void MATCH_PLAYER::update_step()
{
    action_delay = std::max(action_delay - 1, 0);
    scale_temper(0.85f);

    const bool outstanding =
        done.goals + done.assists >= 2 || done.blocks_in_area >= 7 || done.chances_created >= 4 || done.opponents_beaten >= 6;
    if (!outstanding && match_rating > 8250 && match_rating > 8250 + roll(1500))
        match_rating = int((match_rating - 8250) * 0.96 + 8250);
    if (done.passes_made > 50) match_rating = std::max(match_rating, 5500 + 20 * done.passes_made + 400 * done.chances_created);
    if (done.assists > 0) match_rating = std::max(match_rating, 6000 + 425 * done.assists);
    if (done.goals > 0 && done.goals + done.assists > 1)
        match_rating = std::max(match_rating, 6500 + 375 * (done.goals + done.assists));

    const int role = get_role_flags() & ANY_ROLE;
    if (role == ROLE_GOALKEEPER) drift_as_goalkeeper(*this);
    else if (role <= ROLE_DEFENSIVE_MIDFIELDER) drift_as_defender(*this, role);
    else drift_as_attacker(*this, role);
}

void MATCH_PLAYER::update_tick()
{
    roll_tick_values();
    if (!chance_1_in(TICKS_PER_MINUTE)) return;
    if (composure > resting_composure(*this)) composure--;
    condition += condition_change;
    condition_change = condition_change <= 1 ? 0 : condition_change / 2;
    if (done.passes_made > 50) condition -= float(std::pow(done.passes_made - 50, 1.25) * 1.5);
    condition = std::clamp(condition, 1.0f, 10000.0f);
}

/// A fresh player loses up to twice as much condition by the same effort as a tired one.
void MATCH_PLAYER::tire(float effort)
{
    const int freshness = by_steps(condition, {{9500, 12}, {8750, 10}, {7750, 8}}, 6);
    condition = std::max(condition - effort * freshness / 11, 0.0f);
}

/// A standing tackle costs more than twice as much condition as most actions. Jumping, climbing and intercepting cost more than
/// three times as much.
void MATCH_PLAYER::tire_from(act::CODE action)
{
    float share = 9 / 55.0f;
    if (action == act::TACKLE_RUNNER || action == act::TACKLE) share = 21 / 55.0f;
    if (action == act::JUMP || action == act::INTERCEPT || action == act::CLIMB) share = 6 / 11.0f;
    condition = std::max(condition - (200 - 8.5f * match_stamina) * share, 0.0f);
}

void MATCH_PLAYER::recover_at_break(BREAK when)
{
    if (!person) return;
    const int load = injury->get_fitness_points(person);
    const float freshness = load > 1000 ? std::max(1.4f - 0.0004f * load, 0.0f) : 1;
    if (when == AFTER_MATCH) {
        const float regained = tuning::REGAINED_AFTER_MATCH * std::max(start_condition - condition, 0.0f);
        const float recovered = took_part() ? freshness * (player->recovery * 12 + 85) + regained : 0;
        start_condition = std::min(condition + recovered + condition_change, 10000.0f);
    } else if (on_pitch())
        condition = std::min(
            condition + freshness * (entry_minute < 0 ? player->recovery * 12 + 325 : player->recovery * 10 + 150), 10000.0f);
}
