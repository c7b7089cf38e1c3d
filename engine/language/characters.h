// The game's character set: Windows-1252, with one byte for a character. Source files, file names and
// the window system use UTF-8.
#pragma once

#include <algorithm>
#include <cstring>
#include <string>
#include <string_view>

/// The Unicode numbers of the characters 128 to 159. All other characters are equal to their Unicode numbers.
inline constexpr char16_t WINDOWS_1252[32] = {
    0x20AC, 0x81,   0x201A, 0x192,  0x201E, 0x2026, 0x2020, 0x2021, 0x2C6, 0x2030, 0x160, 0x2039, 0x152, 0x8D, 0x17D, 0x8F,
    0x90,   0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014, 0x2DC, 0x2122, 0x161, 0x203A, 0x153, 0x9D, 0x17E, 0x178};

/// The Unicode number of a character. Byte 160 is not a blank here: it is the capital of byte 255, a Y with diaeresis.
constexpr char32_t to_unicode(char letter)
{
    const unsigned char code = static_cast<unsigned char>(letter);
    if (code == 160) return 0x178;
    return code >= 128 && code < 160 ? WINDOWS_1252[code - 128] : code;
}

/// The number of bytes in the UTF-8 character that begins with `first`. 1 also for a byte that begins no character.
constexpr size_t get_utf8_length(unsigned char first)
{
    if (first >= 0xF0) return first <= 0xF4 ? 4 : 1;
    if (first >= 0xE0) return 3;
    return first >= 0xC2 ? 2 : 1;
}

/// Removes the next character from a UTF-8 text and returns it as a character of the game, or -1 if the game does not have it. A
/// byte that is not UTF-8 is returned as it is.
constexpr int take_utf8_character(std::string_view &text)
{
    const unsigned char first = static_cast<unsigned char>(text[0]);
    const size_t length = get_utf8_length(first);
    bool whole = length > 1 && length <= text.size();
    char32_t code = first & (0xFF >> (length + 1));
    for (size_t i = 1; whole && i < length; i++) {
        whole = (text[i] & 0xC0) == 0x80;
        code = code << 6 | (text[i] & 0x3F);
    }
    text.remove_prefix(whole ? length : 1);
    if (!whole) return first;
    if (code == 160) return ' ';
    if (code < 256) return int(code);
    for (int i = 0; i < 32; i++)
        if (WINDOWS_1252[i] == code) return 128 + i;
    return -1;
}

/// A literal that the compiler converts to the game's characters.
template <size_t SIZE> struct GAME_LITERAL {
    char text[SIZE] = {};
    consteval GAME_LITERAL(const char (&source)[SIZE])
    {
        std::string_view rest(source, SIZE - 1);
        for (size_t length = 0; !rest.empty(); length++) {
            const int code = take_utf8_character(rest);
            if (code < 0) throw "the game has no such character";
            text[length] = char(code);
        }
    }
};
/// Write "équipe"_w for a text in the game's characters. The English texts of `format_message` and `translate` don't need it.
template <GAME_LITERAL LITERAL> constexpr const char *operator""_w() { return LITERAL.text; }

std::string to_utf8(std::string_view text);
/// Characters that the game does not have become "?".
std::string from_utf8(std::string_view text);

char to_upper_char(char letter);
char to_lower_char(char letter);
/// The letter without its accent, in the same case. The game's rule: Z with caron and thorn stay as they are.
char fold_char(char letter);
std::string to_lower_text(std::string_view text);

enum CASE_RULE { ANY_CASE, SAME_CASE };
/// Returns -1, 0 or 1, in the alphabetical order of the current language. If `length` is above 0, only the first
/// `length` characters are compared.
int compare_text_language(std::string_view a, std::string_view b, CASE_RULE letters = ANY_CASE, int length = 0);
/// Part of the interface; unused. Removes characters below 32 from both ends.
std::string trim_control_chars(std::string_view text);
/// Part of the interface; unused. Replaces the blank nearest to the middle by a line break. False if there is no blank.
bool split_text_in_two(std::string &text, bool search_left = true, bool search_right = true);

/// Copies a text into a field of a record. It is cut if it is too long, and the rest of the field is filled with zeros.
template <size_t SIZE> void copy_text(char (&field)[SIZE], std::string_view text)
{
    const size_t length = std::min(text.size(), SIZE - 1);
    if (length) std::memmove(field, text.data(), length);
    std::memset(field + length, 0, SIZE - length);
}
