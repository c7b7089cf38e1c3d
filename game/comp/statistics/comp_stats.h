// The statistics of one competition in one season: a row for each club (TEAM_STATS) and for each player (PLAYER_COMP_STATS).
//
// `add_fixture` enters each match that has been played. `update_records` is called when the season is complete, and
// `archive_season` when the next one begins. The competition's records are kept beside the rows (comp_records.h).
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

/// A run of games of one kind.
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
    int8_t form[5] = {}, home_form[5] = {}, away_form[5] = {}; ///< result codes, the newest first; 0: no game
    STREAK streaks[STREAK_KINDS];
    uint8_t goals = 0, conceded = 0;
    uint8_t penalty_goals = 0, penalties = 0;
    uint8_t corner_goals = 0, indirect_free_kick_goals = 0, direct_free_kick_goals = 0;
    uint8_t yellow_cards = 0, red_cards = 0;
    uint8_t expected_place = 0; ///< the place that was expected before the season
    STANDING standing;

    bool sound() const;
};
static_assert(sizeof(TEAM_STATS) == 118);

struct [[gnu::packed]] PLAYER_COMP_STATS {
    static constexpr uint8_t NO_ROUND = 255;
    STAFF_REF person;     ///< still has his name when his record has gone to somebody else
    ref<CLUB> club;       ///< the last club for which he played here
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
    uint8_t round_index = NO_ROUND; ///< round of his latest match
    /// These and `minutes` are counted only in matches on the grid, not in quick results.
    int16_t passes = 0, passes_completed = 0, tackles = 0, dribbles = 0, shots = 0, shots_on_target = 0;
    int32_t minutes = 0;

    bool sound() const { return person.sound() && club.sound(); }
};
static_assert(sizeof(PLAYER_COMP_STATS) == 62);

// clang-format off
enum class TEAM_STAT {
    GAMES = 1, AVERAGE_ATTENDANCE, FORM, HOME_FORM, AWAY_FORM, WON_IN_ROW, LOST_IN_ROW, WITHOUT_LOSING, WITHOUT_WINNING,
    GOALS, CONCEDED, PENALTIES, CORNER_GOALS, INDIRECT_FREE_KICK_GOALS, DIRECT_FREE_KICK_GOALS, YELLOW_CARDS, RED_CARDS,
    RANK, POSITION,                         ///< the expected and the present place; both have no name
};
enum class PLAYER_STAT {
    APPEARANCES = 1, GOALS, CONCEDED, PENALTIES, ASSISTS, TEAM_GOALS, TEAM_CONCEDED, GAMES_WON, GAMES_LOST, YELLOW_CARDS,
    RED_CARDS, MAN_OF_MATCH, PASS_COMPLETION, TACKLES_PER_GAME, DRIBBLES_PER_GAME, SHOTS_ON_TARGET, AVERAGE_RATING,
    CONCEDED_PER_GAME,                      ///< has no name
};
// clang-format on

/// One bit for each group of positions. The bits between them are not used.
enum POSITION_GROUP { GOALKEEPERS = 1, DEFENDERS = 4, MIDFIELDERS = 16, ATTACKERS = 64, ALL_POSITIONS = -1 };
POSITION_GROUP get_player_position_mask(const PLAYER *player);

class COMP_STATS
{
public:
    /// The owner must have its record already. For a saved game, create the statistics first, then load their `fields`.
    explicit COMP_STATS(const COMP &owner);
    ~COMP_STATS();
    void fields(SECTION &section);

