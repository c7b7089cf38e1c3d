// Reads and changes the values in the sections of a saved game. A section can be intact and still have false values.
#pragma once

#include "engine/files/saved_game.h"

/// The section's values, column by column. Those of SAVED_GAME::FIRST_SECTION come in the order in which they are stored.
std::string values_of(const SAVED_GAME &save, const std::string &name);
/// Replaces the section's values. Their number must stay the same.
void put_values(SAVED_GAME &save, const std::string &name, std::string_view values);
