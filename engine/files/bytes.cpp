#include "engine/files/bytes.h"

uint32_t read_file_tag(std::string_view file)
{
    if (file.size() < 4) return FILE_TAG_NONE;
    const uint32_t tag = BYTE_READER(file.substr(file.size() - 4)).u32();
    return tag == FILE_TAG_SWAPPED || tag == FILE_TAG_NATIVE ? tag : FILE_TAG_NONE;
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
