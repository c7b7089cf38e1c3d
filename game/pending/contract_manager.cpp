#include "game/contract_manager.h"

CONTRACT_MANAGER::CONTRACT_MANAGER(SAVED_GAME *) {}
bool STAFF_CONTRACT::sound() const { return {}; }
int STAFF_CONTRACT::get_days_to_expiry() const { return {}; }
int STAFF_CONTRACT::get_time_left_band() const { return {}; }
void STAFF_CONTRACT::create_initial_contract(const STAFF *) {}
void STAFF_CONTRACT::make_loan_contract(const STAFF *, const CLUB *, DATE, int, bool, bool) {}
void STAFF_CONTRACT::make_trial_contract(const STAFF *, const CLUB *, int) {}
int32_t STAFF_CONTRACT::set_to_desired_contract(const STAFF *, const CLUB *, int, JOB, uint32_t *, double *) { return {}; }
int32_t STAFF_CONTRACT::default_staff_contract(const STAFF *, const CLUB *, bool, int, JOB) { return {}; }
void STAFF_CONTRACT::set_default_wage(STAFF *) {}
void STAFF_CONTRACT::clear_bonuses_and_clauses() {}
void STAFF_CONTRACT::add_unhappiness_reason(uint32_t) {}
void STAFF_CONTRACT::clear_unhappiness_reason(uint32_t) {}
int STAFF_CONTRACT::get_unhappiness_level() const { return {}; }
void STAFF_CONTRACT::change_happiness(int) {}
void STAFF_CONTRACT::change_playing_time_mood(int) {}
std::string STAFF_CONTRACT::format_wage(bool) const { return {}; }
std::string STAFF_CONTRACT::get_expiry_text() const { return {}; }
std::string STAFF_CONTRACT::get_squad_status_text() const { return {}; }
std::string STAFF_CONTRACT::get_clause_short_text() const { return {}; }
void CONTRACT_MANAGER::save_to_disk(SAVED_GAME &) {}
void CONTRACT_MANAGER::fields(SECTION &) {}
void CONTRACT_MANAGER::process_day(DATE, int) {}
STAFF_CONTRACT *CONTRACT_MANAGER::get_staff_contract(const STAFF *) { return {}; }
STAFF_CONTRACT *CONTRACT_MANAGER::get_second_staff_contract(const STAFF *) { return {}; }
STAFF_CONTRACT *CONTRACT_MANAGER::get_staff_contract_for_club(const STAFF *, const CLUB *) { return {}; }
int32_t CONTRACT_MANAGER::get_staff_wage(const STAFF *) { return {}; }
int CONTRACT_MANAGER::get_staff_morale(const STAFF *) { return {}; }
std::string CONTRACT_MANAGER::get_staff_morale_text(const STAFF *) { return {}; }
int CONTRACT_MANAGER::get_season_start_month(const CLUB *) { return {}; }
int CONTRACT_MANAGER::get_away_loan_kind(const STAFF *, const CLUB *) { return {}; }
CONTRACT_RELATION CONTRACT_MANAGER::get_contract_relation(const STAFF *, const CLUB *) { return {}; }
STAFF_CONTRACT *CONTRACT_MANAGER::add_staff_contract(STAFF *) { return {}; }
void CONTRACT_MANAGER::end_staff_contract(const STAFF *) {}
void CONTRACT_MANAGER::end_second_staff_contract(const STAFF *) {}
bool CONTRACT_MANAGER::sign_contract(CONTRACT_OFFER, JOB) { return {}; }
void CONTRACT_MANAGER::release_staff(STAFF *) {}
bool CONTRACT_MANAGER::start_loan(STAFF_CONTRACT) { return {}; }
void CONTRACT_MANAGER::end_loan(const STAFF *, const CLUB *) {}
bool CONTRACT_MANAGER::send_to_reserve_side(STAFF *, const CLUB *) { return {}; }
bool CONTRACT_MANAGER::promote_from_reserve_side(STAFF *, const CLUB *) { return {}; }
CONTRACT_OFFER *CONTRACT_MANAGER::find_offer(const STAFF *, const CLUB *) { return {}; }
CONTRACT_OFFER *CONTRACT_MANAGER::find_transfer_offer(const STAFF *) { return {}; }
std::vector<CONTRACT_OFFER> CONTRACT_MANAGER::get_current_contract_offers(const CLUB *) const { return {}; }
bool CONTRACT_MANAGER::make_contract_offer(STAFF_CONTRACT, int, int32_t, JOB, bool) { return {}; }
bool CONTRACT_MANAGER::activate_loan_offer(const STAFF *, const CLUB *) { return {}; }
bool CONTRACT_MANAGER::offer_new_contract(STAFF *, const CLUB *, STAFF_CONTRACT *, int, double) { return {}; }
void CONTRACT_MANAGER::withdraw_offer(const STAFF *, const CLUB *) {}
void CONTRACT_MANAGER::withdraw_offer_by_key(const STAFF *, int) {}
void CONTRACT_MANAGER::remove_offers_for_club(const STAFF *, const CLUB *) {}
void CONTRACT_MANAGER::discard_set_aside_offers(const STAFF *) {}
void CONTRACT_MANAGER::withdraw_all_offers(STAFF *) {}
int CONTRACT_MANAGER::restore_set_aside_offers(STAFF *) { return {}; }
void CONTRACT_MANAGER::decide_on_offers(STAFF *) {}
int32_t CONTRACT_MANAGER::calculate_player_value(const STAFF *, const CLUB *, bool, bool) { return {}; }
int32_t CONTRACT_MANAGER::calculate_player_value(const STAFF *) { return {}; }
int32_t CONTRACT_MANAGER::calculate_transfer_value(const CLUB *, const CLUB *, const STAFF *, uint32_t *, bool) { return {}; }
int32_t CONTRACT_MANAGER::get_asking_price(const STAFF *) { return {}; }
SQUAD_STATUS CONTRACT_MANAGER::get_squad_status_happiness(const STAFF *, const CLUB *) { return {}; }
void CONTRACT_MANAGER::review_playing_time(STAFF *, const CLUB *) {}
void CONTRACT_MANAGER::create_unhappy_player_news(const STAFF *, const CLUB *) {}
bool CONTRACT_MANAGER::computer_grants_transfer_request(const STAFF *) { return {}; }
void CONTRACT_MANAGER::answer_transfer_request(STAFF *, bool) {}
void CONTRACT_MANAGER::pay_match_contract_bonuses(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void CONTRACT_MANAGER::trigger_relegation_clauses(const CLUB *, const COMP_RECORD *) {}
void CONTRACT_MANAGER::trigger_non_promotion_clauses(const CLUB *, const COMP_RECORD *) {}
void CONTRACT_MANAGER::reset_division_clauses(const CLUB *, bool) {}
