// Turns a player's attributes on the day, and how well his slot suits him, into his value for each action.
#include "game/match/play/pitch.h"

#include "game/match/match_tuning.h"

/// How well the player suits the lane of the position `word`, up to 20. Without a lane it is 20.
static int lane_rating(const PLAYER &data, int word)
{
    if (word & LANE_LEFT) return data.left_side;
    if (word & LANE_CENTRE_LEFT) return std::max<int>(data.left_side / 2, data.centre);
    if (word & LANE_CENTRE) return data.centre;
    if (word & LANE_CENTRE_RIGHT) return std::max<int>(data.right_side / 2, data.centre);
    return word & LANE_RIGHT ? data.right_side : 20;
}

/// The same for its role.
static int role_rating(const PLAYER &data, int word)
{
    if (word & ROLE_SWEEPER) return data.sweeper;
    if (word & ROLE_DEFENDER) return data.defender;
    if (word & ROLE_DEFENSIVE_MIDFIELDER) return data.defensive_midfielder;
    if (word & ROLE_MIDFIELDER) return std::max<int>(data.midfielder, data.attacking_midfielder - 5);
    if (word & ROLE_ATTACKING_MIDFIELDER) return data.attacking_midfielder;
    return word & ROLE_FORWARD ? data.forward : 20;
}

/// How far the player is from perfect in the role of his slot, 0 to 20. A wide defensive midfielder is rated as a wing back, or as
/// a defender if he runs back into the defence. A central attacking midfielder must also be good as a forward or, with an order
/// for it, in a free role.
static int role_shortfall(const MATCH_PLAYER &p, int general, int extra)
{
    const PLAYER &data = *p.player;
    if ((general & ROLE_DEFENSIVE_MIDFIELDER) && (general & WING_LANES) && (extra & WING_LANES))
        return 20 - (extra & (ROLE_DEFENDER | ROLE_SWEEPER) ? data.defender : data.wing_back);
    if ((general & ROLE_ATTACKING_MIDFIELDER) && !(general & WING_LANES))
        return int(20 - 0.05 * data.attacking_midfielder * (is_told(p, PLAYER_FREE_ROLE) ? data.free_role : data.forward) + 0.5);
    return 20 - role_rating(data, general);
}

/// 0 in a slot that suits the player, otherwise negative. A versatile player loses less.
static int position_penalty_of(const MATCH_PLAYER &p)
{
    const PLAYER &data = *p.player;
    const int general = p.get_role_flags();
    const int extra = p.get_alternative_role_flags();
    int penalty = general & ROLE_GOALKEEPER ? 2 * data.goalkeeper - 40 : int(-1.5 * role_shortfall(p, general, extra));
    penalty += lane_rating(data, general) - 20;
    if (general & LANE_FREE_ROLE) penalty += data.free_role - 20; // never so today: no valid position has this lane
    if (extra != general) penalty += int(-0.75 * (20 - role_rating(data, extra)));
    penalty += lane_rating(data, extra) / 2 - 10;
    return int((1.079 - 0.0395 * p.match_versatility) * penalty);
}

/// How much a run from behind the forwards adds to the danger in the middle.
static int weight_as_extra_attacker(const MATCH_PLAYER &p)
{
    const int general = p.get_role_flags();
    const int extra = p.get_alternative_role_flags();
    if (!(extra & CENTRAL_LANES) || (general & ROLE_FORWARD)) return 0;
    return extra & ROLE_FORWARD ? 2 : (extra & ROLE_ATTACKING_MIDFIELDER) && !(general & ROLE_ATTACKING_MIDFIELDER);
}

static void set_rolled_abilities(MATCH_PLAYER &p)
{
    const auto range = [](double value) { return std::clamp(int(value), 2, 127); };
    const double misfit = p.position_penalty / 3.0;
    const double spirit = std::max(p.consistency + p.match_flair - 10, 0.0f);
    p.rolled_abilities = {
        .pace = range(p.match_pace + 4),
        .decisions = range(p.match_decisions + 2),
        .positioning = range(misfit + p.match_positioning + 4),
        .off_ball = range(0.9 * p.match_off_the_ball + misfit + 5),
        .marking = range(misfit + p.match_marking + 4),
        .flair = range(0.05 * spirit * spirit),
        .creativity = range(0.8 * p.match_creativity + misfit + 5),
        .anticipation = range(misfit + p.match_anticipation + 5),
        .work_rate = range(p.match_work_rate + 2),
        .agility = range(p.match_agility + 5),
    };
}

