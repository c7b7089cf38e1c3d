// Measures how well each way to play works, so that no recipe wins everywhere.
#pragma once

#include "game/shell/game_world.h"
#include "tools/simulate/survey.h"

/// Plays the game to mid-season and puts a human manager at some clubs of each top division. They play their remaining league
/// matches again, `matches` of them for each row of the tables, and each row uses another tactic. Of each table only the first
/// row is played, and those whose name contains `wanted`.
void compare_tactics(const NEW_GAME_CHOICES &choices, int matches, const std::string &wanted, REPORT &report);
