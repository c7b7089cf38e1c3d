// Where a person works.
#pragma once

#include "game/database/records.h"

/// True if the person's main contract is with the club. `club` may be null.
bool is_employed_by(const STAFF &person, const CLUB *club);
/// Returns the person's club. If he has none, returns the national side that he works for as staff, or null.
const CLUB *find_workplace(const STAFF &person);
/// Returns the nation in which the person works, or his own if he has no work.
const NATION *find_base(const STAFF &person);
