#include "game/awol_manager.h"

AWOL_MANAGER::AWOL_MANAGER(SAVED_GAME *) {}
void AWOL_MANAGER::save_to_disk(SAVED_GAME &) {}
bool AWOL_MANAGER::is_awol(const STAFF *) const { return false; }
