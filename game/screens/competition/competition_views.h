// The views of the competition screen, and what the manager has chosen in them.
#pragma once

#include "game/comp/leagues/league.h"
#include "game/comp/stage_codes.h"
#include "game/comp/statistics/comp_stats.h"
#include "game/screens/browsing.h"

#include <array>

class PRINTOUT;

enum COMP_VIEW {
    STAGE_VIEW = 1,
    RESULTS_VIEW,
    FIXTURES_BY_DATE_VIEW,
    SCHEDULE_VIEW,
    QUALIFIERS_VIEW,
    SEEDINGS_VIEW,
    TEAM_STATS_VIEW,
    PLAYER_STATS_VIEW,
    AVERAGE_POINTS_VIEW,
    REFEREE_STATS_VIEW,
};

struct COMP_CHOICES {
    static constexpr int UNDER_WAY = -2;  ///< the stage or round that is being played
    static constexpr int RUNNERS_UP = -3; ///< as a stage: the table that compares the runners-up of all groups

    COMP_VIEW view = STAGE_VIEW;
    std::array<int, REFEREE_STATS_VIEW + 1> top_rows = {}; ///< the first row in sight of each view's list
    int stage = UNDER_WAY, round = UNDER_WAY;              ///< indexes; stage -1 is the competition itself
    LEAGUE::BLOCK block = LEAGUE::ALL_MATCHES;
    bool automatic_draw = false;
    std::optional<DATE> results_date, fixtures_date; ///< unset: the nearest day with matches
    TEAM_STAT team_stat = TEAM_STAT::FORM;
    PLAYER_STAT player_stat = PLAYER_STAT::AVERAGE_RATING;
    POSITION_GROUP positions = ALL_POSITIONS;
    int average_points_stage = -1;
    int referee_column = 0;
    bool referees_reversed = false;

    int &top_row() { return top_rows[view]; }
    void show_stage(int stage_index, int round_index);
    void show_date(DATE date, bool played);
};

/// The data that a view needs for one build. Clicks may keep a reference to `choices`, which lives as long as the screen, but not
/// to the page itself.
struct COMP_PAGE {
    COMP &comp;
    COMP_CHOICES &choices;
    VIEW_FRAME frame;

    /// A click that sets one of the choices.
    template <class VALUE> HOT_SPOT choose(VALUE COMP_CHOICES::*member, VALUE value) const
    {
        return on_click([&choices = choices, member, value] { choices.*member = value; });
    }
    HOT_SPOT stage_link(int stage, int round) const;
    HOT_SPOT date_link(DATE date, bool played) const;
};

/// Adds the menus of stages, groups and rounds, beginning at the right edge. Returns how many there are.
int add_stage_round_selectors(const COMP_PAGE &page);
/// Shows "The draw will be made on ...", or without a date that it has not been made yet.
void add_draw_notice(const RECT &rect, std::optional<DATE> date);
/// The day on which the first groups of a tournament are drawn. Unset if it is over, and for any other competition.
std::optional<DATE> get_draw_date(const COMP &comp);
void draw_league_stage_view(const COMP_PAGE &page, const LEAGUE &table);
/// True if the competition has a table of its groups' runners-up. Only their matches against the first four of their groups count
/// in it.
bool has_runners_up_table(const COMP &comp);
void draw_runners_up_view(const COMP_PAGE &page);
void draw_cup_stage_view(const COMP_PAGE &page, CUP &tree);
/// True if the round's draw has been made, or can be watched now.
bool is_round_drawn(const CUP &tree, int round);
/// How many teams of the round that is shown are still to be drawn.
int count_teams_to_draw(const COMP &comp, const COMP_CHOICES &choices);
/// Draws the next team of the round that is shown. Returns false if none is left, or if the round can't be drawn yet.
bool draw_next_team(COMP &comp, COMP_CHOICES &choices);

enum MATCHES_OF_DATE { RESULTS_OF_DATE, FIXTURES_OF_DATE };
void draw_matches_of_date(const COMP_PAGE &page, MATCHES_OF_DATE listed);
void draw_schedule_view(const COMP_PAGE &page);
void draw_entry_list_view(const COMP_PAGE &page);
std::vector<const COMP *> list_stages_with_averages(const COMP &comp);
void draw_average_points_view(const COMP_PAGE &page);
void draw_team_stats_view(const COMP_PAGE &page);
void draw_player_stats_view(const COMP_PAGE &page);
void draw_referee_stats_view(const COMP_PAGE &page);

/// Adds the list beside the title, with the competitions that belong to the same key nation. `show` opens the one that is chosen.
void add_competition_switcher(const COMP_RECORD *comp, const std::function<void(const COMP_RECORD *)> &show);

/// "League Table" if the table has no name of its own.
std::string get_table_name(const LEAGUE &table);
/// The colour of the line above `place` if a zone begins or ends there. Places count from 0.
std::optional<PIXEL> get_zone_line(const LEAGUE &table, int place);
/// The seven headings of a table's figures, and the figures of a row.
std::vector<std::string> list_table_headings(const LEAGUE &table);
std::vector<int> list_table_figures(const RESULT_BLOCK &results);

enum COMP_PRINTOUT_PART {
    PRINT_TABLES = 1,
    PRINT_GOALS = 2,
    PRINT_ASSISTS = 4,
    PRINT_RATINGS = 8,
    PRINT_MAN_OF_MATCH = 16,
    PRINT_WHOLE_COMP = 31,
};
PRINTOUT make_competition_printout(const COMP &comp, int parts);
