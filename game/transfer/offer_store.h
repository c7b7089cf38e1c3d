// The offers in the market, and what everybody asks about them.
#pragma once

#include "game/contract/contract.h"
#include "game/transfer/transfer_offer.h"

#include <map>

/// A side of `transfer_manager`. An offer keeps its address until it is deleted, which happens only in `process_time_of_day`,
/// some days after it has closed. Whoever keeps one for longer keeps its index and its transfer id.
/// Lists hold the oldest first, and open offers only, unless it says otherwise.
class OFFER_STORE
{
public:
    /// None when it is gone; with a transfer id, also when a new bid has taken its place.
    TRANSFER_OFFER *find_offer(int index);
    TRANSFER_OFFER *find_offer(int index, int32_t transfer_id);
    const std::map<int32_t, TRANSFER_OFFER> &all_offers() const { return offers; }
    /// The terms that the seller has demanded in answer to a bid, or none.
    const TRANSFER_OFFER *find_negotiation(const TRANSFER_OFFER &bid) const;
    const STAFF_CONTRACT *find_negotiated_loan_contract(const STAFF *player, const CLUB *borrower) const;

    // ---- By club and player

    std::vector<TRANSFER_OFFER *> get_bids_by_club(const CLUB *club) const;
    std::vector<TRANSFER_OFFER *> get_bids_for_club_players(const CLUB *club) const;
    std::vector<TRANSFER_OFFER *> get_bids_for_player(const STAFF *player) const;
    std::vector<TRANSFER_OFFER *> get_open_and_closed_bids_for_player(const STAFF *player) const;
    /// The bids of his club that offer him in exchange, and those in answer to which the seller has asked for him.
    std::vector<TRANSFER_OFFER *> get_bids_offering_player(const STAFF *player) const;
    std::vector<TRANSFER_OFFER *> get_negotiations_offering_player(const STAFF *player) const;
    TRANSFER_OFFER *find_club_bid_for_player(const STAFF *player, const CLUB *club) const;
    bool club_has_bid_for_player(const STAFF *player, const CLUB *club) const { return find_club_bid_for_player(player, club); }
    /// The highest that a computer club has turned down, of this club's and the public ones.
    const TRANSFER_OFFER *find_best_rejected_bid(const STAFF *player, const CLUB *club) const;

    // ---- How far a player's move has come

    /// Somebody has an open bid for him.
    bool is_player_in_transfer_activity(const STAFF *player) const { return !get_bids_for_player(player).empty(); }
    /// The same, as far as the current human can know.
    bool is_seen_in_transfer_activity(const STAFF *player) const;
    /// A bid for him has not come as far as contract talks.
    bool has_bid_under_consideration(const STAFF *player) const;
    /// The deal that will move him on its `move_date`, or none.
    const TRANSFER_OFFER *find_agreed_transfer(const STAFF *person) const;
    bool is_transfer_agreed(const STAFF *person) const { return find_agreed_transfer(person); }

    // The "loan" of these three is any contract that belongs to a bid and that he has accepted.
    void set_loan_flag(const STAFF *player) { has_accepted[size_t(player->id)] = true; }
    void clear_loan_flag(const STAFF *player) { has_accepted[size_t(player->id)] = false; }
    /// The club whose contract it is, or none.
    CLUB *get_loan_club(const STAFF *player) const;

protected:
    OFFER_STORE();
    void fields(SECTION &section);
    /// Once all has been read, and is sound.
    void index_offers();
    /// In the place of any earlier offer with its index.
    TRANSFER_OFFER &put_offer(const TRANSFER_OFFER &offer);
    void erase_offer(const TRANSFER_OFFER &offer);

    std::map<int32_t, TRANSFER_OFFER> offers;           ///< by index
    std::map<int32_t, TRANSFER_OFFER> negotiations;     ///< by the index of the bid
    std::map<int32_t, STAFF_CONTRACT> negotiated_loans; ///< likewise
    int32_t next_transfer_id = 0;

private:
    void index_offer(TRANSFER_OFFER &offer);

    std::vector<uint8_t> has_accepted;                         ///< by person
    std::vector<std::vector<TRANSFER_OFFER *>> bids_by_player; ///< both are derived from `offers`
    std::vector<std::vector<TRANSFER_OFFER *>> bids_by_club;
};
