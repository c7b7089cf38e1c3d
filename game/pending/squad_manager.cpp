#include "game/comp/squad_manager.h"

SQUAD_MANAGER::SQUAD_MANAGER(SAVED_GAME *) {}
void SQUAD_MANAGER::save_to_disk(SAVED_GAME &) {}
