// The transfer market: bids and loan offers from the first approach to the move, and all that a move leaves behind.
// An offer keeps its address until it is deleted, which happens only in `process_time_of_day`, some days after it has closed.
// Whoever keeps one for longer keeps its index and its transfer id. An operation on a closed offer does nothing.
#pragma once

#include "game/contract/contract.h"
#include "game/news/result_records.h"
#include "game/transfer/transfer_rules.h"

#include <map>
#include <memory>

class SAVED_GAME;
class SHORTLIST_MANAGER;
struct MATCH_STATS_RECORD;

struct [[gnu::packed]] WORK_PERMIT {
    ref<STAFF> staff;
    int16_t games_played = 0, games_missed = 0; ///< missed while he was available
    int16_t year_granted = 0;
    ref<NATION> nation;

    bool sound() const { return staff.sound() && staff && nation.sound() && nation; }
};

struct [[gnu::packed]] PAST_TRANSFER {
    enum KIND : uint8_t { FOR_FEE, WITH_EXCHANGE, LOAN, RELEASED, END_OF_CONTRACT, JOB_MOVE };

    PERSON person;
    ref<CLUB> to, from; ///< either may be none
    int32_t fee = 0;
    KIND kind = FOR_FEE;
    DATE date;

    bool sound() const;
};
static_assert(sizeof(PAST_TRANSFER) == 37);

/// A move in or out of a club that is under way.
struct FUTURE_TRANSFER_ROW {
    enum STAGE : uint8_t { BID_MADE, NEGOTIATING, CONTRACT_TALKS, WORK_PERMIT_PENDING, TO_BE_CONFIRMED, DELAYED, AGREED };

    DATE date;
    STAFF *person = nullptr;
    CLUB *other_club = nullptr;
    bool leaves = false;
    int32_t fee = 0;
    PAST_TRANSFER::KIND kind = PAST_TRANSFER::FOR_FEE;
    STAGE stage = BID_MADE;
    bool is_public = false;
};

struct [[gnu::packed]] MONTHLY_INSTALLMENT {
    int32_t amount = 0;
    ref<CLUB> payer, payee;
    int8_t payments_left = 0;

    bool sound() const { return amount >= 0 && payer.sound() && payer && payee.sound() && payee && payments_left > 0; }
};

/// What the club that bought a player may yet owe the club that sold him.
struct [[gnu::packed]] TRANSFER_CLAUSE {
    enum KIND : uint8_t { NEXT_SALE, LEAGUE_APPEARANCES, INTERNATIONAL_APPEARANCES };

    ref<STAFF> staff;
    KIND kind = NEXT_SALE;
    ref<CLUB> payee;
    int32_t amount = 0;     ///< of the next sale, in percent
    int8_t appearances = 0; ///< that make it due

    bool sound() const
    {
        return staff.sound() && staff && kind <= INTERNATIONAL_APPEARANCES && payee.sound() && payee && amount > 0;
    }
};

struct [[gnu::packed]] STAFF_TRANSFER_INFO {
    uint16_t national_appearances = 0; ///< a bit for each of his nation's last 16 matches, the latest lowest
    int16_t national_match_count = 0;  ///< when those were brought up to date
    uint8_t caps_at_last_move = 0;
    uint8_t accepted_elsewhere = 0; ///< a contract that belongs to a bid
};

struct [[gnu::packed]] FREE_TRANSFER_ENTRY {
    static constexpr int32_t PAY_OFF_BY_CONTRACT = -1;

    ref<STAFF> staff;
    uint8_t contract_ran_out = 0;
    int32_t pay_off = PAY_OFF_BY_CONTRACT;

    bool sound() const;
};

