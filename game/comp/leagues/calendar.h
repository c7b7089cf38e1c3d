// The match days of a league, written as one text.
//
//   Sat 14 21 Aug            these dates, each moved to the nearest Saturday; the weekday holds until another one comes
//   on 26 Dec                the date itself
//   Wed a 13 Sep             m, a, e: morning, afternoon, evening. Not given: afternoon at weekends and after "on", else evening
//   Sun[Fri e Mon e3]        matches of the day that are moved: weekday, time, and the kind where it is not the nation's.
//                            Time and moves are remembered for each weekday
//   20-  28!                 no moves on this day; no club plays it on a weekday of its own
//   {even: ...|odd: ...}     the first case that holds: even, odd, leap and 2000 look at the season's year; 17-18 at the day of
//                            the month of the match day before; finals: the national side plays a tournament; an empty one always
//
// A month before that in which the season begins lies in the next year.
#pragma once

#include "game/comp/leagues/league.h"

#include <string_view>

class LEAGUE_CALENDAR
{
public:
    /// The first month of `season`, a text too, begins the season. `tv_code`: the kind of the moves that name none.
    LEAGUE_CALENDAR(const NATION *nation, int season_year, std::string_view season, int tv_code = 1);
    /// In order of date. A day that falls on or beside an earlier one, or on which the nation does not play, goes to the nearest
    /// free Wednesday.
    std::vector<LEAGUE_ROUND> read(std::string_view text);
    /// The days of `season` itself.
    std::vector<LEAGUE_ROUND> read() { return read(season); }

private:
    enum { KEPT = 7 }; ///< follows the weekdays: the date stays as it is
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
    int first_month = -1; ///< -1: until the first day has been read
    int weekday = KEPT;
    std::array<HABIT, 8> habits; ///< of each weekday
    std::vector<LEAGUE_ROUND> days;
};
