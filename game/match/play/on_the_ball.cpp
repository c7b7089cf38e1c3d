// Decides what the player on the ball does: shoot, pass, run with the ball or hold it.
//
// `decide_on_ball`, at the end, collects points for each of these choices in the `weigh_` functions. The choice with the most
// points wins.
//
// To judge a weight, compare it with the usual totals (of the middle 80 % of decisions):
//
//              own half             other half, to row 8    last three rows
//     pass     -2,000 to 5,000      -10,000 to 10,000       -14,000 to 13,000
//     run      -20,000 to 1,600     -26,000 to 20,000       -38,000 to 10,000
//     hold     -13,000 to 100       -13,000 to 300          -15,000 to -300
//     shot     below -2,000         below -2,000            below 7,000
//
// The plain numbers below are rules of the game. None was set by a measurement of its own, so only groups of them are explained,
// above their functions. Numbers that were measured are in match_tuning.h, with their reasons.
//
// In half of the decisions the best choice leads by 5,000 points or more. So 500 points for the second best change one decision in
// twenty, and 3,000 points one in three.
#include "game/match/play/turns.h"

#include "game/match/match_tuning.h"
#include "game/match/play/fouls.h"
#include "game/match/play/passes.h"
#include "game/match/play/shots.h"

namespace {
enum class CHOICE { SHOOT, PASS, RUN, HOLD, CLEAR };

/// The facts on which the player decides, and the points that each choice has at this stage.
struct DECISION {
    FBK_MATCH_ENGINE &match;
    MATCH_PLAYER &p;
    bool run_in; ///< he runs at the goalkeeper in a shoot-out
    int height;  ///< the ball's height, a ball::STATE
    float to_goal;
    float space;
    bool through; ///< only the goalkeeper is ahead of him
    bool sees_goal;
    int team_mates_ahead;
    const MATCH_PLAYER &keeper;
    GRID_CELL place; ///< the cell where the formation wants him
    PRESSING pressing;
    int blockers = 0;
    PASS best_pass;
    std::optional<int> sighter; ///< the score of an imagined shot from a distance
    std::optional<GRID_CELL> route;
    bool takes_on_keeper = false;
    bool for_corner_flag = false;
    int shot = 0, pass = 0, run = 0, hold = 0;

    bool ball_is_down() const { return height != ball::HIGH && height != ball::IN_HANDS; }
    bool has_lapse() const { return p.decisions_roll == 0 && p.creativity_roll == 0; }
};
} // namespace

static int cubed(float value) { return int(value * value * value); }

static void take_restart_pass(MATCH_PLAYER &p, act::CODE type)
{
    const FBK_MATCH_ENGINE &match = *p.engine;
    PASS pass = choose_pass_receiver(p, type);
    const bool long_kick = type == act::GOAL_KICK || type == act::FREE_KICK_PASS;
    if (pass.receiver && (!long_kick || pass.score >= 2000)) return pass_to_player(p, pass);

    pass = {type};
    if (type == act::THROW_IN) pass.to = onto_grid({p.grid_x == 0 ? roll(4) : LAST_COL - roll(4), p.grid_y + forward_of(p.side)});
    else if (type == act::CORNER_KICK) pass.to = {3 + roll(3), target_goal(p.side).row};
    else if (type == act::GOAL_KICK) pass.to = {1 + roll(7), row_at_depth(p.side, 6 + roll(3))};
    else pass.to = {CENTRE_COL, match.line_row[p.side] - 2 * forward_of(p.side)};
    pass_to_player(p, pass);
}

static bool fancies_free_kick(const MATCH_PLAYER &p)
{
    const float distance = get_goal_distance(p);
    return !on_wing(p) && distance < 4.1f &&
           distance < (roll(p.match_set_pieces + 20) + p.flair_roll) / tuning::DOUBT_OF_FREE_KICKS; // rounded down
}

