// The clock of the running game, and the choices that were made when it was set up. Every module may read them.
#pragma once

#include "engine/date.h"

enum TIME_OF_DAY : uint8_t { MORNING = 0, AFTERNOON = 1, EVENING = 2 };

inline DATE game_date;
inline uint8_t game_time_of_day = MORNING;
/// The first day on which the humans manage. The weeks before it are played without them when a new game is set up.
inline DATE game_start_date;
/// The random seed of the set-up. It tells games apart, in files that outlive a game too, and never changes. So whatever is drawn
/// with it stays the same throughout the game.
inline int32_t game_seed = 0;

inline bool front_end_interactive = false; ///< false if the game runs unattended; every match may then be a quick result
inline bool game_changed = false;          ///< true after great changes since the last save; `is_game_saved` finds the others
inline bool match_engine_enabled = true;   ///< if false, every match is a quick result and none is shown
inline bool computer_bids_enabled = true;
inline bool use_real_players = true; ///< if false, the names and talents of the people are shuffled
