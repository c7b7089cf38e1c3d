// Who plays for more than a club, and where: questions that need no squad.
#pragma once

#include "game/database/records.h"

/// The finals of a competition of national sides.
bool is_international_tournament(const COMP_RECORD *comp);
/// A national side or an all-star club.
bool is_representative_team(const CLUB *club);
