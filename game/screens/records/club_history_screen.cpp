// A club's history: its honours, leagues and cups, its landmarks and its records.
#include "game/comp/comp_util.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/news/words.h"
#include "game/people/staff_records.h"
#include "game/records/club_history.h"
#include "game/records/club_records.h"
#include "game/screens/club/club_views.h"
#include "game/screens/competition/competition_views.h"
#include "game/screens/openers.h"
#include "game/screens/records/record_views.h"

#include <ranges>

namespace {

enum HISTORY_VIEW {
    COMPETITIONS_VIEW = 1,
    LANDMARKS_VIEW,
    RECORDS_VIEW,
    POSITIONS_VIEW, ///< this view and those below show one record, season by season
    ATTENDANCES_VIEW,
    RECORD_RESULTS_VIEW,
    SEQUENCES_VIEW,
    PLAYERS_VIEW,
    TRANSFERS_VIEW,
    VIEWS
};

/// Depends on the order of `CLUB_RECORDS::KIND`.
HISTORY_VIEW view_of_record(int kind)
{
    if (kind <= CLUB_RECORDS::LOWEST_POSITION) return POSITIONS_VIEW;
    if (kind <= CLUB_RECORDS::AVERAGE_ATTENDANCE) return ATTENDANCES_VIEW;
    if (kind <= CLUB_RECORDS::HIGHEST_SCORING_LEAGUE_GAME) return RECORD_RESULTS_VIEW;
    if (kind <= CLUB_RECORDS::MOST_WITHOUT_WINNING) return SEQUENCES_VIEW;
    const bool is_transfer = kind >= CLUB_RECORDS::HIGHEST_FEE_PAID && kind <= CLUB_RECORDS::TRANSFER_INCOME;
    return is_transfer ? TRANSFERS_VIEW : PLAYERS_VIEW;
}

struct CLUB_HISTORY_CHOICES {
    HISTORY_VIEW view = RECORDS_VIEW;
    CLUB_RECORDS::VIEW set = CLUB_RECORDS::THIS_SEASON;
    std::array<int, VIEWS> kinds = {}; ///< the record that each view shows; 0: its first one
};

/// Returns the side whose honours also count for the club, or null.
const CLUB *find_predecessor(const CLUB *club)
{
    return club == get_nation_main_team(named<NATION>(key::GERMANY)) ? get_nation_main_team(named<NATION>(key::WEST_GERMANY))
                                                                     : nullptr;
}

class CLUB_HISTORY_SCREEN_PAGE : public GAME_SCREEN
{
public:
    CLUB_HISTORY_SCREEN_PAGE(const CLUB *its_club, const CLUB_HISTORY_CHOICES &first_choices)
        : club(its_club), choices(first_choices)
    {
    }

private:
    static constexpr int HONOURS = -1, ALL_LEAGUES = -2;

    void build_page() override
    {
        if (is_national_team(club) && (choices.view == POSITIONS_VIEW || choices.view == TRANSFERS_VIEW))
            choices.view = COMPETITIONS_VIEW;
        set_club_background(club);
        add_title_between_buttons(format_message("{}<%s - club name>{} History", full(club)), get_title_colours(club));
        add_squad_selector({club}, ONLY_NEIGHBOURS,
                           [this](SHOWN_TEAM other) { screen_manager.open<CLUB_HISTORY_SCREEN_PAGE>(other.club, choices); });
        add_club_action_button(club);

        VIEW_FRAME frame;
        draw_list(make_tabs(), frame.top, frame.bottom);
        switch (choices.view) {
        case COMPETITIONS_VIEW: return draw_competitions(frame);
        case LANDMARKS_VIEW: return draw_landmarks(frame);
        case RECORDS_VIEW: return draw_set(frame);
        default: return draw_seasons(frame);
        }
    }

    std::vector<LIST_BUTTON> make_tabs()
    {
        static const char *const NAMES[] = {"Competitions", "Landmarks", "Records", "Positions", "Attendances",
                                            "Results",      "Sequences", "Players", "Transfers"};
        std::vector<LIST_BUTTON> tabs;
        for (int view = COMPETITIONS_VIEW; view < VIEWS; view++) {
            const bool for_clubs = view == POSITIONS_VIEW || view == TRANSFERS_VIEW;
            tabs.push_back(
                make_tab(choices.view, {translate(NAMES[view - 1]), HISTORY_VIEW(view), !for_clubs || !is_national_team(club)}));
        }
        return tabs;
    }

    int *top_row() { return &top_rows[choices.view]; }

    // Competitions

