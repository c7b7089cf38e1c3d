// A scout's notes about the players of the club whose matches he watches.
#pragma once

#include "game/database/records.h"

/// One player in one match. It is saved as raw bytes, so its layout must not change, although nobody
/// reads some of the figures.
struct [[gnu::packed]] SCOUTED_MATCH {
    int16_t day = 0, year = 0;
    int32_t opponent = -1; ///< the number of a club, negative for a match against its reserves, except those of club 0
    uint8_t goals_for = 0, goals_against = 0;
    int32_t match_stats = -1; ///< the number of the match in MATCH_STATS, or -1
    uint8_t side = 0;         ///< a FIXTURE_SIDE
    uint8_t minutes = 0, goals = 0, assists = 0, goals_conceded = 0;
    uint8_t bookings = 0, sent_off = 0, rating = 0;
    uint8_t passes_tried = 0, passes_completed = 0, chances_created = 0, tackles_tried = 0, tackles_won = 0;
    uint8_t blocks_in_area = 0; ///< despite the name, key tackles
    uint8_t headers_tried = 0, headers_won = 0, key_headers = 0, blocks = 0;
    uint8_t dribbles = 0, shots = 0, shots_on_target = 0, fouls_committed = 0, fouls_suffered = 0, offsides = 0;
    uint8_t penalties_taken = 0, penalties_scored = 0;
    enum PART : uint8_t { STARTED = 1, CAME_ON = 2, LEFT_EARLY = 4 }; ///< LEFT_EARLY: he went off hurt or was sent off
    uint8_t how = 0;                                                  ///< STARTED or CAME_ON, perhaps with LEFT_EARLY

    DATE date() const { return DATE(day, year); }
    const CLUB *get_opponent() const { return ref<CLUB>::numbered(std::abs(opponent)); }
    bool sound() const { return date().sound() && ref<CLUB>::numbered(std::abs(opponent)).sound(); }
};
static_assert(sizeof(SCOUTED_MATCH) == 41);

/// A player of the watched club, with the last ten matches in which he was seen. It is saved as raw bytes, so its layout must not
/// change.
struct [[gnu::packed]] SCOUTED_PLAYER {
    static constexpr int MATCHES_KEPT = 10;

    ref<STAFF> person;
    int16_t matches_watched = 0;
    SCOUTED_MATCH matches[MATCHES_KEPT];
    int8_t first = 0, count = 0; ///< of the ring buffer `matches`

    /// Index 0 is the oldest match.
    const SCOUTED_MATCH &get_match(int index) const { return matches[(first + index) % MATCHES_KEPT]; }
    void add_match(const SCOUTED_MATCH &match);
    int total(uint8_t SCOUTED_MATCH::*figure) const;
    double average_rating() const; ///< 0 if there are no matches
    bool sound() const;
};
static_assert(sizeof(SCOUTED_PLAYER) == 418);
