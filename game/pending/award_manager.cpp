#include "game/award/award_manager.h"

AWARD_MANAGER::AWARD_MANAGER(SAVED_GAME *) {}
void AWARD_MANAGER::save_to_disk(SAVED_GAME &) {}
void AWARD_MANAGER::add_match_ratings(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void AWARD_MANAGER::process_day(DATE) {}
const STAFF_COMP *AWARD_MANAGER::find_award_by_competition(const COMP_RECORD *) const { return nullptr; }
const VOTE_CANDIDATE *AWARD_MANAGER::get_vote_candidate(const STAFF *, const STAFF *) const { return nullptr; }
