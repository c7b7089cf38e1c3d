// The memory of the bids that a human has turned down. Without it every club that is after one of his players would make the same bid
// in turn, and begin again after a few weeks.
//
// A refused bid stays in the market for half a year. Its club comes back after some weeks with a better bid, or it gives up and tells
// the human so. Other clubs have to offer more than he has refused, too. If he puts the player on the transfer list, or sets a lower
// price, they begin anew. They also do so when the human or the player leaves the club. Nothing of this concerns deals between computer
// clubs.
#pragma once

#include "game/transfer/transfer_offer.h"

/// Keeps a closed bid that the human seller has refused or left without an answer. The buyer now decides whether it will try again.
/// If not, the human gets news of it.
void remember_refusal_by_human(TRANSFER_OFFER &offer);
/// Keeps a closed bid of a club that has turned down the human seller's terms. The club doesn't come back.
void remember_refusal_of_human_terms(TRANSFER_OFFER &offer);

/// True if the club doesn't bid for a human's player at present, because its last bid was turned down.
bool stays_away_after_refusal(const CLUB *club, const STAFF *player);
/// Returns the least that a computer club has to offer for a human's player, 0 if any bid will do. Even when others begin anew, the
/// club itself doesn't offer less than before.
int32_t get_least_bid_to_human(const STAFF *player, const CLUB *club);
