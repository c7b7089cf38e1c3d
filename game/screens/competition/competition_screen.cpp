// One competition: its tables or draw, its matches by date, its entrants and its statistics.
#include "engine/platform/platform.h"
#include "game/award/award_manager.h"
#include "game/comp/comp_util.h"
#include "game/comp/cups/cup.h"
#include "game/comp/friendly/friendly.h"
#include "game/comp/round_names.h"
#include "game/comp/seeding/uefa_seeding_news.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/records/written_history.h"
#include "game/screens/competition/competition_views.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"
#include "game/screens/printout.h"

#include <algorithm>

void COMP_CHOICES::show_stage(int stage_index, int round_index)
{
    view = STAGE_VIEW;
    if (stage == stage_index && round == round_index) return;
    stage = stage_index;
    round = round_index;
    block = LEAGUE::ALL_MATCHES;
    top_row() = 0;
}

void COMP_CHOICES::show_date(DATE date, bool played)
{
    view = played ? RESULTS_VIEW : FIXTURES_BY_DATE_VIEW;
    (played ? results_date : fixtures_date) = date;
    top_row() = 0;
}

HOT_SPOT COMP_PAGE::stage_link(int stage, int round) const
{
    return on_click([&choices = choices, stage, round] { choices.show_stage(stage, round); });
}

HOT_SPOT COMP_PAGE::date_link(DATE date, bool played) const
{
    return on_click([&choices = choices, date, played] { choices.show_date(date, played); });
}

void add_competition_switcher(const COMP_RECORD *comp, const std::function<void(const COMP_RECORD *)> &show)
{
    int list = NO_AREA;
    // `comp_is_in_key_nation` returns the index of the competition's entry.
    for (const COMP *other : key_nations[size_t(comp_is_in_key_nation(comp))].comps) {
        const COMP_RECORD *record = other->comp_record;
        if (!link_to(record).command) continue;
        if (list == NO_AREA) list = add_title_switcher(get_title_colours(comp));
        add_entry(list, record->short_name, on_click([show, record] { show(record); }));
    }
    if (!has_history_text(comp->name)) return;
    if (list == NO_AREA) list = add_title_switcher(get_title_colours(comp));
    else add_separator(list);
    add_entry(list, format_message("History<%s - COMMENT - written history screen>"),
              on_click([name = std::string(comp->name)] { open_history_screen(name); }));
}

static int count_tables(const COMP &comp)
{
    return int(std::ranges::count_if(comp.all_stages(), [&](const COMP *stage) { return comp.get_table(stage->stage_index); }));
}

static std::string get_stage_tab_name(const COMP &comp)
{
    const int tables = count_tables(comp);
    int rounds = 0;
    for (const COMP *stage : comp.all_stages())
        if (const CUP *tree = comp.get_tree(stage->stage_index)) rounds += std::max(tree->round_count(), 1);
    if (tables == 0) return rounds > 1 ? format_message("Rounds") : format_message("Draw");
    return rounds > 0 ? format_message("Stages") : format_message("[Table|Tables]", tables > 1);
}

namespace {

class COMPETITION_SCREEN : public GAME_SCREEN
{
public:
    COMPETITION_SCREEN(COMP &shown, const COMP_CHOICES &first_choices) : comp(shown), choices(first_choices) {}

private:
    static constexpr int DRAW_INTERVAL = 1500; // milliseconds

    void build_page() override
    {
        const COMP_RECORD *record = comp.comp_record;
        set_competition_background(record);
        add_title_between_buttons(record->name, get_title_colours(record));
        add_competition_switcher(record, [this](const COMP_RECORD *other) {
            const COMP_CHOICES kept{.view = choices.view, .team_stat = choices.team_stat, .player_stat = choices.player_stat};
            screen_manager.open<COMPETITION_SCREEN>(*get_comp(other), kept);
        });
        add_print_menu();

        std::vector<LIST_BUTTON> tabs = make_tabs();
        // A cup has no tab for its referees. But a manager who comes from the referees of a league sees those of the cup.
        if (choices.view != REFEREE_STATS_VIEW && std::ranges::none_of(tabs, &LIST_BUTTON::selected)) {
            choices.view = STAGE_VIEW;
            tabs = make_tabs();
        }
        COMP_PAGE page{comp, choices, {}};
        draw_list(tabs, page.frame.top, page.frame.bottom, tabs.size() < 8 ? LARGER_ON_TOP : LARGER_AT_BOTTOM);
        draw_view(page);
        teams_to_draw = count_teams_to_draw(comp, choices);
    }

