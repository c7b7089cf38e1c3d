#include "game/finance.h"

FINANCE::FINANCE(SAVED_GAME *) {}
void FINANCE::save_to_disk(SAVED_GAME &) {}
