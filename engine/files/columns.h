// Values kept in columns: all of one type lie together, and byte by byte. What is alike stands side by side there, and packs well.
// A long column is packed and unpacked a part at a time, by all cores, so that a long game's values never lie in memory twice.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class COLUMN_WRITER
{
public:
    /// For values of this many bytes. Returns its number, from 0 up.
    size_t add_column(size_t width);
    void write(size_t column, const void *values, size_t size);
    /// All columns, packed. The writer is then empty.
    std::string take_data();

private:
    struct COLUMN {
        size_t width, part_size;
        std::string values; ///< of the part that is being written
    };
    struct PART {
        size_t column;
        std::string values, packed;
    };
    void end_part(size_t column);
    void pack_waiting_parts();

    std::vector<COLUMN> columns;
    std::vector<PART> waiting;
    std::string data;
};

class COLUMN_READER
{
public:
    COLUMN_READER() = default;
    /// The data must outlive it. Data that no writer can have made have no columns.
    explicit COLUMN_READER(std::string_view data);

    size_t column_count() const { return columns.size(); }
    /// 0 for a column without values.
    size_t width(size_t column) const { return columns[column].parts.empty() ? 0 : columns[column].parts[0].width; }
    /// The bytes that have not been read.
    size_t left(size_t column) const { return columns[column].left; }
    /// The next values. False when there are not so many, or when they are damaged.
    bool read(size_t column, void *place, size_t size);

private:
    struct PART {
        size_t width, size;
        std::string_view packed;
        std::string values; ///< only while they are being read, or soon will be
    };
    struct COLUMN {
        std::vector<PART> parts;
        size_t next_part = 0;
        std::string_view ready; ///< the rest of the part before that
        size_t left = 0;
    };
    static void unpack_parts(const std::vector<PART *> &parts);
    static bool begin_next_part(COLUMN &column);

    std::vector<COLUMN> columns;
};
