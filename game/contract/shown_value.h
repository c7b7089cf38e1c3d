#pragma once

#include <cstdint>

struct STAFF;

/// Returns the player's value as the screens show it, in pounds. Usually this is `STAFF::value`. If a human has named a price for
/// his player, the record holds that price instead, and the value is calculated.
int32_t get_shown_value(const STAFF *person);