    std::vector<LIST_BUTTON> make_tabs()
    {
        std::vector<LIST_BUTTON> tabs;
        const auto add = [&](COMP_VIEW view, const std::string &name, bool exists = true) {
            if (exists) tabs.push_back(make_tab(name, view == choices.view, [this, view] { choices.view = view; }));
        };
        const bool has_entry_list = std::ranges::any_of(comp.seed_list, [](const SEED &seed) { return seed.value != 0; });
        add(STAGE_VIEW, get_stage_tab_name(comp));
        add(RESULTS_VIEW, format_message("Results"));
        add(FIXTURES_BY_DATE_VIEW, format_message("Fixtures"));
        add(SCHEDULE_VIEW, format_message("Schedule<%s - COMMENT - competition schedule>"));
        add(QUALIFIERS_VIEW, format_message("Qualifiers"), has_entry_list && comp.seeds_are_qualifiers);
        add(SEEDINGS_VIEW, format_message("Seedings"), has_entry_list && !comp.seeds_are_qualifiers);
        add(AVERAGE_POINTS_VIEW, format_message("Average Points"), !list_stages_with_averages(comp).empty());
        add(TEAM_STATS_VIEW, format_message("Team Stats"), comp.stats != nullptr);
        add(PLAYER_STATS_VIEW, format_message("Player Stats"), comp.stats != nullptr);
        add(REFEREE_STATS_VIEW, format_message("Referee Stats"), is_club_league_comp(comp.comp_record));
        const COMP_RECORD *record = comp.comp_record;
        if (const STAFF_COMP *award = award_manager->find_award_by_competition(record))
            tabs.push_back(make_tab_away(format_message("Awards"), {LINK_AWARD, award->id}));
        // The Intertoto Cup has three finals each summer and no single winner, so its history is not offered.
        if (!friendly->is_friendly_comp(record) && record != key::INTER_TOTO_CUP)
            tabs.push_back(make_tab_away(format_message("History<%s - COMMENT - competition history screen>"),
                                         on_click([record] { open_competition_history(record); })));
        return tabs;
    }

    void add_print_menu()
    {
        const int tables = count_tables(comp);
        if (tables == 0 && !comp.stats) return;
        const TITLE_COLOURS colours = get_title_colours(comp.comp_record);
        const int menu = add_title_menu(format_message("Print"), colours);
        const auto add = [&](const std::string &text, int parts) {
            if (parts == PRINT_TABLES ? tables == 0 : !comp.stats) add_disabled_entry(menu, text);
            else add_entry(menu, text, on_click([=, this] { save_printout(make_competition_printout(comp, parts), colours); }));
        };
        add(format_message("[Table|Tables]", tables > 1), PRINT_TABLES);
        add(format_message("Goals"), PRINT_GOALS);
        add(format_message("Assists"), PRINT_ASSISTS);
        add(format_message("Average Ratings"), PRINT_RATINGS);
        add(format_message("Man of Match"), PRINT_MAN_OF_MATCH);
        add(format_message("All<%s - COMMENT - print out all>"), PRINT_WHOLE_COMP);
    }

    void draw_stage(const COMP_PAGE &page)
    {
        if (choices.stage == COMP_CHOICES::UNDER_WAY) choices.stage = comp.get_current_stage()->stage_index;
        if (choices.stage == COMP_CHOICES::RUNNERS_UP && has_runners_up_table(comp)) return draw_runners_up_view(page);
        if (const LEAGUE *table = comp.get_table(choices.stage)) return draw_league_stage_view(page, *table);
        if (CUP *tree = comp.get_tree(choices.stage)) return draw_cup_stage_view(page, *tree);
        RECT room = page.frame.below_controls(add_stage_round_selectors(page) > 0);
        if (const int code = comp.get_stage_code(choices.stage)) {
            const int phase = map_stage_code(code);
            VIEW_FRAME::add_title_in(room, get_round_name(phase == -1 ? code : phase));
        }
        add_draw_notice(room, get_draw_date(comp));
    }

