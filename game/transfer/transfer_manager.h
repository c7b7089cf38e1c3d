// The transfer market. What others ask of it stands in the headers of its sides:
//   offer_store.h      which bids there are, and how far a player's move has come
//   deal_checks.h      what stands in the way of a signing, a loan or a deal
//   eligibility.h      who may play in a match
//   work_permits.h     who may work where
//   transfer_ledger.h  the moves of the past and those to come, and the money that is still owed
// Here stands what sets the market in motion. An operation on a closed offer does nothing.
#pragma once

#include "game/transfer/deal_checks.h"
#include "game/transfer/eligibility.h"
#include "game/transfer/offer_store.h"
#include "game/transfer/transfer_ledger.h"
#include "game/transfer/work_permits.h"

#include <memory>

class SAVED_GAME;
class SHORTLIST_MANAGER;
struct MATCH_STATS_RECORD;

enum RELEASE_CAUSE : uint8_t { CONTRACT_TORN_UP, CONTRACT_RAN_OUT };

struct [[gnu::packed]] FREE_TRANSFER_ENTRY {
    static constexpr int32_t PAY_OFF_BY_CONTRACT = -1;

    ref<STAFF> staff;
    RELEASE_CAUSE cause = CONTRACT_TORN_UP;
    int32_t pay_off = PAY_OFF_BY_CONTRACT;

    bool sound() const;
};

/// Whom `collect_interested_clubs` lists.
enum INTEREST_FLAG {
    HIS_CLUB = 0x02,
    SHORTLISTING_CLUBS = 0x08,
    ONLOOKERS = 0x10,          ///< by how famous he is
    DIVISION_ONLOOKERS = 0x40, ///< with ONLOOKERS: also his division
    FORM_ONLOOKERS = 0x80,     ///< with ONLOOKERS: also his nation, when he plays very well
    FEWER_ONLOOKERS = 0x200,
};