/// False for a kick-off, which is played like any other ball.
static bool take_restart(MATCH_PLAYER &p)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const RESTART kind = match.restart;
    match.restart = RESTART::NONE;
    if (kind == RESTART::PENALTY) {
        ATTEMPT attempt = get_shot_score(p, act::PENALTY_KICK);
        attempt.score -= tuning::STRAIN_OF_PENALTY;
        shoot(p, attempt);
    } else if (kind == RESTART::DIRECT_FREE_KICK && fancies_free_kick(p)) {
        match.move_origin = MOVE_ORIGIN::FREE_KICK_SHOT;
        shoot(p, get_shot_score(p, act::FREE_KICK_SHOT));
    } else if (kind == RESTART::DIRECT_FREE_KICK || kind == RESTART::INDIRECT_FREE_KICK)
        take_restart_pass(p, act::FREE_KICK_PASS);
    else if (kind == RESTART::THROW_IN) take_restart_pass(p, act::THROW_IN);
    else if (kind == RESTART::CORNER) take_restart_pass(p, act::CORNER_KICK);
    else if (kind == RESTART::GOAL_KICK) take_restart_pass(p, act::GOAL_KICK);
    else return false;
    return true;
}

/// How much room the player has: 57 to 267 if no opponent presses him, down to -1,500 under heavy pressure.
static int room_on_ball(const DECISION &d)
{
    if (d.run_in) return 350;
    if (d.height == ball::IN_HANDS) return 200;
    if (d.pressing.count == 0) return int(std::min(d.space, 3.5f) * 60 + 57);
    int squeeze = 3 * d.pressing.count * d.pressing.total * d.pressing.total / 4;
    if (squeeze > 500) squeeze = std::min(500 + roll((squeeze - 500) / 3), 2000);
    return -3 * squeeze / 4;
}

/// Finds the best pass, and the room that the player has.
static void weigh_pass(DECISION &d)
{
    MATCH_PLAYER &p = d.p;
    if (d.height != ball::IN_HANDS && !d.run_in) d.pressing = cell_pressure(p);
    d.pressing.total = std::max(d.pressing.total, 0);
    p.holder_bonus = room_on_ball(d);
    if (!d.run_in) {
        if (!in_own_half(p)) d.blockers = count_opponents_on_line(p, target_goal(p.side), WITH_LAST_CELL);
        d.best_pass = choose_pass_receiver(p);
        // Opponents who press him or are on his way to the goal make a good pass more tempting, and a bad one (below 0) less.
        d.pass = (d.pressing.count + d.blockers + (in_target_box(p) ? 2 : 4)) * d.best_pass.score / 5;
    }
    p.holder_bonus += 70; // only now, because the limit that a pass must beat depends on it

    // Against an offside trap it is better to run than to pass.
    if (opponents_are_told(p, TEAM_OFFSIDE_TRAP) && roll(5) < p.decisions_roll && !in_own_half(p) && !in_target_box(p)) {
        d.hold = 2000 - d.pass / 2;
        d.run = 4000 - d.pass;
    }
}

/// The player imagines a shot. One with flair does so from farther away. Each opponent in the way costs points.
static int appeal_of_long_shot(DECISION &d)
{
    MATCH_PLAYER &p = d.p;
    if (d.to_goal >= roll(3) + p.flair_roll / 7 + 3 || (d.run_in && roll(50) >= p.flair_roll)) return -500;
    const int score = get_shot_score(p).score;
    d.sighter = score;
    if (score < 1) return 2 * score * (2 * p.decisions_roll + 2 * p.creativity_roll + 1);
    return int(score * score / 3 - d.to_goal * d.to_goal * 4000 / std::max(p.flair_roll, 1) - 700 * d.blockers);
}

static void weigh_shot(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    if (d.height == ball::HIGH) d.shot = in_goal_mouth(p) ? int(p.match_heading * 75 + 2500 - 400 * d.blockers) : -5000;
    else if (d.to_goal > 1.5f) d.shot = appeal_of_long_shot(d);
    else d.shot = int(p.match_finishing * 100 + 3000 - 400 * d.blockers + 1.2f * p.holder_bonus);
}

