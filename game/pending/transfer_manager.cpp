#include "game/transfer_manager.h"

TRANSFER_MANAGER::TRANSFER_MANAGER(SAVED_GAME *) {}
void TRANSFER_MANAGER::save_to_disk(SAVED_GAME &) {}
void TRANSFER_MANAGER::record_match_appearances(const FIXTURE &, const MATCH_STATS_RECORD &) {}
bool TRANSFER_MANAGER::work_permit_required(const STAFF *, const CLUB *, bool) const { return false; }
const WORK_PERMIT *TRANSFER_MANAGER::find_work_permit(const STAFF *) const { return nullptr; }
int TRANSFER_MANAGER::check_match_eligibility(const STAFF *, const FIXTURE &) const { return 0; }
bool TRANSFER_MANAGER::check_foreign_player_limit(const CLUB *, const FIXTURE &, std::span<STAFF *const>, PLAYER_QUOTA *, std::string *) const { return false; }
std::vector<CLUB *> TRANSFER_MANAGER::collect_interested_clubs(const STAFF *, int, int) const { return {}; }
bool TRANSFER_MANAGER::is_on_club_shortlist(const CLUB *, const STAFF *) const { return false; }
void TRANSFER_MANAGER::suspend_club_approaches(const CLUB *) {}
void TRANSFER_MANAGER::suspend_interest_in_player(const STAFF *, bool) {}
void TRANSFER_MANAGER::process_time_of_day(DATE, int) {}
void TRANSFER_MANAGER::process_computer_clubs() {}
void TRANSFER_MANAGER::assess_all_clubs() {}
void TRANSFER_MANAGER::rebuild_candidate_lists() {}
void TRANSFER_MANAGER::refresh_candidate_lists() {}
void TRANSFER_MANAGER::offer_player_to_clubs(STAFF *) {}
