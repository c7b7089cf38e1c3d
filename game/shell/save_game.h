// Saving the whole game, and going on with it.
#pragma once

#include "engine/files/saved_game.h"

/// A quick start is a game saved before any human has joined it.
enum class GAME_FILE_KIND { SAVE_GAME = 22, QUICK_START = 23 };

/// The oldest that can still be read.
constexpr int OLDEST_SAVE_VERSION = 254005;
/// All state of the running game. Not while matches are being played. Tests write the forms of older versions too.
SAVED_GAME make_saved_game(int version = SECTION::VERSION);
/// Replaces the running game. When a section is damaged `save` names it, and there is no game.
bool restore_saved_game(SAVED_GAME &save);

/// False after a message; the old file is then whole.
bool save_game_data(const std::string &path, GAME_FILE_KIND kind = GAME_FILE_KIND::SAVE_GAME);
/// False after a message; a game that was running then goes on as it was, but its records have moved: call it between screens.
bool load_game_data(const std::string &path, GAME_FILE_KIND kind = GAME_FILE_KIND::SAVE_GAME);

inline std::string game_file; ///< where the running game was saved last, or loaded from; empty for neither
/// Whether leaving it loses nothing.
bool is_game_saved();

bool is_save_game_file(const std::string &path, GAME_FILE_KIND kind = GAME_FILE_KIND::SAVE_GAME);
/// The humans, the first one's club and the date; empty for a file that is no save. Reads only the head of the file.
std::string get_save_summary(const std::string &path);
/// A number that differs when anything in the saved state does.
uint64_t get_state_hash(const SAVED_GAME &save);
/// Whether less than a save needs is left on the disk.
bool is_disk_nearly_full(const std::string &folder = ".");
