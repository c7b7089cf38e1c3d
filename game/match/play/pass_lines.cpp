// Chooses the line of commentary for a pass.
#include "game/match/play/passes.h"

#include "game/match/play/shots.h"
#include "game/match/play/turns.h"

namespace {
/// The seven directions, in the order of their lines.
enum DIRECTION { NOWHERE = -1, FORWARD, LEFT, RIGHT, BACK, INTO_BOX, WIDE_LEFT, WIDE_RIGHT, DIRECTIONS };
} // namespace

static int gain_of(const MATCH_PLAYER &p, GRID_CELL to) { return depth_of(p.side, to.row) - depth_of(p); }
static int shift_of(const MATCH_PLAYER &p, GRID_CELL to) { return lane_of(p.side, to.col) - lane_of(p.side, p.grid_x); }

/// One of the first four directions, or NOWHERE.
static DIRECTION plain_direction_of(const MATCH_PLAYER &p, GRID_CELL to)
{
    const int gain = gain_of(p, to), across = shift_of(p, to);
    if (std::abs(gain) < 2 && across != 0) return across < 0 ? LEFT : RIGHT;
    if (gain == 0) return NOWHERE;
    return gain > 0 ? FORWARD : BACK;
}

static DIRECTION direction_of(const MATCH_PLAYER &p, GRID_CELL to)
{
    if (in_target_box(p.side, to) && !in_target_box(p)) return INTO_BOX;
    if (in_attacking_third(p) || gain_of(p, to) > 3) {
        if (is_left_wing(p.side, to.col) && shift_of(p, to) < 0) return WIDE_LEFT;
        if (is_right_wing(p.side, to.col) && shift_of(p, to) > 0) return WIDE_RIGHT;
    }
    return plain_direction_of(p, to);
}

static int line_for_cross(const MATCH_PLAYER &p, const PASS &pass, bool settled)
{
    if (is_goal_column(p.grid_x)) return ev::BALL_INTO_BOX;
    const int overshoot = std::abs(p.grid_x - pass.to.col) - std::abs(p.grid_x - CENTRE_COL);
    int post = 0; // the lines come in pairs, one for each wing: to the middle, the far post, the near post
    if (overshoot > 0) post = 2;
    if (overshoot < 0) post = 4;
    return (pass.type == act::LOW_CROSS ? ev::LOW_CROSS_BLOCK : ev::HIGH_CROSS_BLOCK) + 6 * settled + post +
           (lane_of(p.side, p.grid_x) > CENTRE_COL);
}

static int line_for_clearance(const MATCH_PLAYER &p, const PASS &pass)
{
    const bool headed = pass.type == act::HEADED_CLEARANCE;
    const bool stays_in_play = depth_of(p.side, pass.to.row) >= 0;
    if (stays_in_play && headed) return ev::HEADS_CLEAR;
    if (stays_in_play) return in_own_box(p) ? ev::CLEARS : ev::BOOTS_UPFIELD;
    if (pass.to.col == CENTRE_COL || chance_1_in(4)) return headed ? ev::HEADS_AT_OWN_GOAL : ev::KICKS_AT_OWN_GOAL;
    return headed ? ev::HEADS_BEHIND : ev::KNOCKS_BEHIND;
}

static int line_for_pass(const MATCH_PLAYER &p, const PASS &pass, bool into_space, bool settled)
{
    const DIRECTION direction = direction_of(p, pass.to);
    const float distance = distance_to_cell(p, pass.to);
    const bool to_keeper = pass.receiver && is_goalkeeper(*pass.receiver) && depth_of(p.side, pass.to.row) <= depth_of(p);
    // A block has a line for each direction, four times over: to feet, to feet by a settled player, into space, into space by a
    // settled player.
    const auto from_block = [&](int block, int beside, int back_to_keeper) {
        if (to_keeper) return back_to_keeper;
        return direction == NOWHERE ? beside : block + (2 * into_space + settled) * DIRECTIONS + direction;
    };
    switch (pass.type) {
    case act::SHORT_PASS:
        if (in_target_box(p) && in_target_box(*pass.receiver) && distance < 2) return ev::PASS_IN_BOX;
        return from_block(ev::SHORT_PASS_BLOCK, ev::SHORT_PASS_BESIDE, ev::PASSES_TO_KEEPER);
    case act::MEDIUM_PASS:
        return from_block(p.engine->ball_state == ball::ON_GROUND ? ev::GROUND_PASS_BLOCK : ev::AIR_PASS_BLOCK,
                          ev::MEDIUM_PASS_BESIDE, ev::PASSES_TO_KEEPER);
    case act::DIRECT_PASS: return from_block(ev::DIRECT_PASS_BLOCK, ev::DIRECT_PASS_BESIDE, ev::LONG_BACK_TO_KEEPER);
    case act::LONG_PASS: return from_block(ev::LONG_PASS_BLOCK, ev::LONG_PASS_BESIDE, ev::LONG_BACK_TO_KEEPER);
    case act::HEADED_PASS:
        if (to_keeper) return ev::HEADS_TO_KEEPER;
        if (plain_direction_of(p, pass.to) == NOWHERE) return ev::HEADS_BESIDE;
        return ev::HEADED_PASS_RUN + int(plain_direction_of(p, pass.to));
    case act::HOPEFUL_BALL: return direction == NOWHERE ? int(ev::POKES) : ev::HOPEFUL_BALL_RUN + int(direction);
    case act::CLEARANCE:
    case act::HEADED_CLEARANCE: return line_for_clearance(p, pass);
    case act::CORNER_KICK:
        if (distance < 3) return ev::SHORT_CORNER;
        return in_target_box(p.side, pass.to) ? ev::TAKES_CORNER : ev::CORNER_PULLED_BACK;
    case act::THROW_IN: return pass.receiver ? ev::THROWS_TO : ev::THROWS_IN;
    case act::FREE_KICK_PASS: return ev::TAKES_FREE_KICK;
    case act::GOAL_KICK: return ev::TAKES_GOAL_KICK;
    case act::KEEPER_PUNT: return ev::KEEPER_PUNTS;
    case act::FLICK_ON: return ev::HEADS_ON;
    default: return line_for_cross(p, pass, settled);
    }
}

void tell_pass(const MATCH_PLAYER &p, const PASS &pass, bool into_space, bool settled)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const int yards = distance_in_yards(distance_to_cell(p, pass.to));
    const bool from_the_boot = !is_cross(pass.type) && !is_restart_pass(pass.type) && match.ball_state < ball::CHEST_HIGH;
    // The commentary sometimes says first where the player is: only before a longer pass, and not if he has just turned,
    // shielded the ball or run with it.
    if (from_the_boot && !has_kept_ball(p) && !is_goalkeeper(p) && yards >= 30 - roll(20) && chance_1_in(3)) tell_place(p);

    const int line = line_for_pass(p, pass, into_space, settled);
    if (pass.receiver) match.add_event(line, p, *pass.receiver, yards);
    else match.add_event(line, p, yards);
    const bool aimless = pass.type == act::FLICK_ON || pass.type == act::HOPEFUL_BALL || is_cross(pass.type);
    if (is_in_a_net(pass.to) && !aimless && match.ball_state < ball::HIGH) match.add_event(ev::FLIES_AT_GOAL, p, yards);
}
