#include "engine/files/section.h"

#include "engine/files/bytes.h"

#include <cstring>
#include <utility>

/// Calls `visit` with the places of every byte in rows and in columns. In blocks, which stay in the processor's cache.
template <class VISIT> static void visit_places(size_t size, size_t width, VISIT visit)
{
    constexpr size_t BLOCK = 256; // rows
    const size_t rows = size / width;
    for (size_t first = 0; first < rows; first += BLOCK)
        for (size_t part = 0; part < width; part++)
            for (size_t row = first; row < std::min(first + BLOCK, rows); row++) visit(row * width + part, part * rows + row);
}

static void append_as_columns(std::string &data, std::string_view rows, size_t width)
{
    if (width == 1) return void(data += rows);
    data.resize(data.size() + rows.size());
    char *columns = data.data() + data.size() - rows.size();
    visit_places(rows.size(), width, [&](size_t in_row, size_t in_column) { columns[in_column] = rows[in_row]; });
}

static std::string columns_to_rows(std::string_view columns, size_t width)
{
    if (width == 1) return std::string(columns);
    std::string rows(columns.size(), '\0');
    visit_places(rows.size(), width, [&](size_t in_row, size_t in_column) { rows[in_row] = columns[in_column]; });
    return rows;
}

// By type, the sizes of the columns and their number stand last. So a section begins with its first value.

SECTION::SECTION(std::string_view data, LAYOUT layout, int version) : layout_(layout), version_(version), loading_(true)
{
    unread = data.size();
    if (layout == IN_ORDER) {
        columns.push_back({.stored = data});
        return;
    }
    constexpr size_t NUMBER = sizeof(uint32_t);
    BYTE_READER reader(data);
    reader.seek(data.size() - std::min(data.size(), NUMBER));
    const size_t count = reader.u32();
    require(reader.sound() && count < data.size() / NUMBER);
    if (!sound_) return;
    unread -= (count + 1) * NUMBER;
    reader.seek(unread);
    for (size_t begin = 0, size; begin < unread; begin += size) {
        size = reader.u32();
        require(size > 0 && size <= unread - begin && columns.size() < count);
        if (!sound_) return;
        columns.push_back({.stored = data.substr(begin, size)});
    }
    require(columns.size() == count);
}

std::string SECTION::take_data()
{
    if (layout_ == IN_ORDER) return columns.empty() ? "" : std::move(columns[0].values);
    BYTE_WRITER sizes;
    size_t size = 0;
    for (const COLUMN &column : columns) {
        sizes.u32(uint32_t(column.values.size()));
        size += column.values.size();
    }
    sizes.u32(uint32_t(columns.size()));

    std::string data;
    data.reserve(size + sizes.data.size());
    for (COLUMN &column : columns) append_as_columns(data, std::exchange(column.values, {}), column.width);
    data += sizes.data;
    return data;
}

SECTION::COLUMN &SECTION::column_of(const void *type, size_t width)
{
    if (layout_ == IN_ORDER) return !columns.empty() && columns[0].type ? columns[0] : next_column(type, 1);
    for (COLUMN &column : columns) {
        if (column.type == type) return column;
        if (!column.type) break;
    }
    return next_column(type, width);
}

/// Loading names the types in the order in which they were written.
SECTION::COLUMN &SECTION::next_column(const void *type, size_t width)
{
    const auto next = std::ranges::find(columns, nullptr, &COLUMN::type);
    COLUMN &column = next == columns.end() ? columns.emplace_back() : *next;
    column.type = type;
    column.width = width;
    require(column.stored.size() % width == 0);
    if (sound_) column.values = columns_to_rows(column.stored, width);
    return column;
}

size_t SECTION::count(size_t size)
{
    uint32_t number = uint32_t(size);
    value(number);
    require(number <= unread); // every item has a byte at least
    return sound_ ? number : 0;
}

void SECTION::rows(std::string &records, size_t width)
{
    if (layout_ == IN_ORDER) return value(records);
    bool any = !records.empty();
    value(any);
    if (!any) return records.clear();
    COLUMN &column = next_column(this, width); // of its own
    std::swap(column.values, records);
    if (!loading_) return;
    require(!records.empty());
    unread -= sound_ ? records.size() : 0;
}

void SECTION::copy(COLUMN &column, void *place, size_t size)
{
    if (!loading_) {
        column.values.append(static_cast<const char *>(place), size);
    } else if (sound_ && size <= column.values.size() - column.at) {
        std::memcpy(place, column.values.data() + column.at, size);
        column.at += size;
        unread -= size;
    } else {
        spoil();
        std::memset(place, 0, size);
    }
}

void SECTION::value(std::string &text)
{
    text.resize(count(text.size()));
    if (!text.empty()) copy(column_of(&TYPE<char>, 1), text.data(), text.size());
}

void SECTION::value(bool &flag)
{
    uint8_t byte = !loading_ && flag;
    limited(byte, 0, 1);
    flag = byte;
}
