// The main screen of a club or national side, with five views.
#include "game/comp/comp_util.h"
#include "game/comp/leagues/league.h"
#include "game/database/jobs.h"
#include "game/manager/application_news.h"
#include "game/manager/job_rules.h"
#include "game/news/words.h"
#include "game/records/club_history.h"
#include "game/screens/club/club_views.h"
#include "game/screens/club/team_picker.h"
#include "game/screens/friendly/arranging.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"
#include "game/screens/printout.h"
#include "game/search/scout_manager.h"

static void ask_to_scout(const CLUB *club)
{
    // The manager came from the search screen to choose a club. That is a popup and still open, so this code leads back to it.
    const auto send = [club] {
        scout_manager->set_pending_scouted_club(club);
        return SCREEN::CONTINUE_UNLESS_POPUP;
    };
    ask({.club = club,
         .heading = said("Please Confirm"),
         .text = said("Send scout to watch all {}<%s - club>{} matches ?", brief(club)),
         .answers = no_or_yes_then(send),
         .title = format_message("Assign Scout ?")});
}

bool add_club_action_button(const CLUB *club)
{
    const auto add = [club](const std::string &text, const std::function<void()> &work) {
        add_title_action(text, get_title_colours(club), on_click(work));
        return true;
    };
    if (is_new_manager_at_screen())
        return can_take_control(club) &&
               add(format_message("Take Control"), [club] { open_take_control_screen(ref<CLUB>(club)); });
    if (scout_manager->is_awaiting_club() && !scout_manager->is_club_scouted(club) && !is_national_team(club))
        return add(format_message("Scout Club"), [club] { ask_to_scout(club); });
    if (add_invitation_button(club)) return true;
    // A club that has offered him the job lately does not offer it again.
    const STAFF *human = current_human();
    return human && !get_club_manager(club) && club_is_in_active_competition(club) && !is_leaving_the_game(*club) &&
           !has_offered_job(club, *human) &&
           add(format_message("Apply for Job"), [club] { show_apply_job_confirmation(ref<CLUB>(club)); });
}

static LIST_BUTTON make_division_tab(const CLUB *club)
{
    constexpr size_t LONGEST_NAME = 20;
    const COMP_RECORD *division = club->current_division;
    if (!link_to(division).command) return make_tab_away(format_message("Division"), {});
    const LEAGUE *table = find_league_table(club);
    const TABLE_ROW *row = table ? table->find_table_row(club) : nullptr;
    std::string text = full(division).text.size() > LONGEST_NAME ? brief(division).text : full(division).text;
    if (row && row->total.played > 0)
        text = format_message("<%s - position> in {}<%s - division>{}", format_ordinal(row->position + 1, ORDINAL_POSITION),
                              brief(division));
    if (!table) return make_tab_away(text, link_to(division));
    return make_tab_away(text, {LINK_STAGE, STAGE_LINK{division->id, table->stage_code}.packed()});
}

namespace {

class CLUB_SCREEN : public GAME_SCREEN
{
public:
    enum VIEW { SQUAD = 1, TRANSFERS, NEXT_MATCH, FIXTURES, INFO };

    explicit CLUB_SCREEN(SHOWN_TEAM shown) : team(shown) {}

    SHOWN_TEAM team;
    VIEW view = SQUAD;
    bool opens_at_penalty_takers = false;
    INFO_VIEW info;

private:
    void build_page() override
    {
        settle_choices();
        set_club_background(team.club);
        add_title_bar();
        VIEW_FRAME frame;
        draw_list(make_tabs(), frame.top, frame.bottom);
        switch (view) {
        case SQUAD: squad.build(team, frame); break;
        case TRANSFERS: transfers.build(team.club, frame); break;
        case NEXT_MATCH: next_match.build(team, frame); break;
        case FIXTURES: fixtures.build(team, frame); break;
        case INFO: info.build(team.club, frame); break;
        }
    }

    /// Corrects choices that the manager has made for another club, or in a job that he has lost.
    void settle_choices()
    {
        // A second squad can be shown only if there is one, and not that of a club which somebody else runs.
        if (!club_special_status_check(team.club) || !(team.is_own() || team.is_national())) team.reserves = false;
        if (view == TRANSFERS && team.is_national()) view = SQUAD;
        if (!has_settings && team.is_own()) squad.settings = human_manager->get_club_view_state();
        if (!has_settings && opens_at_penalty_takers) squad.settings.view |= PENALTY_TAKERS;
        has_settings = true;
    }

