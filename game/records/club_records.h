// The records of every club and national side, such as its biggest win or its top goalscorer.
//
// Each team has a BOOK with two sets of records: of all time ("Modern Day") and of this season. `record_match` and
// `record_transfer` offer each new feat to both sets. In the evening `post_record_news` reports the new all-time records.
// `end_season` moves the season's set to the past ones. club_record_rules.h has the rules of each kind of record.
#pragma once

#include "engine/files/file_llist.h"
#include "engine/language/comp_text.h"
#include "game/records/record_texts.h"

#include <array>

class LEAGUE;
class SAVED_GAME;
class SECTION;
struct KEY_NATION;
struct MATCH_STATS_RECORD;
struct TRANSFER_OFFER;

/// One record of each kind. Empty until the club has its first record.
struct CLUB_RECORD_SET {
    /// In bytes, for a set that is not empty. Saved games have past sets of this size, so it can't grow: the past records of a
    /// new kind need a list of their own beside `past_sets`.
    static constexpr size_t STORED_SIZE = 972;

    uint16_t season_year = 0; ///< 0: the records of all time
    std::vector<RECORD_ENTRY> entries;

    const RECORD_ENTRY &operator[](int kind) const;
    RECORD_ENTRY &entry(int kind);
    /// Reads or writes only the parts of each record that its kind uses.
    void fields(SECTION &section);
};

class CLUB_RECORDS
{
public:
    // clang-format off
    enum KIND {
        HIGHEST_POSITION = 1, LOWEST_POSITION,
        HIGHEST_ATTENDANCE, HIGHEST_RECEIPTS, LOWEST_ATTENDANCE, AVERAGE_ATTENDANCE,
        BIGGEST_WIN, BIGGEST_LEAGUE_WIN, BIGGEST_DEFEAT, HIGHEST_SCORING_GAME, HIGHEST_SCORING_LEAGUE_GAME,
        MOST_WON_IN_ROW, MOST_LOST_IN_ROW, MOST_WITHOUT_LOSING, MOST_WITHOUT_WINNING,
        TOP_GOALSCORER, TOP_LEAGUE_GOALSCORER, MOST_GOALS_IN_MATCH, MOST_ASSISTS, HIGHEST_AVERAGE_RATING, MOST_MAN_OF_MATCH,
        WORST_DISCIPLINE, MOST_LEAGUE_APPEARANCES, MOST_LEAGUE_GOALS, YOUNGEST_PLAYER, OLDEST_PLAYER, MOST_CAPPED_PLAYER,
        HIGHEST_FEE_PAID, HIGHEST_FEE_RECEIVED, TRANSFER_SPENDING, TRANSFER_INCOME,
        FANS_PLAYER,
        LAST_KIND = FANS_PLAYER,
    };
    // clang-format on
    enum VIEW { MODERN_DAY = 1, THIS_SEASON = 2 };

    explicit CLUB_RECORDS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Called after every match, when the players' figures include it. A fixture without a competition is a simulated match.
    void record_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// Must be called while the player is still at his old club.
    void record_transfer(const TRANSFER_OFFER &offer);
    /// Also called for payments that a clause makes due later.
    void record_transfer_fee(int32_t amount, const CLUB *payer, const CLUB *payee);
    /// True if the buying club has never paid such a fee and it is a large sum for the club.
    bool is_record_fee(const TRANSFER_OFFER &offer) const;

    enum MOMENT { DURING_SEASON, AFTER_SEASON };
    /// Called every evening for each division, and once when its season is over.
    void record_league_positions(const LEAGUE &league, MOMENT moment);
    /// Called on the roll-over day of a key nation.
    void end_season(const KEY_NATION &entry);
    void post_record_news();

    // These functions are for the screens.

    static std::string get_set_name(VIEW view);
    static std::string get_record_name(int kind);
    /// True if the club keeps this kind of record in this set.
    static bool is_record_applicable(int kind, const CLUB *club, VIEW view);
    /// Includes the best average rating of the season so far.
    CLUB_RECORD_SET get_set(const CLUB *club, VIEW view) const;
    /// This season's set, then those of past seasons, the latest first.
    std::vector<CLUB_RECORD_SET> get_record_history(const CLUB *club) const;
    /// Returns "-" if there is no record.
    COMP_TEXT format_record_text(const CLUB *club, int kind, const RECORD_ENTRY &record) const;

private:
    static constexpr int RUN_KINDS = 4; ///< beginning with MOST_WON_IN_ROW

    /// Everything that is stored for one club.
    struct BOOK {
        CLUB_RECORD_SET modern_day, this_season;
        CHAIN past;
        std::array<RESULT_RUN, RUN_KINDS> runs; ///< the present runs; a run never spans two seasons
        int32_t home_attendance = 0;            ///< sum of all home matches this season
        int16_t matches = 0, home_matches = 0;
        int16_t home_matches_ever = 0, seasons_completed = 0;

        void fields(SECTION &section);
    };
    struct PENDING_NEWS {
        ref<CLUB> club;
        uint8_t kind = 0;
        void fields(SECTION &section);
    };
    struct STORED_SET {
        char bytes[CLUB_RECORD_SET::STORED_SIZE];
    };

    BOOK &book_of(const CLUB *club) { return books[size_t(club->id)]; }
    const BOOK &book_of(const CLUB *club) const { return books[size_t(club->id)]; }

    bool keep_for_season(const CLUB *club, int kind, const RECORD_ENTRY &feat);
    /// Stores a feat that beats the season's record, and then the all-time one. True if the new all-time record is news.
    bool offer(const CLUB *club, int kind, const RECORD_ENTRY &feat);
    bool offer_all_time(const CLUB *club, int kind, RECORD_ENTRY feat);
    bool is_news(const CLUB *club, int kind, const RECORD_ENTRY &record, const RECORD_ENTRY &old) const;
    bool is_pending(const CLUB *club, int kind) const;

    void record_careers(const MATCH_STATS_RECORD &match);
    void record_side(const FIXTURE &fixture, const MATCH_STATS_RECORD &match, int side);
    void record_result(const FIXTURE &fixture, const MATCH_STATS_RECORD &match, const RESULT_RECORD &result);
    void record_crowd(const MATCH_STATS_RECORD &match, const RESULT_RECORD &result);
    void record_runs(const RESULT_RECORD &result);
    void record_player(const FIXTURE &fixture, const MATCH_STATS_RECORD &match, int side, int index, const RESULT_RECORD &result);
    void add_to_season_total(const CLUB *club, int kind, int32_t amount);

    RECORD_ENTRY find_best_average_rating(const CLUB *club) const;
    const STAFF *choose_fans_player(const CLUB *club) const;
    void close_season(const CLUB *club, const KEY_NATION &entry);
    void store_past_set(BOOK &book);
    void seed_caps();
    void seed_careers();

    std::vector<BOOK> books; ///< indexed by club number
    std::vector<PENDING_NEWS> pending;
    FILE_LLIST<STORED_SET> past_sets{"club records history.tmp"};
};

inline CLUB_RECORDS *club_records = nullptr; ///< null until a game runs

/// Sends the news to the club's human manager; for a national side, to the human managers in its nation.
void send_club_record_news(const CLUB *club, int kind, const RECORD_ENTRY &record);
