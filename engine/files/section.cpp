#include "engine/files/section.h"

#include "engine/files/bytes.h"

#include <cstring>

// By type, the sizes of the columns and their number stand last. So a section begins with its first value.

SECTION::SECTION(std::string data, LAYOUT layout, int version) : layout_(layout), version_(version), loading_(true)
{
    unread = data.size();
    if (layout == IN_ORDER) {
        columns.push_back({.values = std::move(data)});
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
        columns.push_back({.values = data.substr(begin, size)});
    }
    require(columns.size() == count);
}

std::string SECTION::take_data()
{
    if (layout_ == IN_ORDER) return columns.empty() ? "" : std::move(columns[0].values);
    BYTE_WRITER data, sizes;
    for (const COLUMN &column : columns) {
        data.bytes(rows_to_columns(column.values, column.width));
        sizes.u32(uint32_t(column.values.size()));
    }
    sizes.u32(uint32_t(columns.size()));
    data.bytes(sizes.data);
    return std::move(data.data);
}

SECTION::COLUMN &SECTION::column_of(const void *type, size_t width)
{
    if (layout_ == IN_ORDER && !columns.empty()) return columns[0];
    for (COLUMN &column : columns) {
        if (column.type == type) return column;
        if (column.type) continue;
        // Loading names the types in the same order.
        column.type = type;
        column.width = width;
        require(column.values.size() % width == 0);
        if (sound_) column.values = columns_to_rows(column.values, width);
        return column;
    }
    return columns.emplace_back(COLUMN{.type = type, .width = width});
}

size_t SECTION::count(size_t size)
{
    uint32_t number = uint32_t(size);
    value(number);
    require(number <= unread); // every item has a byte at least
    return sound_ ? number : 0;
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
