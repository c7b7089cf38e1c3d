// The figures of every player: appearances, goals, ratings and many more.
//
// `record_match` adds each match to the figures of this season, which are kept apart by class of competition (STATS_CLASS). When
// a player changes clubs, or a season ends, his figures move into his history and he begins again with zeros. The history is kept
// in a file, so functions that read it are slow.
//
// The class also knows the last five ratings of a player, and for how many years he has lived where a language is spoken.
#pragma once

#include "engine/files/file_llist.h"
#include "game/database/records.h"

#include <array>
#include <map>

class SAVED_GAME;
struct KEY_NATION;
struct FIXTURE;
struct MATCH_STATS_RECORD;

enum STATS_CLASS {
    NON_COMPETITIVE_STATS = 1, ///< clubs' friendlies, and matches of reserves, under-21 and 'B' sides and all-stars
    LEAGUE_STATS,
    CUP_STATS,
    CONTINENTAL_STATS,
    INTERNATIONAL_STATS,
    SENIOR_CLUB_STATS, ///< league, cup and continental matches together
    // Ratings that are weighted over several classes. With these, the STAT_TYPE does not matter.
    DOMESTIC_FORM = 100,
    CONTINENTAL_FORM,
    INTERNATIONAL_FORM,
};
constexpr int STATS_CLASS_COUNT = SENIOR_CLUB_STATS;

// clang-format off
enum STAT_TYPE {
    STAT_APPEARANCES = 1, STAT_GOALS, STAT_GOALS_CONCEDED, STAT_PENALTIES, STAT_ASSISTS, STAT_TEAM_GOALS, STAT_TEAM_GOALS_CONCEDED,
    STAT_WON, STAT_LOST, STAT_YELLOW_CARDS, STAT_RED_CARDS, STAT_MAN_OF_THE_MATCH,
    /// Passes completed and shots on target are in percent, tackles and dribbles per 90 minutes. STAT_AVERAGE_RATING is the
    /// last type that can be a column in a table.
    STAT_PASS_SHARE, STAT_TACKLES, STAT_DRIBBLES, STAT_SHOTS_ON_TARGET, STAT_AVERAGE_RATING,
    STAT_STEADIED_RATING, ///< mixed with the given default until he has 20 ratings
    STAT_WEIGHTED_FORM,   ///< only for DOMESTIC_FORM and the two classes after it
    STAT_STEADIED_POINTS, ///< points per match, mixed with 1.5 until he has played 20
    STAT_SHOTS,           ///< per 90 minutes, like tackles and dribbles
    STAT_MINUTES,
};
// clang-format on

/// The figures of some matches: a season in one class, or the sum of a career.
struct [[gnu::packed]] CLASS_STATS {
    uint16_t appearances = 0, as_substitute = 0, goals = 0, goals_conceded = 0, penalties_taken = 0, penalties_scored = 0;
    uint16_t assists = 0, team_goals = 0, team_goals_conceded = 0, won = 0, lost = 0, yellow_cards = 0, red_cards = 0;
    uint16_t man_of_the_match = 0;
    uint16_t rated = 0; ///< appearances with a rating; those from before the game began have none
    uint16_t rating_sum = 0, passes_tried = 0, passes_completed = 0, tackles = 0, dribbles = 0, shots = 0, shots_on_target = 0;
    uint32_t minutes = 0;

    CLASS_STATS &operator+=(const CLASS_STATS &more);
};

/// How a figure is written in a table.
struct STAT_STYLE {
    bool detail = false;           ///< "12 (3)": starts and appearances as substitute, or penalties taken and scored
    bool with_appearances = false; ///< "4 / 12"
    bool show_zero = false;
};

/// MOVE_WITHOUT_SALE is a loan, if the player has left a club for another one. It is also stored for a release, and when a player
/// without a club finds one; `get_player_history` tells the latter as a FREE_MOVE.
enum MOVE_KIND : uint8_t { PLAIN_MOVE = 0, MOVE_WITHOUT_SALE = 1, EXCHANGE_MOVE = 2, FREE_MOVE = 3 };

/// A season, or the part of it that a player spent at one club.
struct PLAYER_SPELL {
    int season_year = 0;
    ref<CLUB> club;              ///< null if the club does not exist in this game
    int32_t fee = -1;            ///< the fee of the move that brought him there; -1 if there was none
    MOVE_KIND kind = PLAIN_MOVE; ///< the kind of that move
    std::array<CLASS_STATS, STATS_CLASS_COUNT> classes = {};

    const CLASS_STATS &of(int stats_class) const { return classes.at(stats_class - 1); }
};

/// A player without figures, such as a fill-in player, gets neutral values everywhere.
class PLAYER_STATS
{
public:
    explicit PLAYER_STATS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// To be called after every match. A fixture without a competition is a simulated match of a league that does not run.
    void record_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// To be called on the day on which the seasons of this entry roll over.
    void start_new_season(const KEY_NATION &entry);
    /// Moves the player's figures into his history. To be called before he leaves his club. `destination` is the club that he
    /// joins, or the one that releases him; it may be null.
    void archive_player_stats(const STAFF *person, int32_t fee = -1, MOVE_KIND kind = PLAIN_MOVE,
                              const CLUB *destination = nullptr);
    /// To be called when a player moves between a senior club and its reserve side. Each side keeps its own figures of him.
    void change_side(const STAFF *person);
    /// Deletes all figures, because the record will belong to another person.
    void clear_player_stats(const STAFF *person);

