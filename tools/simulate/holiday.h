// Compares clubs whose human manager is on holiday with the same clubs under a computer manager.
#pragma once

#include "game/shell/game_world.h"
#include "tools/simulate/survey.h"

/// Plays the game twice from the same start: once without humans, and once with a human on holiday at some clubs of each
/// division. Compares the points that these clubs win in their leagues.
void compare_holidays(const NEW_GAME_CHOICES &choices, int seasons, REPORT &report);
