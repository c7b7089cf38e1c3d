#include "engine/files/zipdir.h"

#include "engine/files/bytes.h"
#include "engine/files/file.h"
#include "engine/language/characters.h"

constexpr size_t HEAD_SIZE = 12, NAME_SIZE = 260, SLOT_SIZE = 8 + NAME_SIZE, SLOTS = 1000, OLD_SLOTS = 250;
static_assert(ZIP_HEAD_SIZE == HEAD_SIZE + SLOTS * SLOT_SIZE);
/// With RUN_LENGTH, a stored byte above RUN means: repeat the next byte (byte - RUN) times.
constexpr unsigned RUN = 128, LONGEST_RUN = 127;

/// Older formats with fewer slots. They are read but no longer written.
enum { OLD_STORED = 1, OLD_RUN_LENGTH = 2 };
static bool is_format(int32_t format) { return format >= OLD_STORED && format <= ZIPDIR::RUN_LENGTH; }
static ZIPDIR::FORMAT coding_of(int32_t format)
{
    return format == OLD_STORED || format == ZIPDIR::STORED ? ZIPDIR::STORED : ZIPDIR::RUN_LENGTH;
}

static void append_runs(std::string &stored, std::string_view bytes)
{
    size_t at = 0;
    while (at < bytes.size()) {
        size_t length = 1;
        while (length < LONGEST_RUN && at + length < bytes.size() && bytes[at + length] == bytes[at]) length++;
        if (length > 1 || static_cast<unsigned char>(bytes[at]) > RUN) stored += char(RUN + length);
        stored += bytes[at];
        at += length;
    }
}

/// Unpacks `size` bytes. Empty if the stored bytes end before that.
static std::optional<std::string> expand_runs(std::string_view stored, size_t size)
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
    if (format == ZIPDIR::RUN_LENGTH) return expand_runs(stored, size);
    if (size > stored.size()) return {};
    return std::string(stored.substr(0, size));
}

namespace {

struct HEAD {
    int32_t format, content_value;
    std::vector<ZIP_PLACE> entries;

    ZIPDIR::FORMAT coding() const { return coding_of(format); }
};

} // namespace

/// No entry may start before the previous one. Otherwise a damaged file could make many entries unpack the same bytes.
static std::optional<HEAD> read_head(std::string_view bytes, size_t file_size)
{
    BYTE_READER reader(bytes);
    HEAD head{reader.i32(), reader.i32(), {}};
    const size_t count = reader.u32(), slots = head.format <= OLD_RUN_LENGTH ? OLD_SLOTS : SLOTS;
    size_t earliest = HEAD_SIZE + slots * SLOT_SIZE;
    if (!is_format(head.format) || count > slots || file_size < earliest) return {};
    for (size_t i = 0; i < count; i++) {
        const size_t offset = reader.u32(), size = reader.u32();
        if (offset < earliest || offset > file_size) return {};
        earliest = offset;
        head.entries.push_back({reader.text(NAME_SIZE), offset, size});
    }
    return head;
}

std::optional<ZIPDIR> ZIPDIR::from_bytes(std::string_view file)
{
    const std::optional<HEAD> head = read_head(file, file.size());
    if (!head) return {};
    ZIPDIR archive(head->content_value, head->coding());
    for (size_t i = 0; i < head->entries.size(); i++) {
        const ZIP_PLACE &entry = head->entries[i];
        const size_t end = i + 1 < head->entries.size() ? head->entries[i + 1].offset : file.size();
        std::optional<std::string> bytes = read_entry(file.substr(entry.offset, end - entry.offset), entry.size, archive.format_);
        if (!bytes || !archive.add(entry.name, std::move(*bytes))) return {};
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
    std::string stored;
    std::vector<ZIP_PLACE> places;
    for (const ENTRY &entry : entries) {
        places.push_back({entry.name, ZIP_HEAD_SIZE + stored.size(), entry.bytes.size()});
        if (format_ == STORED) stored += entry.bytes;
        else append_runs(stored, entry.bytes);
    }
    return make_zip_head(content, format_, places) + stored;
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

std::string make_zip_head(int32_t content_value, ZIPDIR::FORMAT format, const std::vector<ZIP_PLACE> &entries)
{
    BYTE_WRITER head;
    head.i32(format);
    head.i32(content_value);
    head.u32(uint32_t(entries.size()));
    for (const ZIP_PLACE &entry : entries) {
        head.u32(uint32_t(entry.offset));
        head.u32(uint32_t(entry.size));
        head.text(entry.name, NAME_SIZE);
    }
    head.data.resize(ZIP_HEAD_SIZE);
    return head.data;
}

std::vector<ZIP_PLACE> list_stored_entries(const std::string &archive)
{
    const std::optional<std::string> bytes = read_file(archive, ZIP_HEAD_SIZE);
    const std::optional<HEAD> head = bytes ? read_head(*bytes, SIZE_MAX) : std::nullopt;
    return head && head->coding() == ZIPDIR::STORED ? head->entries : std::vector<ZIP_PLACE>();
}

int32_t zip_get_value(const std::string &archive)
{
    const std::string bytes = read_file(archive, HEAD_SIZE).value_or("");
    BYTE_READER head(bytes);
    return bytes.size() == HEAD_SIZE && is_format(head.i32()) ? head.i32() : ZIPDIR::NO_ARCHIVE;
}

std::string zip_read_start(const std::string &archive, size_t size)
{
    // A byte takes at most two when it is packed.
    const std::string file = read_file(archive, ZIP_HEAD_SIZE + 2 * size).value_or("");
    BYTE_READER head(file);
    const int32_t format = head.i32();
    head.skip(sizeof(int32_t));
    const size_t count = head.u32(), offset = head.u32();
    if (!is_format(format) || count == 0 || offset > file.size() || head.u32() < size) return "";
    return read_entry(std::string_view(file).substr(offset), size, coding_of(format)).value_or("");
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
