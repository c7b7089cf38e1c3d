#include "game/club_rating.h"

int compute_club_rating(const CLUB *, int *) { return {}; }
int compute_club_rating_for_standing(const CLUB *, int) { return {}; }
