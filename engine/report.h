// Tells the player, or the console, that something went wrong.
#pragma once

#include <functional>
#include <string>
#include <string_view>

/// Shows a text and waits until the player has closed it. Uses the game's own box if there is one, else the system's.
void message_box(std::string_view caption, std::string_view text);

/// The game's own box. Null while there are no graphics.
inline std::function<void(std::string_view caption, std::string_view text)> drawn_message_box;

/// Reports something that must never happen, with the file and line of the caller. The caller then returns a harmless value.
void report_error(std::string_view detail = {}, const char *file = __builtin_FILE(), int line = __builtin_LINE());

enum class FAILURE { MEMORY, DISK_SPACE, DISK_IO, LOAD_GAME, SAVE_GAME };

/// Reports that the machine refused something, and tells the player what to do. `detail` names the operation or the file.
void report_failure(FAILURE failure, std::string_view detail = {}, const char *file = __builtin_FILE(),
                    int line = __builtin_LINE());

/// The number of errors and failures that this program has reported.
int error_report_count();
