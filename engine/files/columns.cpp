#include "engine/files/columns.h"

#include "engine/files/bytes.h"
#include "engine/parallel.h"
#include "engine/report.h"

#include <cstring>
#include <functional>
#include <memory>
#include <utility>
#include <zlib.h>

/// PART_SIZE is in bytes, before packing. Never make it smaller: larger parts count as damaged, and older saved games have them.
constexpr size_t PART_SIZE = 1 << 20, PARTS_AT_ONCE = 16;
constexpr size_t MOST_COLUMNS = 1000; ///< a file that claims to have more is damaged

/// Written before each packed part. Parts of one column are in order, with parts of other columns between them.
struct [[gnu::packed]] PART_HEAD {
    uint32_t column, width, size, packed_size;
};

/// Calls `visit` for each byte, with its position in rows and its position in columns. Works in blocks that fit
/// into the processor's cache.
template <class VISIT> static void visit_places(size_t size, size_t width, VISIT visit)
{
    constexpr size_t BLOCK = 256; // rows
    const size_t rows = size / width;
    for (size_t first = 0; first < rows; first += BLOCK)
        for (size_t part = 0; part < width; part++)
            for (size_t row = first; row < std::min(first + BLOCK, rows); row++) visit(row * width + part, part * rows + row);
}

static const Bytef *bytes_of(std::string_view text) { return reinterpret_cast<const Bytef *>(text.data()); }

/// Packs values at the fastest level, since columns pack well in any case. Empty if there is too little memory.
static std::string pack(std::string_view values, size_t width)
{
    const auto in_columns = std::make_unique_for_overwrite<char[]>(values.size());
    visit_places(values.size(), width, [&](size_t in_row, size_t in_column) { in_columns[in_column] = values[in_row]; });
    uLongf size = compressBound(values.size());
    const auto packed = std::make_unique_for_overwrite<char[]>(size);
    const int result = compress2(reinterpret_cast<Bytef *>(packed.get()), &size, bytes_of({in_columns.get(), values.size()}),
                                 values.size(), Z_BEST_SPEED);
    return result == Z_OK ? std::string(packed.get(), size) : std::string();
}

/// Unpacks a part into `values`, which must have the size of the result. Empties `values` if the part is damaged.
static void unpack(std::string_view packed, size_t width, std::string &values)
{
    const auto in_columns = std::make_unique_for_overwrite<char[]>(values.size());
    uLongf size = values.size();
    const int result = uncompress(reinterpret_cast<Bytef *>(in_columns.get()), &size, bytes_of(packed), packed.size());
    if (result != Z_OK || size != values.size()) return values.clear();
    visit_places(size, width, [&](size_t in_row, size_t in_column) { values[in_row] = in_columns[in_column]; });
}

/// Calls `work` for each part. `bytes` is the size of all parts together. For a small size the calls are not divided among the
/// cores, because waiting for them would take longer than the work.
static void work_on_parts(size_t bytes, size_t count, const std::function<void(size_t)> &work)
{
    if (bytes > 100'000) return share_among_cores(count, work);
    for (size_t number = 0; number < count; number++) work(number);
}

size_t COLUMN_WRITER::add_column(size_t width)
{
    columns.push_back({width, PART_SIZE / width * width, {}});
    return columns.size() - 1;
}

void COLUMN_WRITER::write(size_t number, const void *values, size_t size)
{
    COLUMN &column = columns[number];
    const char *from = static_cast<const char *>(values);
    while (size > 0) {
        const size_t taken = std::min(size, column.part_size - column.values.size());
        column.values.append(from, taken);
        if (column.values.size() == column.part_size) end_part(number);
        from += taken;
        size -= taken;
    }
}

void COLUMN_WRITER::end_part(size_t column)
{
    waiting.push_back({column, std::exchange(columns[column].values, {}), {}});
    if (waiting.size() == PARTS_AT_ONCE) pack_waiting_parts();
}

void COLUMN_WRITER::pack_waiting_parts()
{
    size_t bytes = 0;
    for (const PART &part : waiting) bytes += part.values.size();
    work_on_parts(bytes, waiting.size(), [&](size_t number) {
        PART &part = waiting[number];
        part.packed = pack(part.values, columns[part.column].width);
    });
    for (const PART &part : waiting) {
        // The caller asks `error_report_count` and then doesn't write the file.
        if (part.packed.empty()) report_error("there is too little memory to pack the saved game");
        const PART_HEAD head{uint32_t(part.column), uint32_t(columns[part.column].width), uint32_t(part.values.size()),
                             uint32_t(part.packed.size())};
        data.append(reinterpret_cast<const char *>(&head), sizeof head);
        data += part.packed;
    }
    waiting.clear();
}

std::string COLUMN_WRITER::take_data()
{
    for (size_t column = 0; column < columns.size(); column++)
        if (!columns[column].values.empty()) end_part(column);
    pack_waiting_parts();
    columns.clear();
    return std::exchange(data, {});
}

COLUMN_READER::COLUMN_READER(std::string_view data)
{
    for (BYTE_READER reader(data); reader.left() > 0;) {
        PART_HEAD head{};
        reader.bytes(sizeof head).copy(reinterpret_cast<char *>(&head), sizeof head);
        const std::string_view packed = reader.bytes(head.packed_size);
        // A damaged part can't ask for more memory than a real one.
        const bool possible =
            head.column < MOST_COLUMNS && head.width > 0 && head.size % head.width == 0 && head.size <= PART_SIZE;
        if (!reader.sound() || !possible) {
            columns.clear();
            return;
        }
        if (head.column >= columns.size()) columns.resize(head.column + 1);
        COLUMN &column = columns[head.column];
        column.parts.push_back({head.width, head.size, packed, {}});
        column.left += head.size;
    }
    std::vector<PART *> first_parts;
    for (COLUMN &column : columns)
        if (!column.parts.empty()) first_parts.push_back(&column.parts[0]);
    unpack_parts(first_parts);
}

void COLUMN_READER::unpack_parts(const std::vector<PART *> &parts)
{
    size_t bytes = 0;
    for (const PART *part : parts) bytes += part->size;
    work_on_parts(bytes, parts.size(), [&](size_t number) {
        PART &part = *parts[number];
        part.values.resize(part.size);
        unpack(part.packed, part.width, part.values);
    });
}

bool COLUMN_READER::begin_next_part(COLUMN &column)
{
    // Frees the memory of the part that has been read. `clear` would keep it.
    if (column.next_part > 0) std::string().swap(column.parts[column.next_part - 1].values);
    if (column.next_part == column.parts.size()) return false;
    if (column.parts[column.next_part].values.empty()) {
        std::vector<PART *> next_parts;
        for (size_t number = column.next_part; number < column.parts.size() && next_parts.size() < PARTS_AT_ONCE; number++)
            next_parts.push_back(&column.parts[number]);
        unpack_parts(next_parts);
    }
    column.ready = column.parts[column.next_part++].values;
    return !column.ready.empty();
}

bool COLUMN_READER::read(size_t number, void *place, size_t size)
{
    COLUMN &column = columns[number];
    if (size > column.left) return false;
    column.left -= size;
    for (char *to = static_cast<char *>(place); size > 0;) {
        if (column.ready.empty() && !begin_next_part(column)) return false;
        const size_t part = std::min(size, column.ready.size());
        std::memcpy(to, column.ready.data(), part);
        column.ready.remove_prefix(part);
        to += part;
        size -= part;
    }
    return true;
}
