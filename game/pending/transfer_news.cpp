#include "game/transfer/transfer_news.h"

void post_bid_news(const TRANSFER_OFFER &) {}
void post_negotiation_news(const TRANSFER_OFFER &, const TRANSFER_OFFER &) {}
void post_bid_accepted_news(const TRANSFER_OFFER &) {}
void post_bid_refused_news(const TRANSFER_OFFER &, int) {}
void post_loan_offer_news(const TRANSFER_OFFER &, const STAFF_CONTRACT &) {}
void post_loan_negotiation_news(const TRANSFER_OFFER &, const TRANSFER_OFFER &) {}
void post_contract_permission_news(const TRANSFER_OFFER &) {}
void post_player_decision_news(const STAFF *, const CLUB *, const CLUB *, PLAYER_ANSWER, const TRANSFER_OFFER &, const STAFF_CONTRACT *, const std::vector<CLUB *> &, int32_t) {}
void post_player_rejects_move_news(const TRANSFER_OFFER &, uint32_t) {}
void post_swap_refused_news(const TRANSFER_OFFER &, const STAFF *, int32_t) {}
void post_loan_agreed_news(const TRANSFER_OFFER &, const STAFF_CONTRACT &) {}
void post_deal_ready_news(const TRANSFER_OFFER &) {}
void post_transfer_agreed_news(const TRANSFER_OFFER &, DATE) {}
void post_signing_news(const TRANSFER_OFFER &) {}
void post_clause_payment_news(const TRANSFER_CLAUSE &) {}
void post_sell_on_payment_news(const TRANSFER_CLAUSE &, int32_t, const TRANSFER_OFFER &) {}
void post_delay_request_news(const TRANSFER_OFFER &, int) {}
void post_deal_cancelled_news(const TRANSFER_OFFER &, const CLUB *, int) {}
void post_exchange_player_removed_news(const TRANSFER_OFFER &, const STAFF *, int32_t, int) {}
void post_transfer_on_hold_news(const TRANSFER_OFFER &, const NATION *) {}
void post_loan_cancelled_news(const TRANSFER_OFFER &, int) {}
void post_free_release_news(const STAFF *) {}
void post_work_permit_delay_news(const TRANSFER_OFFER &) {}
void post_work_permit_granted_news(const STAFF *, const CLUB *, const TRANSFER_OFFER &) {}
void post_work_permit_refused_news(const TRANSFER_OFFER &, const STAFF *, int32_t) {}
void post_contract_extension_blocked_news(const STAFF *, const CLUB *) {}
void post_release_clause_news(const STAFF *, const COMP_RECORD *, int, int32_t, const std::vector<CLUB *> &) {}
void answer_delay_request(STAFF &, int32_t, bool) {}
