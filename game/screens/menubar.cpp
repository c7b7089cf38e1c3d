#include "game/screens/menubar.h"

#include "engine/files/file.h"
#include "engine/program.h"
#include "game/comp/competitions.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/person_names.h"
#include "game/manager/current_human.h"
#include "game/manager/human_manager.h"
#include "game/match_day/match_day.h"
#include "game/news/news.h"
#include "game/screens/match/match_screens.h"
#include "game/screens/openers.h"
#include "game/screens/shell/shell.h"

using CODE = SCREEN::CODE;

constexpr int LEFT = 5, RIGHT = 85, ARROW_HEIGHT = 26, ENTRY_HEIGHT = 50, GAP = 2;
constexpr LOOK COLUMN_LOOK{
    .box = BOX_BUTTON, .fill = colour_dark_navy, .format = TEXT_CENTRED | TEXT_WRAP, .colour = colour_light_cyan};

MENU_COLUMN::MENU_COLUMN(const std::string &picture)
{
    constexpr RECT WHOLE_COLUMN{0, 0, 89, SCREEN_HEIGHT - 1};
    const std::string path = make_path(FBK_DATA, picture);
    file_exists(path) ? add_picture(WHOLE_COLUMN, path) : add_label(WHOLE_COLUMN, "", {.box = BOX_FILLED, .fill = colour_navy});
}

int MENU_COLUMN::add(const std::string &text, HOT_SPOT hot_spot, PIXEL colour)
{
    return add_button_or_dead(next(ENTRY_HEIGHT), text, hot_spot, COLUMN_LOOK.with_colour(colour));
}

int MENU_COLUMN::add_group(const std::string &text)
{
    return add_drop_down(add_button(next(ENTRY_HEIGHT), text, {}, COLUMN_LOOK.with_flags(GUIO::NO_ARROW)), 0, ITEM_LOOK.fill);
}

void MENU_COLUMN::add_arrows()
{
    const RECT row = next(ARROW_HEIGHT);
    const int middle = (LEFT + RIGHT) / 2;
    const LOOK look = COLUMN_LOOK.with_font(truetype_fonts ? SYMBOL_FONT : 1).with_colour(colour_yellow);
    add_button_or_dead({LEFT, row.y1, middle - 1, row.y2}, truetype_fonts ? "(" : "<<<",
                       {screen_manager.is_oldest_screen() ? 0 : SCREEN::BACK}, look);
    add_button_or_dead({middle + 1, row.y1, RIGHT, row.y2}, truetype_fonts ? ")" : ">>>",
                       {screen_manager.is_newest_screen() ? 0 : SCREEN::FORWARD}, look);
}

RECT MENU_COLUMN::next(int height)
{
    y += height + GAP;
    return {LEFT, y - height - GAP, RIGHT, y - GAP - 1};
}

