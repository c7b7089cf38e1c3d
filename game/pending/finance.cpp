#include "game/finance.h"

static CLUB_FINANCE no_account;
FINANCE::FINANCE(SAVED_GAME *) {}
CLUB_FINANCE &FINANCE::get_club_finance(const CLUB *) { return no_account; }
const CLUB_FINANCE &FINANCE::get_club_finance(const CLUB *) const { return no_account; }
void FINANCE::save_to_disk(SAVED_GAME &) {}
void FINANCE::fields(SECTION &) {}
void FINANCE::process_day(DATE) {}
void FINANCE::start_nation_season(const KEY_NATION &) {}
FINANCIAL_STATE FINANCE::get_club_financial_state(const CLUB *) const { return {}; }
bool FINANCE::keeps_full_accounts(const CLUB *) { return {}; }
void FINANCE::add_income(const CLUB *, int64_t) {}
void FINANCE::add_expenditure(const CLUB *, int64_t) {}
void FINANCE::add_receipts(const CLUB *, int32_t) {}
void FINANCE::add_tv_revenue(const CLUB *, int32_t) {}
void FINANCE::add_signing_on_fee(const CLUB *, int32_t) {}
void FINANCE::add_wage_payment(const CLUB *, int32_t) {}
void FINANCE::add_bonus_payment(const CLUB *, int32_t) {}
void FINANCE::compute_all_wage_bills() {}
int32_t FINANCE::compute_squad_wage_bill(const CLUB *) { return {}; }
void FINANCE::adjust_wage_level(const CLUB *, int) {}
int32_t FINANCE::compute_club_wage_offer(const CLUB *, const STAFF *, int) const { return {}; }
int32_t FINANCE::compute_job_wage(const CLUB *, JOB) const { return {}; }
int64_t FINANCE::compute_transfer_budget(const CLUB *, const STAFF *, bool) const { return {}; }
int32_t FINANCE::compute_gate_receipts(const FIXTURE &, int) { return {}; }
void FINANCE::process_match_money(const FIXTURE &, const MATCH_STATS_RECORD &) {}
bool FINANCE::check_stadium_expansion(const CLUB *, int, int, const COMP_RECORD *, bool) { return true; }
void FINANCE::improve_training_facilities(CLUB *) {}
void FINANCE::update_board_state(CLUB *, bool) {}
