#include "game/database/place_names.h"

#include "engine/language/characters.h"
#include "engine/language/language.h"
#include "engine/language/text.h"
#include "game/database/database.h"

#include <algorithm>
#include <numeric>

namespace {

struct REGION_NAME {
    const char *noun, *adjective;
};
const REGION_NAME REGION_NAMES[REGION_COUNT] = {
    {"Africa", "African"},
    {"Asia", "Asian"},
    {"British Isles", "British"},
    {"Central Europe", "Central European"},
    {"Eastern Europe", "Eastern European"},
    {"Caribbean", "Caribbean<%s - COMMENT - adjective>"},
    {"North America", "North American"},
    {"Middle East", "Middle Eastern"},
    {"Northern Europe", "Northern European"},
    {"Oceania", "Oceanian"},
    {"Scandinavia", "Scandinavian"},
    {"South America", "South American"},
    {"Southern Europe", "Southern European"},
    {"Western Europe", "Western European"},
};

} // namespace

std::string format_region_name(int region, int form)
{
    if (region < 1 || region > REGION_COUNT) return "";
    return translate(form == NOUN_FORM ? REGION_NAMES[region - 1].noun : REGION_NAMES[region - 1].adjective);
}

int8_t region_adjective_form(int region)
{
    if (region < 1 || region > REGION_COUNT) return NO_GRAMMAR_CODE;
    return int8_t(get_translation_code(REGION_NAMES[region - 1].adjective, NO_GRAMMAR_CODE));
}

std::vector<int> regions_by_name(int form)
{
    std::vector<int> regions(REGION_COUNT);
    std::iota(regions.begin(), regions.end(), 1);
    std::stable_sort(regions.begin(), regions.end(), [&](int a, int b) {
        return compare_text_language(format_region_name(a, form), format_region_name(b, form), SAME_CASE) < 0;
    });
    return regions;
}

/// The endings of adjectives for each class of nouns (see `get_grammar_class`). The first row whose first ending fits is used.
struct ADJECTIVE_ENDINGS {
    language::ID language;
    int first_class;
    const char *endings[4];
};
static const ADJECTIVE_ENDINGS ENDINGS[] = {
    // masculine, its plural, feminine, its plural
    {language::ITALIAN, 0, {"iaco", "iaci", "iaca", "iache"}},
    {language::ITALIAN, 0, {"reco", "reci", "reca", "reche"}},
    {language::ITALIAN, 0, {"co", "chi", "ca", "che"}},
    {language::ITALIAN, 0, {"lga", "lgi", "lga", "lghe"}},
    {language::ITALIAN, 0, {"o", "i", "a", "e"}},
    {language::ITALIAN, 0, {"a", "i", "a", "e"}},
    {language::ITALIAN, 0, {"e", "i", "e", "i"}},
    // masculine, feminine, and their plurals
    {language::SPANISH, 1, {"és"_w, "esa", "eses", "esas"}},
    {language::SPANISH, 1, {"án"_w, "ana", "anes", "anas"}},
    {language::SPANISH, 1, {"ón"_w, "ona", "ones", "onas"}},
    {language::SPANISH, 1, {"ol", "ola", "oles", "olas"}},
    {language::SPANISH, 1, {"o", "a", "os", "as"}},
    {language::SPANISH, 1, {"a", "a", "as", "as"}},
    {language::SPANISH, 1, {"e", "e", "es", "es"}},
    {language::SPANISH, 1, {"í"_w, "í"_w, "íes"_w, "íes"_w}},
    {language::PORTUGUESE, 0, {"ês"_w, "esa", "eses", "esas"}},
    {language::PORTUGUESE, 0, {"ão"_w, "ã"_w, "ães"_w, "ãs"_w}},
    {language::PORTUGUESE, 0, {"ol", "ola", "óis"_w, "olas"}},
    {language::PORTUGUESE, 0, {"eu", "eia", "eus", "eias"}},
    {language::PORTUGUESE, 0, {"o", "a", "os", "as"}},
    {language::PORTUGUESE, 0, {"a", "a", "as", "as"}},
    {language::PORTUGUESE, 0, {"e", "e", "es", "es"}},
};

/// Returns the adjective with the ending that suits the noun. An adjective that was not translated stays as it is.
static std::string inflect_adjective(std::string adjective, const std::string &english, int form)
{
    const int language = name_language_mode(), noun_class = get_grammar_class(form, language);
    if (noun_class < 0 || adjective == english) return adjective;
    for (const ADJECTIVE_ENDINGS &row : ENDINGS) {
        const std::string_view plain = row.endings[0];
        if (row.language != language || !adjective.ends_with(plain)) continue;
        return adjective.replace(adjective.size() - plain.size(), plain.size(), row.endings[noun_class - row.first_class]);
    }
    return adjective;
}

std::string format_nationality_adjective(const NATION *nation, int form)
{
    return nation ? inflect_adjective(nation->nationality, get_english_nationality(nation), form) : "";
}
std::string format_continent_adjective(const CONTINENT *continent, int form)
{
    return continent ? inflect_adjective(continent->adjective, get_english_continent_adjective(continent), form) : "";
}

int get_grammar_class(int noun_code, int language_id)
{
    if (noun_code < 1 || noun_code > 34) return -1;
    // Adjectives stand before these nouns. A noun's grammar code is its number in this list:
    //
    //     1 search   2 clubs   4 ban   5 match   6 matches, competitions   8 work permit   9 football association   10 deadline
    //     12 team   13 players   14 transfers   16 awards   17 under-21 sides   18 nations   21 passport
    //     22 to 31 the press (press_news.cpp)
    //
    // The other codes have no noun of their own.
    // Each text below has the classes of the nouns in one language, a digit for each code from 1 to 34.
    switch (language_id) {
    case language::ITALIAN: return "2302230020001100200300010021000000"[noun_code - 1] - '0';
    case language::SPANISH: return "2322132122313313232411122132111132"[noun_code - 1] - '0';
    case language::PORTUGUESE: return "1211011111202312231300011021000011"[noun_code - 1] - '0';
    // ENDINGS has no rows for the next four, so their adjectives stay as they are.
    case language::GERMAN:
    case language::DANISH:
    case language::DUTCH:
    case language::SWEDISH: return noun_code == 12 || noun_code == 13 ? 1 : 0;
    default: return -1;
    }
}

int name_language_mode() { return db_language > 1 ? db_language : 0; }

std::string get_club_name(const CLUB *club) { return club ? club->name : ""; }
std::string get_comp_name(const COMP_RECORD *comp) { return comp ? comp->name : ""; }
std::string get_nation_name(const NATION *nation) { return nation ? nation->name : ""; }
