#include "game/virtual_staff.h"

VIRTUAL_STAFF::VIRTUAL_STAFF(SAVED_GAME *) {}
void VIRTUAL_STAFF::save_to_disk(SAVED_GAME &) {}
