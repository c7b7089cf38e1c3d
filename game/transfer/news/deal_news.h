// The common parts of all news about deals, and who reads it.
#pragma once

#include "game/contract/contract_manager.h"
#include "game/news/news.h"
#include "game/transfer/news/transfer_news.h"
#include "game/transfer/transfer_manager.h"

/// The human managers who get the news of an offer.
enum DEAL_READER {
    TO_BUYER = 0x01,
    TO_SELLER = 0x02,
    TO_RIVALS = 0x04,              ///< the other bidders, and the club that has the player on loan
    TO_ADMIRERS = 0x08,            ///< clubs that have the player on their shortlist
    TO_ONLOOKERS = 0x10,           ///< anybody who hears of it, because the player is famous or the deal is big
    ONLOOKERS_IF_PUBLIC = 0x20,    ///< with TO_ONLOOKERS: only if the offer is public
    ONLOOKERS_IN_DIVISIONS = 0x40, ///< with TO_ONLOOKERS: also the divisions in which he stands out

    TO_BOTH = TO_BUYER | TO_SELLER,
    TO_INTERESTED = TO_RIVALS | TO_ADMIRERS,
    TO_ALL_CONCERNED = TO_BOTH | TO_INTERESTED,
    TO_ALL_WHO_CARE = TO_ALL_CONCERNED | TO_ONLOOKERS | ONLOOKERS_IN_DIVISIONS,
};
/// `flags` are DEAL_READER bits.
HUMANS transfer_readers(const TRANSFER_OFFER &offer, int flags);
HUMANS managers_of(const std::vector<CLUB *> &clubs);
/// Adds up the amounts as the screens round them. The sum is for `sum_of_terms`.
int32_t add_as_shown(const std::vector<int32_t> &amounts);
/// True if `nation` is the human's own nation or his club's. England and Scotland count as one. He must have a club.
bool reads_papers_of(const STAFF &human, const NATION *nation);

/// The exchange players of a deal. If there are more than three, only their number is told.
struct SWAP_LIST {
    int count = 0;
    std::array<PERSON, 3> named;

    SWAP_LIST() = default;
    explicit SWAP_LIST(const TRANSFER_OFFER &offer);
    void slots(SLOTS &slot);
    bool any() const { return count > 0; }
    WORD names() const;
};

/// News of a player's move from his club to a buyer.
template <int TYPE> struct DEAL_NEWS : NEWS_OF<TYPE> {
    PERSON player;
    ref<CLUB> buyer, club; ///< `club` is the player's own, or null
    int32_t offer_index = -1, transfer_id = -1;
    bool loan = false;

    void slots(SLOTS &slot) final
    {
        slot(player, buyer, club, offer_index, transfer_id, loan);
        own_slots(slot);
    }
    virtual void own_slots(SLOTS &) {}

    void send_about(const TRANSFER_OFFER &offer, HUMANS to)
    {
        player = offer.player;
        buyer = offer.buying_club;
        club = offer.selling_club();
        offer_index = offer.index;
        transfer_id = offer.transfer_id;
        loan = offer.loan;
        news->send(*this, to);
    }
    void send_about(const TRANSFER_OFFER &offer, int reader_flags) { send_about(offer, transfer_readers(offer, reader_flags)); }

    /// Returns the offer, or null if it is deleted or a new bid has replaced it.
    TRANSFER_OFFER *live_offer() const { return transfer_manager->find_offer(offer_index, transfer_id); }
    /// Returns the action of a button that opens the offer. The offer must still exist.
    auto on_offer(void (*open)(TRANSFER_OFFER &)) const
    {
        return [open, offer = live_offer()](auto &&...) { open(*offer); };
    }
    bool offer_is(OFFER_STATE state) const { return live_offer() && live_offer()->state == state; }
    bool has_club() const { return bool(club); }
    /// True if the text names the player's club. It is left out for the human who manages it.
    bool names_club(const NEWS_TEXT &text) const { return club && !manages(text.reader, club); }
    bool is_party(const STAFF &human) const { return manages(human, buyer) || manages(human, club); }
};

/// An exchange player leaves the deal, and the buyer pays cash instead.
template <int TYPE> struct DROPOUT_NEWS : DEAL_NEWS<TYPE> {
    PERSON dropout;
    int32_t new_fee = 0, old_fee = 0;
    int reason = NO_OBJECTION;

    void own_slots(SLOTS &slot) override { slot(dropout, new_fee, old_fee, reason); }
    bool important(const STAFF &) const override { return true; }
    void headline(NEWS_TEXT &text) const override { text.say("<%s - Player Name> removed from transfer deal", dropout); }
    void tell_new_fee(NEWS_TEXT &text) const
    {
        if (new_fee > old_fee)
            text.say("\n\nThe transfer fee will be adjusted to <%s - Cash amount(e.g.£10,000,000)>.",
                     money(new_fee, FEE_IN_NEWS));
    }
    void send_dropout(const TRANSFER_OFFER &offer, const STAFF *exchange_player, int32_t adjusted_fee, int reader_flags)
    {
        dropout = exchange_player;
        new_fee = adjusted_fee;
        old_fee = offer.fee;
        this->send_about(offer, reader_flags);
    }
};

/// Opens the screen on which a human buyer changes his bid.
void open_bid_again(TRANSFER_OFFER &bid);

/// Joins the first two of the reasons.
WORD join_reasons(const std::vector<WORD> &reasons);

/// For news of an arrival. A player without a squad number gets one from `give_number_to` when his manager goes on holiday.
ACTION numbering_action(const STAFF &human, const PERSON &newcomer, const CLUB *club);
void give_number_to(const PERSON &newcomer, const CLUB *club);
