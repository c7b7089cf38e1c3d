#include "game/discipline.h"

DISCIPLINE::DISCIPLINE(SAVED_GAME *) {}
void DISCIPLINE::save_to_disk(SAVED_GAME &) {}
bool DISCIPLINE::is_player_banned(const STAFF *, const COMP_RECORD *, int, const FIXTURE *) const { return false; }
void DISCIPLINE::daily_update(DATE) {}
void DISCIPLINE::start_comp_season(const COMP &) {}
void DISCIPLINE::reset_card_counts(int, const CLUB *) {}
void DISCIPLINE::process_match(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void DISCIPLINE::file_incident_ban(STAFF *, CLUB *, const FIXTURE &) {}
