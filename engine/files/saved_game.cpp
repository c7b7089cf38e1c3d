#include "engine/files/saved_game.h"

#include "engine/files/bytes.h"
#include "engine/files/file.h"
#include "engine/files/packing.h"
#include "engine/files/zipdir.h"
#include "engine/report.h"

#include <zlib.h>

static uint32_t check_sum(std::string_view bytes)
{
    return uint32_t(crc32_z(0, reinterpret_cast<const Bytef *>(bytes.data()), bytes.size()));
}

// The sum stands behind the last entry, where readers of the archive don't look.
bool SAVED_GAME::write_to_file(const std::string &path, int content_value) const
{
    std::vector<std::string_view> plain;
    for (const auto &[name, bytes] : sections) plain.push_back(bytes);
    std::optional<std::vector<std::string>> packed = pack_all(plain);
    if (!packed) {
        report_error("there is too little memory to pack the saved game");
        return false;
    }

    ZIPDIR archive(content_value, ZIPDIR::STORED);
    for (size_t number = 0; const auto &[name, bytes] : sections) {
        const bool readable = name == FIRST_SECTION;
        if (!archive.add(name, readable ? bytes : std::move((*packed)[number]))) {
            report_error("the archive has no place for " + name);
            return false;
        }
        number++;
    }
    std::ranges::stable_partition(archive.entries, [](const ZIPDIR::ENTRY &entry) { return entry.name == FIRST_SECTION; });
    BYTE_WRITER file{archive.to_bytes()};
    file.u32(check_sum(file.data));
    return write_file(path, file.data);
}

std::optional<SAVED_GAME> SAVED_GAME::read_from_file(const std::string &path, int content_value)
{
    const std::optional<std::string> bytes = read_file(path);
    if (!bytes || bytes->size() < 4) return {};
    BYTE_READER file(*bytes);
    const std::string_view sealed = file.bytes(bytes->size() - 4);
    std::optional<ZIPDIR> archive = file.u32() == check_sum(sealed) ? ZIPDIR::from_bytes(sealed) : std::nullopt;
    if (!archive || archive->content_value() != content_value) return {};

    SAVED_GAME save;
    std::vector<std::string_view> packed;
    for (const ZIPDIR::ENTRY &entry : archive->entries)
        if (entry.name == FIRST_SECTION) save.sections[entry.name] = entry.bytes;
        else packed.push_back(entry.bytes);
    std::optional<std::vector<std::string>> plain = unpack_all(packed);
    if (!plain) return {};
    for (size_t number = 0; const ZIPDIR::ENTRY &entry : archive->entries)
        if (entry.name != FIRST_SECTION) save.sections[entry.name] = std::move((*plain)[number++]);
    return save;
}
