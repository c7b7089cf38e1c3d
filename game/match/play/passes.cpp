// Plays a pass from the kick to the receiver. `pass_to_player` plays one, and `clear_ball` turns a clearance into one.
//
// `play_pass` has the steps: how good the pass is (`pass_value`), whether an opponent takes the ball first (`be_robbed`), where
// it really goes (`let_stray`), how it flies (`set_flight`), who stops it on the way (`walk_pass_path`) and where it comes down
// (`let_arrive`).
//
// A player's `action_values` say how good he is at each action. `roll(value)` draws a number below `value`, so a good player can
// fail too. The difficulties are subtracted, and the rest decides: the lower it is, the more likely a pass goes astray, and an
// opponent on its way stops it with 150 or more.
#include "game/match/play/passes.h"

#include "game/match/match_tuning.h"
#include "game/match/play/fouls.h"
#include "game/match/play/shots.h"
#include "game/match/play/turns.h"

#include <cmath>

/// The referee plays advantage once in this many fouls.
constexpr int ADVANTAGE_ODDS = 10;

/// Added to the value of a cross, which is easier near the goal line.
static int ease_of_cross(const MATCH_PLAYER &p, int range)
{
    if (depth_of(p) == LAST_ROW) return 75;
    return in_attacking_third(p) ? 25 : -range / 3;
}

/// The limit for the draw of the pass's quality.
static int pass_value(const MATCH_PLAYER &p, const PASS &pass)
{
    const float distance = distance_to_cell(p, pass.to);
    int range = roll(std::pow(std::min(distance, 14.0f), 4) * 4 / std::max(1.0f, p.match_passing));
    if (!pass.receiver) range = roll(range);
    const bool easy_to_nod_on = pass.type == act::HEADED_PASS || pass.type == act::FLICK_ON;
    if (distance < 2 && !easy_to_nod_on) range += int(250 - 125 * distance); // too close for a good pass
    const int awkwardness = roll(get_shot_deviation(p, pass.type, pass.to, distance + 1).deviation);

    const int *value = p.action_values;
    switch (pass.type) {
    case act::LOW_CROSS:
    case act::HIGH_CROSS:
    case act::HOPEFUL_CROSS: return value[act::HIGH_CROSS] - awkwardness + ease_of_cross(p, range);
    case act::CORNER_KICK:
    case act::FREE_KICK_PASS: return value[act::CORNER_KICK] + 300 - range / 5; // both are crosses from a dead ball
    case act::THROW_IN: return value[act::THROW_IN] - 2 * range;
    case act::GOAL_KICK: return value[act::LONG_PASS] + 300 - range;
    case act::HEADED_CLEARANCE:
    case act::FLICK_ON: return value[act::HEADED_PASS] - range;
    case act::HOPEFUL_BALL: return value[act::SHORT_PASS] - range - awkwardness;
    default: return value[pass.type] - range - awkwardness;
    }
}

static void be_robbed(MATCH_PLAYER &p, const CHALLENGE &challenge)
{
    const DUEL_VERDICT verdict = judge_duel(challenge, p, ADVANTAGE_ODDS, AS_HE_PASSES);
    if (verdict.whistle) return;
    count_challenge(challenge);
    // The last defender has made a key tackle if the passer had room.
    const bool had_room = p.holder_bonus > 0;
    // The game's rule: the passer's control decides whether he is robbed, but not how clearly.
    if (win_ball(challenge, p, challenge.score - 200, verdict.appeal) && had_room && is_last_line(*challenge.by))
        challenge.by->done.blocks_in_area++;
}

/// Returns the cell where a pass of this quality really goes.
static GRID_CELL let_stray(MATCH_PLAYER &p, const PASS &pass, int quality)
{
    const FBK_MATCH_ENGINE &match = *p.engine;
    const float difficulty = (match.ball_state * 0.3f + 1) * (1 + 0.2f * match.weather.wind);
    if (quality >= roll(difficulty * difficulty * 10)) return pass.to;

    const int reach = int((difficulty * distance_to_cell(p, pass.to) + 1) * 0.5f);
    GRID_CELL to = pass.to;
    to.col += wobble(reach);
    // A goalkeeper's pass goes astray to the side, hardly ever in length.
    if (!is_goalkeeper(p) || chance_1_in(20000)) to.row += wobble(reach);
    if (to != pass.to && pass.receiver) {
        if (is_goalkeeper(p)) p.match_rating -= 50;
        else if (in_own_half(p) && in_own_half(p.side, to.row)) p.match_rating -= 110;
        p.match_rating -= is_cross(pass.type) ? 15 : 100;
    }
    return to;
}

