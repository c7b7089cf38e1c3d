// The news of the calendar and of leagues, and the texts in which a competition reports what becomes of its clubs.
#pragma once

#include "game/comp/comp.h"
#include "game/news/news.h"

/// A text for what becomes of a club in a competition or one of its stages.
struct FATE {
    int stage, fate; ///< stage index and progress code; ANY fits all
    /// The texts take club and competition. If one is empty, the next row that fits is used, or else the general text.
    ROW_TEXT<WORD, WORD> headline, body = {};
    NAME named = NONE;                               ///< the competition that the texts name; NONE: that of the news
    int detail = ANY;                                ///< result of `record_team_progress`, or ANY
    ROW_TEXT<WORD, WORD, WORD> body_with_group = {}; ///< arguments: club, stage, competition; used if `body` is empty
    bool is_general = false;                         ///< the general texts are used, and no row after this one
    bool short_club = false, short_comp = false;     ///< `body`, too, has the short name of the club or competition
};
/// Writes the first row that fits and has the text that is wanted, headline or body. Returns false if no row does.
bool say_fate(NEWS_TEXT &text, std::span<const FATE> rows, ref<CLUB> club, ref<COMP_RECORD> comp, int stage, int fate,
              int detail);

/// The readers that `record_team_progress` can choose.
enum READER_CLASS { CLUB_MANAGER = 0, HUMANS_OF_COMP = 1, HUMANS_OF_NATION = 2, HUMANS_OF_CONTINENT = 3, ALL_HUMANS = 4 };
HUMANS get_readers_of_class(int reader_class, const CLUB *club, const COMP_RECORD *comp);

/// Reports that a match has a new date because of `cause`, which may be empty.
void post_fixture_moved_news(const FIXTURE &moved, DATE old_date, const FIXTURE &cause);
/// Reports that television shows a match. `fixture` must still have its old date and time. `broadcast` is the code of
/// the broadcaster, 0 to 2.
void post_television_news(const FIXTURE &fixture, DATE new_date, int new_time, int broadcast);
/// Some divisions divide their season into periods, and the best club of each wins a play-off place. Reports that a club has won
/// the one of `period`, counted from 1. `period_count` is 3 or 4.
void post_period_news(const CLUB *club, const COMP_RECORD *comp, int period, int period_count);
/// Tells a club's manager that it will play in another regional division.
void post_regrouping_news(const CLUB *club);
