// The first touch: a pass reaches a player, who still has to control it. `receive_ball`, at the end, lists the steps.
//
// His control is drawn from his skill in what he does (`action_values`). A good pass raises it; an awkward ball and tiredness
// lower it. An opponent in the same cell may challenge with a score of his own, and the higher figure wins the ball.
#include "game/match/play/passes.h"

#include "game/match/play/fouls.h"
#include "game/match/play/turns.h"

/// How the player takes the ball, and how well.
struct TOUCH {
    act::CODE action = act::NONE;
    bool in_stride = false; ///< he brings a high ball down as he runs
    int control = 0;
};

/// How awkward the ball is. It is hardest to take if it comes from behind and is high.
static int awkwardness_of(const MATCH_PLAYER &p)
{
    const FBK_MATCH_ENGINE &match = *p.engine;
    const int angle = angle_gap(p.facing, match.ball_angle); // 180 when it flies straight at his face
    const int turn = (180 - angle) * 2 / std::max(1, 5 - match.ball_state);
    return angle < 90 ? turn * (11 - angle / 10) : 2 * turn;
}

/// The extra difficulty of a slippery pitch, for each step of the ball's speed.
static int draw_skid(PITCH_CONDITION conditions)
{
    if (conditions == PITCH_DAMP) return 1 + roll(3);
    return conditions == PITCH_SNOWY ? 3 + roll(8) : 0;
}

/// The quality of the pass as it arrives. A fast pass is harder to take.
static int quality_on_arrival(const FBK_MATCH_ENGINE &match)
{
    const int pace = match.ball_speed - 1;
    return match.incoming_quality - 20 * pace * pace * pace - draw_skid(match.conditions) * pace;
}

/// A player with his back to the ball may turn toward the goal or at least toward the passer.
static void turn_to_receive(MATCH_PLAYER &p)
{
    const FBK_MATCH_ENGINE &match = *p.engine;
    const bool sees_it_come = angle_gap(p.facing, match.ball_angle) > 90;
    if (sees_it_come) return;
    if (roll(200) < p.anticipation_roll * p.agility_roll || get_goal_distance(p) < 2 || column_clear_for(p)) face_up_the_pitch(p);
    else if (match.ball_state < ball::HIGH) p.face_towards(p.cell(), match.flight_origin);
}

static act::CODE choose_touch_in_air(const MATCH_PLAYER &p, int quality)
{
    const bool agile_enough = (20 - p.agility_roll) * 7 < quality;
    if (!in_target_box(p) && agile_enough && column_clear_for(p)) return act::BRING_DOWN;
    // Climbing on an opponent is a foul. The player avoids it once he is booked, and even more in his own box.
    const int caution = 70 + 80 * p.done.bookings + 1500 * in_own_box(p);
    return outrolls(p.challenge_factor(nullptr), caution) ? act::CLIMB : act::JUMP;
}

/// True if a player right in front of the goal dives at the ball to head it in.
static bool dives_at_ball(const MATCH_PLAYER &p)
{
    constexpr float BESIDE_GOAL = 1.41f; // in cells; a cell diagonally beside the goal is too far
    return can_see_goal(p) && get_goal_distance(p) < BESIDE_GOAL &&
           outrolls(p.action_values[act::DIVE_AT_BALL], p.action_values[act::BRING_DOWN]) && !outrolls(5, p.match_finishing);
}

static act::CODE choose_touch(const MATCH_PLAYER &p, int quality)
{
    const int height = p.engine->ball_state;
    if (handles_ball(p)) return act::HANDBALL;
    if (height == ball::HIGH) return choose_touch_in_air(p, quality);
    if (height <= ball::BOUNCING) return act::TRAP;
    return dives_at_ball(p) ? act::DIVE_AT_BALL : act::BRING_DOWN;
}

static int draw_control(const MATCH_PLAYER &p, const TOUCH &touch, int quality, int awkwardness)
{
    const int haste = touch.in_stride ? 10 * (20 - p.agility_roll) : 0;
    int control = roll(p.action_values[touch.action] - haste);
    control -= roll(roll(fatigue_of(p)));
    return control + roll_minus(quality, awkwardness);
}

/// True for a duel that decides whether there will be a shot.
static bool is_key_duel(const MATCH_PLAYER &attacker, const MATCH_PLAYER &defender)
{
    return is_last_line(defender) && can_see_goal(attacker);
}

