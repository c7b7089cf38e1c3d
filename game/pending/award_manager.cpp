#include "game/award/award_manager.h"

AWARD_MANAGER::AWARD_MANAGER(SAVED_GAME *) {}
void AWARD_MANAGER::save_to_disk(SAVED_GAME &) {}
void AWARD_MANAGER::add_match_ratings(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void AWARD_MANAGER::process_day(DATE) {}
