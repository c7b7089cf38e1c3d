// Adapts a word to the sentence in which it is used: articles, possessives, case.
#pragma once

#include "engine/language/text.h"

#include <string>
#include <string_view>

/// Adapts a word by the rules of the current language. `before` and `after` are what the sentence asks for before the word ("an",
/// "upper") and after it ("s"). The codes say which gender and number the word has in that language.
std::string get_argument_string(std::string_view word, std::string_view before, std::string_view after,
                                int before_code = NO_GRAMMAR_CODE, int after_code = NO_GRAMMAR_CODE);

/// The same by the rules of English, which need no codes.
std::string inflect_english(std::string_view word, std::string_view before, std::string_view after);

/// True if translations into this language may ask for `instruction`: after a word if `behind` is true, else before it.
bool knows_instruction(int language, std::string_view instruction, bool behind);
