// The rules of a club's 32 records: what is stored, which feat is greater, when a record is news, and its texts.
#pragma once

#include "game/news/table_text.h"
#include "game/records/club_records.h"

enum KEPT_BY : uint8_t { ALL_TEAMS, CLUBS_ONLY, NATIONAL_SIDES_ONLY };
/// How two feats are compared.
enum RANKED_BY : uint8_t {
    BY_VALUE,
    BY_BOTH_VALUES, ///< if the first values are equal, the second decides
    LOWEST_FIRST,   ///< the lowest value is the record; if equal, the lowest second value
    BY_CARDS,       ///< a red card counts as much as three yellow cards
    BY_PLACE,       ///< the greater league, then the better place in it; BY_PLACE_FROM_BELOW is the reverse
    BY_PLACE_FROM_BELOW,
};
/// Conditions for news, in addition to the least number of seasons and the least value.
enum NEWS_WHEN : uint8_t {
    ALWAYS_NEWS = 0,
    NEW_HOLDER = 1,
    NEW_SEASON = 2,          ///< together with NEW_HOLDER: either is enough
    NEW_RUN = 4,             ///< not if a run that has already been announced continues
    TWO_OF_EACH = 8,         ///< at least two yellow and two red cards
    BY_REPUTATION = 16,      ///< the least value grows by 1000 for each point of the club's reputation
    FIFTY_HOME_MATCHES = 32, ///< at least fifty home matches since the game began
    AFTER_A_GREAT_ONE = 64,  ///< the old record must already have had the least value for news
};

struct CLUB_RECORD_RULES {
    /// The stored parts of a record. The last four are about the match or the transfer.
    enum PART : uint16_t {
        VALUE = 1,
        SECOND = 2,
        SEASON = 4,
        PERSON = 8,
        SINCE = 16,
        MATCH = 32, ///< the whole match
        COMP_OF_MATCH = 64,
        OPPONENT = 128,
        DAY = 256,
    };

    const char *name;
    int parts;
    KEPT_BY kept_by;
    RANKED_BY ranked_by;
    /// News only after this many completed seasons, and from this value on. With LOWEST_FIRST the value is negated: -19 means
    /// 19 or less.
    int seasons, least;
    int news_when;
    TABLE_TEXT line, news;
    int echo_of = 0; ///< no news if the record of this kind is news on the same day
    int praise = 0;  ///< added to the player's score in the match if the record is news

    /// Replaces each stored part by what `visit` returns for it.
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
    /// Writes or reads the stored parts.
    void store(SECTION &section, RECORD_ENTRY &record) const;
};

/// `kind` counts from 1.
const CLUB_RECORD_RULES &rules_of_club_record(int kind);
