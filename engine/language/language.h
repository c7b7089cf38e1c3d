// The language database, "language.ldb": the translations of the English source texts.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace language {
enum ID { ENGLISH, ENGLISH_US, FRENCH, GERMAN, ITALIAN, SPANISH, DANISH, DUTCH, NORWEGIAN, PORTUGUESE, SWEDISH, COUNT };
}

/// A source text in the current language.
struct LANGUAGE_STRING {
    static constexpr char ARGUMENT_MARK = 8;

    std::string key;                 ///< the English text without blanks, braces and line breaks
    std::string text;                ///< with a mark where an argument goes
    std::array<int32_t, 10> order{}; ///< which argument each mark shows; the last is the text's own grammar code
};

/// Opens the database and takes the machine's language, or else the first that the file offers. When the file is missing or
/// damaged that is said once, the result is false, and the game speaks English.
bool setup_language_database(const std::string &path);
void close_language_database();

/// Changes the language; one that the file lacks gives the first that it has. After a failure the old one stays.
bool set_language(int language, bool show_progress = false);
bool is_language_available(int language);
/// English while no other is loaded.
int get_language();
/// "Français"
std::string get_language_title(int language);
/// "fra.lng": the file with the names of the database in that language.
std::string get_language_names_file(int language);

/// None when the current language has no such text.
const LANGUAGE_STRING *find_translation(std::string_view english);
/// The grammar code that comes with the translation of a single word; `otherwise` when there is none.
int get_translation_code(std::string_view english, int otherwise);
