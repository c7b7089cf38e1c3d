#include "game/comp/stadium_manager.h"

STADIUM_MANAGER::STADIUM_MANAGER(SAVED_GAME *) {}
void STADIUM_MANAGER::save_to_disk(SAVED_GAME &) {}
void STADIUM_MANAGER::update_day(DATE) {}
void STADIUM_MANAGER::choose_venue(FIXTURE &fixture, int, ref<STADIUM>) { fixture.stadium = fixture.home->stadium; }
