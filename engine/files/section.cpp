#include "engine/files/section.h"

#include <algorithm>
#include <cstring>
#include <utility>

SECTION::SECTION(std::string_view data, LAYOUT layout, int version) : layout_(layout), version_(version), loading_(true)
{
    if (layout == IN_ORDER) {
        to_read = data;
        unread = data.size();
        return;
    }
    reader = COLUMN_READER(data);
    for (size_t column = 0; column < reader.column_count(); column++) unread += reader.left(column);
}

std::string SECTION::take_data() { return layout_ == IN_ORDER ? std::exchange(written, {}) : writer.take_data(); }

/// The index of the column for a kind of values. Reading meets the kinds in the same order as writing, and
/// so finds the same columns.
size_t SECTION::column_of(KIND kind)
{
    const size_t column = size_t(std::ranges::find(kinds, kind) - kinds.begin());
    if (column == kinds.size()) {
        kinds.push_back(kind);
        if (!loading_) writer.add_column(kind.width);
    }
    return column;
}

void SECTION::copy(KIND kind, void *place, size_t size)
{
    if (!loading_) {
        if (layout_ == IN_ORDER) written.append(static_cast<const char *>(place), size);
        else writer.write(column_of(kind), place, size);
        return;
    }
    if (sound_ && read(kind, place, size)) unread -= size;
    else {
        spoil();
        std::memset(place, 0, size);
    }
}

bool SECTION::read(KIND kind, void *place, size_t size)
{
    if (layout_ == BY_TYPE) {
        const size_t column = column_of(kind);
        if (size == 0) return true;
        return column < reader.column_count() && reader.width(column) == kind.width && reader.read(column, place, size);
    }
    const size_t taken = to_read.copy(static_cast<char *>(place), size);
    to_read.remove_prefix(taken);
    return taken == size;
}

size_t SECTION::store_size(size_t size)
{
    uint32_t number = uint32_t(size);
    value(number);
    require(number <= unread); // every item has at least one byte
    return sound_ ? number : 0;
}

void SECTION::value(std::string &text)
{
    text.resize(store_size(text.size()));
    if (!text.empty()) copy({&TYPE<char>, 1}, text.data(), text.size());
}

void SECTION::value(bool &flag)
{
    uint8_t byte = !loading_ && flag; // when loading, the flag may not have a value yet
    limited(byte, 0, 1);
    flag = byte;
}
