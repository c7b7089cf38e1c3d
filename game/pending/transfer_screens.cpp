#include "game/screens/openers.h"

void open_transfer_offer_screen(STAFF *, TRANSFER_OFFER *) {}
void open_received_bid_screen(TRANSFER_OFFER &) {}
void open_withdraw_bid_screen(TRANSFER_OFFER &) {}
void open_cannot_sign_screen(STAFF *, const CLUB *, int, APPROACH_KIND) {}
void open_loan_offer_screen(STAFF *) {}
void open_trial_offer_screen(STAFF *) {}
void open_end_loan_screen(STAFF *) {}
void open_transfer_status_screen(STAFF *) {}
void open_transfer_list_screen(STAFF *, bool) {}
void open_release_player_screen(STAFF *) {}
void open_shortlist_change_screen(STAFF *, bool) {}
void open_contract_offer_screen(STAFF *, TRANSFER_OFFER *) {}
void open_received_loan_screen(TRANSFER_OFFER &) {}
void open_loan_negotiation_screen(TRANSFER_OFFER &) {}
void open_transfer_confirmation_screen(TRANSFER_OFFER &) {}
void open_delay_request_screen(TRANSFER_OFFER &, int32_t) {}
