#include "engine/language/grammar.h"

#include "engine/language/characters.h"
#include "engine/language/language.h"

namespace {

/// A word while the rules of a language work on it.
struct INFLECTION {
    std::string word;
    std::string_view before, after;
    int before_code = 100, after_code = 100;
    std::string prefix, suffix;
};

} // namespace

static char ascii_upper(char letter) { return letter >= 'a' && letter <= 'z' ? char(letter - 32) : letter; }
static char ascii_lower(char letter) { return letter >= 'A' && letter <= 'Z' ? char(letter + 32) : letter; }

static void english_rules(INFLECTION &inflection)
{
    std::string &word = inflection.word;
    if (word.empty()) return;
    if (inflection.before == "upper") word[0] = ascii_upper(word[0]);
    const bool is_possessive = word.ends_with("'s"); // as in Newell's
    if ((inflection.after == "s" || inflection.after == "S") && !is_possessive)
        inflection.suffix = ascii_lower(word.back()) == 's' ? "'" : "'s";
    if (inflection.before == "an" || inflection.before == "An") {
        const bool vowel = std::string_view("aeiou").find(ascii_lower(word[0])) != std::string_view::npos;
        inflection.prefix = std::string(inflection.before.substr(0, vowel ? 2 : 1)) + " ";
    }
}

/// What all other languages with rules share.
static void case_rules(INFLECTION &inflection)
{
    if (inflection.before == "upper" && !inflection.word.empty()) inflection.word[0] = ascii_upper(inflection.word[0]);
    if (inflection.before == "lower")
        for (char &letter : inflection.word) letter = ascii_lower(letter);
}

static void no_rules(INFLECTION &) {}

/// The rules of each language, by its id. A language that gets articles and verbs of its own enters them here.
static void (*const RULES[language::COUNT])(INFLECTION &) = {english_rules, no_rules,   case_rules, case_rules,
                                                             case_rules,    case_rules, no_rules,   no_rules,
                                                             case_rules,    case_rules, case_rules};

/// "de le" is "du" and "à le" is "au"; once in a word.
static void contract_french_article(std::string &text)
{
    static const std::string_view CONTRACTIONS[][2] = {
        {"de le ", "du "}, {"de Le ", "du "}, {"à le "_w, "au "}, {"à Le "_w, "au "}};
    for (const auto &[apart, together] : CONTRACTIONS)
        if (const size_t at = text.find(apart); at != text.npos) {
            text.replace(at, apart.size(), together);
            return;
        }
}

static std::string inflect(int language, INFLECTION inflection)
{
    RULES[language](inflection);
    std::string result = inflection.prefix + inflection.word + inflection.suffix;
    if (language == language::FRENCH) contract_french_article(result);
    return result;
}

std::string get_argument_string(std::string_view word, std::string_view before, std::string_view after, int before_code,
                                int after_code)
{
    return inflect(get_language(), {std::string(word), before, after, before_code, after_code});
}

std::string inflect_english(std::string_view word, std::string_view before, std::string_view after)
{
    return inflect(language::ENGLISH, {std::string(word), before, after});
}
