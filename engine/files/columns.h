// Stores values in columns, one for each type. A column has the first bytes of all its values, then the second bytes, and so on:
// bytes that are alike are next to each other and can be packed well.
//
// A long column is packed and unpacked in parts, on all cores, so that the values of a long game are never in memory twice.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class COLUMN_WRITER
{
public:
    /// Adds a column for values of `width` bytes. Returns its index, from 0.
    size_t add_column(size_t width);
    void write(size_t column, const void *values, size_t size);
    /// Returns all columns, packed. The writer is empty afterwards.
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
    /// `data` must exist as long as the reader. If it can't be divided into parts, the reader has no columns.
    explicit COLUMN_READER(std::string_view data);

    size_t column_count() const { return columns.size(); }
    /// The bytes in each value of a column. 0 if the column is empty.
    size_t width(size_t column) const { return columns[column].parts.empty() ? 0 : columns[column].parts[0].width; }
    /// The number of bytes that have not been read.
    size_t left(size_t column) const { return columns[column].left; }
    /// Reads the next `size` bytes. False if there are fewer or if they are damaged.
    bool read(size_t column, void *place, size_t size);

private:
    struct PART {
        size_t width, size;
        std::string_view packed;
        std::string values; ///< filled only while the part is being read, or shortly before
    };
    struct COLUMN {
        std::vector<PART> parts;
        size_t next_part = 0;
        std::string_view ready; ///< the bytes of the part before `next_part` that have not been read
        size_t left = 0;
    };
    static void unpack_parts(const std::vector<PART *> &parts);
    static bool begin_next_part(COLUMN &column);

    std::vector<COLUMN> columns;
};
