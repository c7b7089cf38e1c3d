// Histories of screens, and the managers who own them.
//
// A history lists the manager's screens, the oldest first. Back and Forward only move `current`. A page that opens a popup stays
// below it, and a popup that asks a question in another popup is directly followed by it: such popups are a run. A manager can't
// finish his turn while a popup of the kind POPUP is shown or has unfinished work.
#include "engine/display/scrman.h"

#include "engine/language/text.h"
#include "engine/network/remote_player.h"
#include "engine/report.h"

#include <algorithm>
#include <typeinfo>
#include <utility>

SCREEN_MANAGER screen_manager;

static int index_of(const std::vector<MANAGER_CONTEXT> &contexts, int manager)
{
    const auto found = std::ranges::find(contexts, manager, &MANAGER_CONTEXT::manager);
    return found == contexts.end() ? -1 : int(found - contexts.begin());
}

static int popups_of(const MANAGER_CONTEXT &context)
{
    return int(std::ranges::count_if(context.history, [](const auto &screen) { return screen->is_popup(); }));
}

/// Drops the screens after the current one. A WORKING_POPUP among them is released first.
static void drop_screens_ahead(MANAGER_CONTEXT &seat)
{
    const int shown = seat.current;
    for (seat.current++; seat.current < std::ssize(seat.history); seat.current++)
        if (seat.screen()->kind == SCREEN::WORKING_POPUP) seat.screen()->release();
    seat.current = shown;
    seat.history.resize(shown + 1);
}

/// A popup holds the game up, even if its manager had pressed Continue. Once no popup is open any more, his Continue counts again.
static void finish_interruption(MANAGER_CONTEXT &seat)
{
    if (popups_of(seat) == 0 && std::exchange(seat.was_done_before_popup, false)) seat.done = true;
}

bool SCREEN::is_same_popup(const SCREEN &other) const { return typeid(*this) == typeid(other); }

SCREEN::CODE navigation_code(const SCREEN_EVENT &event)
{
    return event.command == SCREEN::BACK || event.command == SCREEN::FORWARD ? SCREEN::CODE(event.command) : SCREEN::STAY;
}

/// If the same popup is open already, shows it again and returns true. If it has asked a question in another popup, which then
/// follows it directly in the history, that one is shown.
bool SCREEN_MANAGER::reuse_popup(const SCREEN &popup)
{
    auto &history = seat().history;
    const auto is_popup = [](const auto &screen) { return screen->is_popup(); };
    const auto must_be_answered = [](const auto &screen) { return screen->kind == SCREEN::POPUP; };
    const auto newest = std::find_if(history.rbegin(), history.rend(),
                                     [&](const auto &screen) { return screen->is_popup() && popup.is_same_popup(*screen); });
    if (newest == history.rend()) return false;

    const auto first = newest.base() - 1;                                  // the popup that is open already
    const auto run_end = std::find_if_not(first, history.end(), is_popup); // the end of the popups that it has opened
    const auto newer = std::find_if(run_end, history.end(), is_popup);     // popups that were opened later
    auto top = run_end - 1;
    while (top != first && !must_be_answered(*top)) top--;
    const std::shared_ptr<SCREEN> wanted = *top;
    if (wanted == seat().screen()) return true;
    // Newer popups that wait for an answer are moved below this one. Otherwise the next screen that the
    // manager opens would drop them.
    if (std::any_of(newer, history.end(), must_be_answered)) std::rotate(first, newer, history.end());
    go_to(int(std::ranges::find(history, wanted) - history.begin()));
    return true;
}

bool SCREEN_MANAGER::push_screen(std::unique_ptr<SCREEN> screen)
{
    if (seat().manager == NO_MANAGER && seat().history.empty() && default_screen) screen = default_screen();
    if (!screen) {
        report_error("no screen to open");
        return false;
    }
    if (screen->is_popup() && reuse_popup(*screen)) return false;

    drop_screens_ahead(seat());
    finish_interruption(seat());
    auto &history = seat().history;
    if (int(history.size()) >= MAX_SCREENS) {
        // A popup stays until it is answered, however old it is, and its answer may need the page that opened it. If every page
        // has such a popup, the history grows beyond its limit: otherwise no link would work any more.
        const auto oldest = std::adjacent_find(history.begin(), history.end(), [](const auto &old, const auto &next) {
            return !old->is_popup() && !next->is_popup();
        });
        if (oldest != history.end()) {
            history.erase(oldest);
            seat().current--;
        }
    }
    close_current();

    MANAGER_CONTEXT &context = seat();
    if (screen->is_popup() && context.done) {
        context.was_done_before_popup = true;
        context.done = false;
    }
    context.away = false;
    context.redraw = true;
    context.current = int(context.history.size());
    context.history.push_back(std::move(screen));
    return true;
}

