// The language database, "language.ldb". It holds the translations of the English texts.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace language {
enum ID { ENGLISH, ENGLISH_US, FRENCH, GERMAN, ITALIAN, SPANISH, DANISH, DUTCH, NORWEGIAN, PORTUGUESE, SWEDISH, COUNT };
}

/// An English text and its translation into the current language.
struct LANGUAGE_STRING {
    static constexpr char ARGUMENT_MARK = 8;

    std::string key;  ///< the English text without blanks, braces and line breaks
    std::string text; ///< the translation, with ARGUMENT_MARK in place of each argument
    /// The index of the argument for each mark; the last element is the grammar code of the text itself.
    std::array<int32_t, 10> order{};
};

/// Opens the database and sets the language of the machine, or the first one in the file. If the file is missing or damaged,
/// tells the player, returns false, and the game stays in English.
bool setup_language_database(const std::string &path);
void close_language_database();

/// Changes the language. If the file does not have it, the first language of the file is taken. After a
/// failure the old language stays.
bool set_language(int language, bool show_progress = false);
bool is_language_available(int language);
/// ENGLISH until another language has been loaded.
int get_language();
/// The name of a language in that language, such as "Français".
std::string get_language_title(int language);
/// The file with the names of the database in a language, such as "fra.lng".
std::string get_language_names_file(int language);

/// Null if the current language has no translation of this text.
const LANGUAGE_STRING *find_translation(std::string_view english);
/// The grammar code of a single translated word, or `otherwise` if it has none.
int get_translation_code(std::string_view english, int otherwise);