/// Whether a club can go through with a deal.
struct COMPLETION_CHECK {
    enum VERDICT { GO_AHEAD, NOT_NOW, CANCEL } verdict = GO_AHEAD;
    TRANSFER_REASON reason = NO_OBJECTION;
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

class TRANSFER_MANAGER
{
public:
    explicit TRANSFER_MANAGER(SAVED_GAME *save);
    ~TRANSFER_MANAGER();
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// After the matches of each time of day: releases, the offers that are due, windows, payments and permits.
    void process_time_of_day(DATE today, int time_of_day);
    /// Every evening, after the retirements: the computer's league clubs sign spare players until they can name a team.
    void make_up_short_squads();
    /// The offer comes up again after so many days and times of day.
    static void schedule_offer(TRANSFER_OFFER &offer, int days, int times_of_day = 0);

    // ---- Finding offers

    /// None when it is gone; with a transfer id, also when a new bid has taken its place.
    TRANSFER_OFFER *find_offer(int index);
    TRANSFER_OFFER *find_offer(int index, int32_t transfer_id);
    /// The terms that the seller has demanded in answer to a bid, or none.
    const TRANSFER_OFFER *find_negotiation(const TRANSFER_OFFER &bid) const;
    const STAFF_CONTRACT *find_negotiated_loan_contract(const STAFF *player, const CLUB *borrower) const;
    const std::map<int32_t, TRANSFER_OFFER> &all_offers() const { return offers; }

    // Open offers only, the oldest first, unless it says otherwise.
    std::vector<TRANSFER_OFFER *> get_bids_for_player(const STAFF *player, bool include_closed = false) const;
    std::vector<TRANSFER_OFFER *> get_bids_by_club(const CLUB *club) const;
    std::vector<TRANSFER_OFFER *> get_bids_for_club_players(const CLUB *club) const;
    /// The bids of his club that offer him in exchange, and those in answer to which the seller has asked for him.
    std::vector<TRANSFER_OFFER *> get_bids_offering_player(const STAFF *player) const;
    std::vector<TRANSFER_OFFER *> get_negotiations_offering_player(const STAFF *player) const;
    TRANSFER_OFFER *find_club_bid_for_player(const STAFF *player, const CLUB *club) const;
    bool club_has_bid_for_player(const STAFF *player, const CLUB *club) const { return find_club_bid_for_player(player, club); }
    /// The highest that was turned down, of this club's and the public ones.
    const TRANSFER_OFFER *find_best_rejected_bid(const STAFF *player, const CLUB *club) const;
    /// The deal that will move him on its `move_date`, or none.
    const TRANSFER_OFFER *find_agreed_transfer(const STAFF *person) const;
    bool is_transfer_agreed(const STAFF *person) const { return find_agreed_transfer(person); }
    /// A bid for him has not come as far as contract talks.
    bool has_bid_under_consideration(const STAFF *player) const;
    /// `as_seen_on_screen`: as far as the current human can know.
    bool is_player_in_transfer_activity(const STAFF *player, bool as_seen_on_screen = false) const;
    /// The clubs of human managers that take an interest in a player; `flags` are INTEREST_FLAG bits.
    std::vector<CLUB *> collect_interested_clubs(const STAFF *player, int flags) const;
    /// Tells them that his release clause has come into force. `clause_kind` 3: by relegation, else by missed promotion.
    void announce_interested_clubs(const STAFF *player, const COMP_RECORD *comp, int clause_kind, const STAFF_CONTRACT &contract);

    // ---- Making offers

    /// Stores a copy, in the place of any earlier offer of the club for the player. With a `contract` (of a loan, or of an
    /// approach to the player himself) that is offered to him too. Returns the stored offer.
    TRANSFER_OFFER &add_transfer_offer(TRANSFER_OFFER offer, const STAFF_CONTRACT *contract = nullptr);
    /// The seller answers a bid with his own terms.
    void add_negotiation(TRANSFER_OFFER &bid, TRANSFER_OFFER terms, bool make_public = false);
    TRANSFER_OFFER &make_loan_offer(const STAFF *player, const CLUB *borrower, DATE end, int wage_percent, bool cup_matches,
                                    bool against_own_club);
    void negotiate_loan_offer(TRANSFER_OFFER &bid, DATE end, int wage_percent, bool cup_matches, bool against_own_club);

