// Every player's figures: this season by class of competition, his career, his last five ratings, his years abroad.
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
    NON_COMPETITIVE_STATS = 1, ///< friendlies and reserve matches
    LEAGUE_STATS,
    CUP_STATS,
    CONTINENTAL_STATS,
    INTERNATIONAL_STATS,
    SENIOR_CLUB_STATS, ///< league, cup and continental together
    // Ratings weighted over several classes, whatever the type asked for
    DOMESTIC_FORM = 100,
    CONTINENTAL_FORM,
    INTERNATIONAL_FORM,
};
constexpr int STATS_CLASS_COUNT = SENIOR_CLUB_STATS;

// clang-format off
enum STAT_TYPE {
    STAT_APPEARANCES = 1, STAT_GOALS, STAT_GOALS_CONCEDED, STAT_PENALTIES, STAT_ASSISTS, STAT_TEAM_GOALS, STAT_TEAM_GOALS_CONCEDED,
    STAT_WON, STAT_LOST, STAT_YELLOW_CARDS, STAT_RED_CARDS, STAT_MAN_OF_THE_MATCH,
    STAT_PASS_SHARE, STAT_TACKLES, STAT_DRIBBLES, STAT_SHOTS_ON_TARGET, STAT_AVERAGE_RATING, ///< up to here they have a column
    STAT_STEADIED_RATING, ///< leans towards the given default until he has 20 appearances
    STAT_WEIGHTED_FORM,
    STAT_STEADIED_POINTS, ///< per match; leans towards 1.5
    STAT_SHOTS,           ///< in 90 minutes, like tackles and dribbles
    STAT_MINUTES,
};
// clang-format on

/// The figures of some matches: of a season in one class, or summed over a career.
struct [[gnu::packed]] CLASS_STATS {
    uint16_t appearances = 0, as_substitute = 0, goals = 0, goals_conceded = 0, penalties_taken = 0, penalties_scored = 0;
    uint16_t assists = 0, team_goals = 0, team_goals_conceded = 0, won = 0, lost = 0, yellow_cards = 0, red_cards = 0;
    uint16_t man_of_the_match = 0;
    uint16_t rated = 0; ///< the appearances that have a rating: not those from before the game began
    uint16_t rating_sum = 0, passes_tried = 0, passes_completed = 0, tackles = 0, dribbles = 0, shots = 0, shots_on_target = 0;
    uint32_t minutes = 0;

    CLASS_STATS &operator+=(const CLASS_STATS &more);
};

/// How a figure is written in a table.
struct STAT_STYLE {
    bool detail = false;           ///< "12 (3)": starts and substitute appearances; penalties taken and scored
    bool with_appearances = false; ///< "4 / 12"
    bool show_zero = false;
};

enum MOVE_KIND : uint8_t { PLAIN_MOVE = 0, LOAN_OR_RELEASE = 1, EXCHANGE_MOVE = 2, FREE_MOVE = 3 };

/// A season, or the part of it that he spent at one club.
struct PLAYER_SPELL {
    int season_year = 0;
    ref<CLUB> club;              ///< none: a club that this game does not have
    int32_t fee = -1;            ///< of the move that brought him there; -1 none
    MOVE_KIND kind = PLAIN_MOVE; ///< of that move
    std::array<CLASS_STATS, STATS_CLASS_COUNT> classes = {};

    const CLASS_STATS &of(int stats_class) const { return classes.at(stats_class - 1); }
};

/// A player without figures, a fill-in player for example, gets the neutral value everywhere.
class PLAYER_STATS
{
public:
    explicit PLAYER_STATS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// After every match. A fixture without a competition is a simulated one, of a league that does not run.
    void record_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// On an entry's roll-over day.
    void start_new_season(const KEY_NATION &entry);
    /// Closes his spell at his present club, before he leaves it for `destination` (which may be none).
    void archive_player_stats(const STAFF *person, int32_t fee = -1, MOVE_KIND kind = PLAIN_MOVE,
                              const CLUB *destination = nullptr);
    /// He goes from the senior side to the reserve side of his club, or back: each keeps its figures.
    void change_side(const STAFF *person);
    /// His record goes to somebody else.
    void clear_player_stats(const STAFF *person);

    /// This season's; all zeros without a match. They begin anew when he changes clubs.
    const CLASS_STATS &get_class_stats(const PLAYER *player, int stats_class) const;
    /// With what he did for his present club before he left it this season and came back, from a loan for example.
    CLASS_STATS get_season_at_club(const PLAYER *player, int stats_class) const;
    static double get_stat_value(const CLASS_STATS &stats, int type, float default_value = 6.5f);
    double get_player_stat(const PLAYER *player, int stats_class, int type, float default_value = 6.5f) const;
    static std::string get_stat_column_name(int type);
    static std::string get_competition_class_name(int stats_class);
    /// "-", or "----" for a rating, where there is nothing to tell.
    static std::string format_stat_value(const CLASS_STATS &stats, int type, STAT_STYLE style = {});
    std::string format_player_stat(const PLAYER *player, int stats_class, int type, STAT_STYLE style = {}) const;

