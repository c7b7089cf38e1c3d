// Whether a club does as well while its human manager is on holiday as under the computer.
#pragma once

#include "game/shell/game_world.h"
#include "tools/simulate/survey.h"

/// Plays the game twice from the same start, once without humans and once with a human on holiday at some clubs of each
/// division, and compares what these clubs win in their leagues.
void compare_holidays(const NEW_GAME_CHOICES &choices, int seasons, REPORT &report);