    /// Returns the figures of this season since he joined his present club. All are 0 if he has not played.
    const CLASS_STATS &get_class_stats(const PLAYER *player, int stats_class) const;
    /// Like `get_class_stats`, but with the matches for his present club before he left it this season and came back, for example
    /// from a loan.
    CLASS_STATS get_season_at_club(const PLAYER *player, int stats_class) const;
    /// `default_value` takes the place of missing ratings in STAT_STEADIED_RATING.
    static double get_stat_value(const CLASS_STATS &stats, int type, float default_value = 6.5f);
    /// Does the same with the player's figures of this season. STAT_STEADIED_POINTS are also `default_value` if he has not
    /// played.
    double get_player_stat(const PLAYER *player, int stats_class, int type, float default_value = 6.5f) const;
    static std::string get_stat_column_name(int type);
    static std::string get_competition_class_name(int stats_class);
    /// Writes "-", or "----" for a rating, if there is no figure.
    static std::string format_stat_value(const CLASS_STATS &stats, int type, STAT_STYLE style = {});
    std::string format_player_stat(const PLAYER *player, int stats_class, int type, STAT_STYLE style = {}) const;

    /// Returns the sum of his last five ratings, or 33 if he has not played.
    int get_recent_form(const PLAYER *player) const;
    double get_last_rating(const PLAYER *player) const;
    /// "7-6-8", the oldest first.
    std::string format_recent_form(const PLAYER *player) const;
    /// Returns the average of all ratings in played matches, or in quick results.
    double get_mean_rating(bool quick_results = false) const;

    /// Returns his league appearances (STAT_APPEARANCES) or goals (STAT_GOALS) for his present club in all seasons.
    int get_career_total(const PLAYER *player, int type) const;
    /// Returns his seasons, the newest first, beginning with the present one. This and the next three functions read a file: do
    /// not call them in inner loops.
    std::vector<PLAYER_SPELL> get_player_history(const STAFF *person) const;
    int get_appearances_for_club(const STAFF *person, const CLUB *club) const;
    int get_goals_for_club(const STAFF *person, const CLUB *club) const;
    int get_career_goals(const STAFF *person) const;

    static constexpr bool BY_CONTRACT = true;
    /// Returns 0 to 10: for how many years he counts as having lived where this language is spoken. With `by_contract`, his
    /// contract with the club decides.
    int get_nation_years(const STAFF *person, const CLUB *club, int language, bool by_contract = false) const;
    /// Adds years that he has lived where this language is spoken.
    void increase_nation_years(const STAFF *person, int language, int years = 1);
    void remove_nation_years(const STAFF *person, int language);
    /// Returns how close a language is to those of his nations, from 0 to 1000. Their own first languages don't count here,
    /// except Dutch for Belgians.
    static int get_nation_affinity(const STAFF *person, int language);

private:
    /// One class of a spell that has ended, with the fee and the kind of the move that ended it. SENIOR_CLUB_STATS are not
    /// stored, because they are the sum of three other classes.
    struct [[gnu::packed]] HISTORY_RECORD {
        int16_t season_year = 0;
        ref<CLUB> club;
        CLASS_STATS stats;
        int32_t fee = -1;
        MOVE_KIND kind = PLAIN_MOVE;
        uint8_t stats_class = SENIOR_CLUB_STATS; ///< SENIOR_CLUB_STATS, without figures, if he did not play
        uint8_t is_last = false;                 ///< 1 for the last record of the spell

        bool sound() const
        {
            return club.sound() && kind <= FREE_MOVE && stats_class >= 1 && stats_class <= STATS_CLASS_COUNT && is_last <= 1;
        }
    };
    /// A player's figures for one club.
    struct AT_CLUB {
        std::vector<CLASS_STATS> season;                   ///< by class; empty if he has not played
        std::vector<CLASS_STATS> earlier;                  ///< the same, for earlier spells at this club this season
        uint16_t league_appearances = 0, league_goals = 0; ///< of all seasons

        void fields(SECTION &section);
    };
    struct ENTRY {
        /// The reserve side of a club may play in the leagues. A player can then have figures for both sides.
        AT_CLUB here, at_other_side;
        CHAIN history;
        std::array<uint8_t, 5> recent_ratings = {}; ///< the oldest first; 0 where there was no match

        void fields(SECTION &section);
    };
    /// Starts with a hundred ratings of 6.8, so that the first matches do not move the average much.
    struct [[gnu::packed]] RATING_MEAN {
        int64_t sum = 680, count = 100;
        bool sound() const { return count > 0 && sum >= 0 && count < INT64_MAX / 20 && sum <= 10 * count; }
    };

    const ENTRY &entry_of(const PLAYER *player) const;
    void add_match(const STAFF &person, int stats_class, const CLASS_STATS &match);
    bool needs_empty_line(const STAFF &person) const;
    void index_careers();
    std::vector<const STAFF_HISTORY *> career_before_the_game(const STAFF *person) const;
    bool is_in_earlier_career(const STAFF *person, int season_year) const;
    /// Returns the spells that have ended, the oldest first. Each has the fee and the kind of the move that ended it.
    std::vector<PLAYER_SPELL> past_spells(const STAFF *person) const;
    /// Restores what he did for this club and its senior or reserve side before.
    void recall_spells_at(const STAFF &person, const CLUB *club);
    void seed_nation_years(const STAFF &person);
    CLASS_STATS senior_total(const STAFF *person, const CLUB *club) const;

    std::vector<ENTRY> entries; ///< by number of the player record
    FILE_LLIST<HISTORY_RECORD> history{"player stats history.tmp"};
    std::array<RATING_MEAN, 2> rating_means;              ///< played matches, then quick results
    std::vector<std::map<uint8_t, uint8_t>> nation_years; ///< by number of the person, then by language
    std::vector<int32_t> career_lines;                    ///< lines of the database's STAFF_HISTORY, by person and season
};

inline PLAYER_STATS *player_stats = nullptr; ///< null until a game runs
