// How good a club's team is, on the scale of the players' ratings.
#pragma once

#include "game/database/records.h"

/// At least 500; some tens of thousands for a great club. `standing` gets the same on the scale of reputations, before the
/// size of the squad and the money are looked at.
int compute_club_rating(const CLUB *club, int *standing = nullptr);

// Nothing in the game asks for this yet.

/// The club's reputation, raised by a good place in a division that outranks it; for one of its players, as he sees it.
int get_effective_club_reputation(const CLUB *club, const STAFF *player = nullptr);