// ---- The values
//
// Mostly the play draws a number up to a value and compares it with what an opponent draws: a dribble or a shielded ball with a
// tackle, a pass with an interception, a shot with a save. So whoever raises one group weakens another. The comments below give
// the values of an ordinary player, who has 12 of 20 everywhere. tests/match/balance_test.cpp has the figures of whole matches
// that must stay.

// Two ways to put an attribute of up to 20 on a scale up to 200: `even` is linear, `steep` favours the very good.
static int even(float attribute) { return int(10 * attribute + 0.5f); }
static int steep(float attribute) { return int((attribute * attribute + 1) / 2); }

static void set_shooting_values(MATCH_PLAYER &p)
{
    constexpr double ORDINARY_VALUE = 433, ORDINARY_SKILL = 90; // with 115 the top divisions have only 2.2 goals a match
    const auto set = [&](act::CODE action, int skill, double worth_of_skill = tuning::WORTH_OF_SHOOTING_SKILL) {
        p.action_values[action] = int(3 * p.position_penalty + ORDINARY_VALUE + worth_of_skill * (skill - ORDINARY_SKILL));
    };
    const int finishing = even(p.match_finishing);
    const int touch = 2 * steep(p.match_technique) + 2 * finishing + even(p.match_passing);
    set(act::HEADER, even(p.match_heading));
    set(act::DIVING_HEADER, even(p.match_heading));
    set(act::LOW_SHOT, finishing);
    set(act::RISING_SHOT, finishing);
    set(act::VOLLEY, (steep(p.match_technique) + finishing) / 2);
    set(act::HALF_VOLLEY, (finishing + even(p.match_technique)) / 2);
    set(act::CHIP, touch / 5);
    set(act::LOB, touch / 5);
    set(act::CURLED_SHOT, (touch + steep(p.match_flair)) / 6);
    set(act::POWER_SHOT, (finishing + even(p.match_strength)) / 2);

    // In these two nearly all players have a skill far below the ordinary one.
    constexpr double WORTH_OF_RARE_SKILL = 0.13;
    set(act::OVERHEAD_KICK,
        (steep(p.match_balance) + steep(p.match_agility) + steep(p.match_flair) + steep(p.match_technique) + 100) / 5,
        WORTH_OF_RARE_SKILL);
    set(act::FREE_KICK_SHOT, steep(p.match_set_pieces), WORTH_OF_RARE_SKILL);
}

/// Ordinary values are 380 for a short pass, 280 for a medium one, 230 for a long one and 330 for a cross.
static void set_passing_values(MATCH_PLAYER &p)
{
    const auto set = [&](act::CODE action, int skill) {
        p.action_values[action] = int(2.1 * skill + 2.5 * p.position_penalty + 75);
    };
    set(act::HIGH_CROSS, even(p.match_crossing)); // for every cross
    set(act::SHORT_PASS, (2 * even(p.match_passing) + 200) / 3);
    set(act::MEDIUM_PASS, (steep(p.match_technique) + even(p.match_passing)) / 2);
    set(act::DIRECT_PASS, steep(p.match_passing));
    set(act::LONG_PASS, steep(p.match_passing));
    set(act::HEADED_PASS, even(p.match_heading));
}

/// Ordinary values are 300 for a dribble or a run, and 345 for a turn or to shield the ball.
static void set_carrying_values(MATCH_PLAYER &p)
{
    const auto set = [&](act::CODE action, int skill) {
        p.action_values[action] = int(2.25 * skill + 2.5 * p.position_penalty + 75);
    };
    const int technique = even(p.match_technique);
    const int poise = technique + even(p.match_balance) + even(p.match_strength);
    set(act::TURN, (poise + even(p.match_agility)) / 4);
    set(act::SHIELD, poise / 3);
    // The game's rule: in these two the skill is a little lower than the mean of its parts.
    set(act::DRIBBLE, (steep(p.match_technique) + even(p.match_acceleration) + 2 * technique) * 20 / 87);
    set(act::RUN_ON, (2 * even(p.match_pace) + 2 * even(p.match_dribbling) + steep(p.match_dribbling) + technique) * 2 / 13);
}

