#include "game/transfer_manager.h"
#include "game/contract_manager.h"
#include "game/match/ratings.h"
#include "game/transfer/shortlist_manager.h"

class CANDIDATE_LISTS {};
SHORTLIST_MANAGER::SHORTLIST_MANAGER() : clubs(size_t(TABLE<CLUB>::count)) {}
SHORTLIST_MANAGER::~SHORTLIST_MANAGER() = default;
TRANSFER_MANAGER::TRANSFER_MANAGER(SAVED_GAME *) : shortlists(new SHORTLIST_MANAGER) { shortlist_manager = shortlists.get(); }
TRANSFER_MANAGER::~TRANSFER_MANAGER() { shortlist_manager = nullptr; }
bool PAST_TRANSFER::sound() const { return {}; }
bool FREE_TRANSFER_ENTRY::sound() const { return {}; }
void TRANSFER_MANAGER::save_to_disk(SAVED_GAME &) {}
void TRANSFER_MANAGER::fields(SECTION &) {}
void TRANSFER_MANAGER::process_time_of_day(DATE, int) {}
void TRANSFER_MANAGER::schedule_offer(TRANSFER_OFFER &, int, int) {}
TRANSFER_OFFER *TRANSFER_MANAGER::find_offer(int) { return {}; }
TRANSFER_OFFER *TRANSFER_MANAGER::find_offer(int, int32_t) { return {}; }
const TRANSFER_OFFER *TRANSFER_MANAGER::find_negotiation(const TRANSFER_OFFER &) const { return {}; }
const STAFF_CONTRACT *TRANSFER_MANAGER::find_negotiated_loan_contract(const STAFF *, const CLUB *) const { return {}; }
std::vector<TRANSFER_OFFER *> TRANSFER_MANAGER::get_bids_for_player(const STAFF *, bool) const { return {}; }
std::vector<TRANSFER_OFFER *> TRANSFER_MANAGER::get_bids_by_club(const CLUB *) const { return {}; }
std::vector<TRANSFER_OFFER *> TRANSFER_MANAGER::get_bids_for_club_players(const CLUB *) const { return {}; }
std::vector<TRANSFER_OFFER *> TRANSFER_MANAGER::get_bids_offering_player(const STAFF *) const { return {}; }
std::vector<TRANSFER_OFFER *> TRANSFER_MANAGER::get_negotiations_offering_player(const STAFF *) const { return {}; }
TRANSFER_OFFER *TRANSFER_MANAGER::find_club_bid_for_player(const STAFF *, const CLUB *) const { return {}; }
const TRANSFER_OFFER *TRANSFER_MANAGER::find_best_rejected_bid(const STAFF *, const CLUB *) const { return {}; }
const TRANSFER_OFFER *TRANSFER_MANAGER::find_agreed_transfer(const STAFF *) const { return {}; }
bool TRANSFER_MANAGER::has_bid_under_consideration(const STAFF *) const { return {}; }
bool TRANSFER_MANAGER::is_player_in_transfer_activity(const STAFF *, bool) const { return {}; }
std::vector<CLUB *> TRANSFER_MANAGER::collect_interested_clubs(const STAFF *, int) const { return {}; }
void TRANSFER_MANAGER::announce_interested_clubs(const STAFF *, const COMP_RECORD *, int, const STAFF_CONTRACT &) {}
TRANSFER_OFFER &TRANSFER_MANAGER::add_transfer_offer(TRANSFER_OFFER, const STAFF_CONTRACT *) { static std::remove_cvref_t<TRANSFER_OFFER &> none; return none; }
void TRANSFER_MANAGER::add_negotiation(TRANSFER_OFFER &, TRANSFER_OFFER, bool) {}
TRANSFER_OFFER &TRANSFER_MANAGER::make_loan_offer(const STAFF *, const CLUB *, DATE, int, bool, bool) { static std::remove_cvref_t<TRANSFER_OFFER &> none; return none; }
void TRANSFER_MANAGER::negotiate_loan_offer(TRANSFER_OFFER &, DATE, int, bool, bool) {}
void TRANSFER_MANAGER::accept_bid(TRANSFER_OFFER &, bool) {}
void TRANSFER_MANAGER::accept_loan(TRANSFER_OFFER &, bool) {}
void TRANSFER_MANAGER::reject_bid(TRANSFER_OFFER &, bool, int) {}
void TRANSFER_MANAGER::refuse_offer(TRANSFER_OFFER &, bool, int) {}
void TRANSFER_MANAGER::withdraw_bid(TRANSFER_OFFER &, bool, int) {}
void TRANSFER_MANAGER::confirm_deal(TRANSFER_OFFER &, const CLUB *) {}
void TRANSFER_MANAGER::delay_deal(TRANSFER_OFFER &, const CLUB *, int) {}
void TRANSFER_MANAGER::cancel_deal(TRANSFER_OFFER &, const CLUB *, int) {}
void TRANSFER_MANAGER::remove_from_exchange_deal(TRANSFER_OFFER &, const STAFF *, int) {}
void TRANSFER_MANAGER::remove_from_exchange_deals(const STAFF *, const TRANSFER_OFFER *) {}
void TRANSFER_MANAGER::lapse_bids_for_player(const STAFF *) {}
void TRANSFER_MANAGER::clear_club_offers(const CLUB *) {}
void TRANSFER_MANAGER::forget_person(const STAFF *) {}
void TRANSFER_MANAGER::answer_offer(TRANSFER_OFFER &) {}
void TRANSFER_MANAGER::buyer_answers_negotiation(TRANSFER_OFFER &) {}
void TRANSFER_MANAGER::offer_player_contract(const CLUB *, STAFF *, TRANSFER_OFFER &) {}
void TRANSFER_MANAGER::answer_ready_deal(TRANSFER_OFFER &, const CLUB *) {}
int TRANSFER_MANAGER::get_default_reject_reason(const TRANSFER_OFFER &) { return {}; }
bool TRANSFER_MANAGER::reject_reason_applies(int, const TRANSFER_OFFER &) { return {}; }
std::string TRANSFER_MANAGER::get_reject_reason_text(int) { return {}; }
SQUAD_STATUS TRANSFER_MANAGER::reject_reason_squad_status(const STAFF *, int) { return {}; }
void TRANSFER_MANAGER::note_player_contract_offered(int) {}
void TRANSFER_MANAGER::note_exchange_contract_offered(int, const STAFF *) {}
void TRANSFER_MANAGER::player_accepts_contract(STAFF *, int, STAFF_CONTRACT, JOB, const std::vector<CLUB *> &) {}
void TRANSFER_MANAGER::player_rejects_contract(STAFF *, int, bool) {}
bool TRANSFER_MANAGER::sign_with_work_permit(CONTRACT_OFFER offer) { return contract_manager->sign_contract(offer, offer.job); }
void TRANSFER_MANAGER::set_loan_flag(const STAFF *) {}
void TRANSFER_MANAGER::clear_loan_flag(const STAFF *) {}
CLUB *TRANSFER_MANAGER::get_loan_club(const STAFF *) const { return {}; }
TRANSFER_REASON TRANSFER_MANAGER::check_can_sign_player(const STAFF *, const CLUB *, bool) const { return {}; }
TRANSFER_REASON TRANSFER_MANAGER::check_rules_allow_signing(const CLUB *, DATE, const STAFF *, const CLUB *, bool) { return {}; }
COMPLETION_CHECK TRANSFER_MANAGER::check_transfer_can_complete(const TRANSFER_OFFER &, const CLUB *, bool) { return {}; }
TRANSFER_REASON TRANSFER_MANAGER::check_squad_room(const CLUB *, const TRANSFER_OFFER &, bool) { return {}; }
bool TRANSFER_MANAGER::board_blocks_refusal(const TRANSFER_OFFER &, const TRANSFER_OFFER *, TRANSFER_REASON *) { return {}; }
TRANSFER_REASON TRANSFER_MANAGER::get_earliest_completion_date(const TRANSFER_OFFER &, DATE &) { return {}; }
DATE TRANSFER_MANAGER::find_next_window_opening(const CLUB *) { return {}; }
int32_t TRANSFER_MANAGER::compute_contract_payoff(const STAFF *, const CLUB *) { return {}; }
bool TRANSFER_MANAGER::is_window_open_for_player(const STAFF *) { return {}; }
bool TRANSFER_MANAGER::check_loan_possible(const CLUB *, const STAFF *, std::string *) const { return {}; }
bool TRANSFER_MANAGER::loan_end_allowed(const CLUB *, const STAFF *, std::string *, DATE, bool) { return {}; }
LOAN_PERIOD TRANSFER_MANAGER::get_loan_period_limits(const CLUB *, const STAFF *) { return {}; }
int TRANSFER_MANAGER::check_match_eligibility(const STAFF *, const FIXTURE &) const { return {}; }
PLAYER_QUOTA TRANSFER_MANAGER::get_selection_rule(const FIXTURE &) { return {}; }
bool TRANSFER_MANAGER::check_foreign_player_limit(const CLUB *, const FIXTURE &, std::span<STAFF *const>, PLAYER_QUOTA *, std::string *) const { return {}; }
void TRANSFER_MANAGER::record_match_appearances(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void TRANSFER_MANAGER::record_national_appearance(const STAFF *, int) {}
int TRANSFER_MANAGER::appearances_since_transfer(const STAFF *, bool) const { return {}; }
bool TRANSFER_MANAGER::work_permit_required(const STAFF *, const CLUB *, bool) const { return {}; }
bool TRANSFER_MANAGER::work_permit_chance(const STAFF *, const STAFF_CONTRACT *, bool) const { return {}; }
const WORK_PERMIT *TRANSFER_MANAGER::find_work_permit(const STAFF *) const { return {}; }
void TRANSFER_MANAGER::move_work_permit(const STAFF *, const CLUB *) {}
void TRANSFER_MANAGER::queue_free_transfer(const STAFF *, bool, int32_t) {}
bool TRANSFER_MANAGER::is_on_free_transfer_list(const STAFF *) const { return {}; }
int TRANSFER_MANAGER::count_queued_releases(const CLUB *) const { return {}; }
void TRANSFER_MANAGER::free_transfer_staff(STAFF *, CLUB *, bool, int32_t, bool) {}
bool TRANSFER_MANAGER::player_reacts_to_decision(STAFF *, CLUB *, int32_t, int, int, bool) { return {}; }
void TRANSFER_MANAGER::setup_future_transfer(STAFF *, CLUB *, DATE, int32_t, int32_t, int) {}
void TRANSFER_MANAGER::setup_loan(STAFF *, CLUB *, DATE, DATE) {}
std::span<const PAST_TRANSFER> TRANSFER_MANAGER::get_past_transfers(int, int, int, int) const { return {}; }
std::vector<FUTURE_TRANSFER_ROW> TRANSFER_MANAGER::get_club_future_transfer_list(const CLUB *) const { return {}; }
const TRANSFER_CLAUSE *TRANSFER_MANAGER::find_clause(const STAFF *, TRANSFER_CLAUSE::KIND) const { return {}; }
std::vector<std::string> check_market() { return {}; }
bool EXCHANGE_ITEM::sound() const { return {}; }
void TRANSFER_OFFER::init_loan(const STAFF *, const CLUB *) {}
void TRANSFER_OFFER::init_bid(const STAFF *, const CLUB *, int32_t) {}
bool TRANSFER_OFFER::init_terms(const STAFF *, const CLUB *, const SHORTLIST_ENTRY *, int32_t, bool, std::optional<STAFF_CONTRACT> *) { return {}; }
bool TRANSFER_OFFER::is_closed() const { return {}; }
CLUB *TRANSFER_OFFER::selling_club() const { return {}; }
int32_t TRANSFER_OFFER::get_total_value(int) const { return {}; }
int32_t TRANSFER_OFFER::get_weighted_value(int) const { return {}; }
int32_t TRANSFER_OFFER::get_add_on_total() const { return {}; }
PLAYER_ANSWER TRANSFER_OFFER::get_player_response(const STAFF *) const { return {}; }
bool TRANSFER_OFFER::same_terms(const TRANSFER_OFFER &) const { return {}; }
EXCHANGE_ITEM *TRANSFER_OFFER::find_exchange_item(const STAFF *) { return {}; }
bool TRANSFER_OFFER::offers_in_exchange(const STAFF *) const { return {}; }
void TRANSFER_OFFER::remove_exchange_player(const STAFF *) {}
void TRANSFER_OFFER::fields(SECTION &) {}
CLUB *get_current_club(const STAFF *) { return {}; }
bool TRANSFER_WINDOW::contains(DATE) const { return {}; }
int TRANSFER_RULES::find_window_for_date(DATE) const { return {}; }
int TRANSFER_RULES::days_until_window_closes() const { return 365; }
void TRANSFER_RULES::process_day(DATE) const {}
void TRANSFER_RULES::note_signing(const TRANSFER_OFFER &) const {}
void TRANSFER_RULES::post_window_news(WINDOW_EVENT, int, DATE) const {}
TRANSFER_REASON TRANSFER_RULES::check_transfer_allowed(const CLUB *, const STAFF *, const CLUB *, DATE, bool) const { return {}; }
TRANSFER_REASON TRANSFER_RULES::check_offer_allowed(const TRANSFER_OFFER &, const CLUB *, DATE) const { return {}; }
TRANSFER_REASON TRANSFER_RULES::check_loan_allowed(const CLUB *, const STAFF *, std::string *) const { return {}; }
bool TRANSFER_RULES::check_loan_recall_allowed(const CLUB *, const STAFF *, std::string *, DATE, bool) const { return {}; }
LOAN_PERIOD TRANSFER_RULES::get_loan_period(const CLUB *, const STAFF *) const { return {}; }
std::span<const TRANSFER_RULES> all_transfer_rules() { return {}; }
const TRANSFER_RULES &rules_of(const NATION *) { static std::remove_cvref_t<const TRANSFER_RULES &> none; return none; }
const TRANSFER_RULES &rules_of(const CLUB *) { static std::remove_cvref_t<const TRANSFER_RULES &> none; return none; }
bool SHORTLIST_ENTRY::sound() const { return {}; }
void CLUB_SHORTLIST::fields(SECTION &) {}
void SHORTLIST_MANAGER::fields(SECTION &) {}
void SHORTLIST_MANAGER::assess_all_clubs() {}
void SHORTLIST_MANAGER::rebuild_candidate_lists() {}
void SHORTLIST_MANAGER::refresh_candidate_lists() {}
void SHORTLIST_MANAGER::process_computer_clubs() {}
void SHORTLIST_MANAGER::reassess_club(CLUB *) {}
void SHORTLIST_MANAGER::reassess_club_shortlist(CLUB *) {}
void SHORTLIST_MANAGER::assess_club_squad(CLUB *, bool, bool) {}
void SHORTLIST_MANAGER::distribute_budget(CLUB *) {}
void SHORTLIST_MANAGER::make_bids(CLUB *) {}
double SHORTLIST_MANAGER::rate_player_for_club(const STAFF *, const CLUB *, bool, bool, int, uint32_t *) const { return 3.5; }
double SHORTLIST_MANAGER::evaluate_staff_for_club(const STAFF *, const CLUB *, bool, JOB, uint32_t *) const { return 3.5; }
void SHORTLIST_MANAGER::find_target(SHORTLIST_ENTRY &, CLUB *, const STAFF *) {}
PLAYER_WORTH SHORTLIST_MANAGER::estimate_player_worth(const CLUB *, const STAFF *, const SHORTLIST_ENTRY &, int, bool) const { return {}; }
BID_VERDICT SHORTLIST_MANAGER::judge_bid(const CLUB *, const STAFF *, int64_t, const CLUB *, int64_t, bool) { return {}; }
bool SHORTLIST_MANAGER::work_permit_likely(const STAFF *, const CLUB *) { return {}; }
int32_t SHORTLIST_MANAGER::get_fee_limit(const CLUB *, int) { return {}; }
bool SHORTLIST_MANAGER::contract_payoff_test(const SHORTLIST_ENTRY *, const STAFF_CONTRACT *, const CLUB *, int32_t *) { return {}; }
bool SHORTLIST_MANAGER::has_interest(const STAFF *, const CLUB *) const { return {}; }
int SHORTLIST_MANAGER::count_interested_computer_clubs(const STAFF *) const { return {}; }
std::vector<STAFF *> SHORTLIST_MANAGER::collect_club_interests(const CLUB *) const { return {}; }
std::vector<CLUB *> SHORTLIST_MANAGER::find_clubs_shortlisting_player(const STAFF *, bool, INTEREST_MODE, bool) const { return {}; }
SHORTLIST_ENTRY *SHORTLIST_MANAGER::find_shortlist_entry(const CLUB *, const STAFF *, bool, bool) { return {}; }
int SHORTLIST_MANAGER::count_active_bids(const CLUB *, JOB) const { return {}; }
SQUAD_STATUS SHORTLIST_MANAGER::get_squad_importance(const STAFF *, const CLUB *, JOB *) { return {}; }
SQUAD_STATUS SHORTLIST_MANAGER::estimate_squad_importance(const STAFF *, const CLUB *) { return {}; }
std::string SHORTLIST_MANAGER::get_squad_importance_text(int) { return {}; }
bool SHORTLIST_MANAGER::squad_importance_allowed(const STAFF *, int) { return {}; }
void SHORTLIST_MANAGER::offer_player_to_clubs(STAFF *, bool) {}
bool SHORTLIST_MANAGER::club_wants_player(STAFF *, CLUB *, int32_t, bool) { return {}; }
void SHORTLIST_MANAGER::drop_player(const STAFF *, CLUB *, DROP_KIND, SLOT_FILTER) {}
void SHORTLIST_MANAGER::suspend_club_approaches(const CLUB *) {}
void SHORTLIST_MANAGER::suspend_interest_in_player(const STAFF *) {}
void SHORTLIST_MANAGER::mark_rival_interest(const TRANSFER_OFFER &) {}
void SHORTLIST_MANAGER::transfer_list_player(STAFF *, bool) {}
bool SHORTLIST_MANAGER::remove_from_transfer_list(const STAFF *) { return {}; }
bool SHORTLIST_MANAGER::list_for_loan(const STAFF *) { return {}; }
bool SHORTLIST_MANAGER::remove_from_loan_list(const STAFF *) { return {}; }
void SHORTLIST_MANAGER::set_target(const CLUB *, SHORTLIST_ENTRY &, const STAFF *, const STAFF *) {}
std::vector<std::string> SHORTLIST_MANAGER::check_interests() const { return {}; }
bool staff_name_equals(const STAFF *, std::string_view) { return {}; }