    void draw_competitions(const VIEW_FRAME &frame)
    {
        const std::vector<CLUB_LEAGUE_SEASON> leagues = club_history->get_league_history(club);
        const std::vector<CLUB_CUP_SEASON> cups = club_history->get_cup_history(club);
        CHOICES<int> offered{{format_message("Honours"), HONOURS}};
        const auto offer_comps = [&](const auto &seasons) {
            std::set<int> numbers;
            for (const auto &season : seasons) numbers.insert(season.comp.number());
            for (const int number : numbers) offered.push_back({db_comps[number].name, number});
        };
        if (!leagues.empty()) offered.push_back({format_message("Domestic Leagues"), ALL_LEAGUES});
        offer_comps(leagues);
        offer_comps(cups);
        const auto shown = std::ranges::find(offered, chosen_comp, &CHOICE<int>::value);
        if (shown == offered.end()) chosen_comp = HONOURS;
        add_choices(add_menu(frame.left_control(), format_message("View")), chosen_comp, offered);

        const COMP_RECORD *comp = chosen_comp >= 0 ? &db_comps[chosen_comp] : nullptr;
        frame.add_title(shown == offered.end() ? offered.front().text : shown->text, link_to(comp));
        if (chosen_comp == HONOURS) draw_honours(frame.content());
        else if (!comp || is_club_league_comp(comp)) draw_leagues(frame.content(), leagues, comp);
        else draw_cup(frame.content(), cups, comp);
    }

    void draw_leagues(const RECT &rect, const std::vector<CLUB_LEAGUE_SEASON> &seasons, const COMP_RECORD *only)
    {
        const COMP *latest = get_comp(seasons.front().comp);
        // The index -1 is the competition itself, not one of its stages.
        const LEAGUE usual, *table = latest ? latest->get_table(-1) : nullptr;
        std::vector<CELL> headings{{}, {}, {}};
        for (const std::string &heading : list_table_headings(table ? *table : usual)) headings.push_back(header_cell(heading));
        LISTING list = LISTING::with_headings(rect, {4, 2, 9, 3, 3, 3, 3, 3, 3, 3}, headings, int(seasons.size()), 2, top_row());
        for (const CLUB_LEAGUE_SEASON &season : seasons) {
            if (only && season.comp != only) continue;
            std::vector<CELL> cells{index_cell(format_club_season(season.season_year, club)),
                                    figure_cell(format_ordinal(season.position + 1, ORDINAL_POSITION), colour_yellow),
                                    text_cell(season.comp->short_name, colour_light_grey, link_to(season.comp))};
            for (const int figure : list_table_figures(season.results)) cells.push_back(figure_cell(figure));
            list.add_row(cells);
        }
    }

    /// The qualifiers are listed under the year of their finals.
    static int years_to_finals(const COMP_RECORD *comp)
    {
        using namespace key;
        const bool is_qualifying =
            is_one_of(comp, {WORLD_CUP_AFRICAN_QUALIFYING_SECTION, WORLD_CUP_ASIAN_QUALIFYING_SECTION,
                             WORLD_CUP_CONCACAF_QUALIFYING_SECTION, WORLD_CUP_EUROPEAN_QUALIFYING_SECTION,
                             WORLD_CUP_OCEANIA_QUALIFYING_SECTION, WORLD_CUP_SOUTH_AMERICAN_QUALIFYING_SECTION,
                             EUROPEAN_CHAMPIONSHIP_QUALIFYING});
        return is_qualifying ? 2 : 0;
    }

    void draw_cup(const RECT &rect, const std::vector<CLUB_CUP_SEASON> &seasons, const COMP_RECORD *comp)
    {
        LISTING list = LISTING::of_facts(rect, {1, 8}, 2, top_row());
        for (const CLUB_CUP_SEASON &season : seasons) {
            if (season.comp != comp) continue;
            const COMP *running = get_comp(comp);
            const std::string reached =
                running ? running->get_stage_name({season.stage_code, season.round_code, season.finish}) : "";
            // Only the winners of the final are yellow. Winning a group on the way is not.
            const PIXEL colour = reached == format_message("Winners") ? colour_yellow : colour_light_grey;
            list.add_row({index_cell(CLUB_SEASON{club, season.season_year + years_to_finals(comp)}.name()),
                          text_cell(reached.empty() ? "-" : reached, colour)});
        }
    }

    void draw_honours(const RECT &rect)
    {
        constexpr size_t YEARS_IN_ROW = 8;
        const CLUB *predecessor = find_predecessor(club);
        const auto place_in = [&](const COMP_HISTORY &line) {
            const auto is_it = [&](const CLUB *other) { return other && (other == club || other == predecessor); };
            if (is_it(line.winner)) return 0;
            return is_it(line.runner_up) ? 1 : 2;
        };
        const std::vector<COMP_HISTORY> honours = get_club_honours(club, predecessor);
        if (honours.empty()) return add_message(rect, format_message("No honours are on record."));
        LISTING list(rect, {8, 3, 9}, 2, top_row());
        for (size_t at = 0; at < honours.size();) {
            const COMP_RECORD *comp = honours[at].comp;
            const int place = place_in(honours[at]);
            if (at == 0 || honours[at - 1].comp != comp) list.put(0, text_cell(comp->name, colour_light_grey, link_to(comp)));
            list.put(1, text_cell(format_message("[Winners|Runners Up|Third Placed]", place), colour_orange));
            std::string years;
            for (size_t count = 0; at < honours.size() && honours[at].comp == comp && place_in(honours[at]) == place; at++) {
                if (count > 0 && count % YEARS_IN_ROW == 0) {
                    list.add_row({{}, {}, text_cell(years, colour_yellow)});
                    years.clear();
                }
                years += (years.empty() ? "" : ", ") + std::to_string(honours[at].season_year);
                count++;
            }
            list.add_row({{}, {}, text_cell(years, colour_yellow)});
        }
    }

