// Adapts a word by the rules of its language: `apply_rules` has a line for each. Most rules are rows in grammar_tables.cpp, which
// `find_form` looks up. The functions `..._rules` have what does not fit into such a table.
#include "engine/language/grammar.h"

#include "engine/language/characters.h"
#include "engine/language/grammar_tables.h"
#include "engine/language/language.h"
#include "engine/language/text.h"
#include "engine/report.h"

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <utility>

namespace {

/// A word while the rules of a language are applied to it.
struct INFLECTION {
    std::string word;
    std::string_view before, after;
    int before_code = NO_GRAMMAR_CODE, after_code = NO_GRAMMAR_CODE;
    std::string prefix, suffix;
};

} // namespace

static char ascii_upper(char letter) { return letter >= 'a' && letter <= 'z' ? char(letter - 32) : letter; }
static char ascii_lower(char letter) { return letter >= 'A' && letter <= 'Z' ? char(letter + 32) : letter; }

/// True if "an" is right by the sound: an Italian, an £8M deal, an 11-goal thriller; but a Uruguayan, a European, a £110K deal.
static bool takes_an(std::string_view word)
{
    static constexpr std::string_view SOUND_LIKE_YOU[] = {"Eu", "Ukr", "Uni", "Uru"};
    const size_t start = word.find_first_of("0123456789"); // 1 after a currency sign
    if (start != word.npos && start <= 1) {
        const std::string_view number = word.substr(start, word.find_first_not_of("0123456789", start) - start);
        return number[0] == '8' || number == "11" || number == "18";
    }
    const auto begins = [word](std::string_view beginning) { return word.starts_with(beginning); };
    return std::string_view("aeiou").find(ascii_lower(word[0])) != word.npos && std::ranges::none_of(SOUND_LIKE_YOU, begins);
}

static void english_rules(INFLECTION &inflection)
{
    std::string &word = inflection.word;
    if (word.empty()) return;
    if (inflection.before == "upper") word[0] = ascii_upper(word[0]);
    const bool is_possessive = word.ends_with("'s"); // for example Newell's
    if ((inflection.after == "s" || inflection.after == "S") && !is_possessive)
        inflection.suffix = ascii_lower(word.back()) == 's' ? "'" : "'s";
    if (inflection.before == "an" || inflection.before == "An") {
        inflection.prefix = std::string(inflection.before.substr(0, takes_an(word) ? 2 : 1)) + " ";
    }
}

/// Capitals and small letters, in all languages that have rules, except English.
static void case_rules(INFLECTION &inflection)
{
    if (inflection.before == "upper" && !inflection.word.empty()) inflection.word[0] = ascii_upper(inflection.word[0]);
    if (inflection.before == "lower")
        for (char &letter : inflection.word) letter = ascii_lower(letter);
}

static bool begins_with_vowel(std::string_view word, std::string_view vowels = "AEIOUYaeiouy")
{
    return !word.empty() && vowels.find(fold_char(word[0])) != word.npos;
}

/// The text at `index` in a list that is separated by "|".
static std::string_view part_of(std::string_view list, int index)
{
    for (; index > 0 && list.find('|') != list.npos; index--) list.remove_prefix(list.find('|') + 1);
    return list.substr(0, list.find('|'));
}
static bool is_listed(std::string_view list, std::string_view wanted)
{
    for (int index = 0; index <= int(std::ranges::count(list, '|')); index++)
        if (part_of(list, index) == wanted) return true;
    return false;
}

/// The text that an instruction adds to a word with this grammar code. Empty if the language does not know the instruction.
static std::optional<std::string> find_form(const std::vector<AGREEMENT> &table, const std::string &instruction, int code,
                                            std::string_view word)
{
    for (const AGREEMENT &agreement : table) {
        const auto rule = std::ranges::find_if(
            agreement.rules, [&](const GRAMMAR_RULE &known) { return is_listed(known.instructions, instruction); });
        if (rule == agreement.rules.end()) continue;
        if (code < 0 || code >= int(agreement.codes.size())) return "!?!"; // shows that the word has a wrong code
        const std::string_view form = part_of(rule->forms, agreement.codes[size_t(code)] - '0');
        if (form == "=") return " " + instruction;
        const size_t slash = form.find('/');
        if (slash == form.npos) return std::string(form);
        return std::string(begins_with_vowel(word) ? form.substr(0, slash) : form.substr(slash + 1));
    }
    return {};
}