/// A side that is well ahead keeps the ball.
static void weigh_score(DECISION &d)
{
    MATCH_PLAYER &p = d.p;
    const TIE_STATE tie = d.match.tie_state(p.side);
    const int lead = tie.own - tie.opponent;
    const bool coasting = d.match.approach[p.side] == APPROACH_COAST;
    if (!coasting && lead <= 2) return;
    d.pass *= 2;
    d.shot -= 3000 * (coasting ? lead : lead - 2);
    // He may take the match less seriously.
    if (coasting && p.nerves > -10 && roll(2 * p.person->professionalism - 6 * lead) < 1) p.nerves--;
}

/// A good dribbler runs on if only the goalkeeper is ahead, or tries to pass a goalkeeper whom he meets alone.
static void weigh_breakaway(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    if (d.height == ball::HIGH || d.to_goal == 0) return;
    if (d.through) d.run += roll(5) * int((p.match_dribbling * p.match_dribbling + 1) / 2) * cubed(float(int(d.to_goal)));
    if (d.keeper.cell() != p.cell() || opponents_in_cell(p).count != 1) return;
    d.run += int(roll_minus(10 * p.match_dribbling, 10 * p.match_finishing) * (50 * d.to_goal + 150));
    d.takes_on_keeper = true;
}

static bool wants_to_waste_time(const DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    const int lead = d.match.tie_state(p.side).lead();
    if (lead < 1 || lead > 2 || d.through || d.pass >= 3000 || d.run_in || in_target_box(p) || d.height >= ball::CHEST_HIGH)
        return false;
    return p.decisions_roll && d.match.plays_for_time(p.side) && roll(20) + 70 < d.match.minute() &&
           outrolls(10, p.person->sportsmanship);
}

/// The player looks where the goalkeeper is.
static void weigh_goalkeeper(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    const MATCH_PLAYER &keeper = d.keeper;
    if (d.to_goal < 3 && d.shot >= 1) d.hold -= d.shot / 5;
    if (is_goalkeeper(p) && p.positioning_roll) d.run += int(p.match_flair * 250 - 5000);
    if (is_goalkeeper(p) && in_own_half(p)) d.shot -= 25000;
    if (in_own_half(p)) return;

    if (keeper.action_delay != 0 && roll(20 * d.to_goal) < p.creativity_roll + 5) d.shot += 1500;
    if (!in_own_box(keeper)) {
        if (roll(d.to_goal) < p.creativity_roll + 5) d.shot += int(2500 - 100 * p.match_dribbling);
    } else if (keeper.cell() != own_goal(keeper.side)) {
        if (roll(3 * d.to_goal * d.to_goal) < p.consistency + p.creativity_roll - 10)
            d.shot += int(1500 - 40 * p.match_dribbling);
        if (keeper.cell() == p.cell()) d.run += int((p.consistency + p.match_dribbling) * 100 - 3000);
    }

    if (d.height == ball::HIGH && d.to_goal > 1) d.shot -= int(750 * d.to_goal * d.to_goal);
    // The game's rule: the places in front of the goal and on one side of it, not on the other.
    else if (depth_of(p) == LAST_ROW && p.grid_x >= CENTRE_COL && p.grid_x <= CENTRE_COL + 2)
        d.shot += 5000 - 2000 * (p.grid_x - CENTRE_COL);
}

static bool panics(const DECISION &d)
{
    const bool hounded = in_own_box(d.p) ? d.space <= 1.5f : in_own_third(d.p) && d.space < 1;
    return hounded && d.height != ball::IN_HANDS && !d.run_in && outrolls(3000 - 1000 * d.space, d.pass + 2000);
}

