#include "game/staff_records.h"

STAFF_RECORDS::STAFF_RECORDS(SAVED_GAME *) {}
void STAFF_RECORDS::save_to_disk(SAVED_GAME &) {}
void STAFF_RECORDS::process_match(const FIXTURE &, const MATCH_STATS_RECORD &) {}
