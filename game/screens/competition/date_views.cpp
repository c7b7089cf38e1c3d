// A competition's results and fixtures, a day at a time, and the list of all its days.
#include "game/comp/comp_util.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/comp/round_names.h"
#include "game/database/game_state.h"
#include "game/screens/competition/competition_views.h"
#include "game/screens/fixture_cells.h"

#include <algorithm>
#include <utility>

/// A postponed match is listed among the results of its day.
static std::vector<FIXTURE> list_matches(const COMP &comp, DATE date, MATCHES_OF_DATE listed)
{
    std::vector<FIXTURE> matches = fixture_manager->get_fixtures(date, date, {.comp = comp.comp_record, .postponed = true});
    std::erase_if(matches, [listed](const FIXTURE &match) { return match.unplayed() != (listed == FIXTURES_OF_DATE); });
    sort_fixture_list(matches);
    return matches;
}

/// Returns the nearest day with such matches, `from` included.
static std::optional<DATE> find_match_day(const COMP &comp, DATE from, bool forward, bool played)
{
    const FIXTURE_FILTER filter{
        .comp = comp.comp_record, .played = played ? FIXTURE_FILTER::PLAYED : FIXTURE_FILTER::UNPLAYED, .postponed = true};
    const FIXTURE *match = fixture_manager->find_first_fixture(from, forward ? MORNING : EVENING, forward, filter);
    return match ? match->date() : std::optional<DATE>();
}

static void add_matches_by_round(const COMP_PAGE &page, const std::vector<FIXTURE> &matches)
{
    LISTING list(page.frame.content(), MATCH_ROW_COLUMNS, 3, &page.choices.top_row());
    std::string round;
    for (const FIXTURE &match : matches) {
        const std::string name = format_stage_round(match.stage_code, match.round_code);
        if (name != round && !name.empty()) {
            if (list.row > 0) list.add_row();
            const bool is_shown =
                match.season_year == page.comp.season_year && page.comp.is_valid_round(match.stage_index, match.round_index);
            list.add_heading(name, is_shown ? page.stage_link(match.stage_index, match.round_index) : HOT_SPOT());
        }
        round = name;
        draw_fixture_rows(list, match);
    }
}

void draw_matches_of_date(const COMP_PAGE &page, MATCHES_OF_DATE listed)
{
    const bool played = listed == RESULTS_OF_DATE;
    std::optional<DATE> date = played ? page.choices.results_date : page.choices.fixtures_date;
    if (!date || list_matches(page.comp, *date, listed).empty())
        date = find_match_day(page.comp, date.value_or(game_date), !played, played);
    if (!date)
        return add_message(page.frame.whole(), played ? format_message("No matches have been played.")
                                                      : format_message("No fixtures have been scheduled."));
    const auto step = [&](int days) {
        const std::optional<DATE> other = find_match_day(page.comp, date->add_days(days), days > 0, played);
        return other ? page.date_link(*other, played) : HOT_SPOT();
    };
    page.frame.add_steps(format_message("Date"), step(-1), format_message("Date"), step(1));
    page.frame.add_title(date->year == game_date.year ? date->format_long_no_year() : date->format_long());
    add_matches_by_round(page, list_matches(page.comp, *date, listed));
}

static std::string name_match_date(const MATCH_DATE &day)
{
    // The groups of one phase play on the same days. They get the name of the phase, and so one row together.
    const int phase = map_stage_code(day.stage_code);
    if (day.stage_code || day.round_code) return format_stage_round(phase >= 0 ? phase : day.stage_code, day.round_code);
    return is_club_league_comp(day.comp) ? format_message("Game <%d - game number>", day.round_index + 1) : day.comp->short_name;
}

void draw_schedule_view(const COMP_PAGE &page)
{
    const std::vector<MATCH_DATE> days = page.comp.get_match_dates();
    if (days.empty()) return add_message(page.frame.whole(), format_message("The competition has not been scheduled yet."));
    std::vector<std::vector<CELL>> rows;
    std::pair<DATE, std::string> previous;
    for (const MATCH_DATE &day : days) {
        const std::pair<DATE, std::string> entry{day.date, name_match_date(day)};
        if (entry == previous) continue;
        previous = entry;
        const bool played = !list_matches(page.comp, day.date, RESULTS_OF_DATE).empty();
        const bool has_matches = played || !list_matches(page.comp, day.date, FIXTURES_OF_DATE).empty();
        const bool is_shown = page.comp.is_valid_round(day.stage_index, day.round_index);
        rows.push_back({index_cell(day.date.format_abbreviated(), has_matches ? page.date_link(day.date, played) : HOT_SPOT()),
                        text_cell(entry.second, day.date < game_date ? colour_light_grey : colour_yellow,
                                  is_shown ? page.stage_link(page.comp.get_stage_group_start(day.stage_index), day.round_index)
                                           : HOT_SPOT())});
    }
    LISTING list = LISTING::of_facts(page.frame.whole(), {1, 4}, 3, &page.choices.top_row());
    for (const std::vector<CELL> &row : rows) list.add_row(row);
}
