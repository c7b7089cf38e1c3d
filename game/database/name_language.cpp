// Reads the names of a language from its file and writes them into the tables. The file has a HEADER and then the names of all
// records, kind by kind. Meanwhile english_names.cpp keeps the English names.
#include "game/database/name_language.h"

#include "engine/files/bytes.h"
#include "engine/files/file.h"
#include "engine/language/language.h"
#include "engine/language/text.h"
#include "engine/program.h"
#include "engine/report.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/english_names.h"
#include "game/database/place_names.h"

#include <algorithm>
#include <cstring>

namespace {

/// A name in a language file has this code if it has no grammar code.
constexpr int8_t NO_CODE = -1;
constexpr int KINDS_OF_NAMES = 8; ///< the members of HEADER. Each is one step of the progress bar.

/// The names of one kind of record in a language file. Their order is the same as in the record.
struct [[gnu::packed]] CLUB_NAMES {
    char name[51];
    int8_t name_code;
    char short_name[26];
    int8_t short_name_code;
};
struct [[gnu::packed]] COMP_NAMES : CLUB_NAMES {
    char abbreviation[4];
};
struct [[gnu::packed]] NATION_NAMES : COMP_NAMES {
    char nationality[26];
};
struct [[gnu::packed]] CONTINENT_NAMES {
    char name[26];
    int8_t name_code;
    char abbreviation[4], adjective[26], long_text[101];
    int8_t long_text_code;
    char federation_name[26];
    int8_t federation_name_code;
};
struct [[gnu::packed]] PLACE_NAMES {
    char name[51];
    int8_t name_code;
};
static_assert(sizeof(CLUB_NAMES) == 79 && sizeof(COMP_NAMES) == 83 && sizeof(NATION_NAMES) == 109 &&
              sizeof(CONTINENT_NAMES) == 186 && sizeof(PLACE_NAMES) == 52);

/// How many records of each kind have names in the file. `apply_name_file` has the order in which they follow.
struct [[gnu::packed]] HEADER {
    int32_t clubs, continents, nation_comps, nations, cities, club_comps, stadiums, awards;

    size_t file_size() const
    {
        return sizeof(HEADER) + clubs * sizeof(CLUB_NAMES) + continents * sizeof(CONTINENT_NAMES) +
               size_t(nation_comps + club_comps) * sizeof(COMP_NAMES) + nations * sizeof(NATION_NAMES) +
               size_t(stadiums + cities) * sizeof(PLACE_NAMES) + awards * sizeof(CLUB_NAMES);
    }
    /// A new game drops some clubs, but the file has the names of all.
    bool fits_database() const
    {
        const auto has = [](int32_t given, size_t wanted) { return given >= 0 && size_t(given) == wanted; };
        const std::vector<int32_t> &sources = db_club_source_numbers;
        const int32_t last_club = sources.empty() ? int32_t(all<CLUB>().size()) - 1 : *std::ranges::max_element(sources);
        return clubs > last_club && has(continents, all<CONTINENT>().size()) && has(nations, all<NATION>().size()) &&
               has(cities, all<CITY>().size()) && has(stadiums, all<STADIUM>().size()) && has(awards, all<STAFF_COMP>().size()) &&
               has(club_comps + nation_comps, all<COMP_RECORD>().size() - EXTRA_COMP_RECORDS) &&
               has(nation_comps, size_t(db_nation_comp_count));
    }
};

/// Copies a name. If it is empty, the English one stays.
template <size_t SIZE, size_t GIVEN> void take(char (&field)[SIZE], const char (&given)[GIVEN])
{
    if (given[0]) copy_text(field, std::string(given, strnlen(given, GIVEN)));
}
int8_t code_of(int8_t given) { return std::max<int8_t>(given, 0); }

/// A record without a short name gets its full name as the short one.
template <class RECORD> void take_both_names(RECORD &record, const CLUB_NAMES &given)
{
    take(record.name, given.name);
    record.name_code = code_of(given.name_code);
    const bool has_short_name = given.short_name[0];
    if (has_short_name) take(record.short_name, given.short_name);
    else copy_text(record.short_name, std::string(record.name).substr(0, sizeof record.short_name - 1));
    record.short_name_code = code_of(has_short_name ? given.short_name_code : given.name_code);
}

void take_club_names(CLUB &club, const CLUB_NAMES &given, bool spanish)
{
    const bool is_national = is_national_team(&club);
    if (is_national) take_both_names(club, given);
    else {
        take(club.name, given.name);
        take(club.short_name, given.short_name);
    }
    // A short name that the file lacks is taken for a part of the full name if it begins with the same letter.
    const bool named_alike = is_national || (club.name[0] == club.short_name[0] && given.short_name_code == NO_CODE);
    const int8_t short_code = !given.short_name[0] && named_alike ? given.name_code : given.short_name_code;
    constexpr int8_t MASCULINE = 1; // a Spanish club without a code takes the masculine article: "el Betis"
    club.name_code = spanish && given.name_code == NO_CODE ? MASCULINE : code_of(given.name_code);
    club.short_name_code = spanish && short_code == NO_CODE ? club.name_code : code_of(short_code);
}

void take_names(CONTINENT &continent, const CONTINENT_NAMES &given)
{
    take(continent.name, given.name);
    take(continent.abbreviation, given.abbreviation);
    take(continent.adjective, given.adjective);
    take(continent.long_text, given.long_text);
    take(continent.federation_name, given.federation_name);
    continent.name_code = code_of(given.name_code);
    // The game's rule: these two stay NO_CODE if the file has no code for them.
    continent.long_text_code = given.long_text_code;
    continent.federation_name_code = given.federation_name_code;
}
void take_names(COMP_RECORD &comp, const COMP_NAMES &given)
{
    take_both_names(comp, given);
    take(comp.abbreviation, given.abbreviation);
}
void take_names(NATION &nation, const NATION_NAMES &given)
{
    take_both_names(nation, given);
    take(nation.abbreviation, given.abbreviation);
    take(nation.nationality, given.nationality);
}
template <class PLACE> void take_names(PLACE &place, const PLACE_NAMES &given)
{
    take(place.name, given.name);
    place.name_code = code_of(given.name_code);
}
void take_names(STAFF_COMP &award, const CLUB_NAMES &given) { take_both_names(award, given); }

/// Reads the blocks of a file one after the other. The size of the file has been checked.
class NAME_FILE
{
public:
    explicit NAME_FILE(std::string_view bytes) : left(bytes) {}

