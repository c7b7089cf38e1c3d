// The 41 authorities that turn cards into bans.
#pragma once

#include "game/database/records.h"

#include <optional>
#include <string>

struct FIXTURE;
struct MATCH_PLAYER_STATS;

/// What `COMP::ruling_body` holds.
// clang-format off
enum RULING_BODY_INDEX : int8_t {
    NO_BODY = -1,
    BODY_INTERNATIONAL, BODY_EUROPE, BODY_SOUTH_AMERICA, BODY_ARGENTINA, BODY_BELGIAN_LEAGUE, BODY_BELGIAN_CUP,
    BODY_BRAZILIAN_NATIONAL, BODY_BRAZILIAN_REGIONAL, BODY_DENMARK, BODY_ENGLAND, BODY_FINNISH_LEAGUE, BODY_FINNISH_CUP,
    BODY_FRANCE, BODY_GERMAN_LEAGUE, BODY_GERMAN_CUP, BODY_HOLLAND, BODY_IRELAND, BODY_ITALIAN_LEAGUE, BODY_ITALIAN_CUP,
    BODY_JAPANESE_LEAGUE, BODY_JAPANESE_CUP, BODY_NORWEGIAN_LEAGUE, BODY_NORWEGIAN_CUP, BODY_PORTUGAL,
    BODY_SCOTTISH_LEAGUE, BODY_SCOTTISH_CUP, BODY_SPANISH_LEAGUE, BODY_SPANISH_CUP, BODY_SWEDISH_LEAGUE, BODY_SWEDISH_CUP,
    BODY_USA, BODY_POLAND, BODY_GREECE, BODY_CROATIA, BODY_AUSTRALIA, BODY_OCEANIA, BODY_NORTHERN_IRELAND,
    BODY_TURKISH_LEAGUE, BODY_TURKISH_CUP, BODY_RUSSIA, BODY_WALES,
    RULING_BODY_COUNT,
};
// clang-format on

enum BODY_KIND : uint8_t { LEAGUE_BODY, CUP_BODY, CONTINENTAL_BODY, INTERNATIONAL_BODY, BODY_KINDS };

struct [[gnu::packed]] BAN_RECORD {
    enum REASON : uint8_t { POINTS, YELLOW_CARDS, RED_CARDS, MISCONDUCT, SUCCESSIVE_YELLOW_CARDS, UNPROFESSIONAL_BEHAVIOUR };
    enum FLAG : uint8_t { FURTHER = 1, GLOBAL = 2 };

    int8_t matches = -1; ///< -1: a ban of days
    int8_t served = 0;
    int16_t days = -1; ///< -1: a ban of matches
    DATE start;
    int8_t bodies[BODY_KINDS] = {NO_BODY, NO_BODY, NO_BODY, NO_BODY}; ///< a match under any of them counts
    uint8_t reason = POINTS;
    int16_t count = 0; ///< of the cards or points
    uint8_t flags = 0;

    bool in_days() const { return matches < 0; }
    DATE end() const { return start.add_days(days); } ///< of a ban of days: the first on which he is free
    bool names(int body) const;
    void add_body(int body);
    bool sound() const;
};
static_assert(sizeof(BAN_RECORD) == 20);

/// What a body holds against one person; each body uses the counts that its rules need.
struct [[gnu::packed]] CARD_RECORD {
    int8_t body = BODY_INTERNATIONAL;
    uint8_t parked = 0; ///< set aside while he is on loan beyond the body's reach
    uint8_t bookings = 0, red_cards = 0;
    int16_t points = 0;
    uint16_t recent = 0;         ///< a bit for each of his last matches, the newest lowest: he was booked
    uint8_t points_bans[3] = {}; ///< this season, the last and the one before

    bool sound() const { return body >= 0 && body < RULING_BODY_COUNT && points >= 0 && points < 10000; }
};

/// What one player got in one match.
struct CARDS {
    int yellow = 0; ///< 0..2
    bool red = false;
    int offences[2] = {}; ///< `offence::CLASS` of his first and second card

    CARDS() = default;
    explicit CARDS(const MATCH_PLAYER_STATS &player);
    bool second_yellow() const { return red && yellow >= 2; }
    bool straight_red() const { return red && yellow < 2; }
    /// What a straight red card was for, else 0.
    int red_offence() const { return straight_red() ? offences[yellow] : 0; }
};

/// A ban of matches and what it is for; of no matches, none.
struct SENTENCE {
    int matches = 0;
    BAN_RECORD::REASON reason = BAN_RECORD::YELLOW_CARDS;
    int count = 0;
};

/// A match before a body.
struct HEARING {
    CARD_RECORD &record;
    CARDS cards;
    DATE date;
    int season_year;
};

/// When a ban starts, or a ruling is made.
enum class BAN_DAY : uint8_t {
    NEVER,
    TODAY,
    TOMORROW,
    NEXT_MONDAY,
    NEXT_THURSDAY,
    IN_A_WEEK,
    IN_A_FORTNIGHT,
    THE_15TH,
    THE_24TH
};
DATE get_ban_date(BAN_DAY day, DATE today);

struct RULING_BODY {
    enum ODDITY : uint8_t {
        RED_WINS = 1,               ///< when cards of both colours ban him in one match, the red one is the reason given
        SPARES_FIRST_OFFENDERS = 2, ///< no hearing for a first red card
        ONLY_GRAVE_OFFENCES = 4,    ///< no hearing for merely denying a chance
        RED_CARD_BANS_AT_ONCE = 8,  ///< whatever `ban_starts` says
        RULES_LATER_ON_BOOKINGS = 16,
        RED_BARS_LEAGUE_AND_CUP = 32,
    };

    BODY_KIND kind;
    NAME nation, continent;
    int strictness;    ///< 1..17: how long it bans for a serious offence
    const char *scope; ///< none: the adjective of its nation or continent
    SENTENCE (*on_bookings)(HEARING &);
    int (*on_red_card)(HEARING &); ///< matches
    BAN_DAY hears_offences;
    uint8_t oddities = 0;
    BAN_DAY ban_starts = BAN_DAY::TODAY;

    int index() const;
    /// Its nation, or one of its continent, is run in this game.
    bool exists() const;
    bool covers(const CLUB *club) const;
    std::string get_scope_name(int form) const;
    /// The matches that a hearing adds for a straight red card.
    int matches_for_offence(const CARDS &cards) const;
    /// The matches that his next booking would cost; 0 for none.
    int is_ban_threshold(CARD_RECORD record, DATE date, int season_year) const;
};

/// An index out of range is reported and read as the international body.
const RULING_BODY &get_ruling_body(int index);
/// The Scottish league's ban for every 16 points, which it takes off the record.
SENTENCE settle_scottish_points(CARD_RECORD &record);