void SCREEN_MANAGER::push_screen_for_manager(int manager, const MAKE_SCREEN &make)
{
    for_manager(manager, [&] { push_screen(make()); });
}

/// Afterwards the same seat of each station is current again. The last of its other seats comes first among them now.
void SCREEN_MANAGER::for_manager(int manager, const std::function<void()> &work)
{
    at_every_station([&] {
        for (size_t index = 0; index < station().contexts.size(); index++) {
            make_current(int(index));
            if (manager == EVERY_MANAGER || seat().manager == manager) work();
        }
        if (station().contexts.size() > 1) make_current(1);
    });
}

void SCREEN_MANAGER::set_screen_name(const std::string &path)
{
    if (SCREEN *screen = current_screen()) screen->background = path;
}

std::string SCREEN_MANAGER::get_screen_name() const { return current_screen() ? current_screen()->background : ""; }
bool SCREEN_MANAGER::is_newest_screen() const { return context().current + 1 == int(context().history.size()); }
bool SCREEN_MANAGER::is_popup_screen() const { return current_screen() && current_screen()->is_popup(); }
bool SCREEN_MANAGER::has_release_handler() const { return current_screen() && current_screen()->kind == SCREEN::WORKING_POPUP; }

bool SCREEN_MANAGER::is_oldest_screen(bool ignore_popup) const
{
    return context().current <= 0 || (!ignore_popup && is_popup_screen());
}

void SCREEN_MANAGER::close_current()
{
    if (const auto screen = seat().screen()) screen->close();
}

void SCREEN_MANAGER::clear_screens()
{
    seat().current = -1;
    seat().history.clear();
}

/// Each screen is the current one while it is released.
void SCREEN_MANAGER::end_history()
{
    const auto last_shown = seat().screen();
    const int last_index = seat().current;
    for (int index = 0; index < int(seat().history.size()); index++) {
        seat().current = index;
        seat().screen()->release();
    }
    seat().current = std::min(last_index, int(seat().history.size()) - 1);
    if (last_shown) last_shown->close();
    if (last_shown && last_shown == station().shown) {
        display().clear();
        station().shown = nullptr;
    }
    seat().redraw = false;
    clear_screens();
}

bool SCREEN_MANAGER::return_to_popup(POPUPS which)
{
    for (int index = int(seat().history.size()) - 1; index >= 0; index--) {
        const SCREEN &screen = *seat().history[index];
        const bool counts = which == ALL_POPUPS ? screen.is_popup() : screen.kind == SCREEN::POPUP;
        if (!counts || (index != seat().current && !screen.has_unfinished_work())) continue;
        go_to(index);
        return true;
    }
    return false;
}

/// Drops the newest popup and all screens after it; with `whole_run`, also the popups directly before it. The screen below then
/// receives an event with `after_popup`. If there is no screen below, the manager is done.
/// If no popup is open, `whole_run` drops nothing; without it, only the first screen stays, and the manager is done.
SCREEN::CODE SCREEN_MANAGER::close_popups(bool whole_run)
{
    close_current();
    auto &history = seat().history;
    if (history.empty()) return SCREEN::STAY;
    if (is_popup_screen()) drop_screens_ahead(seat()); // there are some if he has gone back to an older popup
    int first_closed = int(history.size()) - 1;
    while (first_closed >= 0 && !history[first_closed]->is_popup()) first_closed--;
    while (whole_run && first_closed > 0 && history[first_closed - 1]->is_popup()) first_closed--;
    if (whole_run && first_closed < 0) first_closed = int(history.size()); // no popup is open, so nothing closes

    history.resize(std::max(first_closed, 1));
    finish_interruption(seat());
    go_to(int(history.size()) - 1);
    if (first_closed > 0) return call_action({.after_popup = true});
    // The last screen stays, but no longer keeps the manager from continuing.
    history.front()->kind = SCREEN::PAGE;
    return SCREEN::CONTINUE;
}

bool SCREEN_MANAGER::end_screens()
{
    if (return_to_popup(THOSE_TO_ANSWER)) return false;
    end_history();
    return true;
}

void SCREEN_MANAGER::free_all_stations()
{
    at_every_station([&] {
        for (int index = 0; index < std::ssize(station().contexts); index++) {
            make_current(index);
            close_current();
            clear_screens();
        }
        display().clear();
        station().shown = nullptr;
    });
}

