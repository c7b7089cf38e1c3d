// Clears a person's past when his record is given to somebody new.
#pragma once

#include "game/database/records.h"

#include <span>

/// Makes the database and every module forget these people. Their nation, club and job stay. A player must already have his new
/// PLAYER record, because his figures belong to that. Call this once for all people who are due: it searches everybody's likes.
void forget_people(std::span<STAFF *const> people);
