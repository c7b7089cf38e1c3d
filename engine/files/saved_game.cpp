#include "engine/files/saved_game.h"

#include "engine/files/bytes.h"
#include "engine/files/file.h"
#include "engine/files/zipdir.h"
#include "engine/report.h"

#include <zlib.h>

static uint32_t check_sum(std::string_view bytes)
{
    return uint32_t(crc32_z(0, reinterpret_cast<const Bytef *>(bytes.data()), bytes.size()));
}

/// The size, and the bytes deflated. The fastest level: columns of a section pack well in any case.
static std::string pack(const std::string &bytes)
{
    BYTE_WRITER packed;
    packed.u32(uint32_t(bytes.size()));
    uLongf size = compressBound(bytes.size());
    std::string deflated(size, '\0');
    compress2(reinterpret_cast<Bytef *>(deflated.data()), &size, reinterpret_cast<const Bytef *>(bytes.data()), bytes.size(),
              Z_BEST_SPEED);
    packed.bytes(std::string_view(deflated).substr(0, size));
    return std::move(packed.data);
}

static std::optional<std::string> unpack(std::string_view packed)
{
    constexpr size_t STRONGEST_PACKING = 1032; // that a byte can stand for
    BYTE_READER reader(packed);
    uLongf size = reader.u32();
    const std::string_view deflated = reader.bytes(reader.left());
    if (size > STRONGEST_PACKING * deflated.size()) return {};
    std::string bytes(size, '\0');
    const int result = uncompress(reinterpret_cast<Bytef *>(bytes.data()), &size,
                                  reinterpret_cast<const Bytef *>(deflated.data()), deflated.size());
    return result == Z_OK && size == bytes.size() ? std::optional(std::move(bytes)) : std::nullopt;
}

// The sum stands behind the last entry, where readers of the archive don't look.
bool SAVED_GAME::write_to_file(const std::string &path, int content_value) const
{
    ZIPDIR archive(content_value, ZIPDIR::STORED);
    for (const auto &[name, bytes] : sections)
        if (!archive.add(name, name == FIRST_SECTION ? bytes : pack(bytes))) {
            report_error("the archive has no place for " + name);
            return false;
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
    for (ZIPDIR::ENTRY &entry : archive->entries) {
        std::optional<std::string> section = entry.name == FIRST_SECTION ? std::move(entry.bytes) : unpack(entry.bytes);
        if (!section) return {};
        save.sections[entry.name] = std::move(*section);
    }
    return save;
}
