// The news of releases, work permits and release clauses.
#include "game/contract/contract_news.h"
#include "game/database/jobs.h"
#include "game/database/place_names.h"
#include "game/transfer/deal_steps.h"
#include "game/transfer/news/deal_news.h"
#include "game/transfer/person_questions.h"

namespace {

struct FREE_RELEASE_NEWS : CONTRACT_NEWS<4017> {
    ref<CLUB> bidder;      ///< the club whose bid for the player is void, or null
    ref<CLUB> target_club; ///< the club to which he had been offered in exchange, or null
    PERSON target;         ///< the player whom his club wanted in return
    int32_t old_fee = 0, new_fee = 0;
    bool from_backroom = false; ///< true for a coach and the like, who has no transfers

    void slots(SLOTS &slot) override { slot(person, club, bidder, target_club, target, old_fee, new_fee, from_backroom); }
    void headline(NEWS_TEXT &text) const override
    {
        text.say("<%s - Player Name> [given free transfer|released]", person, from_backroom);
    }
    void body(NEWS_TEXT &text) const override
    {
        text.say("<%s - Player Name> has been released [on a free transfer |]by {}<%s - Club Name 1(e.g.Falkirk)>{}.", person,
                 from_backroom, club);
        if (bidder)
            text.say("\n\n{}<%s - Club Name 2(e.g.Hearts)>{s} transfer bid for the player has thus been cancelled.", bidder);
        if (!target_club) return;
        text.say(
            "\n\nHe has been removed from {}<%s - Club Name 2(e.g.Falkirk)>{s} part exchange transfer bid for {}<%s - Club Name 3(e.g.Rangers)>{s} <%s - Player Name 2>.",
            club, target_club, target);
        if (new_fee > old_fee)
            text.say("\n\nThe transfer fee has been increased to <%s - Money amount(e.g.£600,000)>.",
                     money(new_fee, FEE_IN_NEWS));
    }
};

struct PERMIT_DELAY_NEWS : DEAL_NEWS<4025> {
    bool player_needs_one = false;
    int others = 0; ///< the number of exchange players who need a permit
    PERSON first_other;

    void own_slots(SLOTS &slot) override { slot(player_needs_one, others, first_other); }
    void headline(NEWS_TEXT &text) const override
    {
        text.say("<%s - Player Name>{} transfer delayed due to work permit", player);
    }
    void body(NEWS_TEXT &text) const override
    {
        enum AWAITED { HIS_PERMIT, ANOTHERS_PERMIT, SEVERAL_PERMITS } awaited = SEVERAL_PERMITS;
        if (others == 0) awaited = HIS_PERMIT;
        else if (others == 1 && !player_needs_one) awaited = ANOTHERS_PERMIT;
        text.say(
            "The proposed transfer of <%s - Player Name 1>{} [|from {}<%s - Club Name 1(e.g.Inter Milan)>{} ]to {}<%s - Club Name 2(e.g.Falkirk)>{} has been delayed for a few weeks awaiting [a decision to grant a work permit|a decision to grant a work permit for <%s - Player Name 2>|decisions to grant work permits for players involved in the transfer].",
            player, has_club(), club, buyer, awaited, first_other);
    }
};

WORD nationality_of(const CLUB *club) { return club ? adjective(club->nation, BEFORE_WORK_PERMIT) : WORD(); }

struct PERMIT_GRANTED_NEWS : CONTRACT_NEWS<4026> {
    ref<CLUB> new_club;

    void slots(SLOTS &slot) override { slot(person, new_club, club); }
    HUMANS readers() const override { return manager_of(club) | manager_of(new_club); }
    void headline(NEWS_TEXT &text) const override { text.say("<%s - Player Name> granted work permit", person); }
    void body(NEWS_TEXT &text) const override
    {
        text.say(
            "[|{}<%s - Club Name 1(e.g.Inter Milan)>{s} ]<%s - Player Name> has been granted a conditional {}<%s - Nationality(e.g.Scottish)>{} work permit for his move to {}<%s - Club Name 2(e.g.Rangers)>{}.",
            bool(club), club, person, nationality_of(new_club), new_club);
    }
};

struct PERMIT_REFUSED_NEWS : DROPOUT_NEWS<4027> {
    void headline(NEWS_TEXT &text) const override { text.say("<%s - Player Name> fails to get work permit", dropout); }
    void body(NEWS_TEXT &text) const override
    {
        text.say(
            "{}<%s - Club Name 1(e.g.Falkirk)>{s} <%s - Player Name 1> has been removed from the part exchange offer for {}<%s - Club Name 2(e.g.Inter Milan)>{s} <%s - Player Name 2> as he failed to get {an}<%s - Nationality(e.g.Italian)>{} work permit.",
            buyer, dropout, club, player, nationality_of(club));
        tell_new_fee(text);
    }
};

struct EXTENSION_BLOCKED_NEWS : CONTRACT_NEWS<3020> {
    void headline(NEWS_TEXT &text) const override { text.say("<%s - Player Name>{} contract offer cancelled", person); }
    void body(NEWS_TEXT &text) const override
    {
        text.say(
            "<%s - Player Name>{s} contract with {}<%s - Club Name(e.g.Manchester United)>{} may not be extended at this time as a revised work permit cannot be issued.\n\nThis is due to the fact that he has missed too many games.",
            person, club);
    }
};

struct RELEASE_CLAUSE_NEWS : CONTRACT_NEWS<4031> {
    ref<COMP_RECORD> division;
    bool relegated = false;
    int32_t fee = 0;

