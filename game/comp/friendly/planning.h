// How the computer's managers plan friendlies.
#pragma once

#include "game/comp/friendly/friendly.h"

/// Plans the friendlies of all nations that are between two seasons. Invites clubs to tournaments and asks for the
/// matches of tours at once.
/// Returns the single friendlies in order of date; they are to be asked for later.
std::vector<FRIENDLY_REQUEST> plan_pre_season();
/// True if the computer accepts a request. A club avoids much weaker opponents, but is more generous to a
/// neighbour with many supporters.
bool is_worth_playing(const FRIENDLY_REQUEST &request);
bool is_worth_entering(const FRIENDLY_TOURNAMENT &tournament, const CLUB *club);
/// Returns a club of the host's nation for an empty place, if possible one that is not much weaker. Returns null if
/// there is no such club.
const CLUB *find_replacement(const FRIENDLY_TOURNAMENT &tournament);
