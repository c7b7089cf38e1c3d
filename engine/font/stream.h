// Reads the numbers of a font file, whose highest byte comes first.
#pragma once

#include <cstdint>
#include <span>

/// Reads bytes one after the other, without owning them. After their end it reads zeros, and `overran` is true.
class FONT_STREAM
{
public:
    explicit FONT_STREAM(std::span<const uint8_t> data = {}) : bytes(data) {}

    size_t length() const { return bytes.size(); }
    bool overran() const { return ran_out; }
    FONT_STREAM &seek(size_t offset)
    {
        position = offset;
        return *this;
    }
    void skip(size_t count) { position += count; }
    /// A part of the bytes. It is shorter than `count` if there are not enough.
    FONT_STREAM part(size_t offset, size_t count = SIZE_MAX) const
    {
        if (offset > bytes.size()) return FONT_STREAM();
        return FONT_STREAM(bytes.subspan(offset, count < bytes.size() - offset ? count : bytes.size() - offset));
    }

    /// Returns the next `count` bytes. Empty if there are fewer.
    std::span<const uint8_t> read_bytes(size_t count)
    {
        if (position > bytes.size() || count > bytes.size() - position) {
            ran_out = true;
            return {};
        }
        position += count;
        return bytes.subspan(position - count, count);
    }
    int read_u8()
    {
        if (position < bytes.size()) return bytes[position++];
        ran_out = true;
        return 0;
    }
    int read_u16()
    {
        const int high = read_u8();
        return high << 8 | read_u8();
    }
    int read_i16() { return int16_t(read_u16()); }
    uint32_t read_u32()
    {
        const uint32_t high = read_u16();
        return high << 16 | read_u16();
    }
    /// Reads a number with seven bits in each byte, the lowest first. The highest bit of a byte says that another byte follows.
    int read_varint()
    {
        int value = 0;
        for (int shift = 0; shift < 28; shift += 7) {
            const int byte = read_u8();
            value |= (byte & 0x7F) << shift;
            if (byte < 0x80) break;
        }
        return value;
    }

private:
    std::span<const uint8_t> bytes;
    size_t position = 0;
    bool ran_out = false;
};