/// The rating that a pass costs the player. If it arrives, he gets `worth_of_arrival` for it. That is more than the cost, except
/// for a pass within his own half and for most passes of a goalkeeper.
static int rating_cost(const MATCH_PLAYER &p, const PASS &pass, bool into_space)
{
    if (!pass.receiver) return 36;
    if (into_space && in_attacking_third(p.side, pass.to.row)) return is_goalkeeper(p) ? 13 : 20;
    int safe = in_own_half(p) && in_own_half(p.side, pass.to.row) ? 100 : 0;
    if (is_goalkeeper(p)) safe = 66;
    return safe + (is_cross(pass.type) ? 20 : 72);
}

static void set_flight(FBK_MATCH_ENGINE &match, act::CODE type, bool into_space)
{
    int height = 0;
    switch (type) {
    case act::CORNER_KICK:
    case act::FREE_KICK_PASS:
    case act::LONG_PASS:
    case act::HIGH_CROSS:
        height = is_restart_pass(type) && chance_1_in(40) ? roll(3) : int(ball::HIGH);
        match.ball_speed = 1 + roll(3);
        break;
    case act::DIRECT_PASS:
    case act::MEDIUM_PASS:
        height = ball::HIGH - (chance_1_in(3) ? 0 : roll(4));
        match.ball_speed = 1 + roll(2);
        break;
    case act::SHORT_PASS:
    case act::LOW_CROSS:
        height = chance_1_in(7);
        match.ball_speed = roll(2);
        break;
    case act::CLEARANCE:
    case act::KEEPER_PUNT:
    case act::GOAL_KICK:
        height = ball::HIGH - (chance_1_in(35) ? roll(2) : 0);
        match.ball_speed = 2 + roll(2);
        break;
    default: height = chance_1_in(3) ? ball::HIGH - roll(4) : ball::KNEE_HIGH - roll(2); match.ball_speed = roll(2);
    }
    if (into_space && height > 0 && chance_1_in(3)) height -= roll(2);
    match.ball_state = height;
}

constexpr int FAR_OVERHEAD = ball::HIGH + 1;
/// How high a pass of this type flies past other players: a ball::STATE, or FAR_OVERHEAD. The game's rule: it decides who can cut the
/// pass out, and is drawn apart from the height at which the ball arrives (`ball_state`).
static int height_class_of(act::CODE type)
{
    if (type == act::CLEARANCE || type == act::KEEPER_PUNT || type == act::GOAL_KICK)
        return chance_1_in(3000) ? int(ball::HIGH) : FAR_OVERHEAD;
    if (type == act::MEDIUM_PASS || type == act::DIRECT_PASS || type == act::THROW_IN || type == act::HEADED_PASS)
        return roll(4) + 1;
    return type == act::SHORT_PASS || type == act::LOW_CROSS || type == act::HOPEFUL_BALL ? ball::ON_GROUND : ball::HIGH;
}

static void deflect_pass(MATCH_PLAYER &p, int event)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const int spread = roll(match.ball_speed) + 1;
    match.add_event(event, p);
    match.attack_momentum -= 300;
    if (event == ev::KEEPER_GETS_HAND) spill_ball(p, spread);
    else ball_runs_loose(match, p.cell(), {.spread = spread, .side = p.side, .off = &p});
}

