// The 41 authorities that turn cards into bans.
//
// Each competition belongs to one RULING_BODY, a row of rules. The body keeps a CARD_RECORD for each person who has been booked
// or sent off. After a match its rules look at the record and the new cards (a HEARING) and return the ban (a SENTENCE).
// discipline.h applies them.
#pragma once

#include "game/database/records.h"

#include <optional>
#include <string>

struct FIXTURE;
struct MATCH_PLAYER_STATS;

/// The values of `COMP::ruling_body`, in the order of the table in ruling_body.cpp. Saved games have these numbers, and a date
/// for each body. So a new one goes to the end, and needs a new version of the saved games (`DISCIPLINE::fields`).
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

    int8_t matches = -1; ///< -1: the ban is counted in days
    int8_t served = 0;
    int16_t days = -1; ///< -1: the ban is counted in matches
    DATE start;
    /// Indexed by BODY_KIND, so a ban has at most one body of each kind. It applies to the matches of all of them, and each of
    /// these matches counts as served.
    int8_t bodies[BODY_KINDS] = {NO_BODY, NO_BODY, NO_BODY, NO_BODY};
    uint8_t reason = POINTS;
    int16_t count = 0; ///< number of cards or points that led to the ban
    uint8_t flags = 0; ///< FURTHER: a second ban has been joined with it. GLOBAL: it applies in every competition.

    bool in_days() const { return matches < 0; }
    DATE end() const { return start.add_days(days); } ///< for a ban in days: the first day on which he may play again
    bool names(int body) const;
    void add_body(int body);
    bool sound() const;
};
static_assert(sizeof(BAN_RECORD) == 20);

/// The cards that a body holds against one person. Each body uses only the counts that its rules need.
struct [[gnu::packed]] CARD_RECORD {
    int8_t body = BODY_INTERNATIONAL;
    uint8_t parked = 0; ///< 1 while he is on loan outside the body's area
    uint8_t bookings = 0, red_cards = 0;
    int16_t points = 0;
    uint16_t recent = 0;         ///< one bit for each of his last matches, the latest in the lowest bit: 1 if he was booked
    uint8_t points_bans[3] = {}; ///< number of bans for points in this season, the last one and the one before

    bool sound() const { return body >= 0 && body < RULING_BODY_COUNT && points >= 0 && points < 10000; }
};

/// One player's cards in one match.
struct CARDS {
    int yellow = 0; ///< 0 to 2
    bool red = false;
    int offences[2] = {}; ///< an `offence::CLASS` for his first and second card

    CARDS() = default;
    explicit CARDS(const MATCH_PLAYER_STATS &player);
    bool second_yellow() const { return red && yellow >= 2; }
    bool straight_red() const { return red && yellow < 2; }
    /// The offence that led to a straight red card, or 0.
    int red_offence() const { return straight_red() ? offences[yellow] : 0; }
};

/// A ban in matches with its reason. 0 matches mean no ban.
struct SENTENCE {
    int matches = 0;
    BAN_RECORD::REASON reason = BAN_RECORD::YELLOW_CARDS;
    int count = 0;
};

/// The facts that a body considers after one player's match.
struct HEARING {
    CARD_RECORD &record;
    CARDS cards;
    DATE date;
    int season_year;
};

/// The day on which a ban starts or a body announces its ruling.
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
        RED_WINS = 1, ///< if a yellow and a red card both lead to a ban in one match, the red card is the reason given
        SPARES_FIRST_OFFENDERS = 2, ///< no hearing for a player's first red card
        ONLY_GRAVE_OFFENCES = 4,    ///< no hearing if he only denied a goal-scoring chance
        RED_CARD_BANS_AT_ONCE = 8,  ///< `ban_starts` is ignored
        /// Bans for bookings, too, are announced on the day that `hears_offences` gives.
        RULES_LATER_ON_BOOKINGS = 16,
        /// A red card without a yellow one bans the player from both the nation's league and its cup.
        RED_BARS_LEAGUE_AND_CUP = 32,
    };

    BODY_KIND kind;
    NAME nation, continent;
    int strictness;    ///< 1 to 17: how long the body bans for a serious offence
    const char *scope; ///< null: the adjective of the body's nation or continent
    SENTENCE (*on_bookings)(HEARING &);
    int (*on_red_card)(HEARING &); ///< returns the ban in matches
    /// The day on which it announces the matches of `matches_for_offence`, or NEVER.
    BAN_DAY hears_offences;
    uint8_t oddities = 0;
    BAN_DAY ban_starts = BAN_DAY::TODAY;

    int index() const;
    /// True if the body's nation is played in this game. For Oceania any nation of the continent will do, and the international, the
    /// European and the South American body always exist.
    bool exists() const;
    bool covers(const CLUB *club) const;
    std::string get_scope_name(int form) const;
    /// The additional matches that a hearing imposes for a straight red card.
    int matches_for_offence(const CARDS &cards) const;
    /// Despite its name a number: how many matches he would miss after his next booking.
    int is_ban_threshold(CARD_RECORD record, DATE date, int season_year) const;
};

/// Reports an error and returns the international body if `index` is out of range.
const RULING_BODY &get_ruling_body(int index);
/// The Scottish league bans a player for every 16 points, and then removes them from his record.
SENTENCE settle_scottish_points(CARD_RECORD &record);
