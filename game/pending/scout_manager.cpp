#include "game/scout_manager.h"

SCOUT_MANAGER::SCOUT_MANAGER(SAVED_GAME *) {}
void SCOUT_MANAGER::save_to_disk(SAVED_GAME &) {}
