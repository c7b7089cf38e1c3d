// The screens outside a game (main menu, new game, loading) and their requests to the program's loop.
#pragma once

#include "engine/display/screen.h"
#include "game/shell/game_world.h"

#include <functional>
#include <optional>

/// A screen's request to the program. The screens end first, and then `run_game` carries it out.
struct GAME_REQUEST {
    enum KIND { NONE, NEW_GAME, QUICK_START, LOAD } kind = NONE;
    /// The file of the saved game or the kept quick start. If it is empty, QUICK_START creates a new game without
    /// asking for choices.
    std::string path;
};
inline GAME_REQUEST game_request;
/// Returns the code that ends the screens. A task ends with `return request_game({...});`
SCREEN::CODE request_game(GAME_REQUEST request);

void show_logos();
/// Shows the main menu until a game is requested.
void run_main_menu();

struct NEW_GAME_ANSWER {
    NEW_GAME_CHOICES choices;
    bool keep_for_quick_start = false;
};
/// The database must be loaded. Returns nothing after "Cancel".
std::optional<NEW_GAME_ANSWER> run_new_game_screen();

void open_save_game_selector();
void open_load_game_selector();
/// Asks before it runs `work` if the game has changed since it was saved, or if friends play in it at other machines.
SCREEN::CODE leave_game_then(const std::function<SCREEN::CODE()> &work);
void ask_before_others_leave(const std::function<SCREEN::CODE()> &work, bool is_unsaved = false);

/// Gives the human a seat at this machine and the turn. Then calls `open_screen`, which opens his first screen.
void seat_human(const STAFF &human, const std::function<void()> &open_screen);
void open_club_chooser();
