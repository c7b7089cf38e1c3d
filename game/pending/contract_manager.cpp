#include "game/contract_manager.h"

CONTRACT_MANAGER::CONTRACT_MANAGER(SAVED_GAME *) {}
void CONTRACT_MANAGER::save_to_disk(SAVED_GAME &) {}
STAFF_CONTRACT *CONTRACT_MANAGER::get_staff_contract(const STAFF *) { return nullptr; }
STAFF_CONTRACT *CONTRACT_MANAGER::get_second_staff_contract(const STAFF *) { return nullptr; }
STAFF_CONTRACT *CONTRACT_MANAGER::get_staff_contract_for_club(const STAFF *, const CLUB *) { return nullptr; }
void CONTRACT_MANAGER::pay_match_contract_bonuses(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void STAFF_CONTRACT::add_unhappiness_reason(uint32_t) {}
void CONTRACT_MANAGER::trigger_relegation_clauses(const CLUB *, const COMP_RECORD *) {}
void CONTRACT_MANAGER::trigger_non_promotion_clauses(const CLUB *, const COMP_RECORD *) {}
void CONTRACT_MANAGER::reset_division_clauses(const CLUB *, bool) {}
void CONTRACT_MANAGER::process_day(DATE, int) {}
void STAFF_CONTRACT::clear_unhappiness_reason(uint32_t) {}
