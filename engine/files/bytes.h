// Reads and writes the numbers and texts of binary files, field by field, with the lowest byte of a number first.
#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>

/// The last four bytes of a file can say in which order its numbers store their bytes. FILE_TAG_NONE means that they don't.
constexpr uint32_t FILE_TAG_SWAPPED = 0xF1FFFFF1, FILE_TAG_NATIVE = 0xF2FFFFF2, FILE_TAG_NONE = 0xF3FFFFF3;
uint32_t read_file_tag(std::string_view file);

/// Reads numbers and texts one after the other. After the end of the bytes everything reads as 0, and `sound` is false. The bytes
/// must exist as long as the reader.
class BYTE_READER
{
public:
    /// `swapped` means that numbers are stored with their highest byte first.
    explicit BYTE_READER(std::string_view bytes, bool swapped = false) : all(bytes), swapped_(swapped) {}

    template <class NUMBER> NUMBER number()
    {
        static_assert(std::is_arithmetic_v<NUMBER> && !std::is_same_v<NUMBER, bool>);
        char field[sizeof(NUMBER)] = {};
        bytes(sizeof field).copy(field, sizeof field);
        if (swapped_) std::reverse(field, field + sizeof field);
        NUMBER value;
        std::memcpy(&value, field, sizeof value);
        return value;
    }
    uint8_t u8() { return number<uint8_t>(); }
    int16_t i16() { return number<int16_t>(); }
    uint16_t u16() { return number<uint16_t>(); }
    int32_t i32() { return number<int32_t>(); }
    uint32_t u32() { return number<uint32_t>(); }
    /// The next `count` bytes, or an empty text if there are fewer.
    std::string_view bytes(size_t count);
    /// A text in a field of fixed size. It ends at the first zero byte and never contains the field's last byte.
    std::string text(size_t field_size);
    void skip(size_t count) { bytes(count); }
    void seek(size_t position);

    size_t position() const { return at; }
    size_t left() const { return all.size() - at; }
    bool sound() const { return sound_; }

private:
    std::string_view all;
    size_t at = 0;
    bool swapped_, sound_ = true;
};

class BYTE_WRITER
{
public:
    template <class NUMBER> void number(NUMBER value)
    {
        static_assert(std::is_arithmetic_v<NUMBER>);
        data.append(reinterpret_cast<const char *>(&value), sizeof value);
    }
    void u8(int value) { number(uint8_t(value)); }
    void i16(int value) { number(int16_t(value)); }
    void i32(int32_t value) { number(value); }
    void u32(uint32_t value) { number(value); }
    void bytes(std::string_view more) { data += more; }
    /// Writes a text into a field of fixed size. It is cut if it is too long, and the rest is filled with zeros.
    void text(std::string_view words, size_t field_size);
    void append_file_tag() { u32(FILE_TAG_NATIVE); }

    std::string data;
};
