// A chart of how one or two clubs have moved through the table, beside the table in which they are chosen.
#include "engine/display/plot.h"
#include "game/comp/leagues/league.h"
#include "game/comp/round_names.h"
#include "game/news/words.h"
#include "game/screens/browsing.h"
#include "game/screens/openers.h"

namespace {

class LEAGUE_PROGRESS_PAGE : public GAME_SCREEN
{
public:
    LEAGUE_PROGRESS_PAGE(const LEAGUE &shown, const CLUB *a, const CLUB *b)
        : comp(shown.comp_record), stage(shown.stage_index), first(a), second(b)
    {
    }

private:
    static constexpr PIXEL FIRST_COLOUR = colour_yellow, SECOND_COLOUR = colour_red;

    void build_page() override
    {
        set_competition_background(comp);
        add_title(comp->name, get_title_colours(comp));
        const COMP *running = get_comp(comp);
        const LEAGUE *league = running ? running->get_table(stage) : nullptr;
        if (!league) { // the table of a stage that has been replaced in the new season
            add_subtitle(format_message("League Progress"));
            return add_message(CONTENT_RECT, format_message("This table has not begun yet."));
        }
        add_subtitle(league->stage_code ? format_message("<%s - table name> Progress", get_round_name(league->stage_code))
                                        : format_message("League Progress"));
        draw_graph(*league);
        draw_table(*league);
    }

    void draw_graph(const LEAGUE &league) const
    {
        int games = std::max<int>(league.matches_per_team, 2);
        for (const TABLE_ROW &row : league.rows) games = std::max(games, int(row.position_history.size()));
        PLOT plot(1, 1, games, std::max(int(league.rows.size()), 2));
        for (const CLUB *club : {first, second}) {
            const TABLE_ROW *row = club ? league.find_table_row(club) : nullptr;
            if (!row) continue;
            const int line = plot.add_series(club == first ? FIRST_COLOUR : SECOND_COLOUR, club->short_name);
            for (int game = 1; const uint8_t place : row->position_history) plot.add_point(line, game++, place + 1);
        }
        add_area({110, 145, 615, 535}, {.box = BOX_SHADED});
        plot.draw({115, 150, 605, 530}, format_message("Played<%s - COMMENT - games played>"),
                  format_message("Position<%s - COMMENT - league position>"));
    }

    void draw_table(const LEAGUE &league)
    {
        LISTING list = LISTING::of_facts({620, 145, 780, 535}, {3, 10}, 2, &top_row);
        for (const TABLE_ROW &row : league.rows) {
            const CLUB *club = row.club;
            PIXEL colour = club == second ? SECOND_COLOUR : colour_light_grey;
            if (club == first) colour = FIRST_COLOUR;
            const HOT_SPOT choose = on_click([this, club] { toggle(club); });
            list.add_row({index_cell(format_ordinal(list.row + 1, ORDINAL_POSITION), choose),
                          text_cell(brief(club).text, colour, choose)});
        }
    }

    /// If two clubs are shown, a third one replaces the second.
    void toggle(const CLUB *club)
    {
        if (club == first) first = nullptr;
        else if (club == second) second = nullptr;
        else if (!first) first = club;
        else second = club;
    }

    const COMP_RECORD *comp;
    int stage;
    const CLUB *first, *second;
    int top_row = 0;
};

} // namespace

void open_league_progress(const LEAGUE &league, const CLUB *first, const CLUB *second)
{
    screen_manager.open<LEAGUE_PROGRESS_PAGE>(league, first, second);
}
