// What the sections of a saved game hold, to be looked at and changed: a section that is whole may still lie.
#pragma once

#include "engine/files/saved_game.h"

/// Column by column.
std::string values_of(const SAVED_GAME &save, const std::string &name);
/// There must be as many values as before.
void put_values(SAVED_GAME &save, const std::string &name, std::string_view values);