    template <class NAMES> std::vector<NAMES> read(int32_t count)
    {
        report_progress(format_message("Re-loading Database"), KINDS_OF_NAMES + ++kinds_read, 2 * KINDS_OF_NAMES);
        std::vector<NAMES> names(static_cast<size_t>(count));
        std::memcpy(names.data(), left.data(), names.size() * sizeof(NAMES));
        left.remove_prefix(names.size() * sizeof(NAMES));
        return names;
    }
    template <class NAMES, class RECORD> void apply(int32_t count, std::span<RECORD> records)
    {
        const std::vector<NAMES> names = read<NAMES>(count);
        for (size_t i = 0; i < records.size(); i++) take_names(records[i], names[i]);
    }

private:
    std::string_view left;
    int kinds_read = 0;
};

std::string path_of(int language) { return make_path(FBK_DATA, get_language_names_file(language)); }

bool refuse(int language, const char *why)
{
    report_error(get_language_names_file(language) + " " + why);
    return false;
}

bool apply_name_file(int language)
{
    const std::optional<std::string> bytes = read_file(path_of(language));
    if (!bytes) return refuse(language, "is missing");
    HEADER header{};
    if (bytes->size() < sizeof header) return refuse(language, "was cut");
    std::memcpy(&header, bytes->data(), sizeof header);
    if (read_file_tag(*bytes) == FILE_TAG_SWAPPED) { // the numbers have the other byte order
        int32_t counts[sizeof header / sizeof(int32_t)];
        std::memcpy(counts, &header, sizeof header);
        for (int32_t &count : counts) count = int32_t(__builtin_bswap32(uint32_t(count)));
        std::memcpy(&header, counts, sizeof header);
    }
    if (!header.fits_database()) return refuse(language, "belongs to another database");
    // Behind the names the file may have a tag of four bytes.
    const size_t size = header.file_size();
    if (bytes->size() != size && bytes->size() != size + sizeof(int32_t)) return refuse(language, "was cut or changed");

    NAME_FILE file(std::string_view(*bytes).substr(sizeof header));
    const std::vector<CLUB_NAMES> clubs = file.read<CLUB_NAMES>(header.clubs);
    for (CLUB &club : all<CLUB>()) {
        const int32_t source = db_club_source_numbers.empty() ? int32_t(club.id) : db_club_source_numbers[size_t(club.id)];
        take_club_names(club, clubs[size_t(source)], language == language::SPANISH);
    }
    const std::span<COMP_RECORD> comps = all<COMP_RECORD>();
    file.apply<CONTINENT_NAMES>(header.continents, all<CONTINENT>());
    file.apply<COMP_NAMES>(header.nation_comps, comps.subspan(size_t(header.club_comps), size_t(header.nation_comps)));
    file.apply<NATION_NAMES>(header.nations, all<NATION>());
    file.apply<PLACE_NAMES>(header.stadiums, all<STADIUM>());
    file.apply<PLACE_NAMES>(header.cities, all<CITY>());
    file.apply<CLUB_NAMES>(header.awards, all<STAFF_COMP>());
    file.apply<COMP_NAMES>(header.club_comps, comps.first(size_t(header.club_comps)));
    return true;
}

} // namespace

bool reload_database_language(int language)
{
    if (language < 0 || language >= language::COUNT) {
        report_error("no language has the number " + std::to_string(language));
        return false;
    }
    const bool english = language <= language::ENGLISH_US, was_english = name_language_mode() == 0;
    if (db_language < 0 || db_language == language || (english && was_english)) return true;
    // The English names come back first. Another language then replaces them.
    const int steps = english ? KINDS_OF_NAMES : 2 * KINDS_OF_NAMES;
    report_progress(format_message("Re-loading Database"), 0, steps);
    if (was_english) keep_english_names();
    else restore_english_names();
    report_progress(format_message("Re-loading Database"), KINDS_OF_NAMES, steps);
    db_language = language::ENGLISH;
    if (!english && !apply_name_file(language)) {
        free_english_names();
        return false;
    }
    if (english) free_english_names();
    db_language = language;
    return true;
}

bool language_file_exists(int language) { return language >= 0 && language < language::COUNT && file_exists(path_of(language)); }
int get_database_language() { return db_language; }
