#include "game/manager_manager.h"

MANAGER_MANAGER::MANAGER_MANAGER(SAVED_GAME *) {}
void MANAGER_MANAGER::save_to_disk(SAVED_GAME &) {}
void MANAGER_MANAGER::process_match_result(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void MANAGER_MANAGER::change_dressing_room_confidence(const CLUB *, int, int) {}
void MANAGER_MANAGER::review_manager_job(CLUB *, bool) {}
void MANAGER_MANAGER::add_job_vacancy(CLUB *, const STAFF *) {}
void MANAGER_MANAGER::remove_manager_from_club(CLUB *, int, int, bool) {}
void MANAGER_MANAGER::process_day() {}