    // Landmarks, the latest first

    void draw_landmarks(const VIEW_FRAME &frame)
    {
        constexpr size_t MOST_ON_ONE_PAGE = 100;
        const std::vector<CAREER_ENTRY> entries = staff_records->get_club_history(club);
        if (entries.empty()) return add_message(frame.whole(), format_message("Nothing has been recorded yet."));
        const bool in_pages = entries.size() > MOST_ON_ONE_PAGE;
        LISTING list = LISTING::of_facts(frame.below_controls(in_pages), {3, 20}, 2, top_row());
        const size_t length = in_pages ? size_t(list.rows_in_sight) : entries.size();
        if (in_pages) add_page_turner(VIEW_FRAME::RIGHT, frame.top, page, int((entries.size() + length - 1) / length), false);
        else page = 0;
        for (const CAREER_ENTRY &entry :
             entries | std::views::reverse | std::views::drop(size_t(page) * length) | std::views::take(length)) {
            list.put(0, index_cell(entry.date.format_short()));
            list.add_text(1, STAFF_RECORDS::get_club_history_text(entry));
        }
    }

    // Records

    void draw_set(const VIEW_FRAME &frame)
    {
        const auto choice = [](CLUB_RECORDS::VIEW set) {
            return CHOICE<CLUB_RECORDS::VIEW>{CLUB_RECORDS::get_set_name(set), set};
        };
        add_choices(add_menu(frame.left_control(), format_message("View")), choices.set,
                    {choice(CLUB_RECORDS::THIS_SEASON), choice(CLUB_RECORDS::MODERN_DAY)});
        frame.add_title(CLUB_RECORDS::get_set_name(choices.set));
        const CLUB_RECORD_SET records = club_records->get_set(club, choices.set);
        std::vector<RECORD_LINE> lines;
        for (int kind = 1; kind <= CLUB_RECORDS::LAST_KIND; kind++) {
            if (!CLUB_RECORDS::is_record_applicable(kind, club, choices.set)) continue;
            const bool has_seasons = CLUB_RECORDS::is_record_applicable(kind, club, CLUB_RECORDS::THIS_SEASON);
            lines.push_back({CLUB_RECORDS::get_record_name(kind), club_records->format_record_text(club, kind, records[kind]),
                             on_click_if(has_seasons, [this, kind] {
                                 choices.view = view_of_record(kind);
                                 choices.kinds[choices.view] = kind;
                                 *top_row() = 0;
                             })});
        }
        draw_records(frame, lines, top_row());
    }

    void draw_seasons(const VIEW_FRAME &frame)
    {
        int &kind = choices.kinds[choices.view];
        CHOICES<int> offered;
        for (int other = 1; other <= CLUB_RECORDS::LAST_KIND; other++)
            if (view_of_record(other) == choices.view)
                offered.push_back({CLUB_RECORDS::get_record_name(other), other,
                                   CLUB_RECORDS::is_record_applicable(other, club, CLUB_RECORDS::THIS_SEASON)});
        if (std::ranges::none_of(offered, [&](const CHOICE<int> &choice) { return choice.value == kind && choice.possible; }))
            kind = std::ranges::find_if(offered, &CHOICE<int>::possible)->value;
        add_choices(add_menu(frame.left_control(), format_message("View")), kind, offered);
        frame.add_title(CLUB_RECORDS::get_record_name(kind));
        std::vector<RECORD_LINE> lines;
        for (const CLUB_RECORD_SET &season : club_records->get_record_history(club))
            lines.push_back(
                {CLUB_SEASON{club, season.season_year}.name(), club_records->format_record_text(club, kind, season[kind])});
        draw_record_seasons(frame, lines, top_row());
    }

    const CLUB *club;
    CLUB_HISTORY_CHOICES choices;
    std::array<int, VIEWS> top_rows = {};
    int chosen_comp = HONOURS, page = 0;
};

} // namespace

void open_club_history_screen(const CLUB *club)
{
    if (club) screen_manager.open<CLUB_HISTORY_SCREEN_PAGE>(club, CLUB_HISTORY_CHOICES());
}

void open_club_awards_screen(const CLUB *club)
{
    CLUB_HISTORY_CHOICES choices{.view = PLAYERS_VIEW};
    choices.kinds[PLAYERS_VIEW] = CLUB_RECORDS::FANS_PLAYER;
    screen_manager.open<CLUB_HISTORY_SCREEN_PAGE>(club, choices);
}
