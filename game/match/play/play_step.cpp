// One step of play, in which the players on the pitch act in turn.
#include "game/match/match_flow.h"

#include "game/match/play/fouls.h"
#include "game/match/play/passes.h"
#include "game/match/play/turns.h"

namespace {
/// The players who act in this step, in order. One who held his ground may get a second turn.
struct ACTIVE_PLAYERS {
    MATCH_PLAYER *list[4 * PLAYERS_PER_SIDE];
    int count = 0;
};
} // namespace

/// Lists the players, quick and alert ones first. At a restart the taker is the first.
static ACTIVE_PLAYERS build_active_players(FBK_MATCH_ENGINE &match)
{
    ACTIVE_PLAYERS active;
    int keys[2 * PLAYERS_PER_SIDE];
    // Puts the player behind all whose key is at least as high, and moves the others back by one place.
    const auto insert = [&](MATCH_PLAYER &p) {
        const int sharpness = int((p.pace_roll + p.anticipation_roll) * (p.day_ability * 0.005f + 0.5f) * p.condition);
        const int key = ball_is_dead(match) && is_ball_holder(p) ? INT32_MAX : sharpness;
        int place = active.count++;
        for (; place > 0 && keys[place - 1] < key; place--) {
            keys[place] = keys[place - 1];
            active.list[place] = active.list[place - 1];
        }
        keys[place] = key;
        active.list[place] = &p;
    };
    const int first = roll(2);
    for (int index = 0; index < PLAYERS_PER_SIDE; index++)
        for (int side : {first, other_side(first)})
            if (match.player_at(side, index).on_pitch()) insert(match.player_at(side, index));
    return active;
}

/// Moves a pass on its way after each player's turn, and lets it arrive. `flight_steps` counts these turns.
static void follow_flight(FBK_MATCH_ENGINE &match)
{
    if (match.flight_steps > 0) {
        if (--match.flight_steps > 0) return;
        if (!match.pass_target && match.ball_state == ball::HIGH) return contest_high_ball(match);
    }
    MATCH_PLAYER *receiver = match.pass_target;
    if (!receiver) return;
    if (receiver->cell() != match.ball && receiver == match.run_receiver && receiver->action_delay == 0 && receiver->pace_roll &&
        receiver->anticipation_roll) {
        match.flight_steps = 1; // no other player gets to the ball during his last step
        support_play(*receiver);
        match.flight_steps = 0;
    }
    if (receiver == match.pass_target && receiver->cell() == match.ball) receive_ball(*receiver);
}

/// True if the player has run with the ball so fast that slower players lose their turns in this step. A player with the best
/// attribute, 20, does so once in 640 times, one with 10 once in 1,320, because `match_acceleration` and `match_pace` are lower
/// than the attributes.
static bool bursts_away(const MATCH_PLAYER &p)
{
    if (p.last_action == act::DRIBBLE) return chance_1_in(2010 - 100 * p.match_acceleration);
    return p.last_action == act::RUN_ON && chance_1_in(2010 - 100 * p.match_pace);
}

void play_step(FBK_MATCH_ENGINE &match)
{
    count_possession(match);
    for (MATCH_PLAYER &p : match.players)
        if (p.on_pitch()) p.update_step();
    find_extreme_players(match);
    update_line_rows(match);
    ACTIVE_PLAYERS active = build_active_players(match);
    find_nearest_to_ball(match);
    for (int side : {HOME_SIDE, AWAY_SIDE}) {
        if (team_is_told(match, side, TEAM_COUNTER_ATTACK)) assess_own_half(match, side);
        else match.under_siege[side] = false;
    }
    assign_marking(std::span(active.list, active.count));

    const int first_round = active.count;
    bool left_standing = false;
    for (int turn = 0; turn < active.count; turn++) {
        MATCH_PLAYER &p = *active.list[turn];
        if (p.marking_target && match.possession_side != p.side) continue; // he moves when the opponent whom he marks does
        if (left_standing && roll(10) >= p.pace_roll) continue;

        const GRID_CELL ball_before = match.ball;
        player_turn(p);
        left_standing = left_standing || bursts_away(p);
        if (!ball_is_dead(match)) follow_flight(match);
        if (ball_is_dead(match)) return;

        if (turn < first_round && (p.last_action == act::STAND_GROUND || p.last_action == act::HOLD_POSITION))
            active.list[active.count++] = &p;
        update_line_rows(match);
        if (match.ball != ball_before) find_nearest_to_ball(match);
    }
}
