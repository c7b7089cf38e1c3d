// `format_text` makes a sentence in these steps:
// 1. `spell_out` chooses the alternatives in "[a|b]". What remains is the text that the language database knows.
// 2. `take_apart` finds the placeholders and formats the arguments.
// 3. `fill_in_translation` puts the arguments into the translation, in the translator's order and with the grammar that he asks
//    for. If there is no translation, `fill_in_english` fills in the English text.
#include "engine/language/text.h"

#include "engine/language/grammar.h"
#include "engine/language/language.h"
#include "engine/report.h"

#include <cstdio>

using source_text::is_choice;
using source_text::is_placeholder;

// Not inline, because thousands of calls would each contain this code.
ARGUMENT::ARGUMENT(const WORD &words) : word(words) {}
ARGUMENT::ARGUMENT(const std::string &words) : word{words} {}
ARGUMENT::ARGUMENT(std::string_view words) : word{std::string(words)} {}
ARGUMENT::ARGUMENT(const char *words) : word{words ? words : ""} {}
ARGUMENT::ARGUMENT(const ARGUMENT &) = default;
ARGUMENT &ARGUMENT::operator=(const ARGUMENT &) = default;
ARGUMENT::~ARGUMENT() = default;

namespace {

/// An argument in the English text.
struct INSERTION {
    std::string text;
    int8_t code = NO_GRAMMAR_CODE;
    std::string_view before, after; ///< the contents of the braces before and after the placeholder
    std::string_view lead;          ///< the plain text between the previous argument and this one
};

/// An English text in parts: its arguments, and the plain text after the last one.
struct SENTENCE {
    std::vector<INSERTION> insertions;
    std::string_view tail;
};

} // namespace

/// Chooses the alternatives and drops the arguments of the others.
static std::string spell_out(std::string_view english, std::vector<ARGUMENT> &arguments)
{
    std::string whole;
    std::vector<ARGUMENT> used;
    size_t next = 0;
    const auto take = [&] { return next < arguments.size() ? arguments[next++] : ARGUMENT(""); };
    bool in_choice = false;
    int option = 0, wanted = 0;
    for (size_t at = 0; at < english.size(); at++) {
        const char letter = english[at];
        if (!in_choice && is_choice(english, at)) {
            in_choice = true;
            option = 0;
            wanted = int(take().number);
        } else if (in_choice && letter == ']') in_choice = false;
        else if (in_choice && letter == '|') option++;
        else {
            const bool meant = !in_choice || option == wanted;
            if (is_placeholder(english, at)) {
                const ARGUMENT argument = take();
                if (meant) used.push_back(argument);
            }
            if (meant) whole += letter;
        }
    }
    arguments = std::move(used);
    return whole;
}

/// Formats an argument as its placeholder says. Only width and precision are taken from the text.
static std::string convert(std::string_view placeholder, const ARGUMENT &argument)
{
    const char kind = source_text::conversion(placeholder, 0);
    if (kind == 's') return argument.word.text;
    if (kind == 'c') return std::string(1, char(int(argument.number)));
    std::string_view form = placeholder.substr(placeholder.find('%') + 1);
    const bool zeros = form.starts_with('0');
    constexpr int MOST = 20; // for width and precision; `digits` has room for both
    const auto take_number = [&] {
        int number = 0;
        for (; !form.empty() && form[0] >= '0' && form[0] <= '9'; form.remove_prefix(1))
            number = std::min(number * 10 + form[0] - '0', MOST);
        return number;
    };
    const int width = take_number();
    int precision = 6;
    if (form.starts_with('.')) {
        form.remove_prefix(1);
        precision = take_number();
    }
    char digits[64];
    std::snprintf(digits, sizeof digits, zeros ? "%0*.*f" : "%*.*f", width, kind == 'f' ? precision : 0,
                  kind == 'f' ? argument.number : double(int64_t(argument.number)));
    return digits;
}

/// Removes "{...}" from the start of a text. False if the text does not start with it.
static bool take_mark(std::string_view &text, std::string_view &contents)
{
    const size_t end = text.find('}');
    if (!text.starts_with('{') || end == text.npos) return false;
    contents = text.substr(1, end - 1);
    text.remove_prefix(end + 1);
    return true;
}

static SENTENCE take_apart(std::string_view text, const std::vector<ARGUMENT> &arguments)
{
    SENTENCE sentence;
    for (const ARGUMENT &argument : arguments) {
        size_t start = 0;
        while (start < text.size() && !is_placeholder(text, start)) start++;
        const size_t end = text.find('>', start);
        if (end == text.npos) break;
        INSERTION insertion{convert(text.substr(start, end - start), argument), argument.word.code};
        insertion.lead = text.substr(0, start);
        if (const size_t brace = insertion.lead.rfind('{'); insertion.lead.ends_with('}') && brace != text.npos) {
            std::string_view mark = insertion.lead.substr(brace);
            take_mark(mark, insertion.before);
            insertion.lead = insertion.lead.substr(0, brace);
        }
        text.remove_prefix(end + 1);
        take_mark(text, insertion.after);
        sentence.insertions.push_back(std::move(insertion));
    }
    sentence.tail = text;
    return sentence;
}