namespace {

/// A question is left the time in which it can be read, and a menu or a word the time in which it can be gone on with.
constexpr int HOLIDAY_PAUSE_MS = 2000, BUSY_PAUSE_MS = 10000;
constexpr LOOK ITEM_LOOK = MENU_COLUMN::ITEM_LOOK;

void add_item(int list, const std::string &text, MENU_COMMAND command, bool live = true, std::intptr_t data = 0)
{
    if (live) add_entry(list, text, {command, data}, false, ITEM_LOOK);
    else add_disabled_entry(list, text, ITEM_LOOK);
}

int add_sub_list(int list, const std::string &text)
{
    return add_drop_down(add_entry(list, text, {}, false, ITEM_LOOK), 0, ITEM_LOOK.fill);
}

/// Which of his sides beside the first team he looks after himself.
void add_control_switches(int list, const STAFF &human)
{
    if (human.club && club_special_status_check(human.club))
        add_item(list, format_message("[Take Over|Hand Over] Reserves", human_manager->controls_reserves(&human)),
                 MENU_CONTROL_RESERVES);
    if (human.national_side)
        add_item(list, format_message("[Take Over|Hand Over] Junior Sides", human_manager->controls_all_national_teams(&human)),
                 MENU_CONTROL_NATIONAL_SIDES);
}

void list_manager_entries(int list, const STAFF &human)
{
    const bool active = human.kind == STAFF::HUMAN_ACTIVE;
    add_item(list, format_message("Statistics"), MENU_STATISTICS);
    add_item(list, format_message("Job Information"), MENU_JOB_INFORMATION);
    if (human.club) add_item(list, format_message("Board Confidence"), MENU_CLUB_CONFIDENCE);
    if (human.national_side) add_item(list, format_message("FA Confidence"), MENU_NATIONAL_CONFIDENCE);
    add_separator(list, ITEM_LOOK);
    if (count_human_managers() > 1) {
        const int addressees = add_sub_list(list, format_message("Send Message"));
        add_item(addressees, format_message("To All"), MENU_MESSAGE, true, -1);
        for (const STAFF &other : human_staff())
            if (other.kind == STAFF::HUMAN_ACTIVE && &other != &human)
                add_item(addressees, format_staff_name(&other), MENU_MESSAGE, true, other.id);
    }
    const bool is_away = human_manager->is_on_holiday(&human);
    add_item(list, format_message("[Go On Holiday|Return From Holiday]", is_away), MENU_HOLIDAY, active || is_away);
    if (human.club) add_item(list, format_message("Resign From Club"), MENU_RESIGN_CLUB);
    if (human.national_side) add_item(list, format_message("Resign From Nation"), MENU_RESIGN_NATIONAL_SIDE);
    add_control_switches(list, human);
    add_item(list, format_message("Retire"), MENU_RETIRE, !match_day);
}

void list_comps_of(int list, const KEY_NATION &entry)
{
    for (const COMP *comp : get_key_nation_comps(entry))
        if (link_to(comp->comp_record).command)
            add_item(list, comp->comp_record->name, MENU_COMPETITION, true, comp->comp_record.number());
}

void list_competitions(int list, const NATION *home)
{
    if (match_day) {
        add_item(list, format_message("Latest Scores"), MENU_LATEST_SCORES);
        add_separator(list, ITEM_LOOK);
    }
    list_comps_of(list, *find_key_nation(home));
    add_separator(list, ITEM_LOOK);
    std::optional<int> other_nations;
    for (const int index : sort_key_nations())
        if (const KEY_NATION &entry = key_nations[index]; entry.nation && entry.in_use() && entry.nation != home) {
            if (!other_nations) other_nations = add_sub_list(list, format_message("Other Nations"));
            list_comps_of(add_sub_list(*other_nations, entry.nation->name), entry);
        }
    const auto add_entries = [&](const std::string &text, int first, int last) {
        const int comps = add_sub_list(list, text);
        for (int index = first; index <= last; index++) list_comps_of(comps, key_nations[index]);
    };
    add_entries(format_message("Continental Clubs"), KEY_WORLD_CLUB, KEY_ASIA);
    add_entries(format_message("International"), KEY_WORLD_CUP, KEY_OTHER_INTERNATIONAL);
    add_separator(list, ITEM_LOOK);
    add_item(list, format_message("Awards"), MENU_AWARDS, true, home->id);
    add_item(list, format_message("World Rankings"), MENU_WORLD_RANKINGS);
    add_item(list, format_message("Coefficients"), MENU_COEFFICIENTS);
    add_item(list, format_message("History"), MENU_HISTORY);
}

void list_clubs(int list)
{
    static const char *const CATEGORIES[] = {"Nations", "Under-21s",  "Major Clubs",
                                             "League",  "Non-League", "Other<%s - COMMENT - other clubs>"};
    for (int category = FIND_NATIONS; const char *text : CATEGORIES)
        add_item(list, translate(text), MENU_FIND_CLUB, true, category++);
}

void list_searches(int list, bool has_human)
{
    static const char *const KINDS[] = {"Nation", "Club", "Non-Player", "Player"};
    for (int kind = SEARCH_NATIONS; const char *text : KINDS) add_item(list, translate(text), MENU_FIND_BY_NAME, true, kind++);
    add_separator(list, ITEM_LOOK);
    add_item(list, format_message("Player & Staff Search"), MENU_SEARCH, has_human);
    add_item(list, format_message("Transfers"), MENU_TRANSFERS);
}

void list_game_entries(int list, const STAFF *human)
{
    // The game and its files belong to the machine on which it runs.
    const bool is_host = !screen_manager.is_at_other_machine();
    add_item(list, format_message("Save Game"), MENU_SAVE, is_host && !match_day);
    add_item(list, format_message("Load Game"), MENU_LOAD, is_host && !match_day);
    add_item(list, format_message("New Game"), MENU_NEW_GAME, is_host && !match_day);
    if (is_host && match_day) add_item(list, format_message("(after today's matches)"), MENU_SAVE, false);
    add_separator(list, ITEM_LOOK);
    add_item(list, format_message("Add Manager"), MENU_ADD_MANAGER, count_human_managers() < HUMAN_MANAGER_SLOTS);
    add_item(list, format_message("Manager Status"), MENU_MANAGER_STATUS);
    add_item(list, format_message("Release Control"), MENU_RELEASE_CONTROL,
             human && human->kind == STAFF::HUMAN_ACTIVE && !match_day);
    if (!has_switch("-nonetwork")) add_item(list, format_message("Network Game"), MENU_NETWORK, is_host);
    add_separator(list, ITEM_LOOK);
    add_item(list, format_message("Preferences"), MENU_PREFERENCES);
    add_item(list, format_message("Hall of Fame"), MENU_HALL_OF_FAME);
    add_item(list, format_message("Credits"), MENU_CREDITS);
    add_separator(list, ITEM_LOOK);
    if (is_host) add_item(list, format_message("Exit Game"), MENU_EXIT);
    else add_item(list, format_message("Leave Game"), MENU_LEAVE_NETWORK_GAME);
}

/// The nation of his club while its leagues run, else the one with which the game began.
const NATION *home_nation(const STAFF *human)
{
    return human && human->club && get_key_nation_of_club_or_null(human->club) ? human->club->nation : default_nation;
}

CODE toggle_holiday(const STAFF &human)
{
    if (!human_manager->is_on_holiday(&human)) show_holiday_settings();
    else {
        human_manager->set_on_holiday(false, &human);
        screen_manager.set_manager_done(human.id, false); // the day waits for him again
    }
    return SCREEN::REBUILD;
}

/// Who is away goes on by himself, unless he has just done something. What he has left open is closed for him when others at their
/// machines would wait for his answer; otherwise it is left to him. A second Continue would take the first back.
CODE continue_on_holiday(const STAFF &human, const SCREEN_EVENT &event)
{
    const DISPLAY &display = screen_manager.display();
    const bool is_busy = screen_manager.is_popup_screen() || display.is_in_use() || display.unfinished_input().modified;
    if (event.is_input() || (is_busy && screen_manager.count_players() == 0))
        human_manager->set_holiday_clock(get_clock(), &human);
    const int idle = get_clock() - human_manager->get_holiday_clock(&human);
    if (idle < (is_busy ? BUSY_PAUSE_MS : HOLIDAY_PAUSE_MS) || screen_manager.is_manager_done(human.id)) return SCREEN::STAY;
    if (screen_manager.is_popup_screen() && !screen_manager.has_release_handler()) return SCREEN::CLOSE_POPUP;
    human_manager->set_holiday_clock(get_clock(), &human);
    return continue_on_match_day(human);
}

/// The entries that only open a screen.
bool open_menu_screen(int command, std::intptr_t data, const STAFF *human)
{
    const NATION *home = home_nation(human);
    switch (command) {
    case MENU_NEWS: show_news_screen(human); break;
    case MENU_CLUB: open_club_screen(human->club); break;
    case MENU_NATIONAL_SIDE: open_club_screen(human->national_side); break;
    case MENU_STATISTICS: show_manager_stats_screen(); break;
    case MENU_JOB_INFORMATION: show_job_information_screen(); break;
    case MENU_CLUB_CONFIDENCE: show_confidence_screen(human->club); break;
    case MENU_NATIONAL_CONFIDENCE: show_confidence_screen(human->national_side); break;
    case MENU_RESIGN_CLUB: show_resign_confirmation(human->club); break;
    case MENU_RESIGN_NATIONAL_SIDE: show_resign_confirmation(human->national_side); break;
    case MENU_RETIRE: show_retire_confirmation(); break;
    case MENU_MESSAGE: open_message_dialog(ref<STAFF>::numbered(int32_t(data))); break;
    case MENU_COMPETITION: open_competition_screen(&db_comps[data]); break;
    case MENU_AWARDS: open_nation_awards_screen(&db_nations[data]); break;
    case MENU_WORLD_RANKINGS: open_world_rankings(); break;
    case MENU_COEFFICIENTS: open_coefficients(); break;
    case MENU_LATEST_SCORES: open_latest_scores_screen(); break;
    case MENU_SEARCH: open_search_screen(-1); break;
    case MENU_FIND_BY_NAME: open_name_search_screen(NAME_SEARCH_KIND(data)); break;
    case MENU_FIND_CLUB: open_find_screen(FIND_CATEGORY(data), home->continent, home); break;
    case MENU_TRANSFERS: open_transfers_screen(); break;
    case MENU_HISTORY: open_history_browser(); break;
    case MENU_SAVE: open_save_game_selector(); break;
    case MENU_ADD_MANAGER: open_new_manager_screen(); break;
    case MENU_MANAGER_STATUS: screen_manager.push_screen(make_manager_status_screen()); break;
    case MENU_HALL_OF_FAME: open_hall_of_fame_screen(); break;
    case MENU_CREDITS: open_credits_screen(); break;
    case MENU_PREFERENCES: open_preferences_screen(); break;
    case MENU_NETWORK: open_host_network_screen(); break;
    default: return false;
    }
    return true;
}

/// Who has left his place has to come back before he can do anything: his password guards him.
const STAFF *human_in_control()
{
    const STAFF *human = current_human();
    return human && human_manager->is_control_released(human) ? nullptr : human;
}

} // namespace

