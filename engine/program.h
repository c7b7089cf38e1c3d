// The running program: its command line, its end, and facts about the machine.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// Stores the command line. From then on, a lack of memory is reported and ends the program.
void start_program(int count, char **arguments);
/// True if the command line has this switch, for example "-nosound", in upper or lower case. Write `name` in lower case.
bool has_switch(std::string_view name);
/// The word after a switch on the command line, unchanged.
std::optional<std::string> get_switch_value(std::string_view name);

/// Called once before the program ends or restarts.
inline std::function<void()> before_program_end;
[[noreturn]] void end_program(int exit_code);

/// Long work calls this to say how much of it is done. `progress_listener` shows it.
void report_progress(const std::string &text, int done, int total);
inline std::function<void(const std::string &text, int done, int total)> progress_listener;

/// Milliseconds since the program's start. The simulation must not use it.
int get_clock();
std::string get_version_string();
int get_total_memory_mb();

// Part of the interface; unused.

[[noreturn]] void restart_program();
/// 0 fast, 1 medium, 2 slow. Every machine that runs 64-bit programs is fast.
constexpr int get_processor_speed_class() { return 0; }
