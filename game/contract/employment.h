// Leaving a club. Whoever calls these sees to the contract itself, to his record of discipline and to the news.
#pragma once

#include "game/database/records.h"

#include <optional>

/// Gives up his places at the club where he works now, and in its team selections. With a date he is free from that day on.
void leave_club(STAFF *person, std::optional<DATE> free_since);
/// Ends his loan: he is with the club that holds his contract again, or with its partner.
void return_from_loan(STAFF *person);
