// The transfer regulations of the nations and of the European cups: windows, quotas, loans and who may play.
//
// Each nation with rules of its own has a row in the table in transfer_rules.cpp. `rules_of` finds the row; its functions say
// what is allowed. deal_checks.h asks them together with everything else that may stop a deal.
#pragma once

#include "game/database/game_state.h"
#include "game/transfer/transfer_offer.h"

#include <algorithm>
#include <span>
#include <string>

/// The day on which a window opens or closes every year.
struct TRANSFER_WINDOW_POINT {
    int8_t day_of_month;
    MONTH month;
    int8_t weekday = -1; ///< moves the date to the nearest such weekday; -1 for none

    DATE in_year(int year) const { return DATE::from_day_month_year(day_of_month, month, year, weekday); }
};

/// The window is open on both days.
struct TRANSFER_WINDOW {
    TRANSFER_WINDOW_POINT opens, closes;

    bool contains(DATE date) const;
};

/// The first and the last month in which a loan may end, each as a `month_number`.
struct LOAN_PERIOD {
    int first = 0, last = 0;
};
inline int month_number(DATE date) { return date.year * 12 + date.get_month(); }
/// Returns today's day of the month, but the 28th at most, in the month of a `month_number`.
inline DATE same_day_in(int month)
{
    return DATE::from_day_month_year(std::min(game_date.get_day_of_month(), 28), month % 12, month / 12);
}

/// The signings that some nations limit, counted for each of their clubs.
struct [[gnu::packed]] CLUB_TRANSFER_INFO {
    uint8_t purchases = 0, free_signings = 0, loans = 0;
};

/// Whether a loan ends on the day that was agreed, or earlier because a club asks for it.
enum LOAN_END { AS_AGREED, BEFORE_ITS_TIME };

enum WINDOW_EVENT { WINDOW_CLOSED_YESTERDAY, WINDOW_CLOSES_TODAY, WINDOW_CLOSES_NEXT_WEEK, WINDOW_OPENS_TODAY };

/// A row of the table of rules.
struct TRANSFER_RULES {
    static constexpr int NO_QUOTA = 255;
    /// When a loan may end. A short loan ends within four months.
    enum LOAN_LENGTH : uint8_t {
        FROM_NEXT_MONTH,       ///< in any month until the end of the season
        TO_SEASON_END,         ///< only at the end of the season
        THREE_MONTHS_AT_LEAST, ///< from the third month on
        SHORT_UNLESS_YOUNG,    ///< short; from June to December, players under 24 may stay until the end of the season
        SHORT_OVER_21,         ///< short for players over 21; the others may stay until the end of the season
    };
    enum OPTION : uint8_t {
        TRIALISTS_MAY_PLAY = 1,
        LOANS_IN_WINDOW = 2,      ///< loans only while a window is open
        NO_LOANS_IN_DIVISION = 4, ///< no loans between clubs of the same division
        FIVE_LOANS_A_SEASON = 8,  ///< at most
        RECALL_IN_WINDOW = 16,    ///< a loan may be cut short only while a window is open
    };

    NAME nation_key;                      ///< NONE for the European cups, and for nations without rules
    std::vector<TRANSFER_WINDOW> windows; ///< empty if the market never closes
    LOAN_LENGTH loan_length = FROM_NEXT_MONTH;
    int options = 0;
    /// The most players of the kind in a squad, or NO_QUOTA. A squad has 50 places, so a quota of 50 hardly limits anything.
    /// `non_eu_quota` only keeps clubs in Europe from bidding.
    int foreign_quota = 50, non_eu_quota = 30;

    NATION *nation() const { return named<NATION>(nation_key); }
    /// Returns the number of the first window that contains the date, or -1.
    int find_window_for_date(DATE date) const;
    bool is_open(DATE date) const { return windows.empty() || find_window_for_date(date) >= 0; }
    /// True if the window applies to the club's division. In Portugal the two national divisions have windows of their own.
    bool has_window(const CLUB *club, int window) const;
    /// Returns 365 while no window is open.
    int days_until_window_closes() const;

    /// Resets the counted signings of the nation's clubs, if it is the day for it.
    void process_day(DATE today) const;
    void note_signing(const TRANSFER_OFFER &offer) const;
    /// Tells the nation's managers. The texts are in window_news.cpp.
    void post_window_news(WINDOW_EVENT event, int window, DATE date) const;

    /// WINDOWS_ALONE ignores the quotas.
    enum CHECKED { WINDOWS_AND_QUOTAS, WINDOWS_ALONE };
    TRANSFER_REASON check_transfer_allowed(const CLUB *buyer, const STAFF *player, const CLUB *seller, DATE date,
                                           CHECKED checked = WINDOWS_AND_QUOTAS) const;
    /// Checks the offer for `club`: the buyer, or the seller who receives the exchange players.
    TRANSFER_REASON check_offer_allowed(const TRANSFER_OFFER &offer, const CLUB *club, DATE date) const;
    TRANSFER_REASON check_loan_allowed(const CLUB *borrower, const STAFF *player, std::string *message = nullptr) const;
    /// True if the player's loan may end on this date. `club` is the borrower or the lender.
    bool check_loan_recall_allowed(const CLUB *club, const STAFF *player, std::string *message, DATE date, LOAN_END end) const;
    LOAN_PERIOD get_loan_period(const CLUB *club, const STAFF *player) const;
};

std::span<const TRANSFER_RULES> all_transfer_rules();
/// Returns the nation's rules. A nation without rules, or null, gets a row without windows and quotas.
const TRANSFER_RULES &rules_of(const NATION *nation);
const TRANSFER_RULES &rules_of(const CLUB *club);
