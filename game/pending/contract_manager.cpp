#include "game/contract_manager.h"

CONTRACT_MANAGER::CONTRACT_MANAGER(SAVED_GAME *) {}
void CONTRACT_MANAGER::save_to_disk(SAVED_GAME &) {}