static std::string add_form(const std::vector<AGREEMENT> &table, std::string_view wanted, int code, std::string_view word)
{
    if (wanted.empty()) return "";
    std::string instruction = to_utf8(wanted);
    std::optional<std::string> form = find_form(table, instruction, code, word);
    if (!form && instruction[0] != ascii_lower(instruction[0])) {
        instruction[0] = ascii_lower(instruction[0]);
        form = find_form(table, instruction, code, word);
        const size_t letter = form ? form->find_first_not_of(' ') : std::string::npos;
        if (letter != std::string::npos) (*form)[letter] = ascii_upper((*form)[letter]);
    }
    if (!form) report_error("a translation asks for \"" + std::string(wanted) + "\", which its language does not know");
    return from_utf8(form.value_or(""));
}

template <const GRAMMAR &grammar> static void table_rules(INFLECTION &inflection)
{
    case_rules(inflection);
    const auto code = [](int given) { return given == NO_GRAMMAR_CODE ? grammar.bare : given; };
    const bool only_case = inflection.before == "upper" || inflection.before == "lower";
    if (!only_case)
        inflection.prefix += add_form(grammar.before, inflection.before, code(inflection.before_code), inflection.word);
    // German has a possessive "s". The other languages with tables ignore it.
    const bool no_possessive = inflection.after == "s" && &grammar != &GERMAN;
    if (!no_possessive)
        inflection.suffix += add_form(grammar.after, inflection.after, code(inflection.after_code), inflection.word);
}

/// A possessive after "s", "x", "z" or "ß" is only an apostrophe: "Mainz' Trainer".
static void german_rules(INFLECTION &inflection)
{
    const std::string_view hissing = "sxz\xDF";
    const bool hisses = !inflection.word.empty() && hissing.find(inflection.word.back()) != hissing.npos;
    const std::string_view asked = inflection.after;
    table_rules<GERMAN>(inflection);
    if (asked == "s" && inflection.suffix == "s" && hisses) inflection.suffix = "'";
}

/// With "partita (ban)", the word is a number of matches and decides between singular and plural.
static void italian_rules(INFLECTION &inflection)
{
    if (inflection.after == "partita (ban)") {
        inflection.suffix = std::atoi(inflection.word.c_str()) <= 1 ? " partita" : " partite";
        inflection.after = {};
    }
    table_rules<ITALIAN>(inflection);
}

/// Puts the right preposition before the name of a ground: "au Stade de France", "aux Costières", "à Bollaert".
static void place_french_ground(INFLECTION &inflection)
{
    static const struct {
        std::string_view article, preposition;
    } ARTICLES[] = {{"les ", "aux "}, {"Les ", "Aux "}, {"le ", "au "}, {"Le ", "Au "}};
    std::string &word = inflection.word;
    const auto begins = [&](std::string_view start) { return word.starts_with(start); };
    if (begins("Stade") || begins("Stadium") || begins("Parc")) {
        inflection.prefix = "au ";
        return;
    }
    for (const auto &row : ARTICLES)
        if (begins(row.article)) {
            word.replace(0, row.article.size(), row.preposition);
            return;
        }
    inflection.prefix = "à "_w;
}

static void french_rules(INFLECTION &inflection)
{
    constexpr std::string_view SMALL_VOWELS = "aeiou"; // the game's rule: there is no apostrophe before a capital
    std::string &word = inflection.word;
    const std::string_view asked = std::exchange(inflection.before, "");
    if (asked == "La position") inflection.prefix = begins_with_vowel(word, SMALL_VOWELS) ? "L'" : "Le ";
    else if (asked == "de month") {
        if (!word.empty()) word[0] = ascii_lower(word[0]);
        inflection.prefix = begins_with_vowel(word, SMALL_VOWELS) ? "d'" : "de ";
    } else if (asked == "match de") {
        inflection.prefix = word.starts_with("Amical") || word.starts_with("amical") ? "match " : "match de ";
    } else if (asked == "STAD" || asked == "à Stadium"_w) place_french_ground(inflection);
    else inflection.before = asked;
    table_rules<FRENCH>(inflection);
}

/// Adds the "s" of a possessive. If the name ends with that of a reserve or youth side, the "s" goes before that ending.
static void nordic_genitive(INFLECTION &inflection, std::initializer_list<std::string_view> team_endings)
{
    constexpr std::string_view TAKES_NONE = "CSXZcsxz";
    std::string &word = inflection.word;
    if ((inflection.after != "s" && inflection.after != "S") || word.empty()) return;
    size_t stem = word.size();
    for (const std::string_view ending : team_endings)
        if (stem == word.size() && word.size() > ending.size() && word.ends_with(ending)) stem -= ending.size();
    if (TAKES_NONE.find(word[stem - 1]) == TAKES_NONE.npos) word.insert(stem, inflection.after);
}

