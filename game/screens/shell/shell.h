// What the shell's screens and its loop say to each other.
#pragma once

#include "engine/display/screen.h"
#include "game/shell/game_world.h"

#include <functional>
#include <optional>

/// What a screen asks of the loop, which carries it out when the screens have ended.
struct GAME_REQUEST {
    enum KIND { NONE, NEW_GAME, QUICK_START, LOAD } kind = NONE;
    std::string path; ///< of the save or the kept quick start
};
inline GAME_REQUEST game_request;
/// For an action: `return request_game({...});`
SCREEN::CODE request_game(GAME_REQUEST request);

void show_logos();
/// Returns when a game is asked for.
void run_main_menu();

struct NEW_GAME_ANSWER {
    NEW_GAME_CHOICES choices;
    bool keep_for_quick_start = false;
};
/// The database must be loaded. None on "Cancel".
std::optional<NEW_GAME_ANSWER> run_new_game_screen();

void open_save_game_selector();
void open_load_game_selector();
/// Asks first when the game has changed since it was saved.
SCREEN::CODE leave_game_then(const std::function<SCREEN::CODE()> &work);

/// Gives a human a seat at the machine and the turn, with a first screen that the function opens.
void seat_human(const STAFF &human, const std::function<void()> &open_screen);
void open_club_chooser();
