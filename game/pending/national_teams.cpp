#include "game/national_teams.h"

NATIONAL_TEAMS::NATIONAL_TEAMS(SAVED_GAME *) {}
void NATIONAL_TEAMS::save_to_disk(SAVED_GAME &) {}
