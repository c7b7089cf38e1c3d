#include "game/comp/conmebol_seeding.h"

CONMEBOL_SEEDING::CONMEBOL_SEEDING(SAVED_GAME *) {}
void CONMEBOL_SEEDING::save_to_disk(SAVED_GAME &) {}
void CONMEBOL_SEEDING::update() {}
