// The questions and notices about transfer bids.
#pragma once

#include "game/screens/transfer/deal_screen.h"
#include "game/transfer/transfer_manager.h"

/// Identifies a bid, so that a screen finds it again. Meanwhile another manager may have answered or changed it.
struct BID_KEY {
    int32_t index = -1, transfer_id = -1;

    BID_KEY() = default;
    explicit BID_KEY(const TRANSFER_OFFER *bid) : index(bid ? bid->index : -1), transfer_id(bid ? bid->transfer_id : -1) {}
    explicit operator bool() const { return index >= 0; }
    /// Returns the bid even if it was changed, or replaced by another one in the same place. Check `transfer_id`, or use `guard`.
    TRANSFER_OFFER *find() const { return index < 0 ? nullptr : transfer_manager->find_offer(index); }

    enum NEED { STILL_STANDING, AWAITING_ANSWER };
    /// Makes a task for an answer. It runs `work` if the bid has not changed and still fits `need`. Otherwise it tells the
    /// manager what has happened.
    std::function<SCREEN::CODE()> guard(NEED need, std::function<SCREEN::CODE(TRANSFER_OFFER &)> work) const;
};

/// The first three values choose the variant in "[rejected|negotiated|delayed]" (`board_forbids`), so their order is fixed.
enum BID_DECISION { DECIDE_REJECT, DECIDE_NEGOTIATE, DECIDE_DELAY, DECIDE_CANCEL, DECIDE_ACCEPT };

/// After "Yes" all popups close.
void ask_to_submit_bid(const TRANSFER_OFFER &terms);
/// `terms` is the bid as the manager has edited it. If the board forbids a seller's decision, the manager is told so.
void ask_to_decide(BID_DECISION decision, const TRANSFER_OFFER &bid, const TRANSFER_OFFER &terms);
/// Returns true if the player's release clause or the manager's board doesn't let him reject, negotiate or delay the bid, and
/// tells him why.
bool board_forbids(BID_DECISION decision, const TRANSFER_OFFER &bid, const TRANSFER_OFFER *counter_terms = nullptr);
/// Tells the manager what has happened to a bid since it had the transfer id `expected_id`.
void open_bid_update_screen(const TRANSFER_OFFER &bid, int32_t expected_id);
void open_remove_exchange_player_screen(const TRANSFER_OFFER &bid, STAFF *exchange_player);

/// Lists the players whom the bidding club can offer in exchange. The list closes when one is chosen.
void open_bid_exchange_list(const TRANSFER_OFFER &terms, std::function<void(STAFF *)> chosen);
