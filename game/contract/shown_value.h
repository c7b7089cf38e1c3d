#pragma once

#include <cstdint>

struct STAFF;

/// Returns the player's value as the screens show it, in pounds. For most players the record has it, but if a human has named a
/// price for his player, the record has that price.
int32_t get_shown_value(const STAFF *person);
