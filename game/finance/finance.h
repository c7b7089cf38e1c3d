// The money of every club. A reserve side has none of its own: whatever names it means its senior club's account.
#pragma once

#include "game/database/records.h"

#include <vector>

class SAVED_GAME;
class SECTION;
struct KEY_NATION;
struct FIXTURE;
struct MATCH_STATS_RECORD;

/// What a club has spent and earned in a month or a season.
struct [[gnu::packed]] FINANCE_PERIOD {
    // clang-format off
    enum ITEM {
        OTHER_EXPENDITURE, INTEREST_PAID, LEAGUE_FINES, GROUND_MAINTENANCE, WAGES, DIVIDENDS, BONUSES, SIGNING_ON_FEES,
        GATE_RECEIPTS, OTHER_INCOME, PRIZE_MONEY, SEASON_TICKETS, INTEREST_RECEIVED, INVESTMENTS, TV_REVENUE, MERCHANDISING,
        ITEM_COUNT, FIRST_INCOME = GATE_RECEIPTS,
    };
    // clang-format on

    int64_t players_bought = 0;
    int64_t players_sold = 0;
    int32_t items[ITEM_COUNT] = {};

    int64_t income() const;      ///< with the players sold
    int64_t expenditure() const; ///< with the players bought
};
static_assert(sizeof(FINANCE_PERIOD) == 80);

struct [[gnu::packed]] CLUB_FINANCE {
    enum BOARD_STATE : int8_t { SOLVENT, IN_RECEIVERSHIP, IN_DEBT };

    int64_t balance = 0;
    ref<CLUB> club;
    int32_t wage_bill = 0; ///< weekly, of squad and staff
    int32_t highest_wage = 0;
    int32_t wage_level = 0;          ///< the club's standard weekly offer
    int32_t season_tickets_sold = 0; ///< before this season
    int32_t installment_balance = 0; ///< kept by the market
    FINANCE_PERIOD last_month, this_month, last_year, this_year;
    float season_ticket_share = 0; ///< of the usable capacity
    int8_t season_ticket_week = 0;
    BOARD_STATE board_state = SOLVENT;
    int8_t stadium_neglect = 0; ///< above 50 an owned ground decays

    /// Moves the balance, up for income and down for expenditure, and notes it for this month and this season.
    void book(FINANCE_PERIOD::ITEM item, int64_t amount);
    bool sound() const;
};
static_assert(sizeof(CLUB_FINANCE) == 359);

enum FINANCIAL_STATE : int8_t { FINANCES_BROKE = -2, FINANCES_IN_DEBT, FINANCES_OKAY, FINANCES_SECURE, FINANCES_RICH };

class FINANCE
{
public:
    explicit FINANCE(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Every evening: wages on Sundays, the settlement at the end of a month, and what the boards do about it.
    void process_day(DATE today);
    /// On an entry's roll-over day, before its competitions are renewed: grounds, dividends, and the season's accounts are closed.
    void start_nation_season(const KEY_NATION &entry);

    CLUB_FINANCE &get_club_finance(const CLUB *club);
    const CLUB_FINANCE &get_club_finance(const CLUB *club) const;
    int64_t get_balance(const CLUB *club) const { return get_club_finance(club).balance; }
    FINANCIAL_STATE get_club_financial_state(const CLUB *club) const;
    /// It can't refuse a reasonable offer for a player.
    bool is_in_receivership(const CLUB *club) const
    {
        return get_club_finance(club).board_state == CLUB_FINANCE::IN_RECEIVERSHIP;
    }
    /// What a human manager's club has earned since he came: by sales, prizes and investors at once, by everything else when the
    /// season's books are closed, since tickets and television money must last for the year. His own purchases are not taken off.
    int64_t get_money_earned_by_human(const CLUB *club) const;
    /// How run-down its ground is.
    int get_stadium_neglect(const CLUB *club) const { return get_club_finance(club).stadium_neglect; }
    /// Its books are kept in full; the balance of any other club is merely held within bounds.
    static bool keeps_full_accounts(const CLUB *club);

    // ---- Postings

    void add_income(const CLUB *club, int64_t amount);      ///< players sold
    void add_expenditure(const CLUB *club, int64_t amount); ///< players bought
    void add_receipts(const CLUB *club, int32_t amount);    ///< prize money
    void add_tv_revenue(const CLUB *club, int32_t amount);
    void add_signing_on_fee(const CLUB *club, int32_t amount);
    void add_wage_payment(const CLUB *club, int32_t amount);
    void add_bonus_payment(const CLUB *club, int32_t amount);

    // ---- Wages and budgets

    void compute_all_wage_bills();
    /// Sets wage bill, highest wage and wage level; returns the last.
    int32_t compute_squad_wage_bill(const CLUB *club);
    /// Among how many men of the club's own standing its squad would divide its wages, as of its last wage bill.
    double get_wage_shares(const CLUB *club) const;
    /// What its players earn, as a share of what is usual at such a club. It follows the club's savings and its wage bill slowly.
    double get_generosity(const CLUB *club) const;
    void adjust_wage_level(const CLUB *club, int percent);
    /// The most that the club would pay this person a week with this SQUAD_STATUS (-1: not said); without one, its standard wage.
    int32_t compute_club_wage_offer(const CLUB *club, const STAFF *person = nullptr, int squad_status = -1) const;
    int32_t compute_job_wage(const CLUB *club, JOB job) const;
    /// `left_out`: a human's bid for this player does not count as spent. `with_listed`: as if its listed players were sold.
    int64_t compute_transfer_budget(const CLUB *club, const STAFF *left_out = nullptr, bool with_listed = false) const;

    // ---- Matches

    int32_t compute_gate_receipts(const FIXTURE &fixture, int attendance);
    /// After every match.
    void process_match_money(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);

    // ---- Grounds and boards

    /// Brings the ground up to a division's demands. False when the board may decline, and does.
    enum EXPANSION { AS_ORDERED, IF_BOARD_AGREES };
    bool check_stadium_expansion(const CLUB *club, int seats, int places, const COMP_RECORD *comp, EXPANSION expansion);
    /// The board has granted it.
    void improve_training_facilities(CLUB *club);
    /// Into receivership and out of it. A meeting also gives the chance of fresh money, and lets a neglected ground decay.
    enum BOARD_DAY { ORDINARY_DAY, DAY_OF_MEETING };
    void update_board_state(CLUB *club, BOARD_DAY day);

private:
    void note_inherited_money(DATE today);
    void follow_money_of(const CLUB &club);

    std::vector<CLUB_FINANCE> accounts; ///< by club number
    std::vector<float> wage_shares;     ///< the same; at least 1
    std::vector<float> generosity;      ///< the same; 1 at first
    std::vector<int64_t>
        inherited_money; ///< the same; what its human manager found there, or would find today, and has not spent
};

inline FINANCE *finance = nullptr; ///< none until a game runs