class TRANSFER_MANAGER : public OFFER_STORE,
                         public DEAL_CHECKS,
                         public SELECTION_RULES,
                         public WORK_PERMITS,
                         public TRANSFER_LEDGER
{
public:
    using PUBLICITY = TRANSFER_OFFER::PUBLICITY;

    explicit TRANSFER_MANAGER(SAVED_GAME *save);
    ~TRANSFER_MANAGER();
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// After the matches of each time of day: releases, the offers that are due, windows, payments and permits.
    void process_time_of_day(DATE today, int time_of_day);
    /// After every match: permits and appearance money.
    void record_match_appearances(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// Every evening, after the retirements: the computer's league clubs sign spare players until they can name a team.
    void make_up_short_squads();
    /// The offer comes up again after so many days and times of day.
    static void schedule_offer(TRANSFER_OFFER &offer, int days, int times_of_day = 0);
    /// His record is about to be given to somebody else: bids, clauses, permit and history are forgotten.
    void forget_person(const STAFF *person);

    // ---- Making offers

    /// Stores a copy, in the place of any earlier offer of the club for the player. With a `contract` (of a loan, or of an
    /// approach to the player himself) that is offered to him too. Returns the stored offer.
    TRANSFER_OFFER &add_transfer_offer(TRANSFER_OFFER offer, const STAFF_CONTRACT *contract = nullptr);
    /// The seller answers a bid with his own terms.
    void add_negotiation(TRANSFER_OFFER &bid, TRANSFER_OFFER terms, PUBLICITY publicity = TRANSFER_OFFER::PRIVATE);
    TRANSFER_OFFER &make_loan_offer(const STAFF *player, const CLUB *borrower, const LOAN_TERMS &terms);
    void negotiate_loan_offer(TRANSFER_OFFER &bid, const LOAN_TERMS &terms);

    // ---- Answers. A `reason` is a TRANSFER_REASON or PRICE_REASON bits, and goes into the news.

    void accept_bid(TRANSFER_OFFER &offer, PUBLICITY publicity = TRANSFER_OFFER::PRIVATE);
    void accept_loan(TRANSFER_OFFER &offer, PUBLICITY publicity = TRANSFER_OFFER::PRIVATE);
    /// The player may take it badly.
    void reject_bid(TRANSFER_OFFER &offer, int reason, PUBLICITY publicity = TRANSFER_OFFER::PRIVATE);
    /// Without consequences: loans, and delays that are refused.
    void refuse_offer(TRANSFER_OFFER &offer, int reason, PUBLICITY publicity = TRANSFER_OFFER::PRIVATE);
    void withdraw_bid(TRANSFER_OFFER &offer, int reason, PUBLICITY publicity = TRANSFER_OFFER::PRIVATE);
    /// No club: the selling side.
    void confirm_deal(TRANSFER_OFFER &offer, const CLUB *club);
    void delay_deal(TRANSFER_OFFER &offer, const CLUB *club, int reason);
    void cancel_deal(TRANSFER_OFFER &offer, const CLUB *club, int reason);
    /// The player is taken out of one part exchange, and his value added to the fee.
    void remove_from_exchange_deal(TRANSFER_OFFER &offer, const STAFF *player, int reason);
    /// The same for every deal but this one.
    void remove_from_exchange_deals(const STAFF *player, const TRANSFER_OFFER *except = nullptr);
    /// Every open bid for him ends without news, an agreed one too.
    void lapse_bids_for_player(const STAFF *player);
    /// For a club whose manager changes: its open bids are cancelled, those agreed for a later date apart.
    void clear_club_offers(const CLUB *club);

    // ---- The computer's answers; also those of a human who is away. Each does nothing unless the offer waits for it.

    /// The seller's, to a bid or a loan offer.
    void answer_offer(TRANSFER_OFFER &offer);
    /// The buyer's, to the seller's terms for a bid or a loan.
    void buyer_answers_negotiation(TRANSFER_OFFER &offer);
    /// The buyer to the player, or the seller to an exchange player.
    void offer_player_contract(const CLUB *club, STAFF *person, TRANSFER_OFFER &offer);
    /// Confirms the deal for one club, asks for a delay, or calls it off.
    void answer_ready_deal(TRANSFER_OFFER &offer, const CLUB *club);

    // ---- The player's answers, which the contract manager brings

    void note_player_contract_offered(int offer_index);
    void note_exchange_contract_offered(int offer_index, const STAFF *person);
    void player_accepts_contract(STAFF *person, int offer_index, STAFF_CONTRACT terms, JOB job,
                                 const std::vector<CLUB *> &rejected_clubs = {});
    void player_rejects_contract(STAFF *person, int offer_index, REFUSAL refusal);
    /// Signs a renewal or a trial and books its signing amount, unless he is refused a permit.
    bool sign_with_work_permit(CONTRACT_OFFER offer);

    // ---- The reasons that a human can give for a rejection: 0, REASON_UNACCEPTABLE or one PRICE_REASON

    static int get_default_reject_reason(const TRANSFER_OFFER &bid);
    static bool reject_reason_applies(int reason, const TRANSFER_OFFER &bid);
    static std::string get_reject_reason_text(int reason);
    /// The squad status that the reason promises him.
    static SQUAD_STATUS reject_reason_squad_status(const STAFF *player, int reason);

    // ---- Releases, and a club's decisions about a player

    /// He goes at the next time of day.
    void queue_free_transfer(const STAFF *player, RELEASE_CAUSE cause,
                             int32_t pay_off = FREE_TRANSFER_ENTRY::PAY_OFF_BY_CONTRACT);
    void cancel_free_transfer(const STAFF *player);
    bool is_on_free_transfer_list(const STAFF *player) const;
    int count_queued_releases(const CLUB *club) const;
    /// Releases him now.
    void free_transfer_staff(STAFF *person, CLUB *club, RELEASE_CAUSE cause,
                             int32_t pay_off = FREE_TRANSFER_ENTRY::PAY_OFF_BY_CONTRACT);
    enum PRICE_RULE { KEEP_PRICE_RULE, FIX_PRICE }; ///< a fixed price is no longer automatic
    /// Sets his asking price and his squad status (ANY_STATUS: as it is); `status_flags` are those that the club has chosen.
    /// True when status and listing contradict each other.
    bool player_reacts_to_decision(STAFF *player, CLUB *club, int32_t asking_price, int status, int status_flags,
                                   PRICE_RULE price_rule);

    // ---- Who takes an interest

    /// The clubs of human managers that do; `flags` are INTEREST_FLAG bits.
    std::vector<CLUB *> collect_interested_clubs(const STAFF *player, int flags) const;
    /// Tells them that his release clause has come into force.
    void announce_interested_clubs(const STAFF *player, const COMP_RECORD *comp, CLAUSE_EVENT event,
                                   const STAFF_CONTRACT &contract);

    // ---- For the set-up of a game

    /// -1 for the fee is his value, for the wage what he wants; fewer years than one are drawn.
    void setup_future_transfer(STAFF *player, CLUB *club, DATE date, int32_t fee, int32_t wage, int years);
    void setup_loan(STAFF *player, CLUB *borrower, DATE start, DATE end);

    /// For the rules of the nations.
    CLUB_TRANSFER_INFO &get_club_info(const CLUB *club) { return club_info[size_t(club->id)]; }

private:
    TRANSFER_OFFER &store_offer(TRANSFER_OFFER terms);
    void delete_transfer_offer(TRANSFER_OFFER &offer);
    void process_due_offers();
    void process_transfer_offer(TRANSFER_OFFER &offer);
    void resume_delayed_deal(TRANSFER_OFFER &offer);
    void process_window_dates(DATE today);
    void hold_offers_at_deadline(const TRANSFER_RULES &rules);

    /// A second look, after an exchange player has dropped out, leaves the bid as it is or rejects it.
    enum LOOK { FIRST_LOOK, SECOND_LOOK };
    void answer_bid(TRANSFER_OFFER &offer, LOOK look);
    void buyer_answers_loan_negotiation(TRANSFER_OFFER &offer);
    void replace_exchange_player(TRANSFER_OFFER &offer, const STAFF *player);
    void start_agreed_loan(TRANSFER_OFFER &offer, const STAFF_CONTRACT &terms);
    void advance_agreed_deal(TRANSFER_OFFER &offer);
    COMPLETION_CHECK check_with_board(TRANSFER_OFFER &offer, const CLUB *club);
    void clear_the_way_for(TRANSFER_OFFER &offer);
    /// A deal that was confirmed in time goes through on the morning after a deadline.
    enum WINDOW_RULE { WINDOW_MUST_BE_OPEN, WINDOW_HAS_JUST_SHUT };
    void complete_deal(TRANSFER_OFFER &offer, WINDOW_RULE rule);
    void add_future_transfer(TRANSFER_OFFER &offer, DATE date);
    void process_future_transfers();
    void complete_transfer(TRANSFER_OFFER &offer);
    void release_free_transfer_staff();
    /// False when it needs nobody, or finds nobody.
    bool sign_player_for_short_squad(CLUB *club);

    bool deal_needs_work_permit(const TRANSFER_OFFER &offer) const;
    /// Before the clubs confirm a deal, a permit is news, and takes it further. False when the deal has collapsed.
    enum PERMIT_STAGE { BEFORE_CONFIRMATION, ON_THE_DAY };
    bool decide_work_permits(TRANSFER_OFFER &offer, PERMIT_STAGE stage);

    std::unique_ptr<SHORTLIST_MANAGER> shortlists;
    std::vector<CLUB_TRANSFER_INFO> club_info;
    std::vector<FREE_TRANSFER_ENTRY> free_transfers;
};

inline TRANSFER_MANAGER *transfer_manager = nullptr; ///< none until a game runs

/// What must hold every evening, in words; empty when all is well. For tests and simulations.
std::vector<std::string> check_market();