/// The player tries to stop a pass on its way. True if he does.
static bool try_intercept(MATCH_PLAYER &p, int strength, int height_class, float distance)
{
    // Indexed by height class. The difficulty of reaching the ball is drawn below this number.
    static constexpr int OUT_OF_REACH[] = {500, 600, 700, 1000, 1800, 500'000};
    FBK_MATCH_ENGINE &match = *p.engine;
    if (&p == match.last_passer || (distance < 1.5f && height_class >= ball::HIGH)) return false;
    // Outside his own third only a player who works hard gets in its way, even if he is a team-mate of the passer.
    if (!in_own_third(p) && 2 * p.work_rate_roll < roll(6)) return false;

    int difficulty = may_use_hands(p) ? roll(2000 - 40 * p.match_handling) : roll(OUT_OF_REACH[height_class]);
    if (height_class == FAR_OVERHEAD && !may_use_hands(p)) difficulty += 200;
    difficulty = int(difficulty * (match.ball_speed + 1) / (distance + 1));
    if (p.side == match.last_touch_side) { // a team-mate is only hit by accident
        if (!chance_1_in(difficulty + 100)) return false;
        deflect_pass(p, ev::HITS_TEAM_MATE);
        return true;
    }

    const act::CODE action = choose_stop(p, height_class);
    const int reach = roll(p.action_values[action]) - strength / 2 - difficulty;
    if (reach < -100) p.action_delay += roll(2);
    if (reach < 150) return false;
    if (judge_handball(p, action, ADVANTAGE_ODDS)) return true;

    p.done.blocks++;
    p.last_action = action;
    const int for_clean_take = std::max(160, int(1500 - 100 * distance * distance + 100 * match.ball_speed));
    if (reach >= for_clean_take && match.ball_speed + 1 < distance) {
        p.match_rating += 28;
        p.action_delay++;
        if (may_use_hands(p)) match.add_event(ev::KEEPER_GATHERS, p);
        else if (match.ball_state < ball::HIGH) match.add_event(ev::CUTS_OUT, p); // a header is told when he plays it
        p.take_ball();
    } else {
        p.match_rating += 10;
        p.action_delay += roll(2);
        const int touch = height_class >= ball::CHEST_HIGH ? ev::HEADS_ON : ev::GETS_TOUCH;
        deflect_pass(p, may_use_hands(p) ? ev::KEEPER_GETS_HAND : touch);
    }
    return true;
}

/// True if a player on the way has stopped the pass.
static bool walk_pass_path(const MATCH_PLAYER &p, const PASS &pass, int strength)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const int height_class = height_class_of(pass.type);
    for (GRID_CELL cell : GRID_LINE(p.cell(), pass.to)) {
        if (cell == pass.to && cell != p.cell()) break;
        const int first = roll(2);
        for (int side : {first, other_side(first)})
            for (MATCH_PLAYER *in_way : occupants(match, cell, side))
                if (!is_busy(*in_way) && try_intercept(*in_way, strength, height_class, distance_to_cell(p, cell))) return true;
    }
    return false;
}

/// Returns the challenge against the passer. A high ball and a restart cannot be challenged, but he may still hurt himself.
static CHALLENGE find_challenge(MATCH_PLAYER &p, const PASS &pass)
{
    if (p.engine->ball_state != ball::HIGH && !is_restart_pass(pass.type)) return get_opposition_challenge(p, act::PASS);
    check_challenge_injuries(p, act::PASS, {});
    return {};
}

/// The ball arrives where it was going. False if it is out of play.
static bool let_arrive(MATCH_PLAYER &p, const PASS &pass)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const float distance = distance_to_cell(p, pass.to);
    match.ball = pass.to;
    if (is_in_a_net(pass.to) && pass.type != act::THROW_IN) deflect_at_goal(p, distance);
    if (ball_out_of_play(match, match.last_touch_side) || !on_grid(pass.to)) return false;
    match.flight_steps = int(distance * 2 / std::max(match.ball_speed + 0.2f, 1.0f) + 0.5f);
    match.pass_target = pass.receiver;
    return true;
}

