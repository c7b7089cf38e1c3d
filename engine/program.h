// The running program: its command line, its end, and what it can ask the machine.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// Keeps the command line, and sees to it that a lack of memory is reported and ends the program.
void start_program(int count, char **arguments);
/// "-nosound", whatever its case.
bool has_switch(std::string_view name);
/// What follows a switch, as it was written.
std::optional<std::string> get_switch_value(std::string_view name);

/// The game's clean-up, run once before the program ends or starts anew.
inline std::function<void()> before_program_end;
[[noreturn]] void end_program(int exit_code);

/// Long work tells how far it is; the screens show that while they listen.
void report_progress(const std::string &text, int done, int total);
inline std::function<void(const std::string &text, int done, int total)> progress_listener;

/// Milliseconds since the start. Never for the simulation.
int get_clock();
std::string get_version_string();
int get_total_memory_mb();

// Nothing in the game asks for these yet

[[noreturn]] void restart_program();
/// 0 fast, 1 medium, 2 slow. No machine that runs 64-bit programs is slower than fast.
constexpr int get_processor_speed_class() { return 0; }
