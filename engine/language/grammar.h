// Inflecting a word that is put into a sentence: articles, possessives, case.
#pragma once

#include <string>
#include <string_view>

/// A word by the rules of the current language. The modifiers say what the sentence needs before it ("an", "upper") and
/// behind it ("s"); the codes are the word's gender and number, as the language counts them.
std::string get_argument_string(std::string_view word, std::string_view before, std::string_view after, int before_code = 100,
                                int after_code = 100);

/// The same by the English rules, which need no codes.
std::string inflect_english(std::string_view word, std::string_view before, std::string_view after);

/// Whether a translation into this language may ask for it, before a word or behind it.
bool knows_instruction(int language, std::string_view instruction, bool behind);
