// The life of the program: what its entry calls.
#pragma once

#include <string>

/// Preferences, language, window and sound. False, after a message, when the game can't run.
bool create_game_globals();
/// The logos, the main menu and every day of the game. It ends with the program.
[[noreturn]] void run_game();
/// Decides what a player at another machine sees first, and what becomes of his managers when he leaves.
void receive_players();
/// Ends the game and closes what `create_game_globals` opened. Safe at any moment.
void quit_game();

/// Named after the first season that is played.
inline std::string get_game_title() { return "Fenbrook 00/01"; }
