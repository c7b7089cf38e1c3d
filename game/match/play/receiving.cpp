// The first touch.
#include "game/match/play/passes.h"

#include "game/match/play/fouls.h"
#include "game/match/play/turns.h"

/// A ball that comes from behind him, and high, is the hardest to take.
static int awkwardness_of(const MATCH_PLAYER &p)
{
    const FBK_MATCH_ENGINE &match = *p.engine;
    const int angle = angle_gap(p.facing, match.ball_angle);
    const int turn = (180 - angle) * 2 / std::max(1, 5 - match.ball_state);
    return angle < 90 ? turn * (11 - angle / 10) : 2 * turn;
}

/// How much harder a pass at pace is to take on a slippery pitch.
static int draw_skid(PITCH_CONDITION conditions)
{
    if (conditions == PITCH_DAMP) return 1 + roll(3);
    return conditions == PITCH_SNOWY ? 3 + roll(8) : 0;
}

static int quality_on_arrival(const FBK_MATCH_ENGINE &match)
{
    const int pace = match.ball_speed - 1;
    return match.incoming_quality - 20 * pace * pace * pace - draw_skid(match.conditions) * pace;
}

static void turn_to_receive(MATCH_PLAYER &p)
{
    const FBK_MATCH_ENGINE &match = *p.engine;
    if (angle_gap(p.facing, match.ball_angle) > 90) return;
    if (roll(200) < p.anticipation_roll * p.agility_roll || get_goal_distance(p) < 2 || column_clear_for(p)) face_up_the_pitch(p);
    else if (match.ball_state < ball::HIGH) p.face_towards(p.cell(), match.flight_origin);
}

static act::CODE choose_touch(const MATCH_PLAYER &p, int quality)
{
    const int height = p.engine->ball_state;
    if (handles_ball(p)) return act::HANDBALL;
    if (height == ball::HIGH) {
        if (!in_target_box(p) && (20 - p.agility_roll) * 7 < quality && column_clear_for(p)) return act::BRING_DOWN;
        return outrolls(p.challenge_factor(nullptr), p.bookings * 80 + 70 + 1500 * in_own_box(p)) ? act::CLIMB : act::JUMP;
    }
    if (height <= ball::BOUNCING) return act::TRAP;
    const bool dives = can_see_goal(p) && get_goal_distance(p) < 1.41f &&
                       outrolls(p.action_values[act::DIVE_AT_BALL], p.action_values[act::BRING_DOWN]) &&
                       !outrolls(5, p.match_finishing);
    return dives ? act::DIVE_AT_BALL : act::BRING_DOWN;
}

/// A duel that decides whether there will be a shot.
static bool is_key_duel(const MATCH_PLAYER &attacker, const MATCH_PLAYER &defender)
{
    return is_last_line(defender) && can_see_goal(attacker);
}

static void lose_first_touch(MATCH_PLAYER &p, const CHALLENGE &challenge, int margin, bool appeal)
{
    MATCH_PLAYER &winner = *challenge.by;
    const bool in_air = p.engine->ball_state == ball::HIGH;
    if (!win_ball(challenge, p, margin, appeal)) return;
    if (!in_air) winner.match_rating += is_ball_holder(winner) ? 200 : 120; // he has read the pass as well
    if (is_key_duel(p, winner)) {
        winner.match_rating += RATING_FOR_KEY_DUEL;
        (in_air ? winner.key_headers : winner.blocks_in_area)++;
        if (chance_1_in(winner.consistency * 30 + 70)) winner.adjust_temperament(roll(in_air ? 2 : 3));
    }
    if (in_air && is_ball_holder(winner) && p.engine->ball_state == ball::HIGH) player_turn(winner);
}

static void keep_first_touch(MATCH_PLAYER &p, act::CODE touch, int value, const CHALLENGE &challenge, bool in_stride)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const bool ran_onto_it = match.run_receiver == &p;
    p.take_ball();
    p.match_rating += 4;
    p.last_action = touch;
    match.attack_momentum += value * 2 / 11;
    match.possession_momentum += value * 2 / 11;
    if (challenge) challenge.by->action_delay += challenge.own_delay;
    if (!in_stride) p.set_ball_control(value - challenge.score - 200);

    if (match.ball_state == ball::HIGH) {
        if (challenge) win_header(p, *challenge.by);
        if (challenge && is_key_duel(p, *challenge.by)) {
            p.match_rating += RATING_FOR_KEY_DUEL;
            p.key_headers++;
        }
        return player_turn(p);
    }
    const bool by_corner_flag = (p.grid_y == 0 || p.grid_y == LAST_ROW) && !is_goal_column(p.grid_x);
    if (in_stride) match.add_event(ev::TAKES_IN_STRIDE, p);
    else if (ran_onto_it && match.ball_state < ball::KNEE_HIGH && !by_corner_flag) match.add_event(ev::REACHES_PASS, p);
    hear_the_crowd(p);
    if (touch != act::DIVE_AT_BALL && outrolls(200, p.control)) return; // he needs a moment
    match.holder_settled = true;
    match.attack_momentum += 100;
    match.possession_momentum += 100;
    player_turn(p);
}

void receive_ball(MATCH_PLAYER &p)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const int awkwardness = awkwardness_of(p);
    const int quality = quality_on_arrival(match);
    turn_to_receive(p);
    const act::CODE touch = choose_touch(p, quality);
    const bool in_stride = touch == act::BRING_DOWN && match.ball_state == ball::HIGH;
    if (in_stride) match.ball_state = ball::KNEE_HIGH;

    int value = roll(p.action_values[touch] + (in_stride ? (p.agility_roll - 20) * 10 : 0));
    value -= roll(roll(fatigue_of(p)));
    value += roll_minus(quality, awkwardness);
    p.tire_from(touch);
    if (judge_handball(p, touch, int(get_goal_distance(p) * 5 + 2))) return;

    match.ball_holder = &p; // for as long as the challenge takes
    const CHALLENGE challenge = get_opposition_challenge(p, touch);
    match.ball_holder = nullptr;
    if (!challenge) return keep_first_touch(p, touch, value, challenge, in_stride);

    const bool beaten = challenge.score >= value;
    const DUEL_VERDICT verdict = judge_contest(challenge, p, beaten);
    if (verdict.whistle) return;
    if (!verdict.foul && (!beaten || chance_1_in(5)) && judge_duel({.by = &p, .kind = touch}, *challenge.by, 10).whistle) return;
    if (match.ball_state != ball::HIGH) count_challenge(challenge);
    if (beaten) lose_first_touch(p, challenge, challenge.score - value, verdict.appeal);
    else keep_first_touch(p, touch, value, challenge, in_stride);
}
