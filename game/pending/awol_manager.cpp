#include "game/people/awol_manager.h"

AWOL_MANAGER::AWOL_MANAGER(SAVED_GAME *) {}
void AWOL_MANAGER::save_to_disk(SAVED_GAME &) {}
bool AWOL_MANAGER::is_awol(const STAFF *) const { return false; }
void AWOL_MANAGER::process_day() {}
void AWOL_MANAGER::go_awol(STAFF *) {}
void AWOL_MANAGER::check_missed_training(STAFF *) {}
void AWOL_MANAGER::post_fitness_worry(STAFF *, CLUB *) {}
void AWOL_MANAGER::end_awol(const STAFF *) {}
