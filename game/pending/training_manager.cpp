#include "game/training/training_manager.h"

TRAINING_MANAGER::TRAINING_MANAGER(SAVED_GAME *) {}
void TRAINING_MANAGER::save_to_disk(SAVED_GAME &) {}
void TRAINING_MANAGER::apply_training(STAFF *) {}
void TRAINING_MANAGER::process_day(DATE) {}
bool TRAINING_MANAGER::has_strong_retraining(const STAFF *) const { return false; }
void TRAINING_MANAGER::remove_training_progress(STAFF *, bool) {}
void TRAINING_MANAGER::assign_default_training(const CLUB *) {}
void TRAINING_MANAGER::update_schedule_coaches(const CLUB *, const STAFF *) {}