    /// The sum of his last five ratings; 33 without a match.
    int get_recent_form(const PLAYER *player) const;
    double get_last_rating(const PLAYER *player) const;
    /// "7-6-8", the oldest first.
    std::string format_recent_form(const PLAYER *player) const;
    /// The mean of all match ratings, in played matches or in quick results.
    double get_mean_rating(bool quick_results = false) const;

    /// His league appearances or goals (STAT_APPEARANCES, STAT_GOALS) for his present club.
    int get_career_total(const PLAYER *player, int type) const;
    /// The newest first, beginning with this season. Reads his file: not for inner loops, and nor are the next three.
    std::vector<PLAYER_SPELL> get_player_history(const STAFF *person) const;
    int get_appearances_for_club(const STAFF *person, const CLUB *club) const;
    int get_goals_for_club(const STAFF *person, const CLUB *club) const;
    int get_career_goals(const STAFF *person) const;

    static constexpr bool BY_CONTRACT = true;
    /// 0..10: how long he counts as having lived where this language is spoken. `by_contract`: as his contract with the club says.
    int get_nation_years(const STAFF *person, const CLUB *club, int language, bool by_contract = false) const;
    /// He has lived longer there.
    void increase_nation_years(const STAFF *person, int language, int years = 1);
    void remove_nation_years(const STAFF *person, int language);
    /// How close a language is to those of his nations.
    static int get_nation_affinity(const STAFF *person, int language);

private:
    /// One class of a spell that has ended; fee and kind are those of the move that ended it. Those of the senior club are not
    /// stored: they are sums of others.
    struct [[gnu::packed]] HISTORY_RECORD {
        int16_t season_year = 0;
        ref<CLUB> club;
        CLASS_STATS stats;
        int32_t fee = -1;
        MOVE_KIND kind = PLAIN_MOVE;
        uint8_t stats_class = SENIOR_CLUB_STATS; ///< that one, without figures, where he has not played
        uint8_t is_last = false;                 ///< of the spell

        bool sound() const
        {
            return club.sound() && kind <= FREE_MOVE && stats_class >= 1 && stats_class <= STATS_CLASS_COUNT && is_last <= 1;
        }
    };
    /// What he has done for one club.
    struct AT_CLUB {
        std::vector<CLASS_STATS> season;                   ///< by class; empty without a match
        std::vector<CLASS_STATS> earlier;                  ///< the same of his earlier spells this season
        uint16_t league_appearances = 0, league_goals = 0; ///< of all seasons

        void fields(SECTION &section);
    };
    struct ENTRY {
        AT_CLUB here, at_other_side; ///< where a club's reserves play in the leagues, he may have played for both sides
        CHAIN history;
        std::array<uint8_t, 5> recent_ratings = {}; ///< the oldest first; 0: no match

        void fields(SECTION &section);
    };
    /// Begins as a hundred ratings of 6.8.
    struct [[gnu::packed]] RATING_MEAN {
        int64_t sum = 680, count = 100;
        bool sound() const { return count > 0 && sum >= 0 && count < INT64_MAX / 20 && sum <= 10 * count; }
    };

    const ENTRY &entry_of(const PLAYER *player) const;
    void add_match(const STAFF &person, int stats_class, const CLASS_STATS &match);
    void index_careers();
    std::vector<const STAFF_HISTORY *> career_before_the_game(const STAFF *person) const;
    bool is_told_by_career(const STAFF *person, int season_year) const;
    /// The oldest first, each with the fee and kind of the move that ended it.
    std::vector<PLAYER_SPELL> past_spells(const STAFF *person) const;
    /// What he did there before, also at the other side of that club.
    void recall_spells_at(const STAFF &person, const CLUB *club);
    void seed_nation_years(const STAFF &person);
    CLASS_STATS senior_total(const STAFF *person, const CLUB *club) const;

    std::vector<ENTRY> entries; ///< by player number
    FILE_LLIST<HISTORY_RECORD> history{"player stats history.tmp"};
    std::array<RATING_MEAN, 2> rating_means;              ///< played matches, quick results
    std::vector<std::map<uint8_t, uint8_t>> nation_years; ///< by person number and language
    std::vector<int32_t> career_lines;                    ///< of the database, by person and season
};

inline PLAYER_STATS *player_stats = nullptr; ///< none until a game runs
