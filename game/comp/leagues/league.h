// A table in which everybody meets everybody: a division, a group of a tournament, a play-off league.
#pragma once

#include "game/comp/comp.h"

#include <array>

struct [[gnu::packed]] RESULT_BLOCK {
    int8_t played = 0, won = 0, drawn = 0, lost = 0;
    int16_t goals_for = 0, goals_against = 0, points = 0;

    int goal_difference() const { return goals_for - goals_against; }
    void add(const RESULT_BLOCK &more);
};

/// A team's record against one other, after normal time.
struct [[gnu::packed]] HEAD_TO_HEAD {
    ref<CLUB> opponent;
    RESULT_BLOCK results;
    bool sound() const { return opponent.sound(); }
};

struct TABLE_ROW {
    ref<CLUB> club;
    int8_t position = 0;            ///< from 0
    uint8_t tier = 0;               ///< a lower one stands first whatever the points: after a split or a deciding match
    RESULT_BLOCK total, home, away; ///< the total also holds what was brought along from an earlier table
    TEAM_STATUS status = UNSETTLED;
    bool reserve_side = false;                     ///< the club's second team plays
    uint8_t best_position = 1, worst_position = 1; ///< that it can still reach, from 1
    std::vector<HEAD_TO_HEAD> head_to_head;        ///< only where a tie-break rule needs it
    std::vector<uint8_t> position_history;         ///< its place (from 0) after each of its matches so far

    void fields(SECTION &section);
};
using TABLE_ROWS = std::vector<TABLE_ROW>;

/// One match of a match day that is moved, mostly for television.
struct [[gnu::packed]] MATCHDAY_ENTRY {
    enum KIND : int8_t {
        END = -1,         ///< of the list; also one that has been used
        AT_ONCE = 3,      ///< with the fixtures and without news; the others four weeks before the day
        SETTLED_DATE = 4, ///< moves nothing: no club plays on its own weekday instead
    };
    int32_t venue_rule = 0;
    int8_t weekday = -1, time_of_day = -1, kind = END;
};

/// A match day.
struct [[gnu::packed]] LEAGUE_ROUND {
    static constexpr int ENTRY_COUNT = 8;

    int16_t day = 0, year_offset = 0;
    uint8_t time_of_day = 0;
    MATCHDAY_ENTRY entries[ENTRY_COUNT];
    int32_t venue_rule = 0;

    LEAGUE_ROUND() = default;
    LEAGUE_ROUND(DATE date, int time, int season_year, int venue = 0);
    DATE date(int season_year) const { return DATE(day, season_year + year_offset); }
    /// Appends a move.
    void add_entry(int weekday, int time, int kind, int venue = 0);
    bool sound() const;
};
static_assert(sizeof(LEAGUE_ROUND) == 65);

/// To make a stage: construct it with its owner, set its rules, then `start` it.
class LEAGUE : public COMP
{
public:
    enum ZONE { PROMOTION_ZONE, PROMOTION_PLAYOFF_ZONE, RELEGATION_PLAYOFF_ZONE, RELEGATION_ZONE, NO_ZONE };
    enum TIE_BREAK : uint8_t { NO_MORE, GOAL_DIFFERENCE, GOALS_SCORED, WINS, MUTUAL_RESULTS, AWAY_GOALS, KEEP_ORDER };
    enum BLOCK { ALL_MATCHES, HOME_MATCHES, AWAY_MATCHES };
    enum LEAGUE_FLAGS : uint16_t {
        HAS_CHAMPION = 0x0001,
        PROMOTES = 0x0002,             ///< who is certain of the first zone is PROMOTED; else ...
        QUALIFIES_FOR_FINALS = 0x0004, ///< ... QUALIFIED_FOR_FINALS; else ...
        QUALIFIES = 0x0008,            ///< ... QUALIFIED
        MARKS_SAFE = 0x0020,           ///< who is certain of no zone is SAFE
        DAYS_IN_ORDER = 0x0040,
        RETURN_ROUND_LAST = 0x0080, ///< the first round of the second half is played on the last day
        KEEPS_SLOTS = 0x0100,       ///< `team_group_index` gives the places in the scheme of fixtures
        RETURNS_AT_ONCE = 0x0200,   ///< the second half begins with the return matches of the round before it
    };
    enum PRIZE_MODE : uint8_t { PRIZES_BY_PLACE = 1, NO_PRIZES = 2, OWNER_PAYS = 3 };

