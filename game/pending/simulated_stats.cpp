#include "game/simulated_stats.h"

SIMULATED_STATS::SIMULATED_STATS(SAVED_GAME *) {}
void SIMULATED_STATS::save_to_disk(SAVED_GAME &) {}
void SIMULATED_STATS::play_simulated_matches() {}
