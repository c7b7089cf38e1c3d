// The screen manager: every human manager's history of screens, and the loop that shows them and takes their input.
#pragma once

#include "engine/display/screen.h"

#include <array>
#include <functional>

class CLIENT;
class NETWORK;
class REMOTE_PLAYER;

/// Human managers are known by the numbers of their records.
constexpr int NO_MANAGER = -1, EVERY_MANAGER = -1;

/// One manager's seat at the machine.
struct MANAGER_CONTEXT {
    int manager = NO_MANAGER;
    /// Oldest first. Shared, because a screen may end its own history and must outlive the call.
    std::vector<std::shared_ptr<SCREEN>> history;
    int current = -1;    ///< before the last after Back
    bool redraw = true;  ///< the current screen must be built
    bool away = false;   ///< takes no part in this loop
    bool done = false;   ///< has pressed Continue
    int started_at = -1; ///< seconds on the clock when he last entered the loop

    std::shared_ptr<SCREEN> screen() const { return current < 0 ? nullptr : history[current]; }
    bool is_waiting() const { return !away && !done; }
};

/// One machine and who sits at it. Station 0 is this machine, which always has a seat; the others join over the network.
struct STATION {
    std::vector<MANAGER_CONTEXT> contexts; ///< the first is the current one; none: nobody has joined here
    DISPLAY display;
    std::shared_ptr<SCREEN> shown;         ///< the display points into it
    std::shared_ptr<REMOTE_PLAYER> player; ///< none: this machine
};

class SCREEN_MANAGER
{
public:
    using MAKE_SCREEN = std::function<std::unique_ptr<SCREEN>()>;
    static constexpr int STATIONS = 16, MAX_MANAGERS = 16, MAX_SCREENS = 101;

    SCREEN_MANAGER() { stations[0].contexts.resize(1); }

    // Screens. Whatever names no manager means the one whose turn it is, at the station whose turn it is.

    /// Drops the screens ahead of the current one and shows a new one. False when it was not opened.
    bool push_screen(std::unique_ptr<SCREEN> screen);
    template <class TYPE, class... ARGS> bool open(ARGS &&...args)
    {
        return push_screen(std::make_unique<TYPE>(std::forward<ARGS>(args)...));
    }
    void push_screen_for_manager(int manager, const MAKE_SCREEN &make);
    /// Runs a function with a manager, or each in turn, as the current one.
    void for_manager(int manager, const std::function<void()> &work);
    SCREEN *current_screen() const { return context().screen().get(); }
    /// The newest screen of a class up to the current one, or none: how a popup reaches the screen that it belongs to.
    template <class TYPE> TYPE *find_screen() const
    {
        for (int index = context().current; index >= 0; index--)
            if (auto *screen = dynamic_cast<TYPE *>(context().history[index].get())) return screen;
        return nullptr;
    }
    /// The background of the current screen.
    void set_screen_name(const std::string &path);
    std::string get_screen_name() const;
    bool is_newest_screen() const;
    /// A popup counts as the oldest, since Back does not leave it, unless popups are ignored.
    bool is_oldest_screen(bool ignore_popup = false) const;
    bool is_popup_screen() const;
    bool has_release_handler() const;
    /// Forgets the history without telling its screens.
    void clear_screens();
    /// Releases and closes the history. False, and nothing ends, while a popup is open.
    bool end_screens();
    /// At the end of a game: closes every history. The managers stay.
    void free_all_stations();

    // Managers

    const MANAGER_CONTEXT &context() const { return station().contexts.front(); }
    int current_manager() const { return context().manager; }
    /// Gives the current seat, with its screens, to a manager.
    void set_current_manager(int manager) { seat().manager = manager; }
    /// A seat for a further manager, behind the current one; he is away until a screen is pushed for him.
    bool add_manager(int manager);
    /// When the last one leaves, the default screen opens.
    void remove_manager(int manager);
    void select_manager(int manager);
    /// Exchanges the seats of two managers; the screens stay with the seats.
    bool swap_managers(int first, int second);
    /// The station whose screen is built or whose input is handled; 0 between screens.
    int current_station() const { return current; }
    /// -1 for a manager without a seat.
    int find_station(int manager) const;
    std::vector<int> get_station_managers() const;
    /// Both are true of a manager without a seat.
    bool is_manager_away(int manager) const;
    bool is_manager_done(int manager) const;
    void set_manager_done(int manager, bool done);