    /// Null if there is no row yet. The pointer is valid until the next row is added.
    TEAM_STATS *get_team_row(const CLUB *club);
    const TEAM_STATS *get_team_row(const CLUB *club) const;
    const PLAYER_COMP_STATS *get_player_row(const STAFF *player) const;
    /// Despite the name: returns the place that the club's last stage expects for it now. If no stage has the club,
    /// returns the standing in its row.
    STANDING find_team_stage(const CLUB *club) const;
    /// True for a club of another division that has come for the play-offs only. It is left out when averages are compared.
    bool is_visitor(const CLUB *club) const;
    /// Returns the club's row, which is created if necessary.
    TEAM_STATS &add_team_row(const CLUB *club);
    /// Despite the name: stores the place that is expected of the club.
    void set_team_flag(const CLUB *club, int place) { add_team_row(club).expected_place = uint8_t(place); }

    /// Counts a match that has been played. `home_points` and `away_points` are the clubs' league totals after it. If `match`
    /// is null, only the score counts.
    void add_fixture(const FIXTURE &fixture, const MATCH_STATS_RECORD *match, int home_points = 0, int away_points = 0);

    /// Called when the person's record goes to somebody else. His figures stay under his name.
    void forget_person(const STAFF *person);

    /// To be called once, when the season is complete and its winners are on record.
    void update_records();
    /// Sends the news of records that were broken since the last call. The owner calls it whenever it is updated.
    void announce_new_records();
    /// To be called when the next season begins, before the owner's `season_year` changes. Removes the rows; the
    /// clubs' runs of games continue. Without `keep_records`, which no caller uses, the season's records don't join the past ones.
    void archive_season(bool keep_records = true);

    static double team_stat_value(const TEAM_STATS &row, TEAM_STAT stat);
    double player_stat_value(const PLAYER_COMP_STATS &row, PLAYER_STAT stat) const;
    /// 0 if there is no row.
    double get_team_stat(const CLUB *club, TEAM_STAT stat) const;
    double get_player_stat(const STAFF *player, PLAYER_STAT stat) const;
    static std::string get_team_stat_name(TEAM_STAT stat);
    static std::string get_player_stat_name(PLAYER_STAT stat);
    /// Return the value as it is printed. Without a row, counts are "0", and forms, percentages and averages a sign for "no
    /// value". The number in brackets is the appearances as substitute. The game's rule: a club's penalties stand in brackets
    /// behind the goals from them, a player's penalties stand before these goals.
    static std::string format_team_stat(const TEAM_STATS *row, TEAM_STAT stat);
    std::string format_player_stat(const PLAYER_COMP_STATS *row, PLAYER_STAT stat) const;
    /// Return the rows with the highest value first. Only clubs by CONCEDED and players by CONCEDED_PER_GAME begin with the
    /// lowest. Players whose value is 0 are left out, clubs with 0 only at the end of the list. A negative `limit` means no
    /// limit.
    std::vector<TEAM_STATS> rank_teams_by_stat(TEAM_STAT stat, int limit = -1) const;
    std::vector<PLAYER_COMP_STATS> rank_players_by_stat(PLAYER_STAT stat, int limit = -1, int positions = ALL_POSITIONS) const;

    const std::vector<TEAM_STATS> &team_rows() const { return teams; }            ///< sorted by club number
    const std::vector<PLAYER_COMP_STATS> &player_rows() const { return players; } ///< sorted by person number

    const std::unique_ptr<COMP_RECORDS> records; ///< of all time, of this season and of past ones (comp_records.h)

private:
    PLAYER_COMP_STATS &add_player_row(const STAFF *player);
    void add_team_result(TEAM_STATS &row, const RESULT_RECORD &result, int points);
    void add_attendance(TEAM_STATS &row, const RESULT_RECORD &result, int side, int attendance);
    void add_team_figures(TEAM_STATS &row, const MATCH_TEAM_STATS &figures);
    void add_player_match(const RESULT_RECORD &result, int round_index, const MATCH_STATS_RECORD &match, int side, int index);

    const COMP &owner;
    std::vector<TEAM_STATS> teams;
    std::vector<PLAYER_COMP_STATS> players;
    std::vector<TEAM_STATS> last_season; ///< the rows from which runs of games continue
};
