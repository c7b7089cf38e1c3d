// What translators' instructions write, by language: articles, prepositions, verbs and participles.
#pragma once

#include <string_view>
#include <vector>

/// Instructions that write the same, and their forms, divided by "|". "=" is a blank and the instruction itself; a "/" parts
/// the form before a vowel from the other.
struct GRAMMAR_RULE {
    const char *instructions, *forms;
};

/// Rules whose forms follow the grammar codes in the same way: the n-th digit is the form that code n takes.
struct AGREEMENT {
    std::string_view codes;
    std::vector<GRAMMAR_RULE> rules;
};

/// The texts are UTF-8. An instruction with a capital that is not here is the small one, written with a capital.
struct GRAMMAR {
    std::vector<AGREEMENT> before, after;
    int bare = 0; ///< the code of a name without an article, as people's are
};
extern const GRAMMAR FRENCH, ITALIAN, GERMAN, PORTUGUESE, SPANISH;

/// What a Swedish reporter calls a player: as he is named, as an adjective goes with him, and as one who is known.
struct SWEDISH_NOUN {
    const char *plain, *weak, *definite;
};
extern const std::vector<SWEDISH_NOUN> SWEDISH_NOUNS;
