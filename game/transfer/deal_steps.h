// Steps that several operations of the market have in common.
#pragma once

#include "game/database/game_state.h"
#include "game/transfer/transfer_manager.h"

// ---- Talks

constexpr int LONGEST_OPEN_OFFER = 60;
inline int days_in_talks(const TRANSFER_OFFER &offer) { return game_date.days_between(offer.talks_began); }
/// The time that a human takes does not count against a deal.
void restart_talks_with_human(TRANSFER_OFFER &offer);
/// A deal that only waits for its day is no longer talked about.
bool has_deals_in_talks(const CLUB *club);
/// Notes the cost of a human's deal if his board allows it today. The club then pays it, whatever happens before the move.
void note_granted_cost(TRANSFER_OFFER &offer);
/// The fee once this exchange player is paid for in cash.
int32_t fee_without(const TRANSFER_OFFER &offer, const STAFF *exchange_player);
/// For a player who may yet grow, a part of the fee is turned into an add-on. Returns how much the seller likes that, 0 when
/// none suits. Only a player above `least_reputation` is expected to win caps.
int convert_fee_to_add_on(TRANSFER_OFFER &offer, int least_reputation);
/// Whether a computer buyer will meet these terms; it may turn exchange players into cash. If not, it withdraws its bid.
bool buyer_agrees_to_terms(TRANSFER_OFFER &bid, TRANSFER_OFFER &terms);
/// By a human seller. A computer buyer pays for him in cash, or calls its bid off.
void send_exchange_player_back(TRANSFER_OFFER &offer, const STAFF *player);

// ---- The end of an offer

/// Closes an offer, takes back the contract offers that belong to it, and has it deleted after so many days.
void close_offer(TRANSFER_OFFER &offer, OFFER_STATE state, int days);
/// The contract offers of the deal are taken back, and the players' answers with them.
void withdraw_contract_offers(TRANSFER_OFFER &offer);
/// The buyer's entry lets go of the player and looks for another.
void give_up_target(const TRANSFER_OFFER &offer);
/// A player may take it badly that his club stands in the way of this move.
void unsettle_player(TRANSFER_OFFER &offer);
/// Or that it has asked for more than the buyer will pay.
void resent_asking_price(const TRANSFER_OFFER &offer, int32_t demanded);

// ---- The move

/// How it will stand in the history, if it is one of a player.
PAST_TRANSFER::KIND get_move_kind(const TRANSFER_OFFER &offer);
/// Two years on the usual wage, for a move that is made without talks.
STAFF_CONTRACT get_usual_contract(const STAFF *person, const CLUB *club, JOB job);
/// Shares out the work of a human's scouts or coaches after somebody with this job has come or gone.
void rearrange_backroom(CLUB *club, JOB job);
