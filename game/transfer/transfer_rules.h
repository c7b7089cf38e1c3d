// The transfer regulations of the nations and of the European cups: windows, quotas, loans and who may play.
#pragma once

#include "game/database/game_state.h"
#include "game/transfer/transfer_offer.h"

#include <algorithm>
#include <span>
#include <string>

/// A day on which a window opens or closes, every year.
struct TRANSFER_WINDOW_POINT {
    int8_t day_of_month;
    MONTH month;
    int8_t weekday = -1; ///< moves it to the nearest such day

    DATE in_year(int year) const { return DATE::from_day_month_year(day_of_month, month, year, weekday); }
};

/// Both days belong to it.
struct TRANSFER_WINDOW {
    TRANSFER_WINDOW_POINT opens, closes;

    bool contains(DATE date) const;
};

/// The first and the last month in which a loan may end, each as year x 12 + month.
struct LOAN_PERIOD {
    int first = 0, last = 0;
};
inline int month_number(DATE date) { return date.year * 12 + date.get_month(); }
/// Today's day of the month, the 28th at most, in a month given by `month_number`.
inline DATE same_day_in(int month)
{
    return DATE::from_day_month_year(std::min(game_date.get_day_of_month(), 28), month % 12, month / 12);
}

/// What some nations count for each of their clubs.
struct [[gnu::packed]] CLUB_TRANSFER_INFO {
    uint8_t purchases = 0, free_signings = 0, loans = 0;
};

/// The end that a loan is to have from the start, or an earlier one that a club asks for.
enum LOAN_END { AS_AGREED, BEFORE_ITS_TIME };

enum WINDOW_EVENT { WINDOW_CLOSED_YESTERDAY, WINDOW_CLOSES_TODAY, WINDOW_CLOSES_NEXT_WEEK, WINDOW_OPENS_TODAY };

/// A row of the table of rules. Where a nation has none, everything is allowed: see `rules_of`.
struct TRANSFER_RULES {
    static constexpr int NO_QUOTA = 255;
    enum LOAN_LENGTH : uint8_t { FROM_NEXT_MONTH, TO_SEASON_END, THREE_MONTHS_AT_LEAST, SHORT_UNLESS_YOUNG, SHORT_OVER_21 };
    enum OPTION : uint8_t {
        TRIALISTS_MAY_PLAY = 1,
        LOANS_IN_WINDOW = 2,
        NO_LOANS_IN_DIVISION = 4,
        FIVE_LOANS_A_SEASON = 8,
        RECALL_IN_WINDOW = 16,
    };

    NAME nation_key;                      ///< NONE: the European cups, or no rules
    std::vector<TRANSFER_WINDOW> windows; ///< none: the market never closes
    LOAN_LENGTH loan_length = FROM_NEXT_MONTH;
    int options = 0;
    int foreign_quota = 50, non_eu_quota = 30; ///< in a squad

    NATION *nation() const { return named<NATION>(nation_key); }
    /// The first window that contains the date, -1 for none.
    int find_window_for_date(DATE date) const;
    bool is_open(DATE date) const { return windows.empty() || find_window_for_date(date) >= 0; }
    /// 365 while no window is open.
    int days_until_window_closes() const;

    /// Resets the counts of its clubs when their day has come.
    void process_day(DATE today) const;
    void note_signing(const TRANSFER_OFFER &offer) const;
    /// Tells its managers. The type and the texts of this news stand in window_news.cpp.
    void post_window_news(WINDOW_EVENT event, int window, DATE date) const;

    /// With WINDOWS_ALONE he takes no place that a quota could refuse him.
    enum CHECKED { WINDOWS_AND_QUOTAS, WINDOWS_ALONE };
    TRANSFER_REASON check_transfer_allowed(const CLUB *buyer, const STAFF *player, const CLUB *seller, DATE date,
                                           CHECKED checked = WINDOWS_AND_QUOTAS) const;
    /// For the buyer, or for the seller who receives the exchange players.
    TRANSFER_REASON check_offer_allowed(const TRANSFER_OFFER &offer, const CLUB *club, DATE date) const;
    TRANSFER_REASON check_loan_allowed(const CLUB *borrower, const STAFF *player, std::string *message = nullptr) const;
    /// May the club end his loan on this date?
    bool check_loan_recall_allowed(const CLUB *club, const STAFF *player, std::string *message, DATE date, LOAN_END end) const;
    LOAN_PERIOD get_loan_period(const CLUB *club, const STAFF *player) const;
};

std::span<const TRANSFER_RULES> all_transfer_rules();
/// For a nation without rules, or none, a row without windows and quotas.
const TRANSFER_RULES &rules_of(const NATION *nation);
const TRANSFER_RULES &rules_of(const CLUB *club);
