// How good a club is, as one number that can be compared with the ratings of players (ratings.h).
#pragma once

#include "game/database/records.h"

/// Returns at least 500, and some tens of thousands for a great club. `standing` receives the club's standing on the scale of
/// reputations, which does not yet consider the size of its squad and its money.
int compute_club_rating(const CLUB *club, int *standing = nullptr);

// Part of the interface; unused.

/// Returns the club's reputation, raised by a good place in a division that is better than the club. If `player` belongs to the
/// club, his own view of it counts too.
int get_effective_club_reputation(const CLUB *club, const STAFF *player = nullptr);
