// The turns of the players. For the files of the match engine only.
//
// `player_turn` begins each turn: the player with the ball goes on with `decide_on_ball`, the others with `support_play` or
// `defend`.
#pragma once

#include "game/match/play/pitch.h"

#include <optional>

void player_turn(MATCH_PLAYER &p);

// Without the ball.

void support_play(MATCH_PLAYER &p);
void defend(MATCH_PLAYER &p);
/// Moves the player one cell toward `to`, or two if he is quick. He picks up a loose ball that he reaches.
void move_to(MATCH_PLAYER &p, GRID_CELL to);
/// The opponents who mark the player follow him, unless he is too quick for them.
void pull_markers(MATCH_PLAYER &p);
void pick_up_ball(MATCH_PLAYER &p);
/// The cell where the formation and the team instructions want the player now.
GRID_CELL target_cell(const MATCH_PLAYER &p);
/// The same cell, but a player who forgets his place moves toward the side of the pitch that suits him.
GRID_CELL wanted_cell(const MATCH_PLAYER &p);

/// A player who runs onto a pass may go behind the defence, because only his place at the kick can be offside. A ROAMING player
/// also runs back toward his own goal, which the others avoid.
enum class RUN { WITH_BALL, ONSIDE, ROAMING, ONTO_PASS };
/// The best of the cells around the player to run to, if any is good. With the ball he favours the cell `preferred`.
std::optional<GRID_CELL> choose_run_cell(const MATCH_PLAYER &p, RUN kind, GRID_CELL preferred = {-1, -1});

// Marking.

/// Gives every player the opponent whom he marks in this step.
void assign_marking(std::span<MATCH_PLAYER *const> active_players);
/// How well the player stays with his opponent at this moment.
int get_marking_value(const MATCH_PLAYER &p);
/// Notes in `under_siege` whether many opponents are in the side's own half. Only sides that play on the counter need it.
void assess_own_half(FBK_MATCH_ENGINE &match, int side);

/// The opponents who press a player in his cell.
struct PRESSING {
    int count = 0; ///< a marker counts twice
    int total = 0; ///< how hard they press him, all together
    const MATCH_PLAYER *strongest[2] = {};
};
PRESSING cell_pressure(const MATCH_PLAYER &p);

// With the ball.

/// Takes the restart; or chooses to shoot, pass, run or hold the ball, and does it.
void decide_on_ball(MATCH_PLAYER &p);
/// A turn of the taker in a shoot-out with runs at the goalkeeper. True if he wants to shoot now.
bool run_in_on_goal(MATCH_PLAYER &p);
/// The player turns on the spot, dribbles or runs with the ball. `through` means that only the goalkeeper is ahead of him.
void carry_ball(MATCH_PLAYER &p, GRID_CELL to, act::CODE action, bool through = false);
constexpr bool BY_CORNER_FLAG = true;
/// The player shields the ball. With `by_corner_flag` he does it to waste time.
void hold_ball(MATCH_PLAYER &p, bool by_corner_flag = false);
/// Adds to the momentum of the side's move, and to the holder's own part in it.
inline void credit_own_work(FBK_MATCH_ENGINE &match, int amount)
{
    match.possession_momentum += amount;
    match.attack_momentum += amount;
}
/// Tells where on the pitch the player has the ball.
void tell_place(const MATCH_PLAYER &p);
/// Credits the team-mate whose pass has created the chance; `gain` is a part of what his rating rises by. Returns false if no pass
/// has created it.
bool credit_chance(const MATCH_PLAYER &p, int gain);
