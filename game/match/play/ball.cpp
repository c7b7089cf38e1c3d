// Taking the ball, losing it, and the loose ball.
#include "game/match/play/shots.h"

void set_last_touch_side(FBK_MATCH_ENGINE &match, int side)
{
    match.last_touch_side = side;
    if (side == NO_SIDE) return;
    match.pass_chain[side] = std::min(match.pass_chain[side] + 1, 127);
    if (match.pass_chain[other_side(side)] > 0) match.pass_chain[other_side(side)] -= 10;
}

/// The rating for a pass that arrives. It is higher near the other goal.
static int worth_of_arrival(const MATCH_PLAYER &receiver)
{
    if (is_goalkeeper(receiver)) return 108;
    if (in_own_half(receiver)) return 96;
    return in_attacking_third(receiver) ? 150 : 120;
}

static void credit_completed_pass(MATCH_PLAYER &passer, MATCH_PLAYER &receiver)
{
    FBK_MATCH_ENGINE &match = *passer.engine;
    passer.done.passes_completed++;
    passer.match_rating += worth_of_arrival(receiver);
    match.attack_momentum += 240;
    match.completed_passer = &passer;
    match.completed_receiver = &receiver;
}

void MATCH_PLAYER::take_ball()
{
    FBK_MATCH_ENGINE &match = *engine;
    if (match.ball_holder) match.ball_holder->release_ball();
    match.keeper_beaten = match.holder_settled = match.rebound = false;
    match.possession_momentum = 0;

    if (match.last_passer && match.last_passer->side == side && match.last_passer != this)
        credit_completed_pass(*match.last_passer, *this);
    else if (match.completed_receiver != this) match.completed_passer = match.completed_receiver = nullptr;
    match.last_passer = match.run_receiver = match.pass_target = nullptr;
    match.flight_steps = 0;

    // After a pass with the foot from his own side the goalkeeper may not pick up the ball.
    if (may_use_hands(*this) && !match.side_has_ball[side]) {
        facing = facing_forward(side);
        match.ball_state = ball::IN_HANDS;
    } else if (match.ball_state == ball::IN_HANDS) match.ball_state = ball::ON_GROUND;
    if (in_own_half(*this)) match.move_origin = MOVE_ORIGIN::OPEN_PLAY;

    match.side_has_ball[side] = true;
    match.side_has_ball[other_side(side)] = false;
    match.ball = cell();
    match.possession_side = side;
    match.ball_holder = this;
    match.ball_angle = facing;
    match.ball_speed = 0;
    if (match.last_touch_side != side) match.attack_momentum = 0;
    set_last_touch_side(match, side);
    holder_bonus = control = 0;
}

void MATCH_PLAYER::release_ball()
{
    engine->possession_momentum = 0;
    engine->possession_side = NO_SIDE;
    engine->ball_holder = nullptr;
    engine->holder_settled = false;
    holder_bonus = control = 0;
}

void award_restart(FBK_MATCH_ENGINE &match, RESTART kind, int side, GRID_CELL cell)
{
    if (match.ball_holder) match.ball_holder->release_ball();
    match.restart = kind;
    match.possession_side = side;
    match.ball = cell;
}

bool ball_out_of_play(FBK_MATCH_ENGINE &match, int last_side)
{
    if (ball_is_dead(match)) return true;
    if (on_grid(match.ball)) return false;

    const int side = last_side == HOME_SIDE ? AWAY_SIDE : HOME_SIDE; // the side that gets the ball
    const auto give = [&](RESTART kind, int event) {
        award_restart(match, kind, side, match.ball);
        match.add_side_event(event, side);
    };
    if (match.ball.col < 0 || match.ball.col > LAST_COL) give(RESTART::THROW_IN, ev::THROW_IN);
    else if (depth_of(side, match.ball.row) < 0) give(RESTART::GOAL_KICK, ev::GOAL_KICK);
    else give(RESTART::CORNER, ev::CORNER);
    return true;
}

/// Draws where a loose ball rolls. On a wing every second one is sent over the touchline, unless `stays_in` is set.
static GRID_CELL scatter(GRID_CELL from, const LOOSE_BALL &how)
{
    const int reach = how.spread + 1;
    if (!how.stays_in && is_wing_column(from.col) && coin_toss())
        return {from.col < CENTRE_COL ? -1 : GRID_COLS, from.row + wobble(reach)};
    GRID_CELL to;
    do to = {from.col + wobble(reach), from.row + wobble(reach)};
    while (how.stays_in && (to.row < 0 || to.row > LAST_ROW));
    return to;
}

bool ball_runs_loose(FBK_MATCH_ENGINE &match, GRID_CELL from, const LOOSE_BALL &how)
{
    if (match.ball_holder) match.ball_holder->release_ball();
    match.possession_side = NO_SIDE;
    match.pass_target = match.run_receiver = nullptr;
    match.flight_steps = 0;

    from = onto_grid(from);
    match.ball = scatter(from, how);
    match.ball_speed = how.spread > 0 ? roll(how.spread + 1) + 1 : 0;
    if (match.ball != from) match.ball_angle = angle_between(from, match.ball);
    match.ball_state = roll(ball::HIGH); // any height from the ground to the chest
    set_last_touch_side(match, how.side);

    if (how.unsettles)
        for (MATCH_PLAYER &p : match.players)
            if (p.on_pitch() && p.anticipation_roll == 0 && chance_1_in(3)) p.action_delay += roll(2);

    if (how.off && is_in_a_net(match.ball) && !chance_1_in(4)) deflect_at_goal(*how.off, 1);
    return ball_out_of_play(match, match.last_touch_side);
}

void roll_loose_ball(FBK_MATCH_ENGINE &match)
{
    if (match.ball_holder || match.run_receiver || match.ball_speed == 0) return;
    if (match.ball_speed == 1 && coin_toss()) return;
    match.ball_speed--;
    if (match.ball_state > ball::ON_GROUND) match.ball_state--;

    // The ball rolls into the next cell in one of four directions: 0 degrees is toward higher rows, 90 toward higher columns.
    const int angle = match.ball_angle;
    if (angle > 220 && angle < 320) match.ball.col--;
    else if (angle > 40 && angle < 140) match.ball.col++;
    else if (angle >= 140 && angle <= 220) match.ball.row--;
    else match.ball.row++;
    ball_out_of_play(match, match.last_touch_side);
}
