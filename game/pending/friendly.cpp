#include "game/comp/friendly.h"

FRIENDLY::FRIENDLY(SAVED_GAME *) {}
void FRIENDLY::save_to_disk(SAVED_GAME &) {}
