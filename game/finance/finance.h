// The money of every club.
//
// Each club has an account (CLUB_FINANCE) with its balance, its wage bill, and its income and spending by month and season. A
// reserve side uses the account of its senior club. Small clubs have no detailed books: their balance is only kept within bounds.
//
// `process_day` runs every evening. On Sundays it pays wages and sells season tickets and merchandise. At the end of a month it
// settles the other costs and income, and the board looks at the result. A club that is broke goes into receivership.
// `start_nation_season` closes the books once a year. Matches, transfers and prizes are booked when they happen.
//
// Other subjects mostly ask for three figures: `compute_transfer_budget`, `compute_club_wage_offer` and
// `get_club_financial_state`.
#pragma once

#include "game/database/records.h"

#include <vector>

class SAVED_GAME;
class SECTION;
struct KEY_NATION;
struct FIXTURE;
struct MATCH_STATS_RECORD;

/// A club's spending and income in a month or a season, in pounds. Nothing books LEAGUE_FINES, so they are always 0.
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

    int64_t income() const;      ///< includes the fees for players sold
    int64_t expenditure() const; ///< includes the fees for players bought
};
static_assert(sizeof(FINANCE_PERIOD) == 80);

struct [[gnu::packed]] CLUB_FINANCE {
    enum BOARD_STATE : int8_t { SOLVENT, IN_RECEIVERSHIP, IN_DEBT };

    int64_t balance = 0;
    ref<CLUB> club;
    int32_t wage_bill = 0;           ///< a week, for players and staff
    int32_t highest_wage = 0;        ///< a week
    int32_t wage_level = 0;          ///< the standard wage that the club offers, in pounds a week
    int32_t season_tickets_sold = 0; ///< since this summer's sale began; 0 again when it is over
    /// Roughly the income from instalments of transfer fees, less those that the club pays, in pounds a week. The transfer market
    /// sets it.
    int32_t installment_balance = 0;
    FINANCE_PERIOD last_month, this_month, last_year, this_year;
    float season_ticket_share = 0; ///< the share of the usable seats that season tickets have sold, 0 to 1
    int8_t season_ticket_week = 0; ///< the week of this summer's sale; 0 if none is on
    BOARD_STATE board_state = SOLVENT;
    int8_t stadium_neglect = 0; ///< above 50 the club's ground decays, even if the club has sold it since

    /// Books income or spending: changes the balance and the figures of this month and this season. `amount` is positive for
    /// both. Only the gate receipts of a match are negative if it has cost more than it brought.
    void book(FINANCE_PERIOD::ITEM item, int64_t amount);
    bool sound() const;
};
static_assert(sizeof(CLUB_FINANCE) == 359);

/// The meaning of the present balance for a club of this reputation. A BOARD_STATE changes only when the board looks at the accounts.
enum FINANCIAL_STATE : int8_t { FINANCES_BROKE = -2, FINANCES_IN_DEBT, FINANCES_OKAY, FINANCES_SECURE, FINANCES_RICH };

