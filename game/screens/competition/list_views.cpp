// Two further lists of a competition: its entrants, and average points over several seasons.
#include "game/comp/round_names.h"
#include "game/comp/tournament/tournament_plan.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/screens/competition/competition_views.h"

#include <algorithm>

static CELL entry_reason_cell(int mark)
{
    const auto reason = [](const std::string &text, NAME comp = NONE) {
        return in_small_print(text_cell(text, colour_orange, link_to(named<COMP_RECORD>(comp))));
    };
    switch (mark) {
    case AS_HOSTS: return reason(format_message("Host nation"));
    case AS_HOLDERS: return reason(format_message("Previous winner"));
    case AS_SEED: return reason(format_message("Seeded"));
    case FROM_INTERTOTO: return reason(format_message("Intertoto"), key::INTER_TOTO_CUP);
    case FROM_CHAMPIONS_CUP: return reason(format_message("European Cup"), key::EUROPEAN_CHAMPIONS_CUP);
    case GROUP_PHASE_ENTRANT: return reason(format_message("First seeds"));
    case THIRD_QUALIFYING_ENTRANT: return reason(format_message("Second seeds"));
    case IN_POT_1:
    case IN_POT_1 + 1:
    case IN_POT_1 + 2: return reason(format_message("Pool <%d - number>", mark - IN_POT_1 + 1));
    default: return {};
    }
}

void draw_entry_list_view(const COMP_PAGE &page)
{
    std::vector<SEED> entries = page.comp.seed_list;
    // The clubs that begin in the first qualifying round are not seeded.
    std::erase_if(entries, [](const SEED &seed) { return seed.value == FIRST_QUALIFYING_ENTRANT || !seed.club; });
    LISTING list(page.frame.whole(), {3, 2, 3, 2}, 3, &page.choices.top_row());
    const int in_a_column = std::max(list.rows_in_sight, int(entries.size() + 1) / 2);
    for (int index = 0; const SEED &seed : entries) {
        const int column = index < in_a_column ? 0 : 2;
        list.row = index++ % in_a_column;
        list.put(column, club_cell(seed.club));
        list.put(column + 1, entry_reason_cell(seed.value));
    }
}

std::vector<const COMP *> list_stages_with_averages(const COMP &comp)
{
    std::vector<const COMP *> stages;
    for (const COMP *stage : comp.all_stages())
        if (!stage->average_points.empty()) stages.push_back(stage);
    return stages;
}

/// Returns the stage that is chosen.
static const COMP &add_average_points_menu(const COMP_PAGE &page)
{
    const std::vector<const COMP *> stages = list_stages_with_averages(page.comp);
    const auto found = std::ranges::find(stages, page.choices.average_points_stage, &COMP::stage_index);
    const COMP &shown = found == stages.end() ? *stages.front() : **found;
    if (stages.size() == 1) return shown;
    const int menu = add_menu(page.frame.right_control(), format_message("Stage"));
    for (const COMP *stage : stages)
        add_entry(menu, get_round_name(stage->stage_code),
                  page.choose(&COMP_CHOICES::average_points_stage, int(stage->stage_index)), stage == &shown);
    page.frame.add_title(get_round_name(shown.stage_code));
    return shown;
}

/// Some leagues relegate the clubs with the fewest points a match over two or three seasons.
void draw_average_points_view(const COMP_PAGE &page)
{
    // This changes a saved list, but not the course of the game: the division does the same whenever matches have been played.
    page.comp.refresh_combined_table();
    const std::vector<TEAM_HISTORY_ENTRY> &entries = add_average_points_menu(page).average_points;
    const bool three_seasons =
        std::ranges::any_of(entries, [](const TEAM_HISTORY_ENTRY &entry) { return entry.played_two_ago > 0; });
    std::vector<CELL> headings(2);
    for (const int ago : {2, 1, 0})
        headings.push_back(header_cell(format_comp_season(entries.front().season - ago, page.comp.comp_record)));
    for (const char *name :
         {"Total<%s - COMMENT - total points>", "Played<%s - COMMENT - games played>", "Average<%s - COMMENT - average points>"})
        headings.push_back(header_cell(translate(name)));
    const bool has_menu = list_stages_with_averages(page.comp).size() > 1;
    LISTING list = LISTING::with_headings(has_menu ? page.frame.content() : page.frame.whole(),
                                          {2, 10, three_seasons ? 4 : 0, 4, 4, 4, 4, 4}, headings, int(entries.size()), 3,
                                          &page.choices.top_row());
    for (const TEAM_HISTORY_ENTRY &entry : entries)
        list.add_row({index_cell(std::to_string(list.row + 1)), club_cell(entry.club), figure_cell(entry.points_two_ago),
                      figure_cell(entry.points_last), figure_cell(entry.points_this),
                      figure_cell(entry.points_two_ago + entry.points_last + entry.points_this, colour_light_cyan),
                      figure_cell(entry.played_two_ago + entry.played_last + entry.played_this, colour_light_cyan),
                      result_cell(format_message("<%5.3f - average>", float(entry.average)))});
}
