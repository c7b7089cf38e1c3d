#include "game/national_teams.h"

NATIONAL_TEAMS::NATIONAL_TEAMS(SAVED_GAME *) {}
void NATIONAL_TEAMS::save_to_disk(SAVED_GAME &) {}
void NATIONAL_TEAMS::process_international_result(const FIXTURE &, const MATCH_STATS_RECORD &) {}
CLUB *NATIONAL_TEAMS::get_international_duty(const STAFF *, DATE) const { return nullptr; }
bool NATIONAL_TEAMS::is_international_tournament(const COMP_RECORD *) const { return false; }
bool NATIONAL_TEAMS::is_representative_team(const CLUB *) const { return false; }
bool NATIONAL_TEAMS::is_with_national_squad(const STAFF *) const { return false; }
void NATIONAL_TEAMS::withdraw_injured_player(STAFF *, int) {}
bool NATIONAL_TEAMS::can_play_club_fixture(const FIXTURE &) const { return true; }
void NATIONAL_TEAMS::prepare_squads_for_fixture(const FIXTURE &) {}
void NATIONAL_TEAMS::daily_update(DATE) {}
bool NATIONAL_TEAMS::has_under_23_side(const NATION *) const { return false; }
void NATIONAL_TEAMS::set_nation_competition(const NATION *, const COMP_RECORD *) {}
void NATIONAL_TEAMS::end_nation_competition(const NATION *) {}
void NATIONAL_TEAMS::clear_competition(const COMP_RECORD *) {}
void NATIONAL_TEAMS::clear_continent_competitions(const CONTINENT *, bool) {}
void NATIONAL_TEAMS::add_qualified_team(const CLUB *, const COMP_RECORD *) {}
void NATIONAL_TEAMS::stamp_callup_date(const CLUB *, const COMP_RECORD *) {}
void NATIONAL_TEAMS::stamp_competition_callups(const COMP_RECORD *) {}
