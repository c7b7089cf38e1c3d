#include "game/club_rating.h"

int compute_club_rating(const CLUB *) { return 0; }
