#include "game/transfer/refused_bids.h"

#include "game/finance/finance.h"
#include "game/transfer/club_questions.h"
#include "game/transfer/clubs/shortlist_manager.h"
#include "game/transfer/deal_steps.h"
#include "game/transfer/news/transfer_news.h"
#include "game/transfer/person_questions.h"

#include <algorithm>

constexpr int DAYS_REMEMBERED = 182, DAYS_BEFORE_NEXT_BID = 25;

static bool concerns_human_seller(const TRANSFER_OFFER &offer)
{
    return !offer.loan && !offer.contract_only && is_human_managed(offer.selling_club()) && !is_human_managed(offer.buying_club);
}

static void remember(TRANSFER_OFFER &offer, bool gives_up)
{
    restart_talks_with_human(offer);
    TRANSFER_MANAGER::schedule_offer(offer, DAYS_REMEMBERED);
    offer.retries = gives_up ? TRANSFER_OFFER::MAX_TRIES : 0;
    offer.was_for_sale = is_staff_listed(offer.player);
}

int32_t get_better_bid(const TRANSFER_OFFER &bid) { return to_amount(1.2 * bid.get_total_value(WITH_SELL_ON)); }

/// The club has the money for a better bid, and thinks that the player is worth it.
static bool would_improve(const TRANSFER_OFFER &bid)
{
    const CLUB *buyer = bid.buying_club;
    const SHORTLIST_ENTRY *entry = shortlist_manager->find_shortlist_entry(buyer, bid.player, slots_for(bid.kind));
    if (!entry || !bid.player->player) return false;
    const int32_t worth =
        shortlist_manager->estimate_player_worth(buyer, bid.player, *entry, entry->budget, WITHIN_ITS_MEANS).fee;
    return get_better_bid(bid) <= std::min<int64_t>(worth, finance->compute_transfer_budget(buyer, bid.player));
}

void remember_refusal_by_human(TRANSFER_OFFER &offer)
{
    if (!concerns_human_seller(offer)) return;
    const bool gives_up = !would_improve(offer);
    remember(offer, gives_up);
    if (gives_up) post_bidder_gives_up_news(offer);
}

void remember_refusal_of_human_terms(TRANSFER_OFFER &offer)
{
    if (concerns_human_seller(offer)) remember(offer, true);
}

void forget_refused_bids(const STAFF *player)
{
    for (TRANSFER_OFFER *bid : transfer_manager->get_open_and_closed_bids_for_player(player))
        if (bid->is_closed() && concerns_human_seller(*bid)) TRANSFER_MANAGER::schedule_offer(*bid, 0);
}

/// The human has put the player on the transfer list since he refused the bid, or has set a price that the bid would have met.
static bool has_changed_his_mind(const TRANSFER_OFFER &bid)
{
    if (is_staff_listed(bid.player) && !bid.was_for_sale) return true;
    const bool price_is_set = !(contract_of(bid.player)->status_flags & STAFF_CONTRACT::AUTOMATIC_PRICE);
    return price_is_set && contract_manager->get_asking_price(bid.player) <= bid.get_total_value(WITH_SELL_ON);
}

bool stays_away_after_refusal(const CLUB *club, const STAFF *player)
{
    if (!is_human_managed(get_current_club(player))) return false;
    return std::ranges::any_of(transfer_manager->get_open_and_closed_bids_for_player(player), [club](const TRANSFER_OFFER *bid) {
        if (bid->buying_club != club || bid->is_open() || !concerns_human_seller(*bid) || has_changed_his_mind(*bid))
            return false;
        return bid->retries >= TRANSFER_OFFER::MAX_TRIES ||
               (bid->state == OFFER_REJECTED && days_in_talks(*bid) < DAYS_BEFORE_NEXT_BID);
    });
}

int32_t get_least_bid_to_human(const STAFF *player, const CLUB *club)
{
    int32_t least = 0;
    if (!is_human_managed(get_current_club(player))) return least;
    for (const TRANSFER_OFFER *bid : transfer_manager->get_open_and_closed_bids_for_player(player)) {
        const bool waits = bid->state == OFFER_NEW || bid->state == OFFER_NEGOTIATING;
        const bool was_turned_down = bid->state == OFFER_REJECTED || bid->state == OFFER_LAPSED;
        if (!concerns_human_seller(*bid)) continue;
        if (waits || (was_turned_down && !has_changed_his_mind(*bid))) least = std::max(least, get_better_bid(*bid));
        else if (was_turned_down && bid->buying_club == club)
            least = std::max(least, std::min(bid->get_total_value(WITH_SELL_ON), contract_manager->get_asking_price(player)));
    }
    return least;
}
