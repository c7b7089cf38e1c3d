#include "game/human_manager.h"

HUMAN_MANAGER::HUMAN_MANAGER(SAVED_GAME *) {}
void HUMAN_MANAGER::save_to_disk(SAVED_GAME &) {}
void HUMAN_MANAGER::select_formation_slot(bool, const CLUB *, const STAFF *) {}
FORMATION *HUMAN_MANAGER::get_current_formation(const STAFF *) { return nullptr; }
bool HUMAN_MANAGER::is_on_holiday(const STAFF *) const { return false; }
void HUMAN_MANAGER::set_on_holiday(bool, const STAFF *) {}
int HUMAN_MANAGER::get_holiday_option(int, const STAFF *) const { return 0; }
std::span<const SAVED_SELECTION_ENTRY> HUMAN_MANAGER::get_saved_team_selection(const STAFF *) const { return {}; }
bool HUMAN_MANAGER::controls_reserves(const STAFF *) const { return false; }
bool HUMAN_MANAGER::controls_all_national_teams(const STAFF *) const { return false; }
int HUMAN_MANAGER::get_match_view_setting(const STAFF *) const { return 125; }
void HUMAN_MANAGER::set_match_view_setting(int, const STAFF *) {}
bool HUMAN_MANAGER::is_selected_fixture(const FIXTURE &, const STAFF *) const { return false; }
bool HUMAN_MANAGER::is_fixture_selected_by_any_human(const FIXTURE &) const { return false; }
void HUMAN_MANAGER::drop_unselectable_fixtures() {}
bool is_club_run_by_human(const CLUB *, bool, bool, const STAFF *, bool) { return false; }
STAFF *get_assistant_or_best_coach(const CLUB *) { return nullptr; }
