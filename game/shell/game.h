// The life of the program, as `main` calls it.
#pragma once

#include <string>

/// Loads preferences and language, and opens window and sound. Returns false, after a message, if the game can't run.
bool create_game_globals();
/// Shows the logos and the main menu, and plays the game until the program ends.
[[noreturn]] void run_game();
/// Sets what players at other machines see when they join, and what happens to their managers when they leave.
void receive_players();
/// Opens the first screen of each manager when the game stops. The game doesn't wait for a manager at a machine of his own who has
/// nothing to do, unless he uses his screens.
void open_screens_of_the_stop();
/// Called before the program ends, at any moment. Closes the network game and what `create_game_globals` has opened.
void quit_game();

/// Named after the game's first season.
inline std::string get_game_title() { return "Fenbrook 00/01"; }