/// Space invites a player to run with the ball, except in his own penalty area.
static void weigh_space(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    const bool behind_defence = rows_beyond_line(d.match, p.side, p.grid_y) >= 0;
    if (in_target_box(p)) d.hold -= 1000;
    if (behind_defence || (d.team_mates_ahead == 0 && !is_goalkeeper(p) && column_clear_for(p))) {
        d.hold -= 5000;
        d.run += int(1500 * d.to_goal - 1500) + (d.run_in ? int(2000 * d.to_goal - 1500) : 0);
        if (in_own_half(p)) d.shot -= 3000;
        else if (in_target_box(p)) d.shot += 1000;
    } else if (in_own_box(p)) {
        d.hold -= 1000;
        d.run -= 1200;
    } else if (in_own_half(p) && !d.sees_goal) d.run -= 100 * d.pressing.total + 500;

    if (is_goalkeeper(p) || in_own_box(p)) d.hold += int(500 * d.space - 1200);
    else d.run += int((p.match_dribbling - 20 + 7.5f * std::min(d.space, 12.0f)) * 120);
    if (!d.sees_goal && !in_own_half(p)) d.run += 2000 - d.pass; // he would like to turn toward the goal
}

/// Without a free cell to run to, only a winger runs on, and only before the last third.
static void weigh_route(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    if (d.ball_is_down()) d.route = choose_run_cell(p, RUN::WITH_BALL, d.place);
    if (d.route) {
        if (d.run_in) d.route->col = std::clamp(d.route->col, 3, 5);
        d.hold -= 2900;
        d.run += 100;
        if (in_own_half(p) || in_target_box(p) || (!on_wing(p) && !in_attacking_third(p))) return;
        d.run += 1000;
        d.shot += in_attacking_third(p) ? 100 * p.flair_roll - 2000 : -500;
    } else if (!on_wing(p) || in_attacking_third(p)) d.run -= 3000;
    else {
        const bool winger =
            (p.get_role_flags() & (ROLE_MIDFIELDER | ROLE_ATTACKING_MIDFIELDER)) && (p.get_role_flags() & WING_LANES);
        d.run += winger ? 20 * p.flair_roll - 250 : -3000;
        d.shot -= 500;
    }
}

/// Distance, the weaker foot and opponents who press the player speak against a shot. Flair speaks for it.
static void weigh_range(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    const float remoteness = d.to_goal * d.to_goal * d.to_goal;
    if (in_target_box(p)) d.shot += int((p.flair_roll + p.match_finishing - p.match_teamwork) * (20 - 4 * d.to_goal));
    else if (on_wing(p) || d.height == ball::HIGH) d.shot -= in_own_half(p) ? 0 : int(300 * d.to_goal - 75 * p.flair_roll);
    else d.shot += (is_forward(p) ? 500 : 325) * p.flair_roll - roll(remoteness * (d.blockers + 1) * (d.to_goal + 1) * 200);

    const bool with_foot = d.height < ball::KNEE_HIGH || (d.to_goal > 1.41f && d.height < ball::HIGH);
    if (with_foot && !d.through &&
        get_shot_deviation(p, act::LOW_SHOT, target_goal(p.side), d.to_goal + 1).foot != p.stronger_foot)
        d.shot -= roll(300 * p.weak_foot_penalty);
    if (d.to_goal < 5) d.shot -= int(cubed(float(d.pressing.total)) / (10 - d.to_goal));
    if (d.height == ball::CHEST_HIGH) d.shot -= 2000;
}

static bool in_long_shot_range(const DECISION &d) { return d.to_goal >= 2 && d.to_goal < 4.5f; }
static int urge_for_long_shot(const MATCH_PLAYER &p) { return 400 * roll(p.match_long_shots) + 2 * p.holder_bonus; }