/// Plays the pass. True if the ball is on its way and still in play.
static bool play_pass(MATCH_PLAYER &p, PASS &pass)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const int value = pass_value(p, pass);
    const int tiredness = roll(roll(fatigue_of(p)));
    const int quality = p.control - tiredness + roll(value) + p.holder_bonus;

    const CHALLENGE challenge = find_challenge(p, pass);
    if (challenge && challenge.score >= p.control + 200) {
        be_robbed(p, challenge);
        return false;
    }
    hear_the_crowd(p);

    const bool settled = match.holder_settled;
    const bool into_space = pass.receiver && pass.to != pass.receiver->cell();
    p.release_ball();
    p.done.passes_made++;
    // The game's rule: now and then a pass costs the player some morale, even a good one.
    if (chance_1_in(p.person->pressure * 20 + 10)) p.adjust_temperament(-roll(3));
    match.last_passer = &p;
    match.flight_origin = p.cell();
    match.incoming_quality = quality - challenge.score;
    // The goalkeeper may pick up a ball that a team-mate has headed to him.
    if (pass.type == act::HEADED_PASS || pass.type == act::HEADED_CLEARANCE) match.side_has_ball[p.side] = false;

    pass.to = let_stray(p, pass, match.incoming_quality);
    p.match_rating -= rating_cost(p, pass, into_space);
    // From close to the goal, a pass that strays into the net is told and flies as one that was poked there, even a FLICK_ON.
    // Only a HEADED_PASS counts as headed.
    if (pass.to == target_net(p.side) && distance_to_cell(p, pass.to) < 2 && !is_cross(pass.type))
        pass.type = pass.type == act::HEADED_PASS ? act::FLICK_ON : act::HOPEFUL_BALL;
    tell_pass(p, pass, into_space, settled);
    p.last_action = is_restart_pass(pass.type) ? pass.type : act::PASS;
    set_flight(match, pass.type, into_space || !pass.receiver);
    if (pass.to != p.cell()) match.ball_angle = angle_between(p.cell(), pass.to);
    set_last_touch_side(match, p.side);
    return !walk_pass_path(p, pass, std::max(quality, -100)) && let_arrive(p, pass);
}

/// Checks for offside. True if play has stopped. Near the goal the referee lets it go on more often.
static bool call_offside(MATCH_PLAYER &passer, const PASS &pass)
{
    if (pass.type == act::THROW_IN || pass.type == act::GOAL_KICK) return false;
    MATCH_PLAYER *flagged = passer.engine->referee.check_offside(passer, pass.to.row, MATCH_OFFICIAL::PASS_FORWARD);
    if (!flagged) return false;
    const float from_goal = get_goal_distance(*flagged);
    if (chance_1_in(from_goal * from_goal * 2)) {
        play_on_after_offside(*flagged);
        return false;
    }
    passer.done.passes_made--;
    give_offside(*flagged, flagged->cell(), ev::OFFSIDE);
    return true;
}

void pass_to_player(MATCH_PLAYER &p, PASS pass)
{
    p.action_delay++;
    if (!play_pass(p, pass) || call_offside(p, pass)) return;
    MATCH_PLAYER *receiver = pass.receiver;
    if (!receiver || receiver->cell() == pass.to) return;
    p.engine->run_receiver = receiver;
    set_last_touch_side(*p.engine, p.side); // a pass into space counts twice in `pass_chain`
    // An alert receiver starts his run before the kick, so he reaches the ball even if he has already moved in this step.
    if (is_busy(*receiver) || roll(80) >= receiver->anticipation_roll * receiver->off_ball_roll) return;
    receiver->action_delay = 0;
    player_turn(*receiver);
}

namespace {
/// How far a clearance goes, in cells.
struct REACH {
    act::CODE type = act::NONE;
    int ahead = 0, ahead_spread = 0; ///< the rows if the player faces up the pitch; a draw below the spread is added
    int aside = 0, aside_spread = 0; ///< the same for the columns if he faces to a side
    int blind_spread = 0;            ///< in the other directions it strays by less than this, either way
    int blind_gain = 0;              ///< how far it goes up the pitch then
};

/// A cell from the player's view: rows from his own goal line, columns from his left.
struct AIM {
    int depth, lane;
};
} // namespace