/// First touch, tackling and other things that every player can do fairly well. Ordinary values are 260 to 305, for fouls 325 to
/// 425.
static void set_plain_values(MATCH_PLAYER &p)
{
    const auto set = [&](act::CODE action, int skill) {
        p.action_values[action] = int(5 * p.position_penalty + 225 + 0.5 * skill);
    };
    const int tackling = even(p.match_balance) + even(p.match_anticipation) + 2 * steep(p.match_tackling);
    set(act::BRING_DOWN, steep(p.match_technique));
    set(act::TRAP, even(p.match_technique));
    set(act::TACKLE_RUNNER, (tackling + steep(p.match_pace)) / 5);
    set(act::TACKLE, tackling / 4);
    set(act::SLIDING_TACKLE, steep(p.match_tackling));
    set(act::INTERCEPT, int((even(p.match_anticipation) + even(p.match_agility)) * 0.4));
    set(act::TAP_IN, (2 * even(p.match_finishing) + 300) / 5);
    for (act::CODE action : {act::CLEARANCE, act::KEEPER_PUNT}) set(action, (even(p.match_passing) + 200) / 2);
    for (act::CODE action : {act::HANDBALL, act::SHIRT_PULL, act::ELBOW, act::PUNCH, act::HEAD_BUTT, act::KICK_OUT})
        set(action, 200);
    for (act::CODE action : {act::OBSTRUCTION, act::CLIMB}) set(action, even(p.match_strength) + 200);
    for (act::CODE action : {act::LUNGE, act::LATE_TACKLE}) set(action, 400);
}

/// With 15 everywhere, a goalkeeper has 600 to catch or smother the ball, and 315 for a save.
static void set_goalkeeping_values(MATCH_PLAYER &p)
{
    const int hands = steep(p.player->goalkeeper) + even(p.match_handling);
    const int judgement =
        even(p.match_positioning) + even(p.match_jumping) + even(p.match_decisions) + even(p.match_anticipation);
    p.action_values[act::KEEPER_CATCH] = int(10 * p.position_penalty + 250 + 2.5 * ((hands + judgement) / 6));
    p.action_values[act::KEEPER_SMOTHER] = int(10 * p.position_penalty + 250 + 2.5 * ((hands + even(p.match_bravery)) / 3));
    p.action_values[act::LOW_SAVE] = int(7 * p.position_penalty + 210 + 0.775 * ((hands + even(p.match_agility)) / 3));
    p.action_values[act::HIGH_SAVE] = p.action_values[act::LOW_SAVE];
}

/// Actions whose value does not depend on the player's position.
static void set_free_values(MATCH_PLAYER &p)
{
    const auto set = [&](act::CODE action, int skill) { p.action_values[action] = int(1.8 * skill + 50); };
    set(act::PENALTY_KICK, (even(p.match_penalties) + 200) / 2);
    set(act::CORNER_KICK, steep(p.match_corners)); // also for a free kick that is passed
    set(act::THROW_IN, even(p.match_throw_ins));
    p.action_values[act::JUMP] = int(3.5 * steep(p.match_jumping));
    p.action_values[act::DIVE_AT_BALL] = int(3.5 * ((steep(p.match_bravery) + steep(p.match_agility)) / 2));
}

void MATCH_PLAYER::compute_action_values(bool count_role)
{
    compute_match_attributes();
    position_penalty = position_penalty_of(*this);
    if (engine->quick_result) return;

    if (count_role) engine->extra_attackers[side] += weight_as_extra_attacker(*this);
    set_rolled_abilities(*this);
    set_shooting_values(*this);
    set_passing_values(*this);
    set_carrying_values(*this);
    set_plain_values(*this);
    set_goalkeeping_values(*this);
    set_free_values(*this);
    roll_tick_values();
}