void build_menubar(bool waiting)
{
    MENU_COLUMN column("game.mbr");
    if (!is_game_running()) return;

    const STAFF *human = human_in_control();
    const bool active = human && human->kind == STAFF::HUMAN_ACTIVE;
    add_label(column.next(MENU_COLUMN::HEAD_HEIGHT), game_date.format_day_numeric(game_time_of_day), {.colour = colour_yellow});
    column.add_arrows();
    const bool waits = screen_manager.count_players() > 0 && human && waits_for_others(*human);
    column.add(waits ? format_message("Waiting\nFor Players") : format_message("Continue"), {active ? MENU_CONTINUE : 0},
               waiting ? colour_orange : colour_white);
    if (human) {
        const int unread = news->count_unread(*human);
        column.add(format_message("News[|\n(<%d - unread items>)]", unread > 0, unread), {MENU_NEWS},
                   unread ? colour_yellow : COLUMN_LOOK.colour);
        if (human->club) column.add(human->club->short_name, {MENU_CLUB});
        if (human->national_side) column.add(human->national_side->short_name, {MENU_NATIONAL_SIDE});
        const std::string absence = human_manager->is_on_holiday(human) ? "\n(" + format_message("On Holiday") + ")" : "";
        list_manager_entries(column.add_group(format_staff_name(human) + absence), *human);
    }
    list_competitions(column.add_group(format_message("Competitions")), home_nation(human));
    list_clubs(column.add_group(format_message("Nations & Clubs")));
    list_searches(column.add_group(format_message("Find")), human);
    list_game_entries(column.add_group(format_message("Game Options")), human);
}

