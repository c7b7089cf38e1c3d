// The files that build_media makes. Each function writes into the folder `world`, and ends the program after a failure.
#pragma once

#include <string>
#include <string_view>

void write_fonts(const std::string &world, const std::string &system_fonts);
/// Call it after `write_fonts`, because the logos contain letters.
void write_pictures(const std::string &world);
void write_picture_list(const std::string &world, const std::string &tables);
void write_sounds(const std::string &world);

[[noreturn]] void give_up(const std::string &why);
std::string read_media_file(const std::string &path);
void write_media_file(const std::string &path, std::string_view bytes);

/// The bytes of a number or a packed record, as they are in memory.
template <class T> std::string bytes_of(const T &value) { return {reinterpret_cast<const char *>(&value), sizeof value}; }
