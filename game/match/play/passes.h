// Choosing a pass, playing it and receiving it. For the files of the match engine.
#pragma once

#include "game/match/play/pitch.h"

struct PASS {
    act::CODE type = act::NONE;
    MATCH_PLAYER *receiver = nullptr; ///< none: it is played into an area
    GRID_CELL to;
    int score = 0; ///< of a chosen pass; without a receiver, what one would have had to beat
};

/// The holder's best pass; at a restart, the best of that type.
PASS choose_pass_receiver(const MATCH_PLAYER &holder, act::CODE wanted = act::NONE);
void pass_to_player(MATCH_PLAYER &p, PASS pass);
constexpr bool FOR_TOUCH = true;
/// He hits it the way he faces. `for_touch`: anywhere will do, as long as it is wide.
void clear_ball(MATCH_PLAYER &p, bool for_touch = false);
void receive_ball(MATCH_PLAYER &p);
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
    int deviation = 0; ///< what it costs that the ball has to go across his body
};
/// The foot with which he has to play the ball there, standing as he does.
KICKING_FOOT get_shot_deviation(const MATCH_PLAYER &p, act::CODE type, GRID_CELL to, float distance);
