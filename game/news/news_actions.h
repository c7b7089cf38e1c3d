// The screens that the button of a piece of news may open: all of them. They are defined with the screens, below game/screens/.
#pragma once

#include <cstdint>

struct COMP_RECORD;
struct STAFF;
struct TRANSFER_OFFER;
class YEAR_AWARD;

// Something to look at, or to begin.

void open_match_details_screen(int match_stats_place); ///< only while `match_stats->is_match` finds the match there
/// The draw of a round, which the human watches.
void view_draw_news_action(const COMP_RECORD *comp, int stage_index, int round_index);
/// Where the human votes, while he may.
void nominations_news_action(YEAR_AWARD &award);
/// Without a person: to all other humans. `replied_to` is the message that it answers, or 0.
void open_message_dialog(const STAFF *addressee, int32_t replied_to = 0);

// A question to the human. Each keeps his answer in the news that asks, whose id is `item`.

void open_response_dialog(STAFF &human, int32_t item); ///< to a story of the press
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

// Deals. The offer waits for the current human, and the news follows it by itself.

/// With a bid: to change that one.
void open_transfer_offer_screen(STAFF *player, TRANSFER_OFFER *bid = nullptr);
void open_received_bid_screen(TRANSFER_OFFER &bid);
void open_contract_offer_screen(STAFF *person, TRANSFER_OFFER *bid = nullptr);
void open_received_loan_screen(TRANSFER_OFFER &offer);
/// The lender has answered the human's loan offer with his own terms.
void open_loan_negotiation_screen(TRANSFER_OFFER &offer);
/// The screen only confirms, delays or ends the deal.
void open_transfer_confirmation_screen(TRANSFER_OFFER &offer);
/// Its answer goes to `answer_delay_request` of transfer_news.h.
void open_delay_request_screen(TRANSFER_OFFER &offer, int32_t item);
