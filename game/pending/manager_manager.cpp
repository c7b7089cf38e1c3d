#include "game/manager/manager_manager.h"
#include "game/database/database.h"

MANAGER_MANAGER::MANAGER_MANAGER(SAVED_GAME *) : records(size_t(db_club_count)) {}
void MANAGER_MANAGER::save_to_disk(SAVED_GAME &) {}
void MANAGER_MANAGER::process_day() {}
void MANAGER_MANAGER::forget_person(const STAFF *) {}
void MANAGER_MANAGER::set_confidences(const CLUB *, int) {}
void MANAGER_MANAGER::change_dressing_room_confidence(const CLUB *, int, int) {}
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

// Requests, words and news

std::string MANAGER_MANAGER::get_board_request_name(BOARD_REQUEST) { return ""; }
std::string MANAGER_MANAGER::get_fa_request_name(FA_REQUEST) { return ""; }
void MANAGER_MANAGER::process_board_request(CLUB *, BOARD_REQUEST) {}
void MANAGER_MANAGER::process_fa_request(CLUB *, FA_REQUEST) {}
std::string MANAGER_MANAGER::board_confidence_text(const CLUB *, int) const { return ""; }
std::string MANAGER_MANAGER::board_expectation_text(const CLUB *, int) const { return ""; }
MANAGER_MANAGER::REMARKS MANAGER_MANAGER::board_staff_text(const CLUB *) const { return {}; }
void MANAGER_MANAGER::create_manager_departure_news(const STAFF *, int, int, const CLUB *, FORMER_ROLE) {}
void MANAGER_MANAGER::create_job_offer_news(const CLUB *, const STAFF *) {}
void MANAGER_MANAGER::create_job_rumour_news(const STAFF *, const CLUB *) {}
void MANAGER_MANAGER::create_veteran_offer_news(const STAFF *, const CLUB *) {}
void MANAGER_MANAGER::create_application_reply_news(const CLUB *, const STAFF *, bool) {}
void MANAGER_MANAGER::send_board_warning(const STAFF *, const CLUB *, const CLUB *) {}
void MANAGER_MANAGER::create_vote_of_confidence_news(const CLUB *, VOTE) {}
void MANAGER_MANAGER::create_board_expectations_news(const CLUB *, int) {}
void MANAGER_MANAGER::create_fa_expectations_news(const CLUB *, int, const COMP_RECORD *) {}
void MANAGER_MANAGER::create_fa_assessment_news(const COMP_RECORD *, const CLUB *, int) {}
void MANAGER_MANAGER::create_confidence_update_news(const CLUB *) {}
bool MANAGER_MANAGER::has_match_reaction(int) { return false; }
void MANAGER_MANAGER::create_match_reaction_news(const CLUB *, const FIXTURE &, const MATCH_STATS_RECORD &, int) {}
void MANAGER_MANAGER::create_supporter_protest_news(const CLUB *) {}
void MANAGER_MANAGER::create_release_reaction_news(const STAFF *, const CLUB *, int) {}
