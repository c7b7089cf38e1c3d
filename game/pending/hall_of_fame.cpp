#include "game/records/hall_of_fame.h"

void save_hall_of_fame() {}
void HALL_OF_FAME::add_year_points(const STAFF *, int) {}
void HALL_OF_FAME::add_season_points(const STAFF *, const NATION *, int) {}
