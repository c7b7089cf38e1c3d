#include "game/training_manager.h"

TRAINING_MANAGER::TRAINING_MANAGER(SAVED_GAME *) {}
void TRAINING_MANAGER::save_to_disk(SAVED_GAME &) {}
void TRAINING_MANAGER::apply_training(STAFF *) {}