int SCREEN_MANAGER::find_station(int manager) const
{
    for (int index = 0; manager != NO_MANAGER && index < STATIONS; index++)
        if (index_of(stations[index].contexts, manager) >= 0) return index;
    return -1;
}

const MANAGER_CONTEXT *SCREEN_MANAGER::find_context(int manager) const
{
    const int at = find_station(manager);
    return at < 0 ? nullptr : &stations[at].contexts[index_of(stations[at].contexts, manager)];
}

/// Afterwards the previous station is current again, or station 0 if everybody has left that one.
void SCREEN_MANAGER::at_station(int index, const std::function<void()> &work)
{
    const int before = std::exchange(current, index);
    work();
    current = stations[before].contexts.empty() ? 0 : before;
}

void SCREEN_MANAGER::at_every_station(const std::function<void()> &work)
{
    for (int index = 0; index < STATIONS; index++)
        if (!stations[index].contexts.empty()) at_station(index, work);
}

void SCREEN_MANAGER::make_current(int index)
{
    if (index > 0) std::swap(seat(), station().contexts[index]);
}

bool SCREEN_MANAGER::add_manager(int manager)
{
    auto &contexts = station().contexts;
    if (std::ssize(contexts) >= MAX_MANAGERS) return false;
    contexts.insert(contexts.begin() + 1, {.manager = manager, .redraw = false, .away = true});
    return true;
}

void SCREEN_MANAGER::remove_manager(int manager)
{
    const int where = find_station(manager);
    if (where < 0) return;
    at_station(where, [&] {
        const int index = index_of(station().contexts, manager);
        if (index == 0) close_current();
        make_current(index);
        clear_screens();
        if (leave_handler) leave_handler();
        station().contexts.erase(station().contexts.begin());
        if (station().contexts.empty() && station().player) {
            station().player->say_goodbye(format_message("You have no manager in this game any more. Join it again to go on."));
            return clear_station();
        }
        if (station().contexts.empty()) {
            station().contexts.emplace_back();
            if (default_screen) push_screen(nullptr);
        }
        seat().redraw = true;
    });
}

void SCREEN_MANAGER::select_manager(int manager)
{
    const int index = index_of(station().contexts, manager);
    if (index < 0 || !station().contexts[index].is_waiting()) return;
    make_current(index);
    seat().redraw = true;
}

bool SCREEN_MANAGER::swap_managers(int first, int second)
{
    auto &contexts = station().contexts;
    const int first_seat = index_of(contexts, first), second_seat = index_of(contexts, second);
    if (first_seat < 0 || second_seat < 0) return false;
    std::swap(contexts[first_seat].manager, contexts[second_seat].manager);
    return true;
}

std::vector<int> SCREEN_MANAGER::get_station_managers() const
{
    std::vector<int> managers;
    for (const MANAGER_CONTEXT &context : station().contexts) managers.push_back(context.manager);
    return managers;
}

bool SCREEN_MANAGER::is_manager_away(int manager) const
{
    const MANAGER_CONTEXT *context = find_context(manager);
    return !context || context->away;
}

bool SCREEN_MANAGER::is_manager_done(int manager) const
{
    const MANAGER_CONTEXT *context = find_context(manager);
    return !context || context->done;
}

void SCREEN_MANAGER::set_manager_done(int manager, bool done)
{
    const int at = find_station(manager);
    if (at < 0) return;
    MANAGER_CONTEXT &context = stations[at].contexts[index_of(stations[at].contexts, manager)];
    context.done = done;
    context.was_done_before_popup = false;
}

void SCREEN_MANAGER::excuse_manager(int manager)
{
    for_manager(manager, [this] { seat().excused = true; });
}

int SCREEN_MANAGER::count_waiting_managers() const
{
    return int(std::ranges::count_if(station().contexts, &MANAGER_CONTEXT::is_waiting));
}

int SCREEN_MANAGER::count_managers() const
{
    int managers = 0;
    for (const STATION &each : stations) managers += int(each.contexts.size());
    return managers;
}

int SCREEN_MANAGER::count_idle_stations() const
{
    return int(
        std::ranges::count_if(stations, [](const STATION &each) { return each.contexts.empty() || each.contexts.front().away; }));
}

int SCREEN_MANAGER::count_players() const
{
    return int(std::ranges::count_if(stations, [](const STATION &each) { return each.player != nullptr; }));
}

int SCREEN_MANAGER::count_popups() const
{
    int popups = 0;
    for (const STATION &each : stations)
        for (const MANAGER_CONTEXT &context : each.contexts) popups += popups_of(context);
    return popups;
}
