// The screens that the button of a piece of news can open. They are defined below game/screens/.
#pragma once

#include <cstdint>

struct COMP_RECORD;
struct STAFF;
struct TRANSFER_OFFER;
class YEAR_AWARD;

// ---- Something to look at, or to begin

void open_match_details_screen(int match_stats_place); ///< only if `match_stats->is_match` is true for the match
/// Opens the draw of a round, which the human can watch.
void view_draw_news_action(const COMP_RECORD *comp, int stage_index, int round_index);
/// Opens the nominations for an award. A human who may still vote can do so there.
void nominations_news_action(YEAR_AWARD &award);
/// Writes a message to `addressee`, or to all other humans if it is null. `replied_to` is the id of the message that this one
/// answers, or 0.
void open_message_dialog(const STAFF *addressee, int32_t replied_to = 0);

// ---- Questions to the human. Each screen stores his answer in the news that asks, whose id is `item`.

void open_response_dialog(STAFF &human, int32_t item); ///< to a story in the press
void show_accept_job_confirmation(STAFF &human, int32_t item);
void national_squad_news_action(STAFF &human, int32_t item);
void national_replacement_news_action(STAFF &human, int32_t item);
void open_squad_numbers_from_news(STAFF &human, int32_t item);
void open_european_squad_from_news(STAFF &human, int32_t item);
void open_friendly_invitation_answer(STAFF &human, int32_t item);
void open_tournament_invitation_answer(STAFF &human, int32_t item);
void summer_cup_invitation_news_action(STAFF &human, int32_t item);
void transfer_request_news_action(STAFF &human, int32_t item);
void assurances_news_action(STAFF &human, int32_t item);
void offer_contract_news_action(STAFF &human, int32_t item);

// ---- Deals. The offer is waiting for the current human. The news updates itself when the offer changes.

/// Opens a new bid for the player, or changes `bid` if it is given.
void open_transfer_offer_screen(STAFF *player, TRANSFER_OFFER *bid = nullptr);
void open_received_bid_screen(TRANSFER_OFFER &bid);
void open_contract_offer_screen(STAFF *person, TRANSFER_OFFER *bid = nullptr);
void open_received_loan_screen(TRANSFER_OFFER &offer);
/// Opens the lender's own terms, with which he has answered the human's offer.
void open_loan_negotiation_screen(TRANSFER_OFFER &offer);
/// Asks the human only to confirm, delay or end the deal.
void open_transfer_confirmation_screen(TRANSFER_OFFER &offer);
/// Gives the answer to `answer_delay_request` in transfer_news.h.
void open_delay_request_screen(TRANSFER_OFFER &offer, int32_t item);