static void swedish_rules(INFLECTION &inflection)
{
    case_rules(inflection);
    std::string_view asked = inflection.before;
    const bool capital = asked.starts_with("upper_");
    if (capital) asked.remove_prefix(6);
    if (asked == "the 1" || asked == "the 2") {
        const auto noun = std::ranges::find(SWEDISH_NOUNS, to_utf8(inflection.word), &SWEDISH_NOUN::plain);
        if (noun != SWEDISH_NOUNS.end()) inflection.word = from_utf8(asked == "the 1" ? noun->weak : noun->definite);
        if (capital && !inflection.word.empty()) inflection.word[0] = ascii_upper(inflection.word[0]);
    }
    if (inflection.after == "en") inflection.suffix = "en";
    nordic_genitive(inflection, {" B", " B Trupp", " Reservlag", " Reservtrupp", " Trupp U21", " U-21 trupp", " Under 21",
                                 " Under 21 trupp"});
}

static void norwegian_rules(INFLECTION &inflection)
{
    case_rules(inflection);
    const std::string &word = inflection.word;
    const bool is_cup = word.size() > 4 && (word.ends_with(" Cup") || word.ends_with(" cup"));
    if (inflection.after == "ens" && is_cup) inflection.suffix = "ens";
    // The game's rule: some of these endings are Swedish.
    nordic_genitive(inflection, {" 'B'", " B Tropp", " Reservlag", " Reservtropp", " Tropp U21", " U21 Tropp", " Under 21",
                                 " Under 21 trupp"});
}

/// Applies the rules of the language. A language without rules leaves the word as it is. ENGLISH_US has
/// no rules either, but is never used: the game's own language database has no column for it, and players in the USA get ENGLISH.
static void apply_rules(int language, INFLECTION &inflection)
{
    switch (language) {
    case language::ENGLISH: return english_rules(inflection);
    case language::FRENCH: return french_rules(inflection);
    case language::GERMAN: return german_rules(inflection);
    case language::ITALIAN: return italian_rules(inflection);
    case language::SPANISH: return table_rules<SPANISH>(inflection);
    case language::NORWEGIAN: return norwegian_rules(inflection);
    case language::PORTUGUESE: return table_rules<PORTUGUESE>(inflection);
    case language::SWEDISH: return swedish_rules(inflection);
    default: return;
    }
}

/// Turns the first "de le" into "du", or the first "à le" into "au".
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
    apply_rules(language, inflection);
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

/// The tables of a language. Null for the languages whose rules are code alone.
static const GRAMMAR *find_grammar(int language)
{
    switch (language) {
    case language::FRENCH: return &FRENCH;
    case language::GERMAN: return &GERMAN;
    case language::ITALIAN: return &ITALIAN;
    case language::SPANISH: return &SPANISH;
    case language::PORTUGUESE: return &PORTUGUESE;
    default: return nullptr;
    }
}

bool knows_instruction(int language, std::string_view instruction, bool behind)
{
    if (instruction.empty()) return true;
    // Instructions that are in no table, because the word itself decides their result. Add those of a function `..._rules` here
    // too: build_world refuses translations that ask for an instruction which this function does not know.
    static const struct {
        int language;
        const char *before, *behind;
    } OTHERS[] = {
        {language::ENGLISH, "upper|an|An", "s|S"},
        {language::FRENCH, "upper|lower|La position|de month|match de|STAD|à Stadium", "s"},
        {language::GERMAN, "upper|lower", ""},
        {language::ITALIAN, "upper|lower", "s|partita (ban)"},
        {language::SPANISH, "upper|lower", "s"},
        {language::PORTUGUESE, "upper|lower", "s"},
        {language::NORWEGIAN, "upper|lower", "s|S|ens"},
        {language::SWEDISH, "upper|lower|the 1|the 2|upper_the 1|upper_the 2", "s|S|en"},
    };
    std::string wanted = to_utf8(instruction);
    for (const auto &row : OTHERS)
        if (row.language == language && is_listed(behind ? row.behind : row.before, wanted)) return true;
    const GRAMMAR *grammar = find_grammar(language);
    if (!grammar) return false;
    const std::vector<AGREEMENT> &table = behind ? grammar->after : grammar->before;
    if (find_form(table, wanted, 0, "")) return true;
    wanted[0] = ascii_lower(wanted[0]);
    return find_form(table, wanted, 0, "").has_value();
}
