#include "game/database/place_names.h"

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
    return translate(int8_t(form) == NOUN_FORM ? REGION_NAMES[region - 1].noun : REGION_NAMES[region - 1].adjective);
}

int8_t region_adjective_form(int region)
{
    if (region < 1 || region > REGION_COUNT) return NO_GRAMMAR_CODE;
    return int8_t(get_translation_code(REGION_NAMES[region - 1].adjective, NO_GRAMMAR_CODE));
}

std::vector<int> sort_fourteen_items(int form)
{
    std::vector<int> regions(REGION_COUNT);
    std::iota(regions.begin(), regions.end(), 1);
    std::stable_sort(regions.begin(), regions.end(), [&](int a, int b) {
        return compare_text_language(format_region_name(a, form), format_region_name(b, form), true) < 0;
    });
    return regions;
}

// The records hold one adjective each, which serves for every form.
std::string format_nationality_adjective(const NATION *nation, int) { return nation ? nation->nationality : ""; }
std::string format_continent_adjective(const CONTINENT *continent, int) { return continent ? continent->adjective : ""; }

int get_grammar_class(int noun_code, int language_id)
{
    if (noun_code < 1 || noun_code > 34) return -1;
    switch (language_id) {
    case language::ITALIAN: return "2302230020001100200300010021000000"[noun_code - 1] - '0';
    case language::SPANISH: return "2322132122313313232411122132111132"[noun_code - 1] - '0';
    case language::PORTUGUESE: return "1211011111202312231300011021000011"[noun_code - 1] - '0';
    case language::GERMAN:
    case language::DANISH:
    case language::DUTCH:
    case language::SWEDISH: return noun_code == 12 || noun_code == 13;
    default: return -1;
    }
}

int name_language_mode() { return db_language > 1 ? db_language : 0; }

std::string get_club_name(const CLUB *club) { return club ? club->name : ""; }
std::string get_comp_name(const COMP_RECORD *comp) { return comp ? comp->name : ""; }
std::string get_nation_name(const NATION *nation) { return nation ? nation->name : ""; }
