// Every sentence of the game is made here: it is translated, its arguments are filled in, and their grammar is adapted.
//
// An English text is written in UTF-8, like the source file. It may contain
//   <%s - club name>  a placeholder with a note for translators. %s takes words; %d, %ld, %02d, %c and %4.2f take a number.
//   {} {s} {an} {An} {upper}  before or after a placeholder: how to adapt the argument. A WORD brings its own grammar code.
//   [a|b|c]  a choice by a number from 0 (false is 0, true is 1). Give the arguments of all alternatives.
//   GK<%s - COMMENT - goalkeeper>  a note for translators that prints nothing. Its argument is "", or is left out at the end.
// Arguments and results are in the game's characters (see characters.h).
#pragma once

#include "engine/language/characters.h"

#include <cstdint>
#include <type_traits>
#include <vector>

constexpr int8_t NO_GRAMMAR_CODE = 100; ///< for words without a code of their own, such as people's names

/// The words that fill a placeholder, with their grammar code and what a click on them opens.
struct WORD {
    std::string text;
    int8_t code = NO_GRAMMAR_CODE; ///< the word's gender and number in the current language (grammar_tables.h)
    int link = 0;                  ///< becomes the command of the clicked name; 0 for no link
    int32_t target = -1;           ///< a record's number
    std::vector<WORD> parts = {};  ///< the names in a list or a phrase
};

template <class VALUE> constexpr bool is_number_argument = std::is_arithmetic_v<VALUE> || std::is_enum_v<VALUE>;

/// An argument of a text: words or a number.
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

/// True if `sign` comes after `at` and before `end` and `other_end`.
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

/// The letter of a placeholder's conversion, such as 's' or 'd'.
constexpr char conversion(std::string_view text, size_t at)
{
    while (text[at] != '%') at++;
    while (at < text.size() && !(text[at] >= 'a' && text[at] <= 'z' && text[at] != 'l')) at++;
    return at < text.size() ? text[at] : 's';
}

/// The number of arguments that a text takes, or -1 if there are too few or their types don't fit.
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

/// An English text. It does not compile with arguments that don't fit it.
template <class... ARGS> struct SOURCE_TEXT {
    std::string_view english;
    consteval SOURCE_TEXT(const char *text) : english(text)
    {
        if (taken<ARGS...>(text) != int(sizeof...(ARGS))) throw "the arguments do not fit the text";
    }

protected:
    constexpr SOURCE_TEXT(std::string_view text) : english(text) {}
};

/// The same for tables whose rows share their arguments. A row may use fewer of them, or have no text.
template <class... ARGS> struct ROW_TEXT : SOURCE_TEXT<ARGS...> {
    consteval ROW_TEXT(const char *text = "") : SOURCE_TEXT<ARGS...>(std::string_view(text))
    {
        if (taken<ARGS...>(text) < 0) throw "the arguments do not fit the text";
    }
    bool empty() const { return this->english.empty(); }
};

/// Chooses the alternatives, translates the whole text into the current language and fills it in. Removes the arguments of
/// alternatives that were not chosen. A missing argument counts as empty.
std::string format_text(std::string_view english, std::vector<ARGUMENT> &arguments);
std::string format_text(std::string_view english, std::initializer_list<ARGUMENT> arguments);

template <class... ARGS> std::string format_message(SOURCE_TEXT<std::type_identity_t<ARGS>...> text, const ARGS &...args)
{
    return format_text(text.english, {ARGUMENT(args)...});
}

/// Translates an English text without arguments. It may come from a table.
std::string translate(std::string_view english);

enum ORDINAL_USAGE { ORDINAL_DAY = 1, ORDINAL_MINUTE = 2, ORDINAL_POSITION = 3, ORDINAL_GENERAL = 255 };
/// "22nd". `number` is at least 1.
std::string format_ordinal(int number, int usage = ORDINAL_GENERAL);
enum LETTER_CASE { CAPITALISED, LOWER_CASE };
/// "Three" or "three". Numbers above twenty are written in digits.
std::string format_number_words(int number, LETTER_CASE letters);
