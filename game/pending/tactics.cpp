#include "game/tactics.h"

TACTICS::TACTICS(SAVED_GAME *) {}
void TACTICS::save_to_disk(SAVED_GAME &) {}
