#include "game/human_manager.h"

HUMAN_MANAGER::HUMAN_MANAGER(SAVED_GAME *) {}
void HUMAN_MANAGER::save_to_disk(SAVED_GAME &) {}
