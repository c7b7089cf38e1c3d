#include "game/manager/manager_manager.h"

MANAGER_MANAGER::MANAGER_MANAGER(SAVED_GAME *) {}
void MANAGER_MANAGER::save_to_disk(SAVED_GAME &) {}
void MANAGER_MANAGER::process_match_result(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void MANAGER_MANAGER::change_dressing_room_confidence(const CLUB *, int, int) {}
void MANAGER_MANAGER::review_manager_job(CLUB *, bool) {}
void MANAGER_MANAGER::add_job_vacancy(CLUB *, const STAFF *) {}
void MANAGER_MANAGER::process_day() {}
void MANAGER_MANAGER::reset_job_record(CLUB *) {}
void MANAGER_MANAGER::lower_board_confidence(CLUB *) {}
void MANAGER_MANAGER::announce_departure(const STAFF *, int, int, const CLUB *, FORMER_ROLE) {}
int MANAGER_MANAGER::get_supporter_confidence(const CLUB *) const { return 5000; }
int32_t MANAGER_MANAGER::get_extra_transfer_funds(const CLUB *) const { return 0; }
bool MANAGER_MANAGER::has_granted_request(const CLUB *, GRANTED_REQUEST) const { return false; }
void MANAGER_MANAGER::clear_granted_request(const CLUB *, GRANTED_REQUEST) {}
bool MANAGER_MANAGER::is_club_in_crisis(const CLUB *) const { return false; }
void MANAGER_MANAGER::update_national_manager_security(const NATION *, const COMP_RECORD *) {}
int MANAGER_MANAGER::get_board_confidence(const CLUB *) const { return 5000; }
int MANAGER_MANAGER::get_player_confidence(const CLUB *) const { return 5000; }
int MANAGER_MANAGER::rate_player_sale(const STAFF *, const CLUB *, int32_t, bool) const { return 0; }
int MANAGER_MANAGER::rate_contract_release(const STAFF *, const CLUB *) const { return 0; }
void MANAGER_MANAGER::create_release_reaction_news(const STAFF *, const CLUB *, int) {}
void MANAGER_MANAGER::apply_transfer_reactions(const TRANSFER_OFFER &) {}
void MANAGER_MANAGER::apply_player_departure(const STAFF *, const CLUB *) {}
int MANAGER_MANAGER::rate_candidate(const STAFF *person, const CLUB *, const STAFF *, JOB) const
{
    return person->non_player ? 75 * person->non_player->current_ability : -10000;
}