    // Its rules

    uint8_t meetings = 2;                   ///< of any two teams
    int16_t matches_per_team = -1;          ///< -1: `start` works it out from `meetings`
    uint16_t result_rules = 0;              ///< the tie rules of its fixtures
    std::array<uint8_t, 4> zone_sizes = {}; ///< by ZONE
    std::array<uint8_t, 4> tie_break_rules = {};
    uint8_t win_points = 3, draw_points = 1;
    FIXTURE::PRIORITY fixture_priority = FIXTURE::LEAGUE_MATCH;
    uint16_t league_flags = HAS_CHAMPION | PROMOTES;
    PRIZE_MODE prize_mode = NO_PRIZES;
    int16_t required_capacity = -1, required_seating = -1; ///< of the ground of a club that joins it; -1 none

    // Its season

    TABLE_ROWS rows;                     ///< in order of place
    std::vector<LEAGUE_ROUND> matchdays; ///< in order of date
    bool season_finished = false;        ///< all its matches are played
    bool decider_pending = false;        ///< level teams are not separated, and no prize is paid, until `decider_played`

    LEAGUE() = default;
    LEAGUE(COMP &competition, int index);

    // Fixtures

    /// Fills the table and makes the fixtures. Without match days the owner makes them (`add_match`).
    void start(const CLUB_LIST &clubs, std::vector<LEAGUE_ROUND> days);
    /// Only fills the table, emptying it first.
    void set_teams(const CLUB_LIST &clubs);
    /// A round robin of all rows on `matchdays`.
    void create_fixtures();
    /// A round robin of some clubs on the `days` match days from `first_day` on, under a stage code.
    void create_fixtures(CLUB_LIST clubs, int meetings, int first_day, int days, int code);
    /// Enters one match with this league's rules.
    void add_match(const LEAGUE_ROUND &day, int round_index, const CLUB *home, const CLUB *away, FIXTURE::PRIORITY priority);
    /// Its nearest match day is more than a week away, as in the middle of a winter break.
    bool is_in_break(DATE date) const;
    /// Carries out the moves of the match day on that date, if there is one.
    void reschedule_matchday(DATE date);

    // The table

    TABLE_ROW *find_table_row(const CLUB *club);
    const TABLE_ROW *find_table_row(const CLUB *club) const;
    /// The clubs of this table alone.
    CLUB_LIST get_row_clubs() const;
    /// Takes a score into this table or a copy of it. A side without a row is left out.
    void apply_result(const FIXTURE &fixture, TABLE_ROWS &table) const;
    /// The same for this table, whose fates the next `update` then works out.
    void enter_result(const FIXTURE &fixture);
    void sort_table();
    /// Sorts a copy; the places are numbered anew when all matches count.
    void sort_table(TABLE_ROWS &table, BLOCK block = ALL_MATCHES) const;
    /// Orders the rows from `first` to before `end` by their matches against each other.
    void order_by_mutual_results(size_t first, size_t end);
    /// Keeps the present order of the rows whatever their points.
    void freeze_order();
    /// A sorted copy for the screens, as it would be if these matches ended as they stand.
    TABLE_ROWS provisional_table(BLOCK block = ALL_MATCHES, std::span<const FIXTURE> in_play = {}) const;
    bool all_matches_played() const;

    // Fates

    /// Sorts the table, works out the places that each team can still reach, and announces the fates that are certain.
    virtual void update_team_zones();
    /// Settles a team's fate and announces it.
    void give_status(TABLE_ROW &row, TEAM_STATUS status);
    /// The present score of this match makes the club champions for certain.
    bool title_decided(const CLUB *club, const FIXTURE &fixture) const;
    /// The deciding matches are over: settles what waited for them.
    void decider_played();
    /// The fund that gives the last team one unit and the first as many as there are teams.
    int32_t prize_fund_total(int32_t unit) const;
    /// Tells the humans of a small group whom they were drawn with.
    void post_standings_news() const;
    /// Has the boards of its clubs look at their managers.
    void notify_managers() const;

