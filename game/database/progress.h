// How the long steps of the database tell the player that they are under way.
#pragma once

#include <string>

/// Set by whoever has a screen.
inline void (*show_database_progress)(const std::string &text, int done, int total) = nullptr;

inline void report_database_progress(const std::string &text, int done, int total)
{
    if (show_database_progress) show_database_progress(text, done, total);
}
