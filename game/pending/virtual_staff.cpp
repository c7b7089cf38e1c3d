#include "game/virtual_staff.h"

VIRTUAL_STAFF::VIRTUAL_STAFF(SAVED_GAME *) {}
void VIRTUAL_STAFF::save_to_disk(SAVED_GAME &) {}
void VIRTUAL_STAFF::select_teams_for_fixture(const FIXTURE &, int) {}
void VIRTUAL_STAFF::release_fixture(const FIXTURE &) {}
