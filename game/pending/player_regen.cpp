#include "game/people/player_regen.h"

PLAYER_REGEN::PLAYER_REGEN(SAVED_GAME *) {}
void PLAYER_REGEN::save_to_disk(SAVED_GAME &) {}
void PLAYER_REGEN::plan_injury_retirement(STAFF *, int) {}
void PLAYER_REGEN::plan_retirements() {}
void PLAYER_REGEN::process_retirements() {}
void PLAYER_REGEN::process_regens() {}
void PLAYER_REGEN::read_player_setup_config() {}
std::optional<SPARE_NON_PLAYER> PLAYER_REGEN::take_spare_non_player() { return {}; }
void PLAYER_REGEN::add_pending_entry(const SPARE_NON_PLAYER &) {}
std::vector<std::string> verify_player_setup_config() { return {"player_setup.cfg cannot be checked yet."}; }
