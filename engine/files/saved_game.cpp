#include "engine/files/saved_game.h"

#include "engine/files/file.h"
#include "engine/files/zipdir.h"

#include <zlib.h>

constexpr size_t PIECE_SIZE = 1 << 20; ///< the size of the pieces in which large data is read, to save memory

const std::string &STORED_SECTION::open() const
{
    if (bytes.empty() && size > 0) bytes = read_file(path, size, offset).value_or("");
    return bytes;
}

void STORED_SECTION::close() const
{
    if (size > 0) std::string().swap(bytes);
}

void SAVED_GAME::read_values(const std::string &name, const std::function<void(std::string_view)> &take) const
{
    const std::string &bytes = sections.at(name).open();
    if (layout_of(name) == SECTION::IN_ORDER) return take(bytes);
    COLUMN_READER reader(bytes);
    std::string piece;
    for (size_t column = 0; column < reader.column_count(); column++)
        while (reader.left(column) > 0) {
            piece.resize(std::min(reader.left(column), PIECE_SIZE));
            reader.read(column, piece.data(), piece.size());
            take(piece);
        }
}

static uint32_t add_to_check_sum(uint32_t sum, std::string_view bytes)
{
    return uint32_t(crc32_z(sum, reinterpret_cast<const Bytef *>(bytes.data()), bytes.size()));
}

// The check sum follows the last section, where readers of the archive don't look.
bool SAVED_GAME::write_to_file(const std::string &path, int content_value) const
{
    std::vector<ZIP_PLACE> places;
    std::vector<std::string_view> pieces(1); // begins with the file's head, which is made when all positions are known
    size_t end = ZIP_HEAD_SIZE;
    const auto add = [&](const std::string &name, const std::string &bytes) {
        places.push_back({name, end, bytes.size()});
        pieces.push_back(bytes);
        end += bytes.size();
    };
    if (const auto first = sections.find(FIRST_SECTION); first != sections.end()) add(first->first, first->second.open());
    for (const auto &[name, section] : sections)
        if (name != FIRST_SECTION) add(name, section.open());

    const std::string head = make_zip_head(content_value, ZIPDIR::STORED, places);
    pieces[0] = head;
    uint32_t sum = 0;
    for (const std::string_view piece : pieces) sum = add_to_check_sum(sum, piece);
    pieces.push_back({reinterpret_cast<const char *>(&sum), sizeof sum});
    return write_file(path, pieces);
}

/// True if the file ends with the check sum of everything before it.
static bool is_sealed(const std::string &path)
{
    constexpr uint32_t SUM_WITH_ITS_OWN_SUM = 0x2144DF1C; // the result for any bytes that are followed by their own check sum
    uint32_t sum = 0;
    for (size_t offset = 0;; offset += PIECE_SIZE) {
        const std::optional<std::string> bytes = read_file(path, PIECE_SIZE, offset);
        if (!bytes) return false;
        if (bytes->empty()) return sum == SUM_WITH_ITS_OWN_SUM;
        sum = add_to_check_sum(sum, *bytes);
    }
}

std::optional<SAVED_GAME> SAVED_GAME::open_file(const std::string &path, int content_value)
{
    if (zip_get_value(path) != content_value || !is_sealed(path)) return {};
    SAVED_GAME save;
    for (const ZIP_PLACE &entry : list_stored_entries(path))
        save.sections[entry.name] = STORED_SECTION(path, entry.offset, entry.size);
    return save;
}
