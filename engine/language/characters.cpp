#include "engine/language/characters.h"

#include "engine/language/language.h"

#include <array>

namespace {
struct CHARACTER {
    unsigned char fold, upper, lower;
};
} // namespace

static constexpr auto character_table = [] {
    std::array<CHARACTER, 256> table{};
    for (int code = 0; code < 256; code++) {
        const unsigned char same = static_cast<unsigned char>(code < 32 ? ' ' : code);
        table[code] = {same, same, same};
    }
    const auto pair = [&](int capital, int small, char base) {
        table[capital].lower = static_cast<unsigned char>(small);
        table[small].upper = static_cast<unsigned char>(capital);
        table[capital].fold = static_cast<unsigned char>(base);
        table[small].fold = static_cast<unsigned char>(base + 32);
    };
    for (char letter = 'A'; letter <= 'Z'; letter++) pair(letter, letter + 32, letter);
    const std::string_view bases = "AAAAAAACEEEEIIIIDNOOOOO OUUUUY"; // for 192 to 221; the blank is the multiplication sign
    for (int i = 0; i < int(bases.size()); i++)
        if (bases[i] != ' ') pair(192 + i, 224 + i, bases[i]);
    // The game's rule: of the other letters above 127 only these have a case and a base. Z with caron and thorn have neither.
    pair(138, 154, 'S');
    pair(140, 156, 'O');
    // Both 159 and 160 are a capital Y with diaeresis. The capital of the small one is 160, because that comes last here.
    pair(159, 255, 'Y');
    pair(160, 255, 'Y');
    table[223].fold = 's'; // the German sharp s
    table[162].fold = 'c'; // the cent sign
    return table;
}();

static const CHARACTER &character(char letter) { return character_table[static_cast<unsigned char>(letter)]; }
static bool is_control(char letter) { return static_cast<unsigned char>(letter) < 32; }

char to_upper_char(char letter) { return is_control(letter) ? letter : char(character(letter).upper); }
char to_lower_char(char letter) { return is_control(letter) ? letter : char(character(letter).lower); }
char fold_char(char letter) { return char(character(letter).fold); }

std::string to_lower_text(std::string_view text)
{
    std::string result(text);
    for (char &letter : result) letter = to_lower_char(letter);
    return result;
}

std::string to_utf8(std::string_view text)
{
    std::string result;
    for (char letter : text) {
        const char32_t code = to_unicode(letter);
        if (code < 0x80) result += letter;
        else if (code < 0x800) result += {char(0xC0 | code >> 6), char(0x80 | (code & 0x3F))};
        else result += {char(0xE0 | code >> 12), char(0x80 | (code >> 6 & 0x3F)), char(0x80 | (code & 0x3F))};
    }
    return result;
}

std::string from_utf8(std::string_view text)
{
    std::string result;
    result.reserve(text.size());
    while (!text.empty()) {
        const int code = take_utf8_character(text);
        result += code < 0 ? '?' : char(code);
    }
    return result;
}

/// The Swedish alphabet ends with å, ä, ö. The character set has ä before å.
static char in_swedish_order(char letter)
{
    constexpr std::string_view AS_STORED = "ÄÅäå"_w, IN_ALPHABET = "ÅÄåä"_w;
    const size_t place = AS_STORED.find(letter);
    return place == std::string_view::npos ? letter : IN_ALPHABET[place];
}

int compare_text_language(std::string_view a, std::string_view b, CASE_RULE letters, int length)
{
    const bool swedish = get_language() == language::SWEDISH; // there, accented letters come after z
    const auto rank = [&](char letter) {
        letter = swedish ? in_swedish_order(letter) : fold_char(letter);
        return letters == SAME_CASE ? static_cast<unsigned char>(letter) : character(letter).lower;
    };
    if (length > 0) {
        a = a.substr(0, length);
        b = b.substr(0, length);
    }
    for (size_t i = 0; i < a.size() && i < b.size(); i++)
        if (rank(a[i]) != rank(b[i])) return rank(a[i]) < rank(b[i]) ? -1 : 1;
    if (a.size() == b.size()) return 0;
    return a.size() < b.size() ? -1 : 1;
}

std::string trim_control_chars(std::string_view text)
{
    while (!text.empty() && is_control(text.front())) text.remove_prefix(1);
    while (!text.empty() && is_control(text.back())) text.remove_suffix(1);
    return std::string(text);
}

bool split_text_in_two(std::string &text, bool search_left, bool search_right)
{
    const int length = int(text.size());
    for (int left = length / 2, right = left; left > 0 || right < length; left--, right++) {
        const bool at_left = search_left && left > 0 && text[left] == ' ';
        if (!at_left && !(search_right && right < length && text[right] == ' ')) continue;
        text[at_left ? left : right] = '\n';
        return true;
    }
    return false;
}