    void slots(SLOTS &slot) override { slot(person, club, division, relegated, fee); }
    bool important(const STAFF &) const override { return true; }
    void headline(NEWS_TEXT &text) const override { text.say("<%s - Player Name>{} release clause activated", person); }
    void body(NEWS_TEXT &text) const override
    {
        text.say(
            "<%s - Player Name> can now leave {}<%s - Club Name 1(e.g.Newcastle United)>{} for a transfer fee of <%s - Cash(e.g.£5,000,000)> due to the club [not achieving promotion|being relegated] from the {}<%s - Competition Name(e.g.English Premier Division)>{}.",
            person, club, money(fee, FEE_IN_NEWS), relegated, division);
    }
};

const NEWS_TYPES<FREE_RELEASE_NEWS, PERMIT_DELAY_NEWS, PERMIT_GRANTED_NEWS, PERMIT_REFUSED_NEWS, EXTENSION_BLOCKED_NEWS,
                 RELEASE_CLAUSE_NEWS>
    types;

} // namespace

void post_free_release_news(const STAFF *player, RELEASE_CAUSE cause)
{
    FREE_RELEASE_NEWS plain;
    plain.person = player;
    plain.club = contract_of(player)->club;
    plain.from_backroom = !is_playing_job(player->club_job);
    HUMANS told;
    const auto tell = [&](FREE_RELEASE_NEWS &piece, const CLUB *club) {
        news->send(piece, manager_of(club));
        told |= manager_of(club);
    };
    for (const TRANSFER_OFFER *bid : transfer_manager->get_bids_for_player(player)) {
        // A bid for the player alone stays open when his contract ends.
        if (bid->contract_only && cause == CONTRACT_RAN_OUT) continue;
        FREE_RELEASE_NEWS piece = plain;
        piece.bidder = bid->buying_club;
        tell(piece, piece.bidder);
    }
    for (const TRANSFER_OFFER *bid : transfer_manager->get_bids_offering_player(player)) {
        FREE_RELEASE_NEWS piece = plain;
        piece.target_club = bid->selling_club();
        piece.target = bid->player;
        piece.old_fee = bid->fee;
        piece.new_fee = fee_without(*bid, player);
        tell(piece, piece.target_club);
    }
    // If he retires, the news of that has said already why he goes.
    const bool retires = runtime_data(player).retirement == STAFF_RUNTIME_DATA::RETIREMENT_ANNOUNCED;
    if (cause == CONTRACT_RAN_OUT && retires) return;
    news->send(plain, managers_of(transfer_manager->collect_interested_clubs(player, HIS_CLUB | SHORTLISTING_CLUBS)) & ~told);
}

void post_work_permit_delay_news(const TRANSFER_OFFER &offer)
{
    PERMIT_DELAY_NEWS piece;
    piece.player_needs_one = transfer_manager->work_permit_required(offer.player, offer.buying_club);
    for (const EXCHANGE_ITEM &item : offer.exchange) {
        if (!transfer_manager->work_permit_required(item.staff, offer.selling_club())) continue;
        if (piece.others == 0) piece.first_other = item.staff;
        piece.others++;
    }
    piece.send_about(offer, TO_ALL_CONCERNED);
}

void post_work_permit_granted_news(const STAFF *player, const CLUB *new_club, const TRANSFER_OFFER &)
{
    PERMIT_GRANTED_NEWS piece;
    piece.new_club = new_club;
    piece.send_about(player, get_contract_club(player));
}

void post_work_permit_refused_news(const TRANSFER_OFFER &offer, const STAFF *exchange_player, int32_t adjusted_fee)
{
    PERMIT_REFUSED_NEWS().send_dropout(offer, exchange_player, adjusted_fee, TO_BOTH);
}

void post_contract_extension_blocked_news(const STAFF *player, const CLUB *club)
{
    EXTENSION_BLOCKED_NEWS().send_about(player, club);
}

void post_release_clause_news(const STAFF *player, const COMP_RECORD *comp, CLAUSE_EVENT event, int32_t minimum_fee,
                              const std::vector<CLUB *> &readers)
{
    RELEASE_CLAUSE_NEWS piece;
    piece.person = player;
    piece.club = get_contract_club(player);
    piece.division = comp;
    piece.relegated = event == BY_RELEGATION;
    piece.fee = minimum_fee;
    news->send(piece, managers_of(readers));
}
