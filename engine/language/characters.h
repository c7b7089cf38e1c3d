// The game's character set: Windows-1252, one byte a character. Sources, file names and the window system speak UTF-8.
#pragma once

#include <algorithm>
#include <cstring>
#include <string>
#include <string_view>

/// The characters 128 .. 159; all others have their Unicode numbers.
inline constexpr char16_t WINDOWS_1252[32] = {
    0x20AC, 0x81,   0x201A, 0x192,  0x201E, 0x2026, 0x2020, 0x2021, 0x2C6, 0x2030, 0x160, 0x2039, 0x152, 0x8D, 0x17D, 0x8F,
    0x90,   0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014, 0x2DC, 0x2122, 0x161, 0x203A, 0x153, 0x9D, 0x17E, 0x178};

/// The Unicode number of a character. Byte 160 is a capital Y with diaeresis in this program, not a blank.
constexpr char32_t to_unicode(char letter)
{
    const unsigned char code = static_cast<unsigned char>(letter);
    if (code == 160) return 0x178;
    return code >= 128 && code < 160 ? WINDOWS_1252[code - 128] : code;
}

/// How many bytes a UTF-8 character has that begins with this one. 1 also for a byte that begins none.
constexpr size_t get_utf8_length(unsigned char first)
{
    if (first >= 0xF0) return 4;
    if (first >= 0xE0) return 3;
    return first >= 0xC2 ? 2 : 1;
}

/// Takes the next character off a UTF-8 text: its byte in the game, -1 when the game lacks it. A stray byte stays as it is.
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

/// A literal in the game's characters, converted by the compiler.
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
/// "équipe"_w. Source texts of `format_message` and `translate` need no such mark.
template <GAME_LITERAL LITERAL> constexpr const char *operator""_w() { return LITERAL.text; }

std::string to_utf8(std::string_view text);
/// What the game lacks becomes "?".
std::string from_utf8(std::string_view text);

char to_upper_char(char letter);
char to_lower_char(char letter);
/// An accented letter's base letter, in the same case.
char fold_char(char letter);
std::string to_upper_text(std::string_view text);
std::string to_lower_text(std::string_view text);

enum CASE_RULE { ANY_CASE, SAME_CASE };
/// -1, 0 or 1 in the order of the current language. A length above 0 compares only so many characters.
int compare_text_language(std::string_view a, std::string_view b, CASE_RULE letters = ANY_CASE, int length = 0);
/// Without the characters below 32 at both ends.
std::string trim_control_chars(std::string_view text);
/// Turns the blank nearest to the middle into a line break. False when there is none.
bool split_text_in_two(std::string &text, bool search_left = true, bool search_right = true);

/// Puts a text into a fixed field of a record: cut to fit, the rest zeros.
template <size_t SIZE> void copy_text(char (&field)[SIZE], std::string_view text)
{
    const size_t length = std::min(text.size(), SIZE - 1);
    if (length) std::memmove(field, text.data(), length);
    std::memset(field + length, 0, SIZE - length);
}
