// The passing of time. One pass of the game's loop is one time of day:
//     wait while a human has released control;  play_time_of_day();  stop if humans_are_needed();  advance_time_of_day();
#pragma once

#include "engine/date.h"

constexpr int LONGEST_RUN_WITHOUT_STOP = 7; ///< days

/// The humans get their screens on this day at the latest.
inline DATE next_stop_date;

/// Where the loop goes on when the game is loaded. A pass that had been played must not be played again.
enum RESUME_STEP : uint8_t { RESUME_AT_NEW_TIME = 2, RESUME_AT_STOP = 6 };
inline RESUME_STEP resume_step = RESUME_AT_NEW_TIME;

/// The matches, the market, and in the evening the daily round. Sets `resume_step` to the stop.
void play_time_of_day();
/// The stop date has come, or somebody who is not away has news that can't wait.
bool humans_are_needed();
/// After a stop: within a week, and no later than the day before any human's next match.
void set_next_stop_date();
/// On to the next time of day; in the morning the computer's clubs go to the market.
void advance_time_of_day();
/// The rest of today without any stop.
void play_day_without_humans();
/// A whole day of the months before the humans begin.
void play_day_before_the_start();
