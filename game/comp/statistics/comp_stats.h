// What clubs and players have done in one competition this season.
#pragma once

#include "game/comp/comp.h"
#include "game/news/result_records.h"

#include <memory>
#include <string>
#include <vector>

class COMP_RECORDS;
class SECTION;
struct MATCH_STATS_RECORD;
struct MATCH_TEAM_STATS;

/// Games in a row of one kind.
struct [[gnu::packed]] STREAK {
    int32_t length = 0;
    DATE start, latest;
    bool sound() const { return start.sound() && latest.sound(); }
};
enum STREAK_KIND { WON_IN_ROW, LOST_IN_ROW, WITHOUT_LOSING, WITHOUT_WINNING, STREAK_KINDS };

struct [[gnu::packed]] TEAM_STATS {
    ref<CLUB> club;
    uint8_t played = 0, home_games = 0;
    int32_t home_attendance = 0;
    int8_t form[5] = {}, home_form[5] = {}, away_form[5] = {}; ///< result codes, the newest first; 0 none
    STREAK streaks[STREAK_KINDS];
    uint8_t goals = 0, conceded = 0;
    uint8_t penalty_goals = 0, penalties = 0;
    uint8_t corner_goals = 0, indirect_free_kick_goals = 0, direct_free_kick_goals = 0;
    uint8_t yellow_cards = 0, red_cards = 0;
    uint8_t rank = 0; ///< the place that was expected before the season
    STANDING standing;

    bool sound() const;
};
static_assert(sizeof(TEAM_STATS) == 118);

struct [[gnu::packed]] PLAYER_COMP_STATS {
    static constexpr uint8_t NO_ROUND = 255;
    STAFF_REF person;     ///< without his record, once somebody else has got it
    ref<CLUB> club;       ///< the last that he played for here
    uint8_t position = 0; ///< a POSITION_GROUP
    uint8_t appearances = 0, substitute_appearances = 0;
    uint8_t goals = 0, conceded = 0;
    uint8_t penalty_goals = 0, penalties = 0;
    uint8_t assists = 0;
    uint8_t team_goals = 0, team_conceded = 0;
    uint8_t games_won = 0, games_lost = 0;
    uint8_t yellow_cards = 0, red_cards = 0;
    uint8_t man_of_match = 0;
    int16_t rating_sum = 0;
    uint8_t round_index = NO_ROUND; ///< of his latest match
    int16_t passes = 0, passes_completed = 0, tackles = 0, dribbles = 0, shots = 0, shots_on_target = 0;
    int32_t minutes = 0;

    bool sound() const { return person.sound() && club.sound(); }
};
static_assert(sizeof(PLAYER_COMP_STATS) == 62);

// clang-format off
enum class TEAM_STAT {
    GAMES = 1, AVERAGE_ATTENDANCE, FORM, HOME_FORM, AWAY_FORM, WON_IN_ROW, LOST_IN_ROW, WITHOUT_LOSING, WITHOUT_WINNING,
    GOALS, CONCEDED, PENALTIES, CORNER_GOALS, INDIRECT_FREE_KICK_GOALS, DIRECT_FREE_KICK_GOALS, YELLOW_CARDS, RED_CARDS,
    RANK, POSITION,                         ///< these two have no name
};
// clang-format on
// clang-format off
enum class PLAYER_STAT {
    APPEARANCES = 1, GOALS, CONCEDED, PENALTIES, ASSISTS, TEAM_GOALS, TEAM_CONCEDED, GAMES_WON, GAMES_LOST, YELLOW_CARDS,
    RED_CARDS, MAN_OF_MATCH, PASS_COMPLETION, TACKLES_PER_GAME, DRIBBLES_PER_GAME, SHOTS_ON_TARGET, AVERAGE_RATING,
    CONCEDED_PER_GAME,                      ///< has no name
};
// clang-format on