    // What a division has rules of its own for

    virtual int points_for_result(const CLUB *club, const FIXTURE &fixture) const;
    virtual bool has_promotion() const;
    virtual bool has_relegation() const;
    /// In order of place; of a division, those of all its groups.
    virtual CLUB_LIST get_team_list() const;
    /// Writes division and final place into the clubs' records as last season's.
    virtual void update_positions();
    /// A club's fixed place in the scheme of fixtures, -1 for none.
    virtual int team_group_index(const CLUB *club) const;
    virtual void set_team_group_index(const CLUB *club, int slot);
    /// Like clubs that share a ground, these two are never at home on the same match day.
    virtual bool are_kept_apart(const CLUB *a, const CLUB *b) const;

    // As a competition

    bool process_fixture(FIXTURE &fixture, const MATCH_STATS_RECORD *match) override;
    /// A stage needs it too: it settles the fates and finishes the table.
    void update(DATE date, PHASE_OF_DAY phase) override;
    /// Only answers: `update` does the work.
    bool is_complete() const override;
    bool is_played_out() const override { return season_finished; }
    void complete_season() override;
    void fields(SECTION &section) override;
    bool contains_team(const CLUB *club) const override;
    void rank_teams() override;
    std::optional<STANDING> reset_team_standing(const CLUB *club) const override;
    int fixture_importance(const FIXTURE &fixture, int side, int *margin = nullptr) const override;
    void team_progress(const CLUB *club, int progress, int stage, const FIXTURE *fixture,
                       const MATCH_STATS_RECORD *match) override;
    int record_team_progress(const CLUB *club, int progress, int stage, int &readers, const FIXTURE *fixture,
                             const MATCH_STATS_RECORD *match) override;

protected:
    FIXTURE make_fixture(const LEAGUE_ROUND &day, int round_index, const CLUB *home, const CLUB *away) const;
    void enter_fixture(FIXTURE &fixture, int venue_rule) const;
    /// Statistics and history of a season that is over, with all its stages.
    void record_season();
    /// Called by `update` of a league of its own, after its table and stages: begins the stages that are due.
    virtual void advance_season();
    /// All matches are played and no decider is open.
    virtual void table_finished();
    /// The result in the competition's statistics, after the tables have taken it.
    void record_in_statistics(const FIXTURE &fixture, const MATCH_STATS_RECORD *match);
    /// Puts the first three into the history.
    void record_winners(CLUB_LIST clubs);

private:
    CLUB_LIST draw_fixture_slots(CLUB_LIST clubs);
    void separate_neighbours(CLUB_LIST &clubs, CLUB_LIST &slots) const;
    std::vector<ZONE> get_zones() const;
    void update_reachable_places(size_t place);
    void settle_status(TABLE_ROW &row, const std::vector<ZONE> &zones, int champion_place);
    void give_continental_place(const TABLE_ROW &row) const;
    void pay_prize_money();
    void evening_work(DATE date);
    void announce_first_fixtures() const;
    int decisive_margin(const TABLE_ROW &row, int &importance) const;

    bool new_results = false; ///< since the fates were last worked out
};

/// Shorter ones are play-offs.
constexpr int SHORTEST_LEAGUE = 8; // match days
/// The table of its division in which the club plays now: the latest in which it has played, else the first that has it.
const LEAGUE *find_league_table(const CLUB *club);

/// A table of some clubs from those of the played fixtures in which two of them met, by the rules of `model`.
TABLE_ROWS make_sub_league(const LEAGUE &model, const CLUB_LIST &clubs, std::span<const FIXTURE> fixtures);

/// A club goes up or across: contracts, a vacancy for a manager where asked for, the demands on its ground.
void change_team_division(CLUB *club, const COMP_RECORD *division, bool open_vacancy);
/// A club goes down: release clauses; a human loses his job when the new division is not run.
void set_team_division(CLUB *club, const COMP_RECORD *division);
/// What follows when a club has gone down from a division, and its record says so already.
void leave_division(CLUB *club, const COMP_RECORD *division);
