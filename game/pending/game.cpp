#include "game/game.h"

#include "engine/input.h"
#include "engine/platform/platform.h"

bool create_game_globals() { return platform::open_window("Fenbrook", false); }
void run_game() { for (;; platform::wait(10)) pump_messages(); }
void quit_game() {}