    // ---- Answers. A `reason` is a TRANSFER_REASON or PRICE_REASON bits, and goes into the news.

    void accept_bid(TRANSFER_OFFER &offer, bool make_public = false);
    void accept_loan(TRANSFER_OFFER &offer, bool make_public = false);
    /// The player may take it badly.
    void reject_bid(TRANSFER_OFFER &offer, bool make_public, int reason);
    /// Without consequences: loans, and delays that are refused.
    void refuse_offer(TRANSFER_OFFER &offer, bool make_public, int reason);
    void withdraw_bid(TRANSFER_OFFER &offer, bool make_public, int reason);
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
    /// His record is about to be given to somebody else: bids, clauses, permit and history are forgotten.
    void forget_person(const STAFF *person);

    // ---- The computer's answers; also those of a human who is away. Each does nothing unless the offer waits for it.

    /// The seller's, to a bid or a loan offer.
    void answer_offer(TRANSFER_OFFER &offer);
    /// The buyer's, to the seller's terms for a bid or a loan.
    void buyer_answers_negotiation(TRANSFER_OFFER &offer);
    /// The buyer to the player, or the seller to an exchange player.
    void offer_player_contract(const CLUB *club, STAFF *person, TRANSFER_OFFER &offer);
    /// Confirms the deal for one club, asks for a delay, or calls it off.
    void answer_ready_deal(TRANSFER_OFFER &offer, const CLUB *club);

    // ---- The reasons that a human can give for a rejection: 0, REASON_UNACCEPTABLE or one PRICE_REASON

    static int get_default_reject_reason(const TRANSFER_OFFER &bid);
    static bool reject_reason_applies(int reason, const TRANSFER_OFFER &bid);
    static std::string get_reject_reason_text(int reason);
    /// The squad status that the reason promises him.
    static SQUAD_STATUS reject_reason_squad_status(const STAFF *player, int reason);

    // ---- Called by the contract manager

    void note_player_contract_offered(int offer_index);
    void note_exchange_contract_offered(int offer_index, const STAFF *person);
    void player_accepts_contract(STAFF *person, int offer_index, STAFF_CONTRACT terms, JOB job,
                                 const std::vector<CLUB *> &rejected_clubs = {});
    /// `after_talks`: he would have listened, but the club let the matter drop.
    void player_rejects_contract(STAFF *person, int offer_index, bool after_talks = false);
    /// Signs a renewal or a trial and books its signing amount, unless he is refused a permit.
    bool sign_with_work_permit(CONTRACT_OFFER offer);
    /// Despite the name: he has accepted a contract that belongs to a bid.
    void set_loan_flag(const STAFF *player);
    void clear_loan_flag(const STAFF *player);
    /// The club whose contract that is, or none.
    CLUB *get_loan_club(const STAFF *player) const;

    // ---- Checks

    /// The club may be none.
    TRANSFER_REASON check_can_sign_player(const STAFF *player, const CLUB *club, bool ignore_exchange = false) const;
    /// With `spare_humans` a human's club is let off the quotas for now: it can still make room.
    static TRANSFER_REASON check_rules_allow_signing(const CLUB *club, DATE date, const STAFF *player, const CLUB *seller,
                                                     bool spare_humans = false);
    /// Whatever its board thinks of it. A computer club with a full squad may release somebody to make room.
    COMPLETION_CHECK check_transfer_can_complete(const TRANSFER_OFFER &offer, const CLUB *club);
    TRANSFER_REASON check_squad_room(const CLUB *club, const TRANSFER_OFFER &offer, bool count_releases = true);
    /// The holder may not turn the bid down, nor answer it with these terms.
    static bool board_blocks_refusal(const TRANSFER_OFFER &bid, const TRANSFER_OFFER *counter_terms = nullptr,
                                     TRANSFER_REASON *reason = nullptr);
    static TRANSFER_REASON get_earliest_completion_date(const TRANSFER_OFFER &offer, DATE &date);
    /// The first day from today on which the club's market is open.
    static DATE find_next_window_opening(const CLUB *club);
    /// What a club must pay for somebody whom it signs without a bid: a backroom contract, or a young player's training.
    static int32_t compute_contract_payoff(const STAFF *person, const CLUB *club);
    /// He plays where a contract may be left to run out.
    static bool is_window_open_for_player(const STAFF *player);

