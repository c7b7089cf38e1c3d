// Reads the translations of one language into memory. The file has a row for each English text and a column for each language.
// Texts are found by their English words (`normalise`), so that a changed blank or line break needs no new translation.
#include "engine/language/language.h"

#include "engine/files/bytes.h"
#include "engine/files/file.h"
#include "engine/language/text.h"
#include "engine/platform/platform.h"
#include "engine/program.h"
#include "engine/report.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace {

/// In bytes. A record has the English text and its format, and then one block for each other language: the translation and
/// LANGUAGE_STRING::order.
constexpr size_t TEXT_SIZE = 550, FORMAT_SIZE = 30, BLOCK_SIZE = TEXT_SIZE + 40;
constexpr int PROGRESS_STEP = 250;

/// The start of the file.
struct CONTENTS {
    int string_count = 0;
    std::vector<int> columns;    ///< the language of each column
    std::vector<int> selectable; ///< the languages that can be chosen; a file of format 2 leaves out both kinds of English
};

struct LIBRARY {
    std::string path;
    int current = language::ENGLISH;
    std::vector<int> selectable;
    std::vector<LANGUAGE_STRING> table; ///< sorted by key
} library;

const struct {
    const char *name, *names_file;
} LANGUAGES[language::COUNT] = {{"English", "eng.lng"},     {"English (US)", "eng.lng"}, {"Français"_w, "fra.lng"},
                                {"Deutsch", "ger.lng"},     {"Italiano", "ita.lng"},     {"Español"_w, "esp.lng"},
                                {"Dansk", "dan.lng"},       {"Nederlands", "hol.lng"},   {"Norsk", "nor.lng"},
                                {"Português"_w, "por.lng"}, {"Svenska", "swe.lng"}};

} // namespace

static bool is_language(int id) { return id >= 0 && id < language::COUNT; }

/// Blanks, braces and line breaks don't count when texts are compared, nor does a backslash before a quotation mark.
static std::string normalise(std::string_view text)
{
    std::string key;
    for (size_t at = 0; at < text.size(); at++) {
        const std::string_view pair = text.substr(at, 2);
        if (pair == "\\n") at++;
        else if (pair != "\\\"" && std::string_view("{} \n").find(text[at]) == text.npos) key += text[at];
    }
    return key;
}

static std::optional<CONTENTS> read_contents(BYTE_READER &file)
{
    const int format = file.i32();
    CONTENTS contents{file.i32()};
    const int column_count = file.i32();
    if ((format != 1 && format != 2) || contents.string_count < 0 || column_count < 1 || column_count > language::COUNT)
        return {};
    for (int column = 0; column < column_count; column++) {
        const int id = file.i32();
        if (!is_language(id)) return {};
        contents.columns.push_back(id);
        if (format == 1 || id > language::ENGLISH_US) contents.selectable.push_back(id);
    }
    const size_t record_size = TEXT_SIZE + FORMAT_SIZE + BLOCK_SIZE * (column_count - 1);
    if (!file.sound() || contents.selectable.empty() || file.left() / record_size < size_t(contents.string_count)) return {};
    return contents;
}

/// The first column is the English text itself, which needs no translations.
static std::vector<LANGUAGE_STRING> read_column(BYTE_READER &file, const CONTENTS &contents, size_t column, bool with_progress)
{
    if (column == 0) return {};
    const std::string progress_text = format_message("Changing Language");
    std::vector<LANGUAGE_STRING> table(contents.string_count);
    for (int i = 0; i < contents.string_count; i++) {
        table[i].key = normalise(file.text(TEXT_SIZE));
        file.skip(FORMAT_SIZE + BLOCK_SIZE * (column - 1)); // the English text decides how arguments are formatted, not the file
        table[i].text = file.text(TEXT_SIZE);
        for (int32_t &argument : table[i].order) argument = file.i32();
        file.skip(BLOCK_SIZE * (contents.columns.size() - 1 - column));
        if (with_progress && (i % PROGRESS_STEP == 0 || i + 1 == contents.string_count))
            report_progress(progress_text, i + 1, contents.string_count);
    }
    std::ranges::stable_sort(table, {}, &LANGUAGE_STRING::key);
    return table;
}

static bool fail(std::string_view why)
{
    report_error(why);
    return false;
}

bool set_language(int id, bool show_progress)
{
    if (library.path.empty()) return fail("Setup not yet called");
    const std::optional<std::string> bytes = read_file(library.path);
    if (!bytes) return fail("Unable to open database file");
    BYTE_READER file(*bytes, read_file_tag(*bytes) == FILE_TAG_SWAPPED);
    const std::optional<CONTENTS> contents = read_contents(file);
    if (!contents) return fail("File is not a database file");

    library.selectable = contents->selectable;
    if (std::ranges::count(library.selectable, id) == 0) id = library.selectable.front();
    const size_t column = std::ranges::find(contents->columns, id) - contents->columns.begin();
    library.table = read_column(file, *contents, id == language::ENGLISH ? 0 : column, show_progress);
    library.current = id;
    return true;
}

bool setup_language_database(const std::string &path)
{
    library = {path};
    return set_language(platform::default_language());
}

void close_language_database() { library = {}; }
bool is_language_available(int id) { return std::ranges::count(library.selectable, id) > 0; }
int get_language() { return library.current; }
std::string get_language_title(int id) { return LANGUAGES[is_language(id) ? id : 0].name; }
std::string get_language_names_file(int id) { return LANGUAGES[is_language(id) ? id : 0].names_file; }

const LANGUAGE_STRING *find_translation(std::string_view english)
{
    if (library.table.empty()) return nullptr;
    const std::string key = normalise(english);
    const auto found = std::ranges::lower_bound(library.table, key, {}, &LANGUAGE_STRING::key);
    return found != library.table.end() && found->key == key ? &*found : nullptr;
}

int get_translation_code(std::string_view english, int otherwise)
{
    const LANGUAGE_STRING *translation = find_translation(english);
    return translation && translation->order.back() != NO_GRAMMAR_CODE ? translation->order.back() : otherwise;
}
