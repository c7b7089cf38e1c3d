// Measures how well each way to play works, so that no recipe wins everywhere.
#pragma once

#include "game/shell/game_world.h"
#include "tools/simulate/survey.h"

/// Plays the game to mid-season and puts a human manager at some clubs of each top division. Then plays their remaining league
/// matches again and again, `matches` for each row of the tables, with the row's tactic. Of each table, plays the first row and
/// those whose name contains `wanted`.
void compare_tactics(const NEW_GAME_CHOICES &choices, int matches, const std::string &wanted, REPORT &report);
