#include "game/injury.h"

INJURY::INJURY(SAVED_GAME *) {}
void INJURY::save_to_disk(SAVED_GAME &) {}
void INJURY::set_pre_season_fitness() {}
void INJURY::daily_update() {}
void INJURY::update_person(STAFF *) {}
int INJURY::create_injury(int, int, STAFF *, const MATCH_STATS_RECORD *, bool, int, int, bool) { return -1; }
int INJURY::choose_injury_type(int, int, const STAFF *) const { return -1; }
void INJURY::end_injury(STAFF *, bool) {}
void INJURY::process_match(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void INJURY::add_match_knock(STAFF *, int, int) {}
void INJURY::reset_person(STAFF *) {}
void INJURY::set_condition(STAFF *, int, int) {}
void INJURY::rest_person(STAFF *) {}
int INJURY::get_fitness_points(const STAFF *) const { return 0; }
int INJURY::get_condition(const STAFF *, bool percent) const { return percent ? 100 : 10000; }
int INJURY::get_fitness(const STAFF *, bool percent) const { return percent ? 100 : 10000; }
void INJURY::set_training_value(STAFF *, int) {}
INJURY::STATUS INJURY::get_injury_status(const STAFF *) const { return FIT; }
const INJURY_RECORD *INJURY::get_current_injury(const STAFF *) const { return nullptr; }
std::string INJURY::get_injury_text(const STAFF *) const { return ""; }
int INJURY::get_recurrence_count(const STAFF *) const { return 0; }
int INJURY::get_recurring_type(const STAFF *) const { return -1; }
int INJURY::get_last_injury_type(const STAFF *) const { return -1; }
std::vector<INJURY_RECORD> INJURY::get_history(const STAFF *) const { return {}; }
std::string INJURY::get_time_to_recover_text(const STAFF *) const { return ""; }
void INJURY::remove_person_history(STAFF *) {}
void INJURY::add_illness_outbreak(DATE, int, const CLUB *, const NATION *) {}
