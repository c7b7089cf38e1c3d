// How good a club's team is, on the scale of the players' ratings.
#pragma once

#include "game/database/records.h"

int compute_club_rating(const CLUB *club);
