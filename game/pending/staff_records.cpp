#include "game/staff_records.h"

STAFF_RECORDS::STAFF_RECORDS(SAVED_GAME *) {}
void STAFF_RECORDS::save_to_disk(SAVED_GAME &) {}
void STAFF_RECORDS::process_match(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void STAFF_RECORDS::record_league_position(const LEAGUE &) {}
void STAFF_RECORDS::record_league_champions(const CLUB *, const COMP_RECORD *) {}
void STAFF_RECORDS::record_promotion(const CLUB *, const COMP_RECORD *, int) {}
void STAFF_RECORDS::record_relegation(const CLUB *, const COMP_RECORD *) {}
void STAFF_RECORDS::record_qualified_for_round(const CLUB *, const COMP_RECORD *, int, int, int) {}
void STAFF_RECORDS::record_knocked_out(const CLUB *, const COMP_RECORD *, int, int) {}
void STAFF_RECORDS::record_failed_to_qualify(const CLUB *, const COMP_RECORD *, int) {}
void STAFF_RECORDS::process_day(DATE) {}
void STAFF_RECORDS::record_cup_winners(const CLUB *, const FIXTURE &, const MATCH_STATS_RECORD *) {}
void STAFF_RECORDS::record_cup_runners_up(const CLUB *, const FIXTURE &, const MATCH_STATS_RECORD *) {}
void STAFF_RECORDS::record_cup_third_place(const CLUB *, const FIXTURE &, const MATCH_STATS_RECORD *) {}
void STAFF_RECORDS::record_manager_change(const STAFF *, const CLUB *, MANAGER_CHANGE) {}
void STAFF_RECORDS::remove_staff(const STAFF *) {}
