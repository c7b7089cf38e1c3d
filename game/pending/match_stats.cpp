#include "game/match_stats.h"

MATCH_STATS::MATCH_STATS(SAVED_GAME *, int) {}
void MATCH_STATS::save_to_disk(SAVED_GAME &) {}
