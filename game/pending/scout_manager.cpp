#include "game/search/scout_manager.h"

SCOUT_MANAGER::SCOUT_MANAGER(SAVED_GAME *) {}
void SCOUT_MANAGER::save_to_disk(SAVED_GAME &) {}
void SCOUT_MANAGER::process_match(const FIXTURE &, const MATCH_STATS_RECORD &) {}
bool SCOUT_MANAGER::is_match_watched(const FIXTURE &) const { return false; }
void SCOUT_MANAGER::process_day() {}
void SCOUT_MANAGER::refresh_assignments(const STAFF *) {}
bool SCOUT_MANAGER::was_scouted(const STAFF *) const { return false; }
bool SCOUT_MANAGER::is_on_shortlist(const STAFF *, const STAFF *) const { return false; }
void SCOUT_MANAGER::add_to_shortlist(const STAFF *, const STAFF *) {}
void SCOUT_MANAGER::remove_from_shortlist(const STAFF *, const STAFF *) {}
bool SCOUT_MANAGER::is_awaiting_club() const { return false; }
void SCOUT_MANAGER::set_pending_scouted_club(const CLUB *) {}
bool SCOUT_MANAGER::is_club_scouted(const CLUB *) const { return false; }
void SCOUT_MANAGER::add_scouting_entry(const STAFF *, const CLUB *) {}
