// A division of a nation's leagues. Its rules are a row of data (division_rules.h).
//
// `new_season` shares the clubs out among the tables and makes the fixtures. When a table or a knock-out has settled a club's
// fate, it calls `record_team_progress`, which notes in the club's row of the table whether it goes up or down.
// `start_next_stage` begins each play-off when its clubs are known. After the season, exchange.cpp reads the rows and moves the
// clubs.
#pragma once

#include "game/comp/leagues/division_rules.h"

/// Each club is in one table: the division's own one, or that of a regional group. The statuses there say who goes up and down.
/// Later stages, such as play-offs, write their decisions back into these tables.
class DIVISION : public LEAGUE
{
public:
    const PYRAMID_RULES &pyramid;
    /// The clubs below the leagues, in the order in which they would be promoted. Empty until a season first needs it.
    std::vector<ref<CLUB>> pool;
    /// 0 to 2, drawn for each season. Chooses among the patterns of a stage that has several.
    uint8_t drawn_pattern = 0;

    DIVISION(const PYRAMID_RULES &pyramid, NAME comp);
    ~DIVISION() override;
    const DIVISION_RULES &rules() const { return rules_for(season_year); }
    const DIVISION_RULES &rules_for(int year) const;

    /// Returns the table of a stage. -1 is the division's own table.
    LEAGUE &table(int index) const { return *get_table(index); }
    /// Returns the division's own table and those of its regional groups.
    std::vector<LEAGUE *> groups() const;
    /// True if the stage is a second half of the season with a champion of its own.
    bool is_half(int index) const;
    /// Returns the one of `groups` that contains the club, or null.
    LEAGUE *table_of(const CLUB *club) const;
    TABLE_ROW *find_row(const CLUB *club) const;
    DIVISION *above() const;
    /// Returns the clubs of a group, the best average first.
    static CLUB_LIST by_average(const LEAGUE &group);
    /// Returns `pool`, after drawing it if it is still empty.
    CLUB_LIST get_or_draw_pool();
    /// Enters a match between clubs of two groups, and adds its day to the division's match days.
    void add_match_between_groups(const LEAGUE_ROUND &day, const CLUB *home, const CLUB *away, FIXTURE::PRIORITY priority);
    /// The number of matches that each club will play after the split of the table. 0 once they have been drawn.
    int matches_not_yet_drawn() const;
    /// Boards name their aims some days after a season has been prepared. By then the continental cups have their clubs too, so a
    /// board knows whether its club plays there. True from the roll-over to that day.
    bool awaits_new_aims(DATE today) const;

    void start_first_season(int year) override;
    /// The clubs must have changed their divisions already. `start_pyramid_season` does both.
    void new_season() override;
    bool process_fixture(FIXTURE &fixture, const MATCH_STATS_RECORD *match) override;
    void update(DATE date, PHASE_OF_DAY phase) override;
    void start_next_stage() override;
    void complete_season() override;
    void refresh_combined_table() override;
    void fields(SECTION &section) override;

    int get_stage_code(int stage) const override;
    std::vector<LEAGUE_ROUND> create_match_days(int stage) override;
    std::vector<CUP_ROUND> create_rounds(int stage) override;
    bool can_move_fixture(const FIXTURE &fixture, const FIXTURE &other) const override;
    void set_fixture_substitutes(FIXTURE &fixture) const override;
    int points_for_result(const CLUB *club, const FIXTURE &fixture) const override;
    int team_group_index(const CLUB *club) const override;
    void set_team_group_index(const CLUB *club, int slot) override;
    bool are_kept_apart(const CLUB *a, const CLUB *b) const override;

    bool contains_team(const CLUB *club) const override { return find_row(club) != nullptr; }
    CLUB_LIST get_team_list() const override;
    bool has_promotion() const override { return link_above != nullptr; }
    bool has_relegation() const override { return link_below || !pyramid.pool.empty(); }
    void update_positions() override;
    void rank_teams() override;
    STANDING overall_standing(const CLUB *club, int stage, STANDING standing) const override;
    void set_team_standing(const CLUB *club, int stage, STANDING standing) override;
    int history_places() const override;
    int64_t usual_payments() const override { return rules().payment + int64_t(rules().prize_unit) * rules().team_count / 2; }
    int record_team_progress(const CLUB *club, int progress, int stage, int &readers, const FIXTURE *fixture,
                             const MATCH_STATS_RECORD *match) override;
    std::span<const FATE> own_fates() const override { return fates; }

private:
    // division.cpp
    void start_season(int year);
    void apply_rules();
    std::vector<CLUB_LIST> share_out_clubs() const;
    void start_own_table(const CLUB_LIST &clubs);
    LEAGUE &make_table(int index);
    void start_period(int index);
    void bar_reserve_sides();
    bool is_first_payment_day(DATE today) const;
    int days_since_rollover(DATE today) const;
    void pay_television_money() const;
    void split_table();
    std::vector<LEAGUE_ROUND> read_calendar(const std::string &text) const;
    const STAGE_RULES &stage_rules(int index) const { return rules().stages[size_t(index)]; }
    bool is_kind(int index, STAGE_RULES::KIND wanted) const;
    bool is_regional_group(int index) const;
    bool is_in_halves() const;
    bool is_title_stage(int stage) const;
    int group_of_period(int index) const;
    void advance_season() override;
    void table_finished() override;

    // division_stages.cpp
    bool is_regular_season_over() const;
    bool is_over(int source) const;
    CLUB_LIST settle_order(int source, bool qualified);
    CLUB_LIST choose_clubs(const std::vector<PLACES> &places, bool qualified);
    void fill_playoff_places(int source);
    void start_table(int index, const CLUB_LIST &clubs);
    void start_knock_out(int index, CLUB_LIST clubs);
    void reopen_standing(const CLUB *club);
    CLUB_LIST get_finishing_order(int index) const;
    CLUB *best_period_runner_up(const CLUB *champion) const;
    void mark_relegated_in_halves() const;

    // division_averages.cpp
    std::vector<TEAM_HISTORY_ENTRY> carry_averages_over() const;
    void start_averages(const std::vector<TEAM_HISTORY_ENTRY> &earlier);
    void relegate_by_average();

    // division_fates.cpp. Those that return a number return a DIVISION_REMARK for the news, or NO_NEWS.
    void collect_fates();
    int record_group_progress(const CLUB *club, int progress, int stage, int &readers);
    int record_period_progress(const CLUB *club, int stage, int &readers);
    bool leads_to_final(int period) const;
    int record_table_progress(const CLUB *club, int progress, int stage);
    int record_knock_out_progress(const CLUB *club, int progress, int stage, int &readers, const FIXTURE *fixture);
    int settle_winner(const CLUB *club, int progress, int stage, int &readers);
    int settle_loser(const CLUB *club, int progress, int stage, int round_code);
    int settle_next_season(const CLUB *club, int stage, bool won);
    void crown(const CLUB *club);
    bool goes_on(const CLUB *club, int progress, int stage);
    bool take_higher_place(const CLUB *winner, const CLUB *loser);
    void order_losers(const CUP &cup, int round);

    std::vector<ref<CLUB>> slots; ///< the club in each place of the scheme of fixtures
    bool split_made = false;
    bool averages_settled = false;
    bool relegating_by_average = false; ///< true only while the clubs that go down by their average are announced
    std::vector<FATE> fates;
};
