#include "game/player_stats.h"

PLAYER_STATS::PLAYER_STATS(SAVED_GAME *) {}
void PLAYER_STATS::save_to_disk(SAVED_GAME &) {}