class FINANCE
{
public:
    explicit FINANCE(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    void process_day(DATE today);
    /// Runs on the day on which the nation's season is renewed, before its competitions are. Boards decide on grounds and
    /// dividends, and the season's books are closed.
    void start_nation_season(const KEY_NATION &entry);

    CLUB_FINANCE &get_club_finance(const CLUB *club);
    const CLUB_FINANCE &get_club_finance(const CLUB *club) const;
    int64_t get_balance(const CLUB *club) const { return get_club_finance(club).balance; }
    FINANCIAL_STATE get_club_financial_state(const CLUB *club) const;
    /// True if receivers run the club. It then can't refuse a reasonable offer for a player.
    bool is_in_receivership(const CLUB *club) const
    {
        return get_club_finance(club).board_state == CLUB_FINANCE::IN_RECEIVERSHIP;
    }
    /// Returns what a human manager's club has earned since he came. Player sales, prizes and investors count at once. Other
    /// income counts when the season's books are closed, since tickets and television money must last for the year. Purchases are
    /// deducted only then, too: budgets subtract this season's fees themselves.
    int64_t get_money_earned_by_human(const CLUB *club) const;
    /// Returns how run-down the club's ground is; above 50 it decays.
    int get_stadium_neglect(const CLUB *club) const { return get_club_finance(club).stadium_neglect; }
    /// True if the club has detailed books. The balance of any other club is only kept within bounds.
    static bool keeps_full_accounts(const CLUB *club);

    // ---- Postings

    void add_income(const CLUB *club, int64_t amount);      ///< for players sold
    void add_expenditure(const CLUB *club, int64_t amount); ///< for players bought
    void add_receipts(const CLUB *club, int32_t amount);    ///< prize money
    void add_tv_revenue(const CLUB *club, int32_t amount);
    void add_signing_on_fee(const CLUB *club, int32_t amount);
    void add_wage_payment(const CLUB *club, int32_t amount);
    void add_bonus_payment(const CLUB *club, int32_t amount);

    // ---- Wages and budgets

    void compute_all_wage_bills();
    /// Recalculates wage bill, highest wage and wage level. Returns the wage level.
    int32_t compute_squad_wage_bill(const CLUB *club);
    /// Returns the size of the squad for sharing out wages, as of the last wage bill. A player of the club's own standing counts
    /// as 1, a better one as more. At least 1.
    double get_weighted_squad_size(const CLUB *club) const;
    /// Returns what the club pays its players compared with what is usual at such a club; 1 is usual. It slowly follows the
    /// club's savings and wage bill.
    double get_generosity(const CLUB *club) const;
    void adjust_wage_level(const CLUB *club, int percent);
    /// Returns the most that the club would pay the person, in pounds a week. `squad_status` is a SQUAD_STATUS, or -1 if unknown.
    /// If `person` is null, returns the club's standard wage.
    int32_t compute_club_wage_offer(const CLUB *club, const STAFF *person = nullptr, int squad_status = -1) const;
    int32_t compute_job_wage(const CLUB *club, JOB job) const;
    /// `left_out` is a player whom the club wants to buy: the fee for him does not count as spent, but a contract that a human has
    /// offered him does. `with_listed` adds the value of the players on the club's transfer list, as if they were sold.
    int64_t compute_transfer_budget(const CLUB *club, const STAFF *left_out = nullptr, bool with_listed = false) const;
    /// The same for a human who confirms the purchase of `player`, but the contract that he has offered him doesn't count either.
    /// No money is kept for bids that he hasn't confirmed yet.
    int64_t compute_budget_for_confirmation(const CLUB *club, const STAFF *player) const;

    /// Returns the highest signing-on fee that a human's board lets him promise the person. `price` is what the club pays for him
    /// besides.
    int64_t compute_signing_on_budget(const CLUB *club, const STAFF *person, int64_t price) const;

    /// To be called before a fee is paid. The part of it that the club's own budget does not cover uses up what the board has
    /// granted the manager for transfers.
    void use_granted_funds(const CLUB *club, const STAFF *player, int64_t fee);

    // ---- Matches

    int32_t compute_gate_receipts(const FIXTURE &fixture, int attendance);
    /// Runs after every match.
    void process_match_money(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);

    // ---- Grounds and boards

    enum EXPANSION { AS_ORDERED, IF_BOARD_AGREES };
    /// Despite the name: enlarges the ground to `places`, `seats` of them seats, as a division demands. Returns false if the club
    /// has no ground, or if the board may decline and does.
    bool check_stadium_expansion(const CLUB *club, int seats, int places, const COMP_RECORD *comp, EXPANSION expansion);
    /// Carries out an improvement that the board has granted.
    void improve_training_facilities(CLUB *club);
    enum BOARD_DAY { ORDINARY_DAY, DAY_OF_MEETING };
    /// Puts a club into receivership or ends it. On a DAY_OF_MEETING the board also looks for fresh money, and a neglected ground
    /// may decay.
    void update_board_state(CLUB *club, BOARD_DAY day);

private:
    void note_inherited_money(DATE today);
    void adjust_generosity(const CLUB &club);

    std::vector<CLUB_FINANCE> accounts; ///< indexed by club number
    std::vector<float> wage_shares;     ///< indexed by club number: see `get_weighted_squad_size`
    std::vector<float> generosity;      ///< indexed by club number; 1 at first
    /// Indexed by club number: the money that the club's human manager found there and has not spent yet. For a computer club it
    /// is the money that a human would find today.
    std::vector<int64_t> inherited_money;
};

inline FINANCE *finance = nullptr; ///< null until a game runs
