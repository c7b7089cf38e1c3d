// Measures how well each way to play works, so that no recipe wins everywhere.
#pragma once

#include "game/shell/game_world.h"
#include "tools/simulate/survey.h"

/// Plays the game to mid-season and puts a human manager at some clubs of each top division. Then plays their remaining league
/// matches again and again, `matches` with each tactic that is listed in tactics.cpp. Except for the first, it leaves out tactics
/// whose name does not contain `wanted`.
void compare_tactics(const NEW_GAME_CHOICES &choices, int matches, const std::string &wanted, REPORT &report);
