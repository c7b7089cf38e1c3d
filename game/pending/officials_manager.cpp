#include "game/officials_manager.h"

OFFICIALS_MANAGER::OFFICIALS_MANAGER(SAVED_GAME *) {}
void OFFICIALS_MANAGER::save_to_disk(SAVED_GAME &) {}
void OFFICIALS_MANAGER::choose_referee(FIXTURE &) {}
void OFFICIALS_MANAGER::renew_officials_for_season(const COMP_RECORD *) {}
void OFFICIALS_MANAGER::clear_day() {}