/// The player thinks only of himself.
static void weigh_selfishness(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    if (!in_own_half(p) || d.has_lapse()) d.run += cubed(p.match_dribbling) + (in_own_box(p) ? 0 : 1000);
    if (in_long_shot_range(d) && !on_wing(p)) d.shot += p.flair_roll ? urge_for_long_shot(p) + 2500 : 0;
    else if (in_target_box(p)) d.shot += int((20 - 4 * d.to_goal) * (p.flair_roll + p.match_finishing));
}

/// The manager's orders to the player, who sometimes ignores them: the better his teamwork, the more rarely.
static void weigh_instructions(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    if (chance_1_in(p.match_teamwork) && (is_forward(p) || chance_1_in(4))) return weigh_selfishness(d);
    if (d.run_in) return;
    if (is_told(p, PLAYER_RUN_WITH_BALL) && !in_own_box(p) && d.pressing.count < 2 && d.to_goal >= 2 &&
        !(d.pressing.total && in_own_half(p) && d.to_goal <= roll(2 * p.decisions_roll + 20))) {
        d.run += int(10 * p.holder_bonus + 300 * p.done.opponents_beaten - d.pass + 4000 +
                     p.flair_roll * p.match_dribbling * p.match_teamwork);
        if (on_wing(p) && !in_attacking_third(p) && is_told(p, PLAYER_CROSS_BALL)) {
            d.pass -= 250;
            d.run += 500;
        }
    }
    if (is_told(p, PLAYER_HOLD_UP_BALL) && !in_own_half(p) && !d.sees_goal) d.hold += 3500;
    if (is_told(p, PLAYER_LONG_SHOTS) && in_long_shot_range(d)) d.shot += urge_for_long_shot(p);
}

