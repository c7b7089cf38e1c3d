#include "game/manager_manager.h"

MANAGER_MANAGER::MANAGER_MANAGER(SAVED_GAME *) {}
void MANAGER_MANAGER::save_to_disk(SAVED_GAME &) {}
