// The life of the program: what its entry calls.
#pragma once

/// Preferences, language, window and sound. False, after a message, when the game can't run.
bool create_game_globals();
/// The logos, the main menu and every day of the game.
void run_game();
/// Ends the game and closes what `create_game_globals` opened.
void quit_game();
