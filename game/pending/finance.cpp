#include "game/finance.h"

FINANCE::FINANCE(SAVED_GAME *) {}
void FINANCE::save_to_disk(SAVED_GAME &) {}
void FINANCE::process_match_money(const FIXTURE &, const MATCH_STATS_RECORD &) {}
int32_t FINANCE::compute_gate_receipts(const FIXTURE &, int) { return 0; }
int FINANCE::get_club_financial_state(const CLUB *) const { return 0; }
int FINANCE::get_stadium_neglect(const CLUB *) const { return 10; }
int64_t FINANCE::get_balance(const CLUB *) const { return 0; }
void FINANCE::add_receipts(const CLUB *, int32_t) {}
void FINANCE::add_tv_revenue(const CLUB *, int32_t) {}
bool FINANCE::check_stadium_expansion(const CLUB *, int, int, const COMP_RECORD *, bool) { return true; }
void FINANCE::start_nation_season(const KEY_NATION &) {}
void FINANCE::process_day(DATE) {}
