#include "game/comp/stadium_manager.h"

STADIUM_MANAGER::STADIUM_MANAGER(SAVED_GAME *) {}
void STADIUM_MANAGER::save_to_disk(SAVED_GAME &) {}
