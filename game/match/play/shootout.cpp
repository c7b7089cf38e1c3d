// The shoot-out: penalties, or runs at the goalkeeper from 35 yards.
#include "game/match/match_flow.h"

#include "game/match/play/shots.h"

using SHOOTOUT = FBK_MATCH_ENGINE::SHOOTOUT;
constexpr int REGULAR_KICKS = 5;

/// Lists the takers. A human's order applies to the players who are on the pitch. No player has a second kick before all have had
/// one.
static void choose_penalty_takers(FBK_MATCH_ENGINE &match, int side)
{
    std::bitset<PLAYERS_PER_SIDE> used;
    for (int turn = 0; turn < match.count_players_on_pitch(side); turn++) {
        int taker = match.is_run_by_human(side)
                        ? tactics->get_penalty_order_slot(match.club_of(side), turn, !match.is_first_team(side))
                        : -1;
        if (taker < 0 || taker >= PLAYERS_PER_SIDE || used[taker] || !match.player_at(side, taker).on_pitch())
            taker = choose_restart_taker(match, side, RESTART::PENALTY, &used)->squad_no;
        used[taker] = true;
        match.penalty_takers[side][turn] = taker;
    }
}

static void begin_shootout(FBK_MATCH_ENGINE &match)
{
    match.kicking_side = match.run_in_shootout ? AWAY_SIDE : roll(2); // the game's rule: the away side begins the run-ins
    for (int side : {HOME_SIDE, AWAY_SIDE}) {
        match.kicks_left[side] = REGULAR_KICKS;
        choose_penalty_takers(match, side);
    }
    for (MATCH_PLAYER &p : match.players) {
        p.marking_target = nullptr;
        p.marker_count = 0;
    }
    match.shootout = SHOOTOUT::KICKING;
}

/// Tells what is at stake, and returns the limit for what the pressure takes from the kick. Below 0 the pressure helps him.
/// `calm_near_goal` is a relative attribute (see PLAYER): below 0 it raises the limit.
static int strain_of_kick(const MATCH_PLAYER &taker)
{
    FBK_MATCH_ENGINE &match = *taker.engine;
    const int side = taker.side;
    const int lead = match.side_stats[side].shootout_goals - match.side_stats[other_side(side)].shootout_goals;
    const int strain = 2 * (200 - roll(taker.player->calm_near_goal) * (match.kicks_left[side] + 4));
    const bool must_score = lead + match.kicks_left[side] - 1 < 0;
    if (!must_score && lead + 1 <= match.kicks_left[other_side(side)]) return strain;
    if (!match.sudden_death) match.add_event(must_score ? ev::MUST_SCORE : ev::SCORE_TO_WIN, taker);
    return strain + roll(strain * (must_score ? 2.25 : 0.75));
}

/// Puts the taker and the goalkeeper in their places, and everybody else out of the way.
static void step_up(MATCH_PLAYER &taker, MATCH_PLAYER &keeper, GRID_CELL spot)
{
    FBK_MATCH_ENGINE &match = *taker.engine;
    reset_play(match);
    match.restart = RESTART::NONE;
    for (MATCH_PLAYER &p : match.players) {
        if (!p.on_pitch()) continue;
        if (&p == &taker) p.place_in_cell(spot);
        else p.place_in_cell(own_goal(&p == &keeper ? keeper.side : taker.side));
        p.action_delay = &p == &taker || &p == &keeper ? 0 : 10;
        p.last_action = act::WAIT;
        p.roll_tick_values();
    }
    taker.facing = facing_forward(taker.side);
    taker.take_ball();
    match.ball_state = ball::ON_GROUND;
    find_extreme_players(match);
    update_line_rows(match);
}

static void take_penalty(MATCH_PLAYER &taker, MATCH_PLAYER &keeper, int strain)
{
    step_up(taker, keeper, {CENTRE_COL, row_at_depth(taker.side, LAST_ROW - 1)});
    ATTEMPT attempt = get_shot_score(taker, act::PENALTY_KICK);
    attempt.score -= roll(strain);
    shoot(taker, attempt);
}

static void take_run_in(MATCH_PLAYER &taker, MATCH_PLAYER &keeper, int strain)
{
    constexpr int MOST_TOUCHES = 5;
    FBK_MATCH_ENGINE &match = *taker.engine;
    const int better_side = taker.stronger_foot == MATCH_PLAYER::LEFT_FOOT ? -1 : 1;
    const int onto_better_foot = taker.weak_foot_penalty > 3 ? roll(2) * better_side : 0;
    step_up(taker, keeper, {lane_of(taker.side, CENTRE_COL + onto_better_foot), row_at_depth(taker.side, 7)});
    taker.set_ball_control(200 - roll(strain));
    for (int touch = 0; touch < MOST_TOUCHES && is_ball_holder(taker); touch++) {
        find_nearest_to_ball(match);
        defend(keeper);
        if (run_in_on_goal(taker)) break;
        taker.action_delay = 0;
        keeper.action_delay = std::max(keeper.action_delay - 1, 0);
    }
    if (is_ball_holder(taker)) return shoot(taker, get_shot_score(taker));
    if (match.restart == RESTART::PENALTY && match.possession_side == taker.side) return take_penalty(taker, keeper, strain);
    match.add_event(ev::SHOOTOUT_MISS, taker);
    match.add_event(ev::RUN_IN_FAILED, taker);
}

static void take_kick(FBK_MATCH_ENGINE &match)
{
    int *left = match.kicks_left;
    if (left[HOME_SIDE] == 0 && left[AWAY_SIDE] == 0) {
        left[HOME_SIDE] = left[AWAY_SIDE] = 1;
        match.sudden_death = true;
    }
    const int side = match.kicking_side;
    // When every player has taken a kick, the first one begins again.
    const int turn = match.kicks_taken[side] % match.players_on_pitch[side];
    match.kicks_taken[side]++;
    MATCH_PLAYER &taker = match.player_at(side, match.penalty_takers[side][turn]);
    MATCH_PLAYER &keeper = *match.find_goalkeepers(other_side(side));
    const int strain = strain_of_kick(taker);
    if (match.run_in_shootout) take_run_in(taker, keeper, strain);
    else take_penalty(taker, keeper, strain);

    left[side]--;
    match.kicking_side = other_side(side);
    const int home_lead = match.side_stats[HOME_SIDE].shootout_goals - match.side_stats[AWAY_SIDE].shootout_goals;
    if (home_lead > left[AWAY_SIDE] || -home_lead > left[HOME_SIDE]) match.shootout = SHOOTOUT::DECIDED;
}

static void end_shootout(FBK_MATCH_ENGINE &match)
{
    FIXTURE &fixture = *match.fixture;
    fixture.home_shoot_out = int8_t(match.side_stats[HOME_SIDE].shootout_goals);
    fixture.away_shoot_out = int8_t(match.side_stats[AWAY_SIDE].shootout_goals);
    match.add_side_event(ev::WIN_SHOOTOUT, fixture.home_shoot_out > fixture.away_shoot_out ? HOME_SIDE : AWAY_SIDE);
    match.shootout = SHOOTOUT::NONE;
}

void shootout_action(FBK_MATCH_ENGINE &match)
{
    if (match.shootout == SHOOTOUT::TO_BEGIN) begin_shootout(match);
    else if (match.shootout == SHOOTOUT::KICKING) take_kick(match);
    else end_shootout(match);
}