    void add_title_bar()
    {
        std::string title = format_club_name(team.club, team.reserves, LONG_CLUB_NAME);
        if (view == SQUAD && squad.picks_penalty_takers(team))
            title =
                format_message("{}<%s - Club Name(e.g.Falkirk)>{} Penalty Takers", format_club_name(team.club, team.reserves));
        add_title_between_buttons(title, get_title_colours(team.club));
        add_squad_selector(team, SQUADS_AND_NEIGHBOURS, [this](SHOWN_TEAM other) { open_in_same_view(other); });
        if (!add_club_action_button(team.club)) add_print_menu();
    }

    void add_print_menu()
    {
        const TITLE_COLOURS colours = get_title_colours(team.club);
        const int menu = add_title_menu(format_message("Print"), colours);
        const auto add = [&](const std::string &text, int parts) {
            add_entry(menu, text, on_click([=, this] { save_printout(make_club_printout(team, parts), colours); }));
        };
        add(format_message("Squad"), PRINT_SQUAD);
        add(format_message("Stats"), PRINT_STATS);
        if (team.is_national()) add_disabled_entry(menu, format_message("Transfers"));
        else add(format_message("Transfers"), PRINT_TRANSFERS);
        add(format_message("Fixtures"), PRINT_FIXTURES);
        add(format_message("All<%s - COMMENT - print out all>"), PRINT_WHOLE_CLUB);
    }

    std::vector<LIST_BUTTON> make_tabs()
    {
        const std::string info_name =
            INFO_VIEW::shows_money(team.club) ? format_message("Finances & Info") : format_message("General Info");
        return {
            make_tab(view, {format_message("Squad"), SQUAD}),
            make_tab(view, {format_message("Transfers"), TRANSFERS, !team.is_national()}),
            make_tab(view, {format_message("Next Match"), NEXT_MATCH}),
            make_tab(view, {format_message("Fixtures"), FIXTURES}),
            make_tab(view, {info_name, INFO}),
            make_tab_away(format_message("Tactics"), on_click([this] { show_tactics(); })),
            make_tab_away(format_message("Training"), on_click_if(team.is_own() && !team.is_national(),
                                                                  [club = team.club] { open_club_training_screen(club); })),
            make_tab_away(format_message("Last Match"), on_click([this] { show_last_match(); })),
            make_division_tab(team.club),
            make_tab_away(format_message("History<%s - COMMENT - club history screen>"),
                          on_click([club = team.club] { open_club_history_screen(club); })),
        };
    }

    CODE own_action(const SCREEN_EVENT &event) override
    {
        return event.command && TEAM_PICKER(team, squad.picks_penalty_takers(team)).handle(event) ? REBUILD : STAY;
    }

    void open_in_same_view(SHOWN_TEAM other) const
    {
        auto screen = std::make_unique<CLUB_SCREEN>(other);
        screen->view = view;
        screen->has_settings = true;
        screen->squad.settings = squad.settings;
        screen->transfers.category = transfers.category;
        screen->info.page = info.page;
        screen_manager.push_screen(std::move(screen));
    }

    void show_tactics() const { team.is_own() ? open_tactics_screen(team.club, team.reserves) : team.show_last_tactics(); }

    void show_last_match() const
    {
        const std::string text =
            format_message("No stats are available for the last [|reserve |'B' international ]match.", team.kind());
        if (const auto place = team.find_last_record_or_tell(format_message("No Stats Available"), text))
            open_match_details_screen(*place);
    }

    bool has_settings = false; ///< a manager's own settings are loaded at the first build, when it is his turn
    SQUAD_VIEW squad;
    TRANSFERS_VIEW transfers;
    NEXT_MATCH_VIEW next_match;
    FIXTURES_VIEW fixtures;
};

} // namespace

static const CLUB *get_own_team(const STAFF &human) { return human.club ? human.club : human.national_side; }

void open_club_screen(const CLUB *club, bool reserves)
{
    if (!club && current_human()) club = get_own_team(*current_human());
    if (club) screen_manager.open<CLUB_SCREEN>(SHOWN_TEAM{club, reserves});
}

void open_club_finances_screen(const CLUB *club)
{
    auto screen = std::make_unique<CLUB_SCREEN>(SHOWN_TEAM{club});
    screen->view = CLUB_SCREEN::INFO;
    screen->info.page = INFO_VIEW::FINANCES;
    screen_manager.push_screen(std::move(screen));
}

void open_penalty_takers_screen(const CLUB *club, bool reserves)
{
    auto screen = std::make_unique<CLUB_SCREEN>(SHOWN_TEAM{club, reserves});
    screen->opens_at_penalty_takers = true;
    screen_manager.push_screen(std::move(screen));
}

void open_person_club_screen(const STAFF *human, const CLUB *club, bool reserves)
{
    if (!club) club = get_own_team(*human);
    if (!club) return show_news_screen(human);
    screen_manager.push_screen_for_manager(human->id, [=] { return std::make_unique<CLUB_SCREEN>(SHOWN_TEAM{club, reserves}); });
}
