// How good a club's team is, on the scale of the players' ratings.
#pragma once

#include "game/database/records.h"

/// At least 500; some tens of thousands for a great club. `standing` gets the same on the scale of reputations, before the
/// size of the squad and the money are looked at.
int compute_club_rating(const CLUB *club, int *standing = nullptr);
/// What a club with this reputation, and this club's professional status, would be rated.
int compute_club_rating_for_standing(const CLUB *club, int standing);
