// The views of the competition screen, and what the manager has chosen in them.
#pragma once

#include "game/comp/leagues/league.h"
#include "game/comp/stage_codes.h"
#include "game/comp/statistics/comp_stats.h"
#include "game/screens/browsing.h"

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
    static constexpr int UNDER_WAY = -2;
    static constexpr int RUNNERS_UP = -3; ///< as a stage: the table that compares those of all groups

    COMP_VIEW view = STAGE_VIEW;
    int top_row = 0;
    bool finds_own_row = true; ///< the next build scrolls to what the manager will want to see
    int stage = UNDER_WAY, round = UNDER_WAY;
    LEAGUE::BLOCK block = LEAGUE::ALL_MATCHES;
    bool automatic_draw = false;
    std::optional<DATE> results_date, fixtures_date; ///< none: the nearest
    TEAM_STAT team_stat = TEAM_STAT::FORM;
    PLAYER_STAT player_stat = PLAYER_STAT::AVERAGE_RATING;
    POSITION_GROUP positions = ALL_POSITIONS;
    int average_points_stage = -1;
    int referee_column = 0;
    bool referees_reversed = false;

    void show(COMP_VIEW other);
    void show_stage(int stage_index, int round_index);
    void show_date(DATE date, bool played);
};

/// One build of a view. Clicks may hold on to `choices`, which lives as long as the screen, but not to this.
struct COMP_PAGE {
    COMP &comp;
    COMP_CHOICES &choices;
    VIEW_FRAME frame;

    /// A click that sets one choice, and takes the list back to its top.
    template <class VALUE> HOT_SPOT choose(VALUE COMP_CHOICES::*member, VALUE value) const
    {
        return on_click([&choices = choices, member, value] {
            choices.*member = value;
            choices.top_row = 0;
        });
    }
    HOT_SPOT stage_link(int stage, int round) const;
    HOT_SPOT date_link(DATE date, bool played) const;
};

/// The menus of stages, groups and rounds, from the right edge on. Answers how many there are.
int add_stage_round_selectors(const COMP_PAGE &page);
/// "The draw will be made on ...", or without a date that it has not been made.
void add_draw_notice(const RECT &rect, std::optional<DATE> date);
void draw_league_stage_view(const COMP_PAGE &page, const LEAGUE &table);
/// Its groups' runners-up are ranked in a table of their own, by their matches against the first four.
bool has_runners_up_table(const COMP &comp);
void draw_runners_up_view(const COMP_PAGE &page);
void draw_cup_stage_view(const COMP_PAGE &page, CUP &tree);
/// Its draw has been made, or can be watched now.
bool is_round_drawn(const CUP &tree, int round);
/// Takes the next team out of the hat of the round that is shown. False when none is left.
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

/// The list beside the title: the competitions that share its calendar. `show` opens one of them.
void add_competition_switcher(const COMP_RECORD *comp, const std::function<void(const COMP_RECORD *)> &show);

/// "League Table" for one without a name of its own.
std::string get_table_name(const LEAGUE &table);
/// The line above a place, counted from 0, at which a zone begins or ends.
std::optional<PIXEL> get_zone_line(const LEAGUE &table, int place);
/// The headings of the seven figures of a table, and those of a row.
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
