// The news of the calendar and of leagues, and the form in which a competition words its clubs' fates.
#pragma once

#include "game/comp/comp.h"
#include "game/news/news.h"

/// What is said of a club's fate in a competition or one of its stages.
struct FATE {
    int stage, fate;                                 ///< stage index and progress code, or ANY
    ROW_TEXT<WORD, WORD> headline, body = {};        ///< club, competition; empty: the next row that fits, else the general text
    NAME named = NONE;                               ///< another competition that the texts name
    int detail = ANY;                                ///< the competition's own remark: the result of `record_team_progress`
    ROW_TEXT<WORD, WORD, WORD> body_with_group = {}; ///< club, stage, competition
};
/// Says the first row that fits and has the text wanted; false when none has.
bool say_fate(NEWS_TEXT &text, std::span<const FATE> rows, ref<CLUB> club, ref<COMP_RECORD> comp, int stage, int fate,
              int detail);

/// The readers that `record_team_progress` may ask for.
enum READER_CLASS { CLUB_MANAGER = 0, HUMANS_OF_COMP = 1, HUMANS_OF_NATION = 2, HUMANS_OF_CONTINENT = 3, ALL_HUMANS = 4 };
HUMANS get_readers_of_class(int reader_class, const CLUB *club, const COMP_RECORD *comp);

/// A match has a new date. Without clubs, `cause` holds only the old date.
void post_fixture_moved_news(const FIXTURE &moved, const FIXTURE &cause);
/// `fixture` still has its old date and time.
void post_television_news(const FIXTURE &fixture, DATE new_date, int new_time, int broadcast);
/// A club has won a play-off place in one of three or four parts of the season, counted from 1.
void post_period_news(const CLUB *club, const COMP_RECORD *comp, int period, int period_count);
/// A club has been put into another regional division.
void post_regrouping_news(const CLUB *club);
