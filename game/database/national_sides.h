// Questions about national sides and all-star clubs, for files that don't need national_teams.h.
#pragma once

#include "game/database/records.h"

/// True for the finals of a competition of national sides.
bool is_international_tournament(const COMP_RECORD *comp);
/// True for a national side or an all-star club.
bool is_representative_team(const CLUB *club);
