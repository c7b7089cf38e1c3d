// All meetings of a club with one opponent.
#include "game/comp/friendly/friendly.h"
#include "game/comp/leagues/league.h"
#include "game/comp/round_names.h"
#include "game/database/clubs.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/news/words.h"
#include "game/screens/club/shown_team.h"
#include "game/screens/competition/competition_views.h"
#include "game/screens/fixture_cells.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"

namespace {

class PAST_MEETINGS_PAGE : public GAME_SCREEN
{
public:
    PAST_MEETINGS_PAGE(SHOWN_TEAM shown, const CLUB *other) : team(shown), opponent(other) {}

private:
    static constexpr int ALL_TIME = 0, ANYWHERE = 0;

    void build_page() override
    {
        set_club_background(team.club);
        add_title(format_club_name(team.club, team.reserves, LONG_CLUB_NAME), get_title_colours(team.club));
        add_linked_subtitle(said("Past Meetings With {}<%s - opposition club>{}", full(opponent)));
        const VIEW_FRAME frame{CONTENT_RECT.y1, CONTENT_RECT.y2};
        add_menus(frame);

        const std::vector<FIXTURE> meetings = find_meetings();
        const RECT table{VIEW_FRAME::LEFT, frame.top + 25, VIEW_FRAME::RIGHT,
                         frame.top + 25 + LISTING::HEADINGS_HEIGHT + LISTING::height_of(2, 3)};
        draw_table(table, meetings);
        draw_meetings({VIEW_FRAME::LEFT, table.y2 + 5, VIEW_FRAME::RIGHT, frame.bottom}, meetings);
    }

    std::string name_ground(const CLUB *club) const
    {
        return format_message("At {}<%s - stadium>{}", club->stadium ? full(club->stadium) : brief(club));
    }

    void add_menus(const VIEW_FRAME &frame)
    {
        add_choices(add_menu(frame.left_control(), format_message("View")), years,
                    {{format_message("All Time"), ALL_TIME},
                     {format_message("Last 3 Years"), 3},
                     {format_message("Last 5 Years"), 5},
                     {format_message("Last 10 Years"), 10},
                     {format_message("Last 25 Years"), 25}});
        const int filter = add_menu(frame.right_control(), format_message("Filter"));
        add_choices(filter, venue,
                    {{format_message("Anywhere"), ANYWHERE},
                     {name_ground(team.club), AT_HOME_GROUND},
                     {name_ground(opponent), AWAY_GROUND},
                     {format_message("On Neutral Ground"), NEUTRAL_GROUND}});
        add_separator(filter);
        add_entry(filter, format_message("Ignore Friendlies"), on_click([this] { ignores_friendlies = !ignores_friendlies; }),
                  ignores_friendlies);
    }

    std::vector<FIXTURE> find_meetings() const
    {
        const DATE first = years == ALL_TIME ? get_initial_game_date() : DATE(game_date.day, game_date.year - years);
        std::vector<FIXTURE> meetings = team.get_fixtures(std::max(first, get_initial_game_date()), game_date);
        std::erase_if(meetings, [this](const FIXTURE &fixture) {
            return !fixture.played() || fixture.opponent_of(team.club) != opponent ||
                   (venue != ANYWHERE && get_fixture_side(team.club, fixture) != venue) ||
                   (ignores_friendlies && friendly->is_friendly_comp(fixture.comp));
        });
        return meetings;
    }

    void draw_table(const RECT &rect, const std::vector<FIXTURE> &meetings) const
    {
        LEAGUE rules;
        rules.tie_break_rules = {LEAGUE::GOAL_DIFFERENCE, LEAGUE::GOALS_SCORED, LEAGUE::WINS};
        std::vector<CELL> headings{{}, {}};
        for (const std::string &heading : list_table_headings(rules)) headings.push_back(header_cell(heading));
        LISTING list = LISTING::with_headings(rect, {3, 16, 3, 3, 3, 3, 3, 3, 3}, headings, 2, 3);
        for (const TABLE_ROW &row : make_sub_league(rules, {ref<CLUB>(team.club), ref<CLUB>(opponent)}, meetings)) {
            std::vector<CELL> cells{index_cell(format_ordinal(list.row + 1, ORDINAL_POSITION)), club_cell(row.club)};
            for (const int figure : list_table_figures(row.total)) cells.push_back(figure_cell(figure, cells[1].look.colour));
            cells.back() = result_cell(cells.back().text);
            list.add_row(cells);
        }
    }

    HOT_SPOT day_link(const FIXTURE &fixture) const
    {
        return on_click_if(link_to(fixture.comp).command != 0, [fixture] { open_competition_screen_at_date(fixture); });
    }

    void draw_meetings(const RECT &rect, const std::vector<FIXTURE> &meetings)
    {
        if (meetings.empty())
            return add_message(rect, format_message("They have not met since the game began, or not in such a match."));
        LISTING list(rect, {5, 9, 4, 9, 2, 16}, 2, &top_row);
        for (const FIXTURE &fixture : meetings)
            list.add_row({index_cell(fixture.date().format_short(), day_link(fixture)),
                          team_cell(fixture.home, LEFT_OF_SCORE, fixture.comp),
                          result_cell(format_result(fixture, ""), match_link(fixture)),
                          team_cell(fixture.away, RIGHT_OF_SCORE, fixture.comp),
                          figure_cell(format_venue_letter(get_fixture_side(team.club, fixture)), colour_yellow),
                          in_small_print(
                              text_cell(format_fixture_title(fixture, NARROW_TITLE), colour_light_grey, link_to(fixture.comp)))});
    }

    SHOWN_TEAM team;
    const CLUB *opponent;
    int years = ALL_TIME;
    int venue = ANYWHERE; ///< a FIXTURE_SIDE of the club, or ANYWHERE
    bool ignores_friendlies = false;
    int top_row = 0;
};

} // namespace

void open_past_meetings_screen(const CLUB *club, const CLUB *opponent, bool reserves)
{
    if (club && opponent) screen_manager.open<PAST_MEETINGS_PAGE>(SHOWN_TEAM{club, reserves}, opponent);
}