/// If a name ends with a full stop, the sentence needs no second one.
static void drop_doubled_full_stop(const std::string &result, std::string_view &rest)
{
    if (result.ends_with('.') && rest.starts_with('.') && !rest.starts_with("..")) rest.remove_prefix(1);
}

static void append_plain(std::string &result, std::string_view text)
{
    if (text.starts_with("{}")) text.remove_prefix(2);
    drop_doubled_full_stop(result, text);
    while (!text.empty()) {
        if (text.starts_with("{}")) text.remove_prefix(2);
        else {
            result += text[0];
            text.remove_prefix(text.starts_with("%%") ? 2 : 1);
        }
    }
}

/// Uses English grammar in every language, because there is no translation.
static std::string fill_in_english(const SENTENCE &sentence)
{
    std::string result;
    for (const INSERTION &insertion : sentence.insertions) {
        append_plain(result, insertion.lead);
        result += inflect_english(insertion.text, insertion.before, insertion.after);
    }
    append_plain(result, sentence.tail);
    return result;
}

static std::string fill_in_translation(const LANGUAGE_STRING &translation, const SENTENCE &sentence)
{
    std::string result;
    std::string_view text = translation.text, context;
    size_t marks = 0;
    while (!text.empty()) {
        if (take_mark(text, context)) continue;
        const char letter = text[0];
        text.remove_prefix(text.starts_with("%%") ? 2 : 1);
        // An instruction before a word applies only up to the next blank.
        if (letter == ' ') context = {};
        if (letter != LANGUAGE_STRING::ARGUMENT_MARK) {
            result += letter;
            continue;
        }
        const size_t number = marks < translation.order.size() ? size_t(translation.order[marks++]) : SIZE_MAX;
        if (number >= sentence.insertions.size()) continue;
        const INSERTION &insertion = sentence.insertions[number];
        std::string_view modifier;
        take_mark(text, modifier);
        result += get_argument_string(insertion.text, context, modifier, insertion.code, insertion.code);
        drop_doubled_full_stop(result, text);
    }
    return result;
}

std::string format_text(std::string_view english, std::vector<ARGUMENT> &arguments)
{
    const std::string whole = spell_out(from_utf8(english), arguments);
    const SENTENCE sentence = take_apart(whole, arguments);
    const LANGUAGE_STRING *translation = find_translation(whole);
    if (!translation || translation->text.empty()) return fill_in_english(sentence);
    // Translations are found without regard to blanks, so those at both ends are taken from the English text.
    const size_t start = std::min(whole.find_first_not_of(' '), whole.size()), end = whole.find_last_not_of(' ') + 1;
    return whole.substr(0, start) + fill_in_translation(*translation, sentence) + whole.substr(std::max(start, end));
}

std::string format_text(std::string_view english, std::initializer_list<ARGUMENT> arguments)
{
    std::vector<ARGUMENT> copies(arguments);
    return format_text(english, copies);
}

std::string translate(std::string_view english) { return format_text(english, {}); }

std::string format_ordinal(int number, int usage)
{
    if (number < 1) {
        report_error("an ordinal below 1");
        return "";
    }
    const int language = get_language();
    const std::string digits = std::to_string(number);
    if (language == language::FRENCH) {
        if (number == 1) return usage == ORDINAL_MINUTE ? "1ère"_w : "1er";
        return usage == ORDINAL_DAY ? digits : digits + "ème"_w;
    }
    if (usage == ORDINAL_DAY && (language == language::ITALIAN || language == language::PORTUGUESE)) return digits;
    if (usage == ORDINAL_POSITION && language == language::SWEDISH) return digits;
    const bool teens = number % 100 >= 10 && number % 100 <= 20;
    return format_message("<%d - number>[th|st|nd|rd]", number, teens || number % 10 > 3 ? 0 : number % 10);
}

std::string format_number_words(int number, LETTER_CASE letters)
{
    static const char *const WORDS[] = {"Zero",     "One",     "Two",     "Three",     "Four",     "Five",     "Six",
                                        "Seven",    "Eight",   "Nine",    "Ten",       "Eleven",   "Twelve",   "Thirteen",
                                        "Fourteen", "Fifteen", "Sixteen", "Seventeen", "Eighteen", "Nineteen", "Twenty"};
    if (number < 0 || number > 20) return std::to_string(number);
    const std::string word = translate(WORDS[number]);
    return letters == LOWER_CASE ? to_lower_text(word) : word;
}