    void draw_view(const COMP_PAGE &page)
    {
        switch (choices.view) {
        case STAGE_VIEW: return draw_stage(page);
        case RESULTS_VIEW: return draw_matches_of_date(page, RESULTS_OF_DATE);
        case FIXTURES_BY_DATE_VIEW: return draw_matches_of_date(page, FIXTURES_OF_DATE);
        case SCHEDULE_VIEW: return draw_schedule_view(page);
        case QUALIFIERS_VIEW:
        case SEEDINGS_VIEW: return draw_entry_list_view(page);
        case TEAM_STATS_VIEW: return draw_team_stats_view(page);
        case PLAYER_STATS_VIEW: return draw_player_stats_view(page);
        case AVERAGE_POINTS_VIEW: return draw_average_points_view(page);
        case REFEREE_STATS_VIEW: return draw_referee_stats_view(page);
        }
    }

    CODE own_action(const SCREEN_EVENT &event) override
    {
        if (event.is_input() || choices.view != STAGE_VIEW) return STAY;
        if (screen_manager.display().is_in_use()) return STAY; // building the page again would close the open menu
        if (teams_to_draw != count_teams_to_draw(comp, choices)) return REBUILD; // somebody else has drawn a team
        if (!choices.automatic_draw || platform::ticks() - last_drawn < DRAW_INTERVAL) return STAY;
        last_drawn = platform::ticks();
        return draw_next_team(comp, choices) ? REBUILD : STAY; // with nothing to draw it waits for the next round
    }

    COMP &comp;
    COMP_CHOICES choices;
    uint32_t last_drawn = 0;
    int teams_to_draw = 0; ///< when the page was built
};

} // namespace

/// A knock-out stage is also identified by its round, because several stages may have the same code, or none.
static void find_stage(const COMP &comp, int stage_code, int round_code, COMP_CHOICES &choices)
{
    for (const COMP *stage : comp.all_stages()) {
        if (stage->stage_code != stage_code) continue;
        const CUP *tree = comp.get_tree(stage->stage_index);
        if (round_code == 0) return choices.show_stage(stage->stage_index, COMP_CHOICES::UNDER_WAY);
        for (int round = 0; tree && round < std::ssize(tree->rounds); round++)
            if (tree->rounds[size_t(round)].round_code == round_code_round(round_code))
                return choices.show_stage(stage->stage_index, round);
    }
}

void open_competition_screen(const COMP_RECORD *record)
{
    if (COMP *comp = get_comp(record)) screen_manager.open<COMPETITION_SCREEN>(*comp, COMP_CHOICES());
}

void open_competition_stage(const COMP_RECORD *record, int stage_code, int round_code)
{
    COMP *comp = get_comp(record);
    if (!comp) return;
    COMP_CHOICES choices;
    find_stage(*comp, stage_code, round_code, choices);
    screen_manager.open<COMPETITION_SCREEN>(*comp, choices);
}

void open_competition_screen_at_date(const FIXTURE &match)
{
    COMP_CHOICES choices;
    choices.show_date(match.date(), !match.unplayed());
    if (COMP *comp = get_comp(match.comp)) screen_manager.open<COMPETITION_SCREEN>(*comp, choices);
}

void view_draw_news_action(const COMP_RECORD *record, int stage_index, int round_index)
{
    COMP_CHOICES choices;
    choices.show_stage(stage_index, round_index);
    if (COMP *comp = get_comp(record)) screen_manager.open<COMPETITION_SCREEN>(*comp, choices);
}

/// Only in England is a manager asked whether he wants to play in the Intertoto Cup.
void summer_cup_invitation_news_action(STAFF &human, int32_t item)
{
    const ref<COMP_RECORD> cup(key::INTER_TOTO_CUP);
    const auto answer = [human = ref(&human), item](bool apply) {
        return [=] {
            answer_intertoto_invitation(*human, item, apply);
            return SCREEN::CLOSE_POPUP;
        };
    };
    ask({.heading = said("Please Confirm"),
         .text = said("Apply for the one English {}<%s - competition>{} place ?", full(cup)),
         .answers = {{format_message("No"), answer(false)}, {format_message("Yes"), answer(true)}},
         .title = cup->name,
         .colours = get_title_colours(cup),
         .set_picture = [cup] { set_competition_background(cup); }});
}
