// Reads the match days of a league, which are written as one text.
//
//   Sat 14 21 Aug            the Saturdays nearest to these dates; the weekday counts until another one is named
//   on 26 Dec                this very date
//   Wed a 13 Sep             in the afternoon; m is morning, e evening. Without a letter matches are played in the afternoon at
//                            weekends and after "on", otherwise in the evening
//   Sun[Fri e Mon e3]        two matches of each day are moved, mostly for television: to Friday evening and Monday evening. The
//                            number is the kind of the move (MATCHDAY_ENTRY), if it is not the nation's usual one. "Sun[]" ends
//                            the moves
//   20-  28!                 no match of this day is moved; after "!", no club plays on a weekday of its own either
//   {even: ...|odd: ...}     only the first case that applies. "even", "odd", "leap" and "2000" look at the season's year,
//                            "17-18" at the day of the month of the match day before, "finals" at whether the national side
//                            plays in a great tournament. A case without a condition, "|: ...", always applies
//
// Times and moves are remembered for each weekday. Months before the one in which the season begins belong to the next year.
#pragma once

#include "game/comp/leagues/league.h"

#include <string_view>

class LEAGUE_CALENDAR
{
public:
    /// `season` is a text in this format. Its first month begins the season. `tv_code` is the nation's usual kind of move, for moves
    /// without a number.
    LEAGUE_CALENDAR(const NATION *nation, int season_year, std::string_view season, int tv_code = 1);
    /// Returns the match days in order of date. A day on or next to an earlier one, or on which the nation does not play, goes
    /// to the nearest free Wednesday.
    std::vector<LEAGUE_ROUND> read(std::string_view text);
    /// Returns the match days of `season` itself.
    std::vector<LEAGUE_ROUND> read() { return read(season); }

private:
    enum { KEPT = 7 }; ///< instead of a weekday: the date stays as it is
    struct HABIT {
        int time = -1;
        std::string_view moves;
    };

    void read_words(std::string_view text);
    void read_cases(std::string_view cases);
    bool holds(std::string_view name) const;
    void add_day(std::string_view date, int month);
    bool is_free(DATE date, size_t own, size_t among) const;
    void separate_days();

    const NATION *nation;
    int season_year, tv_code;
    std::string_view season;
    int first_month = -1; ///< -1 until the first day has been read
    int weekday = KEPT;
    std::array<HABIT, 8> habits; ///< one for each weekday, and one for KEPT
    std::vector<LEAGUE_ROUND> days;
};
