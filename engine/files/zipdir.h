// The archive of named entries in which games are saved.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// An archive in memory. It is read whole, with every count, offset and name checked, and written whole.
class ZIPDIR
{
public:
    enum CONTENT : int32_t { NO_ARCHIVE = 20, DATABASE = 21, SAVE_GAME = 22, OTHER = 23 };
    enum FORMAT : int32_t { STORED = 3, RUN_LENGTH = 4 };
    static constexpr size_t MOST_ENTRIES = 999;

    struct ENTRY {
        std::string name, bytes;
    };

    explicit ZIPDIR(int32_t content_value, FORMAT format = RUN_LENGTH) : content(content_value), format_(format) {}
    /// None for what is no archive, or one that is cut or names a file outside a folder.
    static std::optional<ZIPDIR> from_bytes(std::string_view file);
    static std::optional<ZIPDIR> from_file(const std::string &path);
    std::string to_bytes() const;

    /// Refuses a name that is there already or is no plain file name, and a full archive.
    [[nodiscard]] bool add(std::string name, std::string bytes);
    /// The bytes of the entry with exactly this name, or none.
    const std::string *find(std::string_view name) const;
    int32_t content_value() const { return content; }

    std::vector<ENTRY> entries;

private:
    int32_t content;
    FORMAT format_;
};

/// Where an entry lies in an archive's file, and how long it is when it is read.
struct ZIP_PLACE {
    std::string name;
    size_t offset, size;
};
constexpr size_t ZIP_HEAD_SIZE = 268'012;
/// What stands before the first entry, ZIP_HEAD_SIZE bytes.
std::string make_zip_head(int32_t content_value, ZIPDIR::FORMAT format, const std::vector<ZIP_PLACE> &entries);
/// The entries of an archive that are stored as they are; none for any other file.
std::vector<ZIP_PLACE> list_stored_entries(const std::string &archive);

/// The content value from the head of a file; NO_ARCHIVE when it is none.
int32_t zip_get_value(const std::string &archive);
/// The first bytes of the first entry, without reading the rest; empty when there are not so many.
std::string zip_read_start(const std::string &archive, size_t size);

// Saved games need none of these: they serve archives that hold whole folders

/// Packs the matching files of a folder into an archive, new or old. False when none matches or anything fails; the archive is
/// then as it was.
bool zip_add_files(const std::string &archive, const std::string &folder, std::string_view pattern, int32_t content_value,
                   ZIPDIR::FORMAT format);
/// Writes the matching entries into a folder. False when none matches or one can't be written.
bool zip_extract_files(const std::string &archive, const std::string &folder, std::string_view pattern);
int64_t zip_size_of(const std::string &archive, std::string_view pattern);
/// As `name_matches`, but the beginning of a name is enough.
bool zip_name_matches(std::string_view pattern, std::string_view name);
