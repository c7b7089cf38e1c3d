// What each way to play is worth, so that no recipe wins everywhere.
#pragma once

#include "game/shell/game_world.h"
#include "tools/simulate/survey.h"

/// Plays the game to mid-season and puts a human manager at some clubs of each top division. They then replay the league
/// matches that are still to come, `matches` for each row of the tables, and each row plays another way. Only rows whose name
/// contains `wanted` are played, besides the first of each table.
void compare_tactics(const NEW_GAME_CHOICES &choices, int matches, const std::string &wanted, REPORT &report);
