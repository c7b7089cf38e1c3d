#include "game/discipline.h"

DISCIPLINE::DISCIPLINE(SAVED_GAME *) {}
void DISCIPLINE::save_to_disk(SAVED_GAME &) {}
