// What the computer's managers want of friendlies.
#pragma once

#include "game/comp/friendly/friendly.h"

/// For the nations that are between two seasons: invites to tournaments and asks for the matches of tours at once.
/// Answers the single friendlies, which are to be asked for later, in order of date.
std::vector<FRIENDLY_REQUEST> plan_pre_season();
/// Whether the computer takes up a request: a club does not stoop too far, but goes further for a neighbour with a crowd.
bool is_worth_playing(const FRIENDLY_REQUEST &request);
bool is_worth_entering(const FRIENDLY_TOURNAMENT &tournament, const CLUB *club);
/// A club of the host's nation, not much weaker, for an empty place; or none.
const CLUB *find_replacement(const FRIENDLY_TOURNAMENT &tournament);
