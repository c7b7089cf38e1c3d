// Finds the offers in the market, by number, player or club, and says how far a player's move has come.
#pragma once

#include "game/contract/contract.h"
#include "game/transfer/transfer_offer.h"

#include <map>

/// A base of `transfer_manager`. An offer keeps its address until it is deleted: some time after it has closed (offer_life.cpp
/// says when), or when the player's record is used for somebody else. Code that needs an offer for longer keeps its index and
/// transfer id. Lists have the oldest offer first, and only open offers unless the name says otherwise.
class OFFER_STORE
{
public:
    /// Returns null if the offer has been deleted. With a `transfer_id`, also if a new bid has replaced it.
    TRANSFER_OFFER *find_offer(int index);
    TRANSFER_OFFER *find_offer(int index, int32_t transfer_id);
    const std::map<int32_t, TRANSFER_OFFER> &all_offers() const { return offers; }
    /// Returns the terms that the seller has demanded in answer to a bid, or null.
    const TRANSFER_OFFER *find_negotiation(const TRANSFER_OFFER &bid) const;
    const STAFF_CONTRACT *find_negotiated_loan_contract(const STAFF *player, const CLUB *borrower) const;

    // ---- By club and player

    std::vector<TRANSFER_OFFER *> get_bids_by_club(const CLUB *club) const;
    std::vector<TRANSFER_OFFER *> get_bids_for_club_players(const CLUB *club) const;
    std::vector<TRANSFER_OFFER *> get_bids_for_player(const STAFF *player) const;
    std::vector<TRANSFER_OFFER *> get_open_and_closed_bids_for_player(const STAFF *player) const;
    /// `get_bids_offering_player` lists the bids in which the player's club offers him in exchange,
    /// `get_negotiations_offering_player` those in answer to which the seller has asked for him.
    std::vector<TRANSFER_OFFER *> get_bids_offering_player(const STAFF *player) const;
    std::vector<TRANSFER_OFFER *> get_negotiations_offering_player(const STAFF *player) const;
    TRANSFER_OFFER *find_club_bid_for_player(const STAFF *player, const CLUB *club) const;
    bool club_has_bid_for_player(const STAFF *player, const CLUB *club) const { return find_club_bid_for_player(player, club); }
    /// Returns the highest rejected bid that `club` has to improve on, or null: its own, or a public one of another club while
    /// somebody is still bidding. The refusals that refused_bids.h remembers don't count.
    const TRANSFER_OFFER *find_best_rejected_bid(const STAFF *player, const CLUB *club) const;

    // ---- How far a player's move has come

    /// True if there is an open bid for the player.
    bool is_player_in_transfer_activity(const STAFF *player) const { return !get_bids_for_player(player).empty(); }
    /// The same, as far as the current human can know. A trial that he has offered the player counts too.
    bool is_seen_in_transfer_activity(const STAFF *player) const;
    /// True if an open bid for the player hasn't reached the contract talks yet. A bid that is put off for a week doesn't count.
    bool has_bid_under_consideration(const STAFF *player) const;
    /// True if his club has accepted a bid for the player or put off its answer, and the deal is still open.
    bool is_being_sold(const STAFF *player) const;
    /// Returns the deal that will move the person on its `move_date`, as the player or in exchange; or null.
    const TRANSFER_OFFER *find_agreed_transfer(const STAFF *person) const;
    bool is_transfer_agreed(const STAFF *person) const { return find_agreed_transfer(person); }

    // Despite their names, these three have nothing to do with loans. They are about a contract offer that the player has accepted
    // from a club that has made a bid for him.
    void set_loan_flag(const STAFF *player) { has_accepted[size_t(player->id)] = true; }
    void clear_loan_flag(const STAFF *player) { has_accepted[size_t(player->id)] = false; }
    /// Returns the club whose contract offer the player has accepted, or null.
    CLUB *get_loan_club(const STAFF *player) const;

protected:
    OFFER_STORE();
    void fields(SECTION &section);
    /// Builds the lists by player and club, after the offers have been read and checked.
    void index_offers();
    /// Stores the offer. It replaces an earlier one with the same index.
    TRANSFER_OFFER &put_offer(const TRANSFER_OFFER &offer);
    void erase_offer(const TRANSFER_OFFER &offer);

    std::map<int32_t, TRANSFER_OFFER> offers;           ///< by index
    std::map<int32_t, TRANSFER_OFFER> negotiations;     ///< the terms that sellers demand, by the index of the bid
    std::map<int32_t, STAFF_CONTRACT> negotiated_loans; ///< the same for loans
    int32_t next_transfer_id = 0;

private:
    void index_offer(TRANSFER_OFFER &offer);

    std::vector<uint8_t> has_accepted;                         ///< by person
    std::vector<std::vector<TRANSFER_OFFER *>> bids_by_player; ///< built from `offers`, like the next one
    std::vector<std::vector<TRANSFER_OFFER *>> bids_by_club;
};
