// A record of a club or a competition, and its text.
#pragma once

#include "game/news/words.h"

#include <cmath>

class COMP_TEXT;
class TABLE_TEXT;
class SLOTS;

/// One record. Each kind of record uses only the members that it needs.
struct [[gnu::packed]] RECORD_ENTRY {
    /// A count; pounds; a league place, from 0; yellow cards; a rating x 100; the margin of a win; an age in whole years. -1: no
    /// record.
    int32_t value = -1;
    int16_t second = 0; ///< red cards; appearances behind a rating; the winners' goals; the days of an age; 1: part exchange
    ref<CLUB> club;
    uint16_t season = 0; ///< the season in which an all-time record was set
    STAFF_REF person;
    RESULT_RECORD match; ///< the match in which it was set; the latest match of a run; the date and the other club of a transfer
    DATE since;          ///< start of a run

    bool empty() const { return value < 0; }
    RESULT_RUN run() const { return {value, since, match.date}; }
    bool sound() const { return club.sound() && person.sound() && match.sound() && since.sound(); }
    /// The slots of a piece of news. They leave out the season.
    void slots(SLOTS &slot);
};

/// Returns an average rating x 100, as a record stores it. `long double` makes it round as the pages with two decimals do.
inline int32_t rating_for_record(double rating) { return int32_t(std::lrint(100.0L * rating)); }

/// A record with the context in which it is told.
struct RECORD_TELLING {
    const RECORD_ENTRY &record;
    const CLUB *club;
    const COMP_RECORD *comp = nullptr; ///< null for a record of the club itself
    bool in_news = false;
    bool runs_on = false; ///< the run of matches has not ended yet
};
std::vector<ARGUMENT> record_words(const TABLE_TEXT &text, const RECORD_TELLING &telling);
/// The text of a line on a screen. "-" if there is no record.
COMP_TEXT format_record_line(const TABLE_TEXT &text, const RECORD_TELLING &telling);
