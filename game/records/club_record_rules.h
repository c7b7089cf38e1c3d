// The rules of a club's 32 records: what is kept of each, which feat is the greater, when it is news and how it reads.
#pragma once

#include "game/records/club_records.h"

enum KEPT_BY : uint8_t { ALL_TEAMS, CLUBS_ONLY, NATIONAL_SIDES_ONLY };
/// What makes one feat greater than another.
enum RANKED_BY : uint8_t {
    BY_VALUE,
    BY_BOTH_VALUES, ///< of equal values, the second
    LOWEST_FIRST,   ///< the same the other way round
    BY_CARDS,       ///< a dismissal counts three bookings
    BY_PLACE,       ///< of the greater league, and in it the better place
    BY_PLACE_FROM_BELOW,
};
/// Conditions for news, besides a season and a value that are high enough.
enum NEWS_WHEN : uint8_t {
    ALWAYS_NEWS = 0,
    NEW_HOLDER = 1,
    NEW_SEASON = 2,          ///< with NEW_HOLDER: either of them
    NEW_RUN = 4,             ///< not when a run that has been announced goes on
    TWO_OF_EACH = 8,         ///< yellow and red cards
    BY_REPUTATION = 16,      ///< the value grows by 1000 for each point of it
    FIFTY_HOME_MATCHES = 32, ///< have been played since the game began
    AFTER_A_GREAT_ONE = 64,  ///< the record that it beats had the value for news already
};

struct CLUB_RECORD_RULES {
    /// What is stored of a record; the last five belong to the match or the transfer.
    enum PART : uint16_t {
        VALUE = 1,
        SECOND = 2,
        SEASON = 4,
        PERSON = 8,
        SINCE = 16,
        MATCH = 32, ///< all of it
        COMP_OF_MATCH = 64,
        OPPONENT = 128,
        DAY = 256,
    };

    const char *name;
    int parts;
    KEPT_BY kept_by;
    RANKED_BY ranked_by;
    int seasons, least; ///< news after so many seasons, and from this value on
    int news_when;
    RECORD_TEXT line, news;
    int echo_of = 0; ///< no news of its own on a day on which this kind has one
    int praise = 0;  ///< for the player who sets it

    /// Each part becomes what `visit` makes of it.
    constexpr void visit_stored_parts(RECORD_ENTRY &record, auto visit) const
    {
        if (parts & VALUE) record.value = visit(int32_t(record.value));
        if (parts & SECOND) record.second = visit(int16_t(record.second));
        if (parts & SEASON) record.season = visit(uint16_t(record.season));
        if (parts & PERSON) record.person = visit(record.person);
        if (parts & SINCE) record.since = visit(record.since);
        if (parts & MATCH) record.match = visit(record.match);
        if (parts & COMP_OF_MATCH) record.match.comp = visit(record.match.comp);
        if (parts & OPPONENT) record.match.opponent = visit(record.match.opponent);
        if (parts & DAY) record.match.date = visit(record.match.date);
    }
    /// Writes or reads those parts.
    void store(SECTION &section, RECORD_ENTRY &record) const;
};

/// From 1 on.
const CLUB_RECORD_RULES &rules_of_club_record(int kind);
