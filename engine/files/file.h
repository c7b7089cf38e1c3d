// Folders, paths and files. Paths use "/" and the system's characters: convert a name that is typed or shown (characters.h).
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The kinds of file. An environment variable of the same name says where they lie, unless the switch -ignoreenv is given.
enum FOLDER_KEY {
    KW_DATA,     ///< the engine's own data: logos, fonts, the default background
    FBK_DATA,    ///< database, languages, configuration
    FBK_TACTICS, ///< the preset formations
    FBK_TEMP,    ///< by default a new folder for each running program, removed at its end
    FBK_DEBUG,
    FBK_PREFS,
    FBK_TRAINING,
    FBK_HISTORY,
    FBK_PICTURES,
    FBK_SOUNDS,
    FBK_HELP,
    FBK_QSTART
};

/// The folders that come with the game ("data", "pictures" ...) lie below this one instead of the working folder.
void use_world_folder(const std::string &folder);
std::string get_folder(FOLDER_KEY key);
std::string make_path(FOLDER_KEY key, std::string_view name);
std::string join_path(std::string_view folder, std::string_view name);
/// A folder of the player's below the working folder, made when it is missing. Empty, with a message, when that fails.
std::string get_user_folder(std::string_view name);
std::string working_folder();
/// Where the running program lies.
std::string program_folder();

/// At most 255 characters: first the blanks go, then the middle.
std::string shorten_file_name(std::string_view name);
/// What follows the last "/".
std::string base_name(std::string_view path);
/// Whether a name from a file or from the keyboard stays inside the folder that it is joined to.
bool is_plain_file_name(std::string_view name);
/// "*", "*.ext" or a name, whatever the case. The whole name must match.
bool name_matches(std::string_view pattern, std::string_view name);

// Reading takes "\" for "/", finds a name that differs only in case, and never takes a folder for a file.
bool file_exists(const std::string &path);
bool folder_exists(const std::string &path);
/// The file, or some of its bytes; none when it is missing or can't be read.
std::optional<std::string> read_file(const std::string &path, size_t at_most = SIZE_MAX, size_t offset = 0);
/// Writes under a second name and renames when all is on the disk: after a failure the old file is still there.
[[nodiscard]] bool write_file(const std::string &path, std::string_view bytes);
/// The pieces stand one behind the other in the file.
[[nodiscard]] bool write_file(const std::string &path, const std::vector<std::string_view> &pieces);
[[nodiscard]] bool copy_file(const std::string &source, const std::string &target);
bool delete_file(const std::string &path);
/// With the folders above it. True when it is there afterwards.
[[nodiscard]] bool make_folder(const std::string &path);
/// Why the last of these operations failed, with the path: for the player's message.
const std::string &last_file_error();

struct FOLDER_ENTRY {
    std::string name;
    int64_t size = 0;
};
/// The files of a folder that match, or its folders; sorted by name.
std::vector<FOLDER_ENTRY> list_folder(const std::string &folder, std::string_view pattern = "*", bool folders = false);

/// Takes the next line with content off a configuration text: without leading blanks, the carriage return and what
/// follows a "#". A line that ends in a comment goes on with the next one. None at the end.
std::optional<std::string> read_config_line(std::string_view &text);
/// All such lines of a file; none when it can't be read.
std::optional<std::vector<std::string>> read_config_file(const std::string &path);

/// What the player can still write there: 4096 at most, 150 when the system can't tell.
int get_disk_free_mb(const std::string &folder = ".");

// Nothing in the game asks for this yet: the folder goes at the end of the program

void delete_temp_files(std::string_view pattern);
