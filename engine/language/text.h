// Every sentence of the game goes through here: it is translated, filled in and given its grammar.
//
// A source text is English, in UTF-8 like the source file. In it,
//   <%s - club name>  is a placeholder with a note for translators; %s takes words, %d %ld %02d %c %4.2f a number;
//   {} {s} {an} {An} {upper}  before or behind a placeholder ask for its grammar; the code for that travels with the WORD;
//   [a|b|c]  takes a number that says which is meant (false 0, true 1). All arguments are given, also those of the others;
//   GK<%s - COMMENT - goalkeeper>  prints nothing. It takes "" as its argument, or nothing when no other follows.
// Arguments and results are in the game's characters.
#pragma once

#include "engine/language/characters.h"

#include <cstdint>
#include <type_traits>
#include <vector>

constexpr int8_t NO_GRAMMAR_CODE = 100;

/// What fills a placeholder: the text, its grammar code, and what a click on it opens.
struct WORD {
    std::string text;
    int8_t code = NO_GRAMMAR_CODE;
    int link = 0;                 ///< hot-spot kind, 0: none
    int32_t target = -1;          ///< record number
    std::vector<WORD> parts = {}; ///< the names within a list or a phrase
};

template <class VALUE> constexpr bool is_number_argument = std::is_arithmetic_v<VALUE> || std::is_enum_v<VALUE>;

/// One argument: words, or a number.
struct ARGUMENT {
    WORD word;
    double number = 0;

    ARGUMENT(const WORD &words);
    ARGUMENT(const std::string &words);
    ARGUMENT(std::string_view words);
    ARGUMENT(const char *words);
    template <class NUMBER>
    requires is_number_argument<NUMBER> ARGUMENT(NUMBER value) : number(double(value)) {}
    ARGUMENT(const ARGUMENT &);
    ARGUMENT &operator=(const ARGUMENT &);
    ~ARGUMENT();
};

namespace source_text {

/// Whether a sign follows `at` before any of the `ends` does.
constexpr bool comes_before(std::string_view text, size_t at, char sign, char end, char other_end)
{
    for (at++; at < text.size() && text[at] != end && text[at] != other_end; at++)
        if (text[at] == sign) return true;
    return false;
}
constexpr bool is_placeholder(std::string_view text, size_t at)
{
    return text[at] == '<' && comes_before(text, at, '%', '>', '<');
}
constexpr bool is_choice(std::string_view text, size_t at) { return text[at] == '[' && comes_before(text, at, '|', ']', '['); }

/// The letter of a placeholder's conversion.
constexpr char conversion(std::string_view text, size_t at)
{
    while (text[at] != '%') at++;
    while (at < text.size() && !(text[at] >= 'a' && text[at] <= 'z' && text[at] != 'l')) at++;
    return at < text.size() ? text[at] : 's';
}

/// How many of the arguments a text takes; -1 when they do not fit it.
constexpr int taken(std::string_view text, const bool *is_number, size_t count)
{
    size_t next = 0;
    for (size_t at = 0; at < text.size(); at++) {
        if (text[at] != '<' && text[at] != '[') continue;
        const bool choice = is_choice(text, at);
        if (!choice && !is_placeholder(text, at)) continue;
        if (next == count && text.substr(at).starts_with("<%s - COMMENT")) continue;
        if (next == count || is_number[next++] != (choice || conversion(text, at) != 's')) return -1;
    }
    return int(next);
}

} // namespace source_text

template <class... ARGS> consteval int taken(std::string_view text)
{
    const bool is_number[] = {is_number_argument<ARGS>..., false};
    return source_text::taken(text, is_number, sizeof...(ARGS));
}

/// An English source text. The compiler refuses arguments that do not fit it.
template <class... ARGS> struct SOURCE_TEXT {
    std::string_view english;
    consteval SOURCE_TEXT(const char *text) : english(text)
    {
        if (taken<ARGS...>(text) != int(sizeof...(ARGS))) throw "the arguments do not fit the text";
    }

protected:
    constexpr SOURCE_TEXT(std::string_view text) : english(text) {}
};

/// The same for tables whose rows share their arguments: a row may leave out the last ones, or the text.
template <class... ARGS> struct ROW_TEXT : SOURCE_TEXT<ARGS...> {
    consteval ROW_TEXT(const char *text = "") : SOURCE_TEXT<ARGS...>(std::string_view(text))
    {
        if (taken<ARGS...>(text) < 0) throw "the arguments do not fit the text";
    }
    bool empty() const { return this->english.empty(); }
};

/// Spells out the alternatives, looks the whole English text up in the current language and fills it in.
/// Arguments that were not used are removed; a missing one counts as empty.
std::string format_text(std::string_view english, std::vector<ARGUMENT> &arguments);
std::string format_text(std::string_view english, std::initializer_list<ARGUMENT> arguments);

template <class... ARGS> std::string format_message(SOURCE_TEXT<std::type_identity_t<ARGS>...> text, const ARGS &...args)
{
    return format_text(text.english, {ARGUMENT(args)...});
}

/// A source text without arguments, also one from a table.
std::string translate(std::string_view english);

enum ORDINAL_USAGE { ORDINAL_DAY = 1, ORDINAL_MINUTE = 2, ORDINAL_POSITION = 3, ORDINAL_GENERAL = 255 };
/// "22nd", for a number from 1 up.
std::string format_ordinal(int number, int usage = ORDINAL_GENERAL);
enum LETTER_CASE { CAPITALISED, LOWER_CASE };
/// "Three" or "three"; beyond twenty, digits.
std::string format_number_words(int number, LETTER_CASE letters);
