// People whose records are given to others: retired ones to newcomers, retired staff to their successors.
#pragma once

#include "game/database/records.h"

#include <span>

/// What the database and every module know about them goes. Each keeps his record, his nation, his club and his job; a player
/// must have his new data, to which his figures belong. Call it once for all who are due: it looks through everybody's likes.
void forget_people(std::span<STAFF *const> people);