    bool check_loan_possible(const CLUB *borrower, const STAFF *player, std::string *message = nullptr) const;
    /// See `TRANSFER_RULES::check_loan_recall_allowed`.
    static bool loan_end_allowed(const CLUB *club, const STAFF *player, std::string *message, DATE date, bool as_agreed);
    static LOAN_PERIOD get_loan_period_limits(const CLUB *borrower, const STAFF *player);

    // ---- Matches

    /// An ELIGIBILITY.
    int check_match_eligibility(const STAFF *person, const FIXTURE &fixture) const;
    /// The limit on the match squad; its kind is NONE where there is none.
    static PLAYER_QUOTA get_selection_rule(const FIXTURE &fixture);
    /// True when the selection (the eleven first; empty: the club's own) breaks a quota, which then goes to `broken`.
    bool check_foreign_player_limit(const CLUB *club, const FIXTURE &fixture, std::span<STAFF *const> selection,
                                    PLAYER_QUOTA *broken = nullptr, std::string *message = nullptr) const;
    /// After every match: permits and appearance money.
    void record_match_appearances(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// He has played in his nation's match of this number.
    void record_national_appearance(const STAFF *player, int match_count);
    int appearances_since_transfer(const STAFF *player, bool international) const;

    // ---- Work permits

    /// He may not play for the club for lack of a permit; with `strict`, he needs one, whether he has it or not.
    bool work_permit_required(const STAFF *player, const CLUB *club, bool strict = false) const;
    /// A permit would be granted, or the one that he has kept. `contract` may be none.
    bool work_permit_chance(const STAFF *person, const STAFF_CONTRACT *contract = nullptr, bool by_chance = false) const;
    const WORK_PERMIT *find_work_permit(const STAFF *player) const;
    /// Keeps, grants or drops his permit for a new club, which may be none.
    void move_work_permit(const STAFF *player, const CLUB *club);

    // ---- Releases, and a club's decisions about a player

    /// He goes at the next time of day.
    void queue_free_transfer(const STAFF *player, bool contract_ran_out,
                             int32_t pay_off = FREE_TRANSFER_ENTRY::PAY_OFF_BY_CONTRACT);
    void cancel_free_transfer(const STAFF *player);
    bool is_on_free_transfer_list(const STAFF *player) const;
    int count_queued_releases(const CLUB *club) const;
    /// Releases him now. `record_only`: he has left a backroom job, and only that is noted.
    void free_transfer_staff(STAFF *person, CLUB *club, bool contract_ran_out,
                             int32_t pay_off = FREE_TRANSFER_ENTRY::PAY_OFF_BY_CONTRACT, bool record_only = false);
    /// Sets his asking price and his squad status (ANY_STATUS: as it is); `status_flags` are those that the club has chosen.
    /// With `fix_price` the price is no longer automatic. True when status and listing contradict each other.
    bool player_reacts_to_decision(STAFF *player, CLUB *club, int32_t asking_price, int status, int status_flags, bool fix_price);

    // ---- For the set-up of a game

    /// -1 for the fee is his value, for the wage what he wants; fewer years than one are drawn.
    void setup_future_transfer(STAFF *player, CLUB *club, DATE date, int32_t fee, int32_t wage, int years);
    void setup_loan(STAFF *player, CLUB *borrower, DATE start, DATE end);

    // ---- What moves leave behind

    void add_past_transfer(const PAST_TRANSFER &move) { past_transfers.push_back(move); }
    /// In the order of their dates. Months count from 0. Good until the next move.
    std::span<const PAST_TRANSFER> get_past_transfers(int first_month, int first_year, int last_month, int last_year) const;
    std::span<const PAST_TRANSFER> get_past_transfers() const { return past_transfers; }
    /// Without loans; by stage, date and name.
    std::vector<FUTURE_TRANSFER_ROW> get_club_future_transfer_list(const CLUB *club) const;
    const TRANSFER_CLAUSE *find_clause(const STAFF *player, TRANSFER_CLAUSE::KIND kind) const;
    std::span<const MONTHLY_INSTALLMENT> get_installments() const { return installments; }
    CLUB_TRANSFER_INFO &get_club_info(const CLUB *club) { return club_info[size_t(club->id)]; }

private:
    TRANSFER_OFFER &store_offer(TRANSFER_OFFER terms);
    void index_offer(TRANSFER_OFFER &offer);
    void delete_transfer_offer(TRANSFER_OFFER &offer);
    void process_due_offers();
    void process_transfer_offer(TRANSFER_OFFER &offer);
    void resume_delayed_deal(TRANSFER_OFFER &offer);
    void process_window_dates(DATE today);
    void hold_offers_at_deadline(const TRANSFER_RULES &rules);

    void answer_bid(TRANSFER_OFFER &offer, bool second_look);
    void buyer_answers_loan_negotiation(TRANSFER_OFFER &offer);
    void replace_exchange_player(TRANSFER_OFFER &offer, const STAFF *player);
    void start_agreed_loan(TRANSFER_OFFER &offer, const STAFF_CONTRACT &terms);
    void advance_agreed_deal(TRANSFER_OFFER &offer);
    COMPLETION_CHECK check_with_board(TRANSFER_OFFER &offer, const CLUB *club);
    void clear_the_way_for(TRANSFER_OFFER &offer);
    void complete_deal(TRANSFER_OFFER &offer, bool at_deadline);
    void add_future_transfer(TRANSFER_OFFER &offer, DATE date);
    void process_future_transfers();
    void complete_transfer(TRANSFER_OFFER &offer);
    void release_free_transfer_staff();
    /// False when it needs nobody, or finds nobody.
    bool sign_player_for_short_squad(CLUB *club);

    void settle_transfer_fee(const TRANSFER_OFFER &offer, const CLUB *seller);
    void settle_clauses_on_sale(const TRANSFER_OFFER &offer, const STAFF *person);
    void pay_appearance_money(const STAFF *player, bool international);
    void process_monthly_instalments();
    void remove_clauses(const STAFF *person);

    void grant_initial_work_permits();
    void review_work_permits();
    bool deal_needs_work_permit(const TRANSFER_OFFER &offer) const;
    bool decide_work_permits(TRANSFER_OFFER &offer, bool quiet);

    std::map<int32_t, TRANSFER_OFFER> offers;                  ///< by index
    std::map<int32_t, TRANSFER_OFFER> negotiations;            ///< by the index of the bid
    std::map<int32_t, STAFF_CONTRACT> negotiated_loans;        ///< likewise
    std::vector<std::vector<TRANSFER_OFFER *>> bids_by_player; ///< both are derived from `offers`
    std::vector<std::vector<TRANSFER_OFFER *>> bids_by_club;
    int32_t next_transfer_id = 0;

    std::unique_ptr<SHORTLIST_MANAGER> shortlists;
    std::vector<PAST_TRANSFER> past_transfers;
    std::vector<MONTHLY_INSTALLMENT> installments;
    std::map<int32_t, std::vector<TRANSFER_CLAUSE>> clauses; ///< by person
    std::map<int32_t, WORK_PERMIT> work_permits;             ///< by person
    std::vector<STAFF_TRANSFER_INFO> staff_info;
    std::vector<CLUB_TRANSFER_INFO> club_info;
    std::vector<FREE_TRANSFER_ENTRY> free_transfers;
};

inline TRANSFER_MANAGER *transfer_manager = nullptr; ///< none until a game runs

/// What must hold every evening, in words; empty when all is well. For tests and simulations.
std::vector<std::string> check_market();