    // The loop

    /// Shows the screens pushed since the last loop until their managers are done, then ends every history.
    /// True when it ended with CONTINUE.
    bool monitor();
    /// The three steps of `monitor`, for tests. `run_pass` is false when the loop is over.
    void begin_loop();
    bool run_pass();
    bool end_loop();

    // What is shown

    /// Of the current station.
    DISPLAY &display() { return station().display; }
    const DISPLAY &display() const { return station().display; }
    /// Shows the changes made through `display().object()`.
    void redraw_screen();
    void show_progress(const std::string &text, int value = 0, int maximum = 0);
    /// The slot of the sound, or SOUND_PLAYER::NO_SLOT, with which `stop_sound` stops all.
    int play_sound(int pan, const std::string &path, bool loop = false);
    void stop_sound(int slot);
    bool is_sound_playing(int slot) const;

    // The network game. Nobody can join before `open_network`, and the host's game is the only one.

    /// False when the port is not free. Who joins gets a station and the screen that `join_handler` opens.
    bool open_network(const std::string &game_name);
    /// Sends everybody away.
    void close_network();
    bool is_hosting() const { return network != nullptr; }
    /// The other machines that have joined.
    int count_players() const;
    /// Sends the players away, who may join again.
    void dismiss_players(const std::string &reason);
    /// Whether the player whose turn it is sits at another machine.
    bool is_at_other_machine() const { return station().player != nullptr; }
    /// Writes a text, line by line, into a file on the machine of a player elsewhere.
    void print_there(const std::string &text);
    /// Plays in the game of a host that has been joined, until that ends. Answers the host's last words.
    std::string run_client(NETWORK &to_host);
    /// While it does.
    bool is_guest() const { return guest; }

    // What the shell sets

    /// Opens instead of any first screen of a seat without a manager.
    MAKE_SCREEN default_screen;
    std::function<void()> join_handler; ///< opens the first screen of a new seat without a manager
    /// Runs while the leaving seat is the current one, its screens already gone.
    std::function<void()> leave_handler;
    /// At the end of every pass.
    std::function<void()> loop_hook;
    /// Takes `menu_command` on any screen, instead of the screen.
    std::function<void()> menu_handler;
    int menu_command = 0;

    int pending_manager = NO_MANAGER; ///< has the turn after the next Continue

    // The game does not ask for these yet

    int count_managers() const;
    int count_idle_stations() const;
    int count_waiting_managers() const;
    int count_popups() const;
    bool in_monitor() const { return looping; }
    void cancel_left_click();
    int pending_command = 0; ///< stands in for the command of events that have none

private:
    std::shared_ptr<NETWORK> network; ///< while this machine hosts
    std::array<STATION, STATIONS> stations;
    int current = 0; ///< the station whose turn it is
    bool looping = false, guest = false;
    SCREEN::CODE last_code = SCREEN::STAY;

    STATION &station() { return stations[current]; }
    const STATION &station() const { return stations[current]; }
    MANAGER_CONTEXT &seat() { return station().contexts.front(); }
    const MANAGER_CONTEXT *find_context(int manager) const;
    void make_current(int index);
    void at_station(int index, const std::function<void()> &work);
    void at_every_station(const std::function<void()> &work);
    bool reuse_popup(const SCREEN &popup);
    void close_current();
    void end_history();
    enum POPUPS { THOSE_TO_ANSWER, ALL_POPUPS };
    bool return_to_popup(POPUPS which);

    void connection_joined(int connection);
    void connection_lost(int connection);
    void clear_station();
    void poll_network();
    void run_menu_popup(CLIENT &client);
    bool holds_others_up() const;

    void begin_loop_here();
    void serve_station();
    bool choose_next_manager();
    void build_current();
    void choose_background(SCREEN &screen);
    const std::shared_ptr<const PICTURE> &find_screen_below(SCREEN &screen);
    SCREEN::CODE call_action(SCREEN_EVENT event);
    SCREEN::CODE carry_out(SCREEN::CODE code, bool after_input);
    void go_to(int index);
    SCREEN::CODE close_popups(bool whole_run);
    SCREEN::CODE carry_out_continue(SCREEN::CODE code);
};

extern SCREEN_MANAGER screen_manager;
