// The texts that translators' instructions produce in each language: articles, prepositions, verbs and participles.
#pragma once

#include <string_view>
#include <vector>

/// Instructions with the same result, and the forms of that result. Both lists are separated by "|". The form "=" means a blank
/// and the instruction itself. In a form with "/", the first part is used before a vowel and the second one otherwise.
struct GRAMMAR_RULE {
    const char *instructions, *forms;
};

/// Rules that choose their form in the same way. A word's grammar code says which gender and number it has. Digit n of `codes` is
/// the index of the form for code n. The first rule of each language is its definite article and so shows what most codes mean;
/// the participles tell apart those that share an article.
struct AGREEMENT {
    std::string_view codes;
    std::vector<GRAMMAR_RULE> rules;
};

/// The rules of a language, in UTF-8. An instruction that begins with a capital and is not listed works like the same one with a
/// small letter, and its result gets a capital.
struct GRAMMAR {
    std::vector<AGREEMENT> before, after; ///< for what a text asks for before a word, and after it
    int bare = 0;                         ///< the code of names without an article, such as those of people
};
extern const GRAMMAR FRENCH, ITALIAN, GERMAN, PORTUGUESE, SPANISH;

/// Three forms of a Swedish word for a player, such as "snabb mittfältare", "snabbe mittfältare" and "den snabbe mittfältaren".
struct SWEDISH_NOUN {
    const char *plain, *weak, *definite;
};
extern const std::vector<SWEDISH_NOUN> SWEDISH_NOUNS;
