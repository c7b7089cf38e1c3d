// Telling the player, or the console, that something went wrong.
#pragma once

#include <functional>
#include <string>
#include <string_view>

/// Shows a text and waits until it has been read: in the game's own box while there is one, else in the system's.
void message_box(std::string_view caption, std::string_view text);

/// The game's own box; the screens set it once graphics and fonts are up, and clear it before they go.
inline std::function<void(std::string_view caption, std::string_view text)> drawn_message_box;

/// For what must not happen. Names file and line by itself; the caller then returns its neutral value.
void report_error(std::string_view detail = {}, const char *file = __builtin_FILE(), int line = __builtin_LINE());

enum class FAILURE { MEMORY, DISK_SPACE, DISK_IO, LOAD_GAME, SAVE_GAME, NETWORK };

/// For what the machine refuses: says what went wrong and what the player can do. The detail names the operation or the file.
void report_failure(FAILURE failure, std::string_view detail = {}, const char *file = __builtin_FILE(),
                    int line = __builtin_LINE());

/// How many error and failure reports this program has made.
int error_report_count();