/// Now and then a player with flair tries something special. Otherwise he may run at an opponent who is booked.
static void weigh_inspiration(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    const int flair = std::min(p.flair_roll, 30);
    const bool inspired = d.to_goal >= 1 && roll(10000 * d.to_goal) < flair * flair * flair * flair;
    if (inspired) {
        if (!in_own_box(p) && d.to_goal >= 2 && d.pressing.count < 2 && (!in_own_half(p) || d.has_lapse()))
            d.run += roll(cubed(p.match_dribbling) + 3 * p.holder_bonus + 10000 - d.pass);
        if (d.height < ball::HIGH && d.blockers < 2 && (d.to_goal < 5 || (d.to_goal < 7 && chance_1_in(500))))
            d.shot += roll(400'000 / std::max(roll(10 * d.to_goal), 10));
        d.hold -= 10000;
    } else if (!in_own_box(p) && outrolls(30 * p.decisions_roll, 200))
        for (const MATCH_PLAYER *opponent : opponents_in_cell(p))
            if (opponent->done.bookings > 0) d.run += roll(100 * p.consistency + 125 * p.match_dribbling);
}

/// A run is risky among many opponents, for a tired player and with a high ball. Being ahead of his place costs points, too.
static void weigh_risk_of_running(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    const int crowd = 100 * crowding(d.match, other_side(p.side), p.cell());
    const float out_of_place = depth_of(p.side, d.place.row) < depth_of(p) ? distance_to_cell(p, d.place) : 0;
    d.hold -= crowd;
    d.run -= crowd + int((400 - 15 * p.match_flair) * out_of_place * out_of_place);

    int risk = -10 * p.holder_bonus - 100 * p.control + int(0.2f * (10000 - p.condition)) + 200 * cubed(float(d.height));
    if (d.best_pass.receiver && d.pass >= 1 && is_cross(d.best_pass.type)) risk += d.pass;
    else if (on_wing(p) && d.to_goal < 5 && is_told(p, PLAYER_CROSS_BALL)) d.run += 6000; // he runs on to the byline
    if (!d.takes_on_keeper && d.shot > 2000 && p.holder_bonus > -50) risk += roll(d.shot);
    if (p.decisions_roll == 0) risk = roll(risk);
    d.run -= in_own_half(p) ? std::max(risk, 0) : risk;
}

static CHOICE without_receiver(const DECISION &d)
{
    if ((d.team_mates_ahead > 0 && !in_attacking_third(d.p)) || !d.ball_is_down()) return CHOICE::CLEAR;
    return chance_1_in(d.p.last_action == act::SHIELD ? 10 : 2) ? CHOICE::HOLD : CHOICE::RUN;
}

/// The shot has the most points. Returns another choice if it is not possible.
static CHOICE check_shot(const DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    if (!d.sees_goal && !(d.height >= ball::CHEST_HIGH && d.to_goal < 2.5f && roll(10) < p.flair_roll)) return CHOICE::RUN;
    if (d.height == ball::IN_HANDS || (d.height == ball::HIGH && d.to_goal >= 2)) return CHOICE::PASS;
    if (d.run_in || (!in_own_half(p) && d.to_goal < 7 && (!on_wing(p) || p.flair_roll >= roll(120)))) return CHOICE::SHOOT;
    if (d.best_pass.receiver || d.height >= ball::CHEST_HIGH || d.space <= 1.5f) return CHOICE::PASS;
    return roll_minus(p.match_dribbling, 50) + p.flair_roll >= 0 ? CHOICE::RUN : CHOICE::HOLD;
}

static CHOICE choose(DECISION &d)
{
    const MATCH_PLAYER &p = d.p;
    if (p.last_action == act::DIVE_AT_BALL) return CHOICE::SHOOT; // a diving header
    // A goalkeeper first holds the ball in his hands while the others take their places for his kick.
    if (d.height == ball::IN_HANDS && p.last_action != act::SHIELD) return CHOICE::HOLD;
    for (int *appeal : {&d.pass, &d.run, &d.hold, &d.shot}) *appeal += roll(std::max(1000 - 50 * p.decisions_roll, 0));

    CHOICE choice = CHOICE::SHOOT;
    int best = d.shot;
    const auto prefer = [&](CHOICE other, int appeal) {
        if (appeal <= best) return;
        choice = other;
        best = appeal;
    };
    if (d.ball_is_down() && d.to_goal > 0) prefer(CHOICE::RUN, d.run);
    if (d.ball_is_down() && !column_clear_for(p, BEYOND_HIS_CELL)) prefer(CHOICE::HOLD, d.hold);
    if (!d.run_in) prefer(CHOICE::PASS, d.pass);

    if (choice == CHOICE::PASS && !d.best_pass.receiver) return without_receiver(d);
    if (choice == CHOICE::SHOOT) choice = check_shot(d);
    return choice == CHOICE::RUN && !d.ball_is_down() ? CHOICE::PASS : choice;
}

static void tell_good_touch(MATCH_PLAYER &p)
{
    if (!p.engine->holder_settled) return;
    p.engine->add_event(ev::CONTROLS, p);
    p.match_rating += 25;
}

static void run_with_ball(DECISION &d)
{
    MATCH_PLAYER &p = d.p;
    if (d.for_corner_flag) d.route = {d.place.col + roll(2) > CENTRE_COL ? LAST_COL : 0, target_goal(p.side).row};
    if (!d.sees_goal && (!d.route || d.run_in)) {
        face_up_the_pitch(p);
        return carry_ball(p, p.cell(), act::TURN);
    }
    if (!d.route) return chance_1_in(10) ? clear_ball(p) : hold_ball(p);

    const GRID_CELL to = *d.route;
    // The game's rule: he looks partly toward the goal as he runs, but not if he runs to his left.
    const bool to_his_left = lane_of(p.side, to.col) < lane_of(p.side, p.grid_x);
    const GRID_CELL toward_goal = {(to.col + CENTRE_COL + roll(2)) / 2,
                                   row_at_depth(p.side, depth_of(p.side, to.row) / 2 + GRID_ROWS / 2)};
    p.face_towards(p.cell(), to_his_left ? to : toward_goal);
    tell_good_touch(p);
    const bool running = p.last_action == act::DRIBBLE || p.last_action == act::RUN_ON;
    if (!running && d.through && p.holder_bonus > -100) credit_chance(p, 275);
    carry_ball(p, to, running ? act::RUN_ON : act::DRIBBLE, d.through);
}

static void take_shot(const DECISION &d)
{
    MATCH_PLAYER &p = d.p;
    if (d.height == ball::ON_GROUND) tell_good_touch(p);
    ATTEMPT attempt = get_shot_score(p);
    if (d.sighter) {
        const float error = std::max(75 * d.to_goal - 4 * p.decisions_roll, 0.0f);
        attempt.score = (attempt.score + *d.sighter + roll(error - roll(error))) / 2;
    }
    use_advantage_to_shoot(p);
    shoot(p, attempt, d.pressing);
}

/// Begins a decision. With `run_in` the player runs at the goalkeeper in a shoot-out.
static DECISION look_around(MATCH_PLAYER &p, bool run_in = false)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    DECISION d = {
        .match = match,
        .p = p,
        .run_in = run_in,
        .height = match.ball_state,
        .to_goal = get_goal_distance(p),
        .space = space_around(p, p.cell()),
        .through = is_clear_on_goal(p),
        .sees_goal = can_see_goal(p),
        .team_mates_ahead = count_beyond_row(match, p.side, p.grid_y),
        .keeper = *match.find_goalkeepers(other_side(p.side)),
        .place = run_in ? target_goal(p.side) : wanted_cell(p),
    };
    weigh_pass(d);
    weigh_shot(d);
    weigh_score(d);
    weigh_breakaway(d);
    return d;
}

