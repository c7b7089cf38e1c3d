// The screens that the buttons of news items open. Each is given the human and the id of the item.
#pragma once

#include <cstdint>

struct STAFF;

// National squads: see national/national_news.h
void national_squad_news_action(STAFF &human, int32_t item);
void national_replacement_news_action(STAFF &human, int32_t item);

/// A job offer: see manager/job_offer_news.h
void show_accept_job_confirmation(STAFF &human, int32_t item);

// Contracts: see contract_news.h
void negotiate_contract_news_action(STAFF &human, int32_t item);
void offer_contract_news_action(STAFF &human, int32_t item);
void transfer_request_news_action(STAFF &human, int32_t item);
void assurances_news_action(STAFF &human, int32_t item);

/// The nominees of an award: see award/award_news.cpp
void nominations_news_action(STAFF &human, int32_t item);

// Transfers. The offer waits for the current human when these are opened.

struct TRANSFER_OFFER;
/// With a bid: to change that one.
void open_transfer_offer_screen(STAFF *player, TRANSFER_OFFER *bid = nullptr);
void open_received_bid_screen(TRANSFER_OFFER &bid);
/// Says what has become of a bid since it had that transfer id.
void open_bid_update_screen(const TRANSFER_OFFER &bid, int32_t expected_id);
void open_contract_offer_screen(STAFF *person, TRANSFER_OFFER *bid = nullptr);
void open_received_loan_screen(TRANSFER_OFFER &offer);
/// The lender has answered the human's loan offer with his own terms.
void open_loan_negotiation_screen(TRANSFER_OFFER &offer);
/// The news follows the offer by itself: the screen only confirms, delays or ends the deal.
void open_transfer_confirmation_screen(TRANSFER_OFFER &offer);
/// Its answer goes to `answer_delay_request` of transfer_news.h.
void open_delay_request_screen(TRANSFER_OFFER &offer, int32_t news_item);
