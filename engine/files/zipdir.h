// The archive format in which games are saved: a file that contains other files. Despite the names, it is not the common ZIP
// format.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// An archive in memory, for the unused functions at the end. It is read and written as a whole, and reading checks each count,
/// offset and name. Saved games don't need it: saved_game.cpp reads their sections one by one.
class ZIPDIR
{
public:
    enum CONTENT : int32_t { NO_ARCHIVE = 20, DATABASE = 21, SAVE_GAME = 22, OTHER = 23 };
    enum FORMAT : int32_t { STORED = 3, RUN_LENGTH = 4 };
    static constexpr size_t MOST_ENTRIES = 999; ///< the head has room for one more, which is not used

    struct ENTRY {
        std::string name, bytes;
    };

    explicit ZIPDIR(int32_t content_value, FORMAT format = RUN_LENGTH) : content(content_value), format_(format) {}
    /// Empty if `file` is not an archive, is cut off, or has a name that leads to another folder.
    static std::optional<ZIPDIR> from_bytes(std::string_view file);
    static std::optional<ZIPDIR> from_file(const std::string &path);
    std::string to_bytes() const;

    /// False if the archive is full, has an entry with this name already, or the name is not a plain file name.
    [[nodiscard]] bool add(std::string name, std::string bytes);
    /// The bytes of the entry with exactly this name, or null.
    const std::string *find(std::string_view name) const;
    int32_t content_value() const { return content; }

    std::vector<ENTRY> entries;

private:
    int32_t content;
    FORMAT format_;
};

/// The position of an entry in the archive's file, and its size after unpacking, in bytes.
struct ZIP_PLACE {
    std::string name;
    size_t offset, size;
};
constexpr size_t ZIP_HEAD_SIZE = 268'012;
/// The first ZIP_HEAD_SIZE bytes of an archive, before its first entry.
std::string make_zip_head(int32_t content_value, ZIPDIR::FORMAT format, const std::vector<ZIP_PLACE> &entries);
/// The entries of an archive whose format is STORED. Empty for any other file.
std::vector<ZIP_PLACE> list_stored_entries(const std::string &archive);

/// The content value at the start of an archive, or NO_ARCHIVE for any other file.
int32_t zip_get_value(const std::string &archive);
/// The first `size` bytes of the first entry, without reading the rest. Empty if the entry is shorter.
std::string zip_read_start(const std::string &archive, size_t size);

// Part of the interface; unused. These functions are for archives that contain whole folders.

/// Adds the matching files of a folder to an archive, which is made if it does not exist. If no file matches or anything fails,
/// returns false and leaves the archive unchanged.
bool zip_add_files(const std::string &archive, const std::string &folder, std::string_view pattern, int32_t content_value,
                   ZIPDIR::FORMAT format);
/// Writes the matching entries into a folder. False if none matches or one can't be written.
bool zip_extract_files(const std::string &archive, const std::string &folder, std::string_view pattern);
int64_t zip_size_of(const std::string &archive, std::string_view pattern);
/// Like `name_matches`, but `pattern` may also be the beginning of the name.
bool zip_name_matches(std::string_view pattern, std::string_view name);
