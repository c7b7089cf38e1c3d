#include "game/comp/reserve_comp.h"

RESERVE_COMP::RESERVE_COMP(SAVED_GAME *) {}
void RESERVE_COMP::save_to_disk(SAVED_GAME &) {}
bool RESERVE_COMP::process_fixture(FIXTURE &, const MATCH_STATS_RECORD *) { return true; }
void RESERVE_COMP::drop_unplayable_fixtures(DATE, int) {}
bool is_reserve_or_minor_comp(const COMP_RECORD *) { return false; }
void RESERVE_COMP::schedule_reserve_fixtures(DATE) {}
void RESERVE_COMP::schedule_minor_international(FIXTURE &) {}
