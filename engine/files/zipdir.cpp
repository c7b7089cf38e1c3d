#include "engine/files/zipdir.h"

#include "engine/files/bytes.h"
#include "engine/files/file.h"
#include "engine/language/characters.h"

constexpr size_t HEAD_SIZE = 12, NAME_SIZE = 260, SLOT_SIZE = 8 + NAME_SIZE, SLOTS = 1000, OLD_SLOTS = 250;
/// A stored byte above this begins a run of (byte - RUN) copies of the next one.
constexpr unsigned RUN = 128, LONGEST_RUN = 127;

static bool is_format(int32_t format) { return format >= 1 && format <= 4; }

static void append_runs(std::string &stored, std::string_view bytes)
{
    for (size_t at = 0, length; at < bytes.size(); at += length) {
        for (length = 1; length < LONGEST_RUN && at + length < bytes.size() && bytes[at + length] == bytes[at];) length++;
        if (length > 1 || static_cast<unsigned char>(bytes[at]) > RUN) stored += char(RUN + length);
        stored += bytes[at];
    }
}

/// Decodes `size` bytes; none when the stored ones end before.
static std::optional<std::string> spell_runs(std::string_view stored, size_t size)
{
    std::string bytes;
    for (size_t at = 0; bytes.size() < size; at++) {
        if (at >= stored.size()) return {};
        const unsigned code = static_cast<unsigned char>(stored[at]);
        if (code <= RUN) bytes += stored[at];
        else if (++at < stored.size()) bytes.append(code - RUN, stored[at]);
    }
    bytes.resize(size);
    return bytes;
}

static std::optional<std::string> read_entry(std::string_view stored, size_t size, ZIPDIR::FORMAT format)
{
    if (format == ZIPDIR::RUN_LENGTH) return spell_runs(stored, size);
    if (size > stored.size()) return {};
    return std::string(stored.substr(0, size));
}

std::optional<ZIPDIR> ZIPDIR::from_bytes(std::string_view file)
{
    BYTE_READER head(file);
    const int32_t format = head.i32(), content_value = head.i32();
    const size_t count = head.u32(), slots = format <= 2 ? OLD_SLOTS : SLOTS;
    size_t earliest = HEAD_SIZE + slots * SLOT_SIZE;
    if (!is_format(format) || count > slots || file.size() < earliest) return {};

    struct SLOT {
        size_t offset, size;
        std::string name;
    };
    std::vector<SLOT> in_use;
    for (size_t i = 0; i < count; i++) {
        const SLOT slot{head.u32(), head.u32(), head.text(NAME_SIZE)};
        if (slot.offset < earliest || slot.offset > file.size()) return {};
        earliest = slot.offset;
        in_use.push_back(slot);
    }
    // Entries follow each other, so none can be made to spell out the bytes of the others once more.
    ZIPDIR archive(content_value, format % 2 ? STORED : RUN_LENGTH);
    for (size_t i = 0; i < count; i++) {
        const size_t end = i + 1 < count ? in_use[i + 1].offset : file.size();
        std::optional<std::string> bytes =
            read_entry(file.substr(in_use[i].offset, end - in_use[i].offset), in_use[i].size, archive.format_);
        if (!bytes || !archive.add(in_use[i].name, std::move(*bytes))) return {};
    }
    return archive;
}

std::optional<ZIPDIR> ZIPDIR::from_file(const std::string &path)
{
    const std::optional<std::string> file = read_file(path);
    return file ? from_bytes(*file) : std::nullopt;
}

std::string ZIPDIR::to_bytes() const
{
    BYTE_WRITER head;
    head.i32(format_);
    head.i32(content);
    head.i32(int32_t(entries.size()));
    std::string file(HEAD_SIZE + SLOTS * SLOT_SIZE, '\0');
    size_t plain_size = file.size();
    for (const ENTRY &entry : entries) plain_size += entry.bytes.size();
    file.reserve(plain_size); // a saved game is tens of megabytes: growing step by step would cost more than coding it
    for (const ENTRY &entry : entries) {
        head.i32(int32_t(file.size()));
        head.i32(int32_t(entry.bytes.size()));
        head.text(entry.name, NAME_SIZE);
        if (format_ == STORED) file += entry.bytes;
        else append_runs(file, entry.bytes);
    }
    file.replace(0, head.data.size(), head.data);
    return file;
}

bool ZIPDIR::add(std::string name, std::string bytes)
{
    if (entries.size() >= MOST_ENTRIES || name.size() >= NAME_SIZE || !is_plain_file_name(name) || find(name)) return false;
    entries.push_back({std::move(name), std::move(bytes)});
    return true;
}

const std::string *ZIPDIR::find(std::string_view name) const
{
    for (const ENTRY &entry : entries)
        if (entry.name == name) return &entry.bytes;
    return nullptr;
}

int32_t zip_get_value(const std::string &archive)
{
    const std::string bytes = read_file(archive, HEAD_SIZE).value_or("");
    BYTE_READER head(bytes);
    return bytes.size() == HEAD_SIZE && is_format(head.i32()) ? head.i32() : ZIPDIR::NO_ARCHIVE;
}

std::string zip_read_start(const std::string &archive, size_t size)
{
    const std::string file = read_file(archive, HEAD_SIZE + SLOTS * SLOT_SIZE + 2 * size).value_or("");
    BYTE_READER head(file);
    const int32_t format = head.i32();
    head.skip(sizeof(int32_t));
    const size_t count = head.u32(), offset = head.u32();
    if (!is_format(format) || count == 0 || offset > file.size() || head.u32() < size) return "";
    return read_entry(std::string_view(file).substr(offset), size, format % 2 ? ZIPDIR::STORED : ZIPDIR::RUN_LENGTH).value_or("");
}

bool zip_add_files(const std::string &path, const std::string &folder, std::string_view pattern, int32_t content_value,
                   ZIPDIR::FORMAT format)
{
    std::optional<ZIPDIR> archive = file_exists(path) ? ZIPDIR::from_file(path) : ZIPDIR(content_value, format);
    const std::vector<FOLDER_ENTRY> files = list_folder(folder, pattern);
    if (!archive || files.empty() || content_value == ZIPDIR::NO_ARCHIVE) return false;
    for (const FOLDER_ENTRY &file : files) {
        std::optional<std::string> bytes = read_file(join_path(folder, file.name));
        if (!bytes || !archive->add(file.name, std::move(*bytes))) return false;
    }
    return write_file(path, archive->to_bytes());
}

static std::vector<ZIPDIR::ENTRY> matching_entries(const std::string &path, std::string_view pattern)
{
    std::optional<ZIPDIR> archive = ZIPDIR::from_file(path);
    if (!archive) return {};
    std::erase_if(archive->entries, [&](const ZIPDIR::ENTRY &entry) { return !zip_name_matches(pattern, entry.name); });
    return std::move(archive->entries);
}

bool zip_extract_files(const std::string &archive, const std::string &folder, std::string_view pattern)
{
    const std::vector<ZIPDIR::ENTRY> entries = matching_entries(archive, pattern);
    for (const ZIPDIR::ENTRY &entry : entries)
        if (!write_file(join_path(folder, entry.name), entry.bytes)) return false;
    return !entries.empty();
}

int64_t zip_size_of(const std::string &archive, std::string_view pattern)
{
    int64_t size = 0;
    for (const ZIPDIR::ENTRY &entry : matching_entries(archive, pattern)) size += int64_t(entry.bytes.size());
    return size;
}

bool zip_name_matches(std::string_view pattern, std::string_view name)
{
    return name_matches(pattern, name) || to_lower_text(name).starts_with(to_lower_text(pattern));
}
