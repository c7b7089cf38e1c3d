#include "game/comp/uefa_seeding.h"

UEFA_SEEDING::UEFA_SEEDING(SAVED_GAME *) {}
void UEFA_SEEDING::save_to_disk(SAVED_GAME &) {}
EUROPEAN_PLACES UEFA_SEEDING::get_nation_places(const NATION *) const { return {}; }
void UEFA_SEEDING::update() {}