static REACH reach_of_clearance(const MATCH_PLAYER &p, int height)
{
    const bool headed = height == ball::HIGH;
    if (headed && in_own_half(p))
        return {.type = act::HEADED_CLEARANCE, .ahead = 2, .ahead_spread = 2, .aside = 2, .aside_spread = 2, .blind_spread = 2};
    if (headed) return {.type = act::FLICK_ON, .ahead = 1, .ahead_spread = 2, .aside = 1, .aside_spread = 2, .blind_spread = 2};
    if (!in_own_half(p))
        return {.type = act::HOPEFUL_BALL,
                .ahead = 2,
                .ahead_spread = 4,
                .aside = 2,
                .aside_spread = 4,
                .blind_spread = 3,
                .blind_gain = 2};
    const act::CODE type = height == ball::IN_HANDS ? act::KEEPER_PUNT : act::CLEARANCE;
    return {.type = type, .ahead = 4, .ahead_spread = 5, .aside = 3, .aside_spread = 5, .blind_spread = 3, .blind_gain = 2};
}

/// -1 for a direction to his left, 1 to his right, 0 ahead. Every direction behind him counts as left or right.
static int side_of(int bearing)
{
    if (bearing > 40 && bearing <= 180) return 1;
    return bearing > 180 && bearing < 320 ? -1 : 0;
}

/// Returns where a clearance goes that he hits in the direction in which he faces. A diagonal one counts as ahead and to a side.
static AIM aim_clearance(const MATCH_PLAYER &p, const REACH &reach, int bearing)
{
    const bool ahead = bearing < 50 || bearing > 310;
    const int rows = ahead ? reach.ahead + roll(reach.ahead_spread) : wobble(reach.blind_spread) + reach.blind_gain;
    const int aside = side_of(bearing);
    const int columns = aside ? aside * (reach.aside + roll(reach.aside_spread)) : wobble(reach.blind_spread);
    return {depth_of(p) + rows, lane_of(p.side, p.grid_x) + columns};
}

/// True if the player aims at the touchline: if `for_touch` says so, and usually anyway. Never with the ball in his hands.
static bool looks_for_touchline(const MATCH_PLAYER &p, bool for_touch)
{
    if (p.engine->ball_state == ball::IN_HANDS) return false;
    if (for_touch) return true;
    const bool thinks_of_it = p.creativity_roll || !chance_1_in(3);
    return thinks_of_it && depth_of(p) > 1;
}

/// Moves the aim half the way toward a place near a touchline, 5 rows ahead of him or 3 for a header. It is on the side that he
/// faces, or on either side if he looks ahead.
static AIM draw_to_touchline(const MATCH_PLAYER &p, AIM aim, int bearing)
{
    const int aside = side_of(bearing), rows = p.engine->ball_state == ball::HIGH ? 3 : 5;
    const int touchline = (aside ? aside > 0 : coin_toss()) ? LAST_COL - 1 : 1;
    return {(aim.depth + std::min(depth_of(p) + rows, LAST_ROW - 1)) / 2, (aim.lane + touchline + roll(2)) / 2};
}

void clear_ball(MATCH_PLAYER &p, bool for_touch)
{
    const int height = p.engine->ball_state;
    const bool headed = height == ball::HIGH;
    if (get_goal_distance(p) < 5 && on_wing(p) && !headed)
        return pass_to_player(p, {.type = act::HOPEFUL_CROSS, .to = {3 + roll(3), row_at_depth(p.side, LAST_ROW - roll(2))}});

    if (in_own_box(p) && height != ball::IN_HANDS && opponents_in_cell(p).count > 0 &&
        chance_1_in(tuning::PUT_BEHIND_ODDS)) // a corner is the safe way out, so he aims beside the goal
        return pass_to_player(p, {.type = headed ? act::HEADED_CLEARANCE : act::CLEARANCE,
                                  .to = {p.grid_x + roll(2) > CENTRE_COL ? 7 : 1, row_at_depth(p.side, -1)}});

    const REACH reach = reach_of_clearance(p, height);
    const int bearing = (p.facing - facing_forward(p.side) + 360) % 360; // 90 is to his right
    AIM aim = aim_clearance(p, reach, bearing);
    if (looks_for_touchline(p, for_touch)) aim = draw_to_touchline(p, aim, bearing);
    const GRID_CELL to = {lane_of(p.side, std::clamp(aim.lane, -1, GRID_COLS)),
                          row_at_depth(p.side, std::clamp(aim.depth, -1, GRID_ROWS))};
    pass_to_player(p, {.type = reach.type, .to = to});
}
