// Choosing a pass, playing it and receiving it. For the files of the match engine only.
//
// A pass takes three steps: `choose_pass_receiver` rates every team-mate, `pass_to_player` plays the ball, and `receive_ball` is
// called when it arrives.
#pragma once

#include "game/match/play/pitch.h"

struct PASS {
    act::CODE type = act::NONE;
    MATCH_PLAYER *receiver = nullptr; ///< null if the ball is played into an area
    GRID_CELL to;
    int score = 0; ///< how good the pass is; without a receiver, the score that a pass would have needed
};

/// Returns the holder's best pass or, at a restart, his best pass of the type `wanted`.
PASS choose_pass_receiver(const MATCH_PLAYER &holder, act::CODE wanted = act::NONE);
void pass_to_player(MATCH_PLAYER &p, PASS pass);
constexpr bool FOR_TOUCH = true;
/// The player clears the ball, usually in the direction in which he faces. With `for_touch` he aims at the touchline.
void clear_ball(MATCH_PLAYER &p, bool for_touch = false);
void receive_ball(MATCH_PLAYER &p);
/// Adds the pass to the commentary. `into_space` is true if the ball was not played to the place where the receiver stood, and
/// `settled` if the passer had controlled a pass and could play on at once.
void tell_pass(const MATCH_PLAYER &p, const PASS &pass, bool into_space, bool settled);

inline bool is_cross(act::CODE type) { return type == act::HIGH_CROSS || type == act::LOW_CROSS || type == act::HOPEFUL_CROSS; }
inline bool is_headed(act::CODE type)
{
    return type == act::HEADED_PASS || type == act::HEADED_CLEARANCE || type == act::FLICK_ON;
}
inline bool is_restart_pass(act::CODE type)
{
    return type == act::CORNER_KICK || type == act::THROW_IN || type == act::FREE_KICK_PASS || type == act::GOAL_KICK;
}

struct KICKING_FOOT {
    MATCH_PLAYER::FOOT foot = MATCH_PLAYER::NO_FOOT;
    int deviation = 0; ///< 0 to 240: what the shot or pass can lose because it is hit with this foot
};
/// Despite the name: returns the foot with which the player has to hit the ball toward `to` from his present position.
KICKING_FOOT get_shot_deviation(const MATCH_PLAYER &p, act::CODE type, GRID_CELL to, float distance);
