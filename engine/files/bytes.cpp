#include "engine/files/bytes.h"

uint32_t read_file_tag(std::string_view file)
{
    if (file.size() < 4) return FILE_TAG_NONE;
    const uint32_t tag = BYTE_READER(file.substr(file.size() - 4)).u32();
    return tag == FILE_TAG_SWAPPED || tag == FILE_TAG_NATIVE ? tag : FILE_TAG_NONE;
}

/// Calls `visit` with the places of every byte among the rows and among the columns. In blocks, which stay in the processor's cache.
template <class VISIT> static void visit_places(size_t size, size_t width, VISIT visit)
{
    constexpr size_t BLOCK = 256; // rows
    const size_t rows = size / width;
    for (size_t first = 0; first < rows; first += BLOCK)
        for (size_t part = 0; part < width; part++)
            for (size_t row = first; row < std::min(first + BLOCK, rows); row++) visit(row * width + part, part * rows + row);
}

std::string rows_to_columns(std::string_view rows, size_t width)
{
    if (width == 1) return std::string(rows);
    std::string columns(rows.size(), '\0');
    visit_places(rows.size(), width, [&](size_t in_row, size_t in_column) { columns[in_column] = rows[in_row]; });
    return columns;
}

std::string columns_to_rows(std::string_view columns, size_t width)
{
    if (width == 1) return std::string(columns);
    std::string rows(columns.size(), '\0');
    visit_places(columns.size(), width, [&](size_t in_row, size_t in_column) { rows[in_row] = columns[in_column]; });
    return rows;
}

std::string_view BYTE_READER::bytes(size_t count)
{
    if (count > left()) sound_ = false;
    if (!sound_) return {};
    at += count;
    return all.substr(at - count, count);
}

std::string BYTE_READER::text(size_t field_size)
{
    const std::string_view field = bytes(field_size).substr(0, field_size - 1);
    return std::string(field.substr(0, field.find('\0')));
}

void BYTE_READER::seek(size_t position)
{
    if (position > all.size()) sound_ = false;
    else at = position;
}

void BYTE_WRITER::text(std::string_view words, size_t field_size)
{
    words = words.substr(0, field_size - 1);
    data += words;
    data.append(field_size - words.size(), '\0');
}