/// A bit for each group of positions.
enum POSITION_GROUP { GOALKEEPERS = 1, DEFENDERS = 4, MIDFIELDERS = 16, ATTACKERS = 64, ALL_POSITIONS = -1 };
POSITION_GROUP get_player_position_mask(const PLAYER *player);

class COMP_STATS
{
public:
    /// The owner must have its record. For a loaded game: make one, then let it read its `fields`.
    explicit COMP_STATS(const COMP &owner);
    ~COMP_STATS();
    void fields(SECTION &section);

    /// None for who has no row yet. Good until the next row is added.
    TEAM_STATS *get_team_row(const CLUB *club);
    const TEAM_STATS *get_team_row(const CLUB *club) const;
    const PLAYER_COMP_STATS *get_player_row(const STAFF *player) const;
    /// Where the last stage that holds the club would expect it to end now; without one, what its row says.
    STANDING find_team_stage(const CLUB *club) const;
    /// The club's row, made if it has none.
    TEAM_STATS &add_team_row(const CLUB *club);
    /// Notes the place that is expected of a club.
    void set_team_flag(const CLUB *club, int rank) { add_team_row(club).rank = uint8_t(rank); }

    /// Counts a played match. The points are the clubs' league totals after it. Without a record only the score counts.
    void add_fixture(const FIXTURE &fixture, const MATCH_STATS_RECORD *match, int home_points = 0, int away_points = 0);

    /// His record goes to somebody else. What he did stays under his name.
    void forget_person(const STAFF *person);

    /// Once, when the season is complete and its winners are on record.
    void update_records();
    /// In every daily update.
    void announce_new_records();
    /// When the next season begins, before the owner's year moves on: the rows go, the clubs' runs go on.
    void archive_season(bool keep_records = true);

    static double team_stat_value(const TEAM_STATS &row, TEAM_STAT stat);
    double player_stat_value(const PLAYER_COMP_STATS &row, PLAYER_STAT stat) const;
    /// 0 for who has no row.
    double get_team_stat(const CLUB *club, TEAM_STAT stat) const;
    double get_player_stat(const STAFF *player, PLAYER_STAT stat) const;
    static std::string get_team_stat_name(TEAM_STAT stat);
    static std::string get_player_stat_name(PLAYER_STAT stat);
    /// The value as it is printed; without a row, the sign for none.
    static std::string format_team_stat(const TEAM_STATS *row, TEAM_STAT stat);
    std::string format_player_stat(const PLAYER_COMP_STATS *row, PLAYER_STAT stat) const;
    /// The best first, without those whose value is 0; a negative limit is none.
    std::vector<TEAM_STATS> rank_teams_by_stat(TEAM_STAT stat, int limit = -1) const;
    std::vector<PLAYER_COMP_STATS> rank_players_by_stat(PLAYER_STAT stat, int limit = -1, int positions = ALL_POSITIONS) const;

    const std::vector<TEAM_STATS> &team_rows() const { return teams; }            ///< by club number
    const std::vector<PLAYER_COMP_STATS> &player_rows() const { return players; } ///< by person number

    const std::unique_ptr<COMP_RECORDS> records; ///< of all time, of this season and of the past ones: comp_records.h

private:
    PLAYER_COMP_STATS &add_player_row(const STAFF *player);
    void add_team_result(TEAM_STATS &row, const RESULT_RECORD &result, int points);
    void add_attendance(TEAM_STATS &row, const RESULT_RECORD &result, int side, int attendance);
    void add_team_figures(TEAM_STATS &row, const MATCH_TEAM_STATS &figures);
    void add_player_match(const RESULT_RECORD &result, int round_index, const MATCH_STATS_RECORD &match, int side, int index);

    const COMP &owner;
    std::vector<TEAM_STATS> teams;
    std::vector<PLAYER_COMP_STATS> players;
    std::vector<TEAM_STATS> last_season; ///< the rows from which the runs go on
};
