// What a player does when it is his turn. For the files of the match engine.
#pragma once

#include "game/match/play/pitch.h"

#include <optional>

void player_turn(MATCH_PLAYER &p);

// Without the ball.

void support_play(MATCH_PLAYER &p);
void defend(MATCH_PLAYER &p);
/// One cell toward `to`, or two for a quick man. He picks up a loose ball that he reaches.
void move_to(MATCH_PLAYER &p, GRID_CELL to);
/// Those who mark him follow, unless he is too sharp for them.
void pull_markers(MATCH_PLAYER &p);
void pick_up_ball(MATCH_PLAYER &p);
/// Where the formation and the team's instructions want him now.
GRID_CELL target_cell(const MATCH_PLAYER &p);
/// The same, drawn toward the side of the pitch on which he feels at home when he forgets his place.
GRID_CELL wanted_cell(const MATCH_PLAYER &p);

enum class RUN { WITH_BALL, ONSIDE, ROAMING };
/// The best of the cells around him to run to, if any is good. With the ball he likes the cell `preferred`.
std::optional<GRID_CELL> choose_run_cell(const MATCH_PLAYER &p, RUN kind, GRID_CELL preferred = {-1, -1});

// Marking.

/// Gives every player the man whom he marks in this step.
void assign_marking(std::span<MATCH_PLAYER *const> active_players);
/// His roll for sticking to his man.
int get_marking_value(const MATCH_PLAYER &p);
void assess_own_half(FBK_MATCH_ENGINE &match, int side);

/// The opponents who harry a player in his cell.
struct PRESSING {
    int count = 0; ///< a marker counts twice
    int total = 0;
    const MATCH_PLAYER *strongest[2] = {};
};
PRESSING cell_pressure(const MATCH_PLAYER &p);

// With the ball.

/// Takes the restart, or chooses among shot, pass, run and holding the ball, and does it.
void decide_on_ball(MATCH_PLAYER &p);
/// A turn of the taker in a run-in shoot-out. True when he wants to shoot now.
bool run_in_on_goal(MATCH_PLAYER &p);
/// A turn on the spot, a dribble or a run. `through`: only the goalkeeper is ahead of him.
void carry_ball(MATCH_PLAYER &p, GRID_CELL to, act::CODE action, bool through = false);
constexpr bool BY_CORNER_FLAG = true;
void hold_ball(MATCH_PLAYER &p, bool by_corner_flag = false);
/// What the holder does well makes his own work finer, and with it his side's move.
inline void credit_own_work(FBK_MATCH_ENGINE &match, int amount)
{
    match.possession_momentum += amount;
    match.attack_momentum += amount;
}
/// Tells where on the pitch he has the ball.
void tell_place(const MATCH_PLAYER &p);
/// Credits the man whose pass has put him in. False when there is none.
bool credit_chance(const MATCH_PLAYER &p, int gain);
