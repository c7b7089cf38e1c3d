// Where somebody works.
#pragma once

#include "game/database/records.h"

/// His main contract is with the club, which may be none.
bool is_employed_by(const STAFF &person, const CLUB *club);
/// His club, else the national side for which he does more than play; none for a man without work.
const CLUB *find_workplace(const STAFF &person);
/// The nation where he works, else his own.
const NATION *find_base(const STAFF &person);
