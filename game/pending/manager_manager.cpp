#include "game/manager/manager_manager.h"
#include "game/database/database.h"

MANAGER_MANAGER::MANAGER_MANAGER(SAVED_GAME *) : records(size_t(db_club_count)) {}
void MANAGER_MANAGER::save_to_disk(SAVED_GAME &) {}
void MANAGER_MANAGER::process_day() {}
void MANAGER_MANAGER::forget_person(const STAFF *) {}
void MANAGER_MANAGER::set_confidences(const CLUB *, int) {}
void MANAGER_MANAGER::change_dressing_room_confidence(const CLUB *, int, int) {}
void MANAGER_MANAGER::change_board_confidence(const CLUB *, int) {}
void MANAGER_MANAGER::decide_dismissal(const CLUB *, DEPARTURE_REASON) {}
int MANAGER_MANAGER::job_security_band(const CLUB *) const { return 3; }
int MANAGER_MANAGER::results_trend_band(const CLUB *) const { return 3; }
LEAGUE_RUN MANAGER_MANAGER::current_run_category(const CLUB *) const { return {}; }
bool MANAGER_MANAGER::is_club_in_crisis(const CLUB *) const { return false; }
bool MANAGER_MANAGER::has_granted_request(const CLUB *, GRANTED_REQUEST) const { return false; }
void MANAGER_MANAGER::clear_granted_request(const CLUB *, GRANTED_REQUEST) {}
void MANAGER_MANAGER::review_manager_job(CLUB *, bool) {}
int MANAGER_MANAGER::expectation_of_newcomer(const CLUB *) const { return 0; }
void MANAGER_MANAGER::process_match_result(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void MANAGER_MANAGER::update_national_manager_security(const NATION *, const COMP_RECORD *) {}
void MANAGER_MANAGER::consider_sacking(CLUB *) {}
DEPARTURE_REASON MANAGER_MANAGER::departure_reason(const CLUB *) const { return NO_STATED_REASON; }
void MANAGER_MANAGER::add_job_vacancy(CLUB *, const STAFF *) {}
const JOB_VACANCY *MANAGER_MANAGER::find_vacancy(const CLUB *) const { return nullptr; }
void MANAGER_MANAGER::apply_for_job(CLUB *, STAFF *) {}
int MANAGER_MANAGER::rate_candidate(const STAFF *person, const CLUB *, const STAFF *, JOB) const
{
    return person->non_player ? 75 * person->non_player->current_ability : -10000;
}
bool MANAGER_MANAGER::is_suitable_candidate(const STAFF *, const CLUB *, double) const { return false; }
int MANAGER_MANAGER::best_available_score(const CLUB *, const STAFF *) const { return -10000; }
bool MANAGER_MANAGER::is_pending_candidate(const STAFF *) const { return false; }
int MANAGER_MANAGER::rate_player_sale(const STAFF *, const CLUB *, int32_t, bool) { return 0; }
int MANAGER_MANAGER::rate_contract_release(const STAFF *, const CLUB *) { return 0; }
void MANAGER_MANAGER::apply_transfer_reactions(const TRANSFER_OFFER &) {}
void MANAGER_MANAGER::apply_player_departure(const STAFF *, const CLUB *) {}