static void lose_first_touch(MATCH_PLAYER &p, const CHALLENGE &challenge, int margin, bool appeal)
{
    MATCH_PLAYER &winner = *challenge.by;
    const bool in_air = p.engine->ball_state == ball::HIGH;
    if (!win_ball(challenge, p, margin, appeal)) return;
    if (!in_air) winner.match_rating += is_ball_holder(winner) ? 200 : 120; // he is also rewarded for reading the pass
    if (is_key_duel(p, winner)) {
        winner.match_rating += RATING_FOR_KEY_DUEL;
        if (!in_air) winner.done.blocks_in_area++;
        else if (challenge.kind != act::KEEPER_CATCH) winner.done.key_headers++;
        if (chance_1_in(winner.consistency * 30 + 70)) winner.adjust_temperament(roll(in_air ? 2 : 3));
    }
}

/// The game's rule: it is the beaten defender whose morale may rise.
static void win_key_header(MATCH_PLAYER &winner, MATCH_PLAYER &loser)
{
    winner.match_rating += RATING_FOR_KEY_DUEL;
    winner.done.key_headers++;
    if (chance_1_in(loser.consistency * 30 + 70)) loser.adjust_temperament(roll(2));
}

/// The player controls the ball. If he did it well, he goes on playing at once.
static void keep_first_touch(MATCH_PLAYER &p, const TOUCH &touch, const CHALLENGE &challenge)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const bool ran_onto_it = match.run_receiver == &p;
    p.take_ball();
    p.match_rating += 4;
    p.last_action = touch.action;
    credit_own_work(match, touch.control * 2 / 11);
    if (challenge) challenge.by->action_delay += challenge.own_delay;
    if (!touch.in_stride) p.set_ball_control(touch.control - challenge.score - 200);

    bool needs_a_moment = false;
    if (match.ball_state == ball::HIGH) {
        if (challenge) win_header(p, *challenge.by, true);
        if (challenge && is_key_duel(p, *challenge.by)) win_key_header(p, *challenge.by);
    } else {
        const bool by_corner_flag = (p.grid_y == 0 || p.grid_y == LAST_ROW) && !is_goal_column(p.grid_x);
        if (touch.in_stride) match.add_event(ev::TAKES_IN_STRIDE, p);
        else if (ran_onto_it && match.ball_state < ball::KNEE_HIGH && !by_corner_flag) match.add_event(ev::REACHES_PASS, p);
        needs_a_moment = outrolls(200, p.control);
        match.holder_settled = !needs_a_moment;
        if (!needs_a_moment) credit_own_work(match, 100);
    }
    if (!needs_a_moment) player_turn(p);
    hear_the_crowd(p);
}

/// Decides between the receiver and an opponent who challenges him. Either may foul the other.
static void contest_first_touch(MATCH_PLAYER &p, const TOUCH &touch, const CHALLENGE &challenge)
{
    constexpr int ADVANTAGE_ODDS = 10; // after one foul in ten by the receiver, the referee lets play go on
    const bool beaten = challenge.score >= touch.control;
    const DUEL_VERDICT verdict = judge_contest(challenge, p, beaten);
    if (verdict.whistle) return;
    const CHALLENGE his_own{.by = &p, .kind = touch.action};
    const bool is_looked_at = !verdict.foul && (!beaten || chance_1_in(5));
    if (is_looked_at && judge_duel(his_own, *challenge.by, ADVANTAGE_ODDS).whistle) return;
    if (p.engine->ball_state != ball::HIGH) count_challenge(challenge);
    if (beaten) lose_first_touch(p, challenge, challenge.score - touch.control, verdict.appeal);
    else keep_first_touch(p, touch, challenge);
}

void receive_ball(MATCH_PLAYER &p)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const int awkwardness = awkwardness_of(p);
    const int quality = quality_on_arrival(match);
    turn_to_receive(p);
    TOUCH touch{.action = choose_touch(p, quality)};
    touch.in_stride = touch.action == act::BRING_DOWN && match.ball_state == ball::HIGH;
    if (touch.in_stride) match.ball_state = ball::KNEE_HIGH;
    touch.control = draw_control(p, touch, quality, awkwardness);
    p.tire_from(touch.action);
    if (judge_handball(p, touch.action, int(get_goal_distance(p) * 5 + 2))) return;

    match.ball_holder = &p; // he counts as the player on the ball, but only while the challenge is worked out
    const CHALLENGE challenge = get_opposition_challenge(p, touch.action);
    match.ball_holder = nullptr;
    if (challenge) contest_first_touch(p, touch, challenge);
    else keep_first_touch(p, touch, challenge);
}