static void weigh_the_rest(DECISION &d)
{
    weigh_goalkeeper(d);
    weigh_space(d);
    weigh_route(d);
    weigh_range(d);
    weigh_instructions(d);
    weigh_inspiration(d);
    weigh_risk_of_running(d);
}

bool run_in_on_goal(MATCH_PLAYER &p)
{
    DECISION d = look_around(p, true);
    weigh_the_rest(d);
    if (choose(d) != CHOICE::RUN || !d.route) return true;
    run_with_ball(d);
    return false;
}

void decide_on_ball(MATCH_PLAYER &p)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    if (ball_is_dead(match) && take_restart(p)) return;
    DECISION d = look_around(p);

    if (wants_to_waste_time(d)) {
        if (on_wing(p) && in_attacking_third(p)) return hold_ball(p, BY_CORNER_FLAG);
        d.for_corner_flag = !in_own_half(p) && p.holder_bonus > -20 && d.shot < 0;
        if (d.for_corner_flag) d.run += 4000;
    }
    if (!d.best_pass.receiver && d.team_mates_ahead == 0) d.pass -= 2000;
    // A side that plays for time kicks the ball over the touchline unless there is a good pass. The points that the pass needs
    // fall from 4,000 at the kick-off to about 3,000 after ninety minutes.
    if (in_own_third(p) && d.height != ball::IN_HANDS && p.decisions_roll && d.pass < 4000 - match.clock &&
        match.plays_for_time(p.side))
        return clear_ball(p, FOR_TOUCH);
    if (panics(d)) return clear_ball(p);

    weigh_the_rest(d);
    if (on_wing(p) && depth_of(p) == LAST_ROW && d.height < ball::CHEST_HIGH) { // at the byline only a cross makes sense
        if (d.best_pass.receiver && is_cross(d.best_pass.type)) d.pass += is_told(p, PLAYER_CROSS_BALL) ? 3000 : 1500;
        else if (!chance_1_in(10)) return clear_ball(p);
    }

    switch (choose(d)) {
    case CHOICE::SHOOT: return take_shot(d);
    case CHOICE::RUN: return run_with_ball(d);
    case CHOICE::HOLD: return hold_ball(p);
    case CHOICE::PASS: return d.best_pass.receiver ? pass_to_player(p, d.best_pass) : clear_ball(p);
    case CHOICE::CLEAR: return clear_ball(p);
    }
}
