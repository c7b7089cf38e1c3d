// A record of a club or a competition, and how it reads: an English text with a letter for each of its placeholders.
#pragma once

#include "game/news/words.h"

class COMP_TEXT;
class SLOTS;

/// One record. Each kind fills in what applies to it.
struct [[gnu::packed]] RECORD_ENTRY {
    int32_t value = -1; ///< the count; yellow cards; a rating x 100; a win's margin; an age in whole years. -1: no record
    int16_t second = 0; ///< red cards; the appearances behind a rating; the winners' goals; the days of an age; 1: part exchange
    ref<CLUB> club;
    uint16_t season = 0; ///< in which an all-time record was set
    STAFF_REF person;
    RESULT_RECORD match; ///< in which it was set; of a run, its latest; of a transfer, its date and the other club
    DATE since;          ///< the start of a run

    bool empty() const { return value < 0; }
    RESULT_RUN run() const { return {value, since, match.date}; }
    bool sound() const { return club.sound() && person.sound() && match.sound() && since.sound(); }
    /// In a piece of news, which never names the season.
    void slots(SLOTS &slot);
};

/// Capital letters stand for words, small ones for numbers and for the choice among alternatives: see `record_word`.
struct RECORD_TEXT {
    std::string_view with, english;

    consteval RECORD_TEXT(const char *letters = "", const char *text = "") : with(letters), english(text)
    {
        size_t next = 0;
        for (size_t at = 0; at < english.size(); at++) {
            if (english[at] != '[' && english[at] != '<') continue;
            const bool is_word = english[at] == '<' && source_text::conversion(english, at) == 's';
            if (next == with.size() || (with[next] >= 'A' && with[next] <= 'Z') != is_word)
                throw "the letters do not fit the text";
            next++;
        }
        if (next != with.size()) throw "too many letters";
    }
};

/// Whose record is told, and where.
struct RECORD_TELLING {
    const RECORD_ENTRY &record;
    const CLUB *club;
    const COMP_RECORD *comp = nullptr; ///< none: it is the club's own record
    bool in_news = false;
    bool runs_on = false; ///< games in a row that have not ended
};
std::vector<ARGUMENT> record_words(const RECORD_TEXT &text, const RECORD_TELLING &telling);
/// A line on a screen; "-" for no record.
COMP_TEXT format_record_line(const RECORD_TEXT &text, const RECORD_TELLING &telling);
