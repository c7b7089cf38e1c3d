#include "game/comp/reserve_comp.h"

RESERVE_COMP::RESERVE_COMP(SAVED_GAME *) {}
void RESERVE_COMP::save_to_disk(SAVED_GAME &) {}
