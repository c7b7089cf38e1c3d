// What every module knows of the running game: the clock and the choices of the set-up.
#pragma once

#include "engine/date.h"

enum TIME_OF_DAY : uint8_t { MORNING = 0, AFTERNOON = 1, EVENING = 2 };

inline DATE game_date;
inline uint8_t game_time_of_day = MORNING;
/// The first day that the humans manage. Before it there is no news and no money moves.
inline DATE game_start_date;
/// The seed of the set-up; it tells games apart in files that outlive them.
inline int32_t game_seed = 0;

inline bool front_end_interactive = false; ///< a player is there; without one every match may be a quick result
inline bool game_changed = false;          ///< the game differs from its last save
inline bool match_engine_enabled = true;   ///< false: every match is a quick result and none is shown
inline bool computer_bids_enabled = true;
inline bool use_real_players = true; ///< false: the identities of the database are shuffled
