#include "game/transfer_manager.h"

TRANSFER_MANAGER::TRANSFER_MANAGER(SAVED_GAME *) {}
void TRANSFER_MANAGER::save_to_disk(SAVED_GAME &) {}