CODE handle_menubar_event(const SCREEN_EVENT &event)
{
    if (const CODE code = navigation_code(event)) return code;
    if (!is_game_running()) return SCREEN::STAY;
    if (const CODE code = handle_match_day_continue(event)) return code;
    const STAFF *human = human_in_control();
    if (human && human_manager->is_on_holiday(human))
        if (const CODE code = continue_on_holiday(*human, event)) return code;

    switch (event.command) {
    case MENU_CONTINUE: return SCREEN::CONTINUE;
    case MENU_HOLIDAY: return toggle_holiday(*human);
    case MENU_CONTROL_RESERVES: human_manager->set_controls_reserves(!human_manager->controls_reserves()); return SCREEN::REBUILD;
    case MENU_CONTROL_NATIONAL_SIDES:
        human_manager->set_controls_all_national_teams(!human_manager->controls_all_national_teams());
        return SCREEN::REBUILD;
    case MENU_RELEASE_CONTROL: human_manager->set_control_released(true); return SCREEN::CONTINUE_AND_LEAVE;
    case MENU_LOAD: return leave_game_then([] { return open_load_game_selector(), SCREEN::REBUILD; });
    case MENU_NEW_GAME: return leave_game_then([] { return request_game({GAME_REQUEST::NEW_GAME}); });
    case MENU_EXIT: return leave_game_then([]() -> CODE { end_program(0); });
    case MENU_LEAVE_NETWORK_GAME: return SCREEN::LEAVE_NETWORK_GAME;
    default: return open_menu_screen(event.command, event.data, human) ? SCREEN::REBUILD : SCREEN::STAY;
    }
}
