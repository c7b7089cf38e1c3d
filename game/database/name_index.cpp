// Finds the record for each name of names.h and award_names.h. The lists there are macros, so that they can be used twice: as
// enumerators, and as texts that are compared with the names of the records (KEY_SPELLINGS).
#include "game/database/name_index.h"

#include "game/database/award_names.h"
#include "game/database/database.h"
#include "game/database/place_names.h"

#include <algorithm>
#include <map>

#define SPELL(...) #__VA_ARGS__
#define SPELL_KEYS(...) SPELL(__VA_ARGS__)

int32_t name_index[key::COUNT];

namespace {

enum KEY_KIND { CONTINENT_KEY, NATION_KEY, COLOUR_KEY, COMP_KEY, AWARD_KEY, CLUB_KEY, KEY_KINDS };

/// Other names of records, and the keys that they get if no record has the key's own name.
const std::pair<std::string_view, int> OTHER_NAMES[] = {
    {"BRAZILIAN_NORTH_REGIONAL_CHAMPIONSHIP", key::BRAZILIAN_NORTH_N_EAST_REGIONAL_CHAMPIONSHIP},
    {"BRAZILIAN_CENTRAL_REGIONAL_CHAMPIONSHIP", key::BRAZILIAN_CENTRAL_SOUTH_REGIONAL_CHAMPIONSHIP},
    {"BRAZILIAN_NORTH_LOWER_DIVISION", key::BRAZILIAN_NORTH_N_EAST_LOWER_DIVISION},
    {"BRAZILIAN_CENTRAL_LOWER_DIVISION", key::BRAZILIAN_CENTRAL_SOUTH_LOWER_DIVISION},
    {"CROATIAN_A1_DIVISION", key::CROATIAN_FIRST_DIVISION},
    {"IRISH_LEINSTER_SENIOR_LEAGUE_PREMIER", key::IRISH_LEINSTER_SENIOR_LEAGUE},
    {"IRISH_LEAGUE_PREMIER_DIVISION", key::NORTHERN_IRELAND_PREMIER_DIVISION},
    {"NORTHERN_IRISH_LEAGUE_PREMIER_DIVISION", key::NORTHERN_IRELAND_PREMIER_DIVISION},
    {"IRISH_LEAGUE_FIRST_DIVISION", key::NORTHERN_IRELAND_FIRST_DIVISION},
    {"NORTHERN_IRISH_LEAGUE_FIRST_DIVISION", key::NORTHERN_IRELAND_FIRST_DIVISION},
    {"IRISH_LEAGUE_LOWER_DIVISION", key::NORTHERN_IRELAND_LOWER_DIVISION},
    {"NORTHERN_IRISH_LEAGUE_LOWER_DIVISION", key::NORTHERN_IRELAND_LOWER_DIVISION},
    {"IRISH_CUP", key::NORTHERN_IRISH_CUP},
    {"PORTUGUESE_PREMIER_LEAGUE", key::PORTUGUESE_PREMIER_DIVISION},
    {"PORTUGUESE_SECOND_LEAGUE", key::PORTUGUESE_SECOND_DIVISION},
    {"SWEDISH_FIRST_DIVISION_NORTH", key::SWEDISH_FIRST_DIVISION},
    {"TURKISH_SPORTS_WRITERS__ASSOCIATION_CUP", key::TURKISH_FOOTBALL_WRITERS__ASSOCIATION_CUP},
    {"UEFA_CHAMPIONS_LEAGUE", key::EUROPEAN_CHAMPIONS_CUP},
    {"REAL_UNION_DE_IRU", key::REAL_UNION_DE_IRUN}, // in older saved games
    {"PE_AROL", key::PENAROL},                      // make_name_key has no plain letter for "ñ"
    {"OLYMPIC_GAMES", key::FOOTBALL_TOURNAMENT_OF_THE_OLYMPIC_GAMES},
    {"AUSTRALIAN_NSL_MANAGER_OF_THE_MONTH", key::AUSTRALIAN_MANAGER_OF_THE_MONTH},
    {"AUSTRALIAN_NSL_PLAYER_OF_THE_MONTH", key::AUSTRALIAN_PLAYER_OF_THE_MONTH},
    {"AUSTRALIAN_YOUNG_PLAYER_OF_THE_MONTH", key::AUSTRALIAN_NSL_YOUNG_PLAYER_OF_THE_MONTH},
    {"AUSTRALIAN_NSL_PLAYER_OF_THE_YEAR", key::AUSTRALIAN_PLAYER_OF_THE_YEAR},
    {"AUSTRALIAN_NSL_YOUNG_PLAYER_OF_THE_YEAR", key::AUSTRALIAN_NSL_U21_PLAYER_OF_THE_YEAR},
    {"AUSTRALIAN_NSL_GOALKEEPER_OF_THE_YEAR", key::AUSTRALIAN_GOALKEEPER_OF_THE_YEAR},
    {"AUSTRALIAN_NSL_LEADING_GOALSCORER", key::AUSTRALIAN_TOP_GOALSCORER},
    {"AUSTRALIAN_NSL_MANAGER_OF_THE_YEAR", key::AUSTRALIAN_MANAGER_OF_THE_YEAR},
    {"BELGIAN_FIRST_DIVISION_REVELATION_OF_THE_YEAR", key::BELGIAN_FIRST_DIVISION_YOUNG_PLAYER_OF_THE_YEAR},
    {"BRAZILIAN_NORTH_TEAM_OF_THE_WEEK", key::BRAZILIAN_NORTH_N_EAST_TEAM_OF_THE_WEEK},
    {"BRAZILIAN_NORTH_BEST_PLAYER", key::BRAZILIAN_NORTH_N_EAST_BEST_PLAYER},
    {"BRAZILIAN_NORTH_TOP_GOALSCORER", key::BRAZILIAN_NORTH_N_EAST_TOP_GOALSCORER},
    {"BRAZILIAN_NORTH_BEST_GOALKEEPER", key::BRAZILIAN_NORTH_N_EAST_BEST_GOALKEEPER},
    {"BRAZILIAN_CENTRAL_BEST_PLAYER", key::BRAZILIAN_CENTRAL_SOUTH_BEST_PLAYER},
    {"BRAZILIAN_CENTRAL_TOP_GOALSCORER", key::BRAZILIAN_CENTRAL_SOUTH_TOP_GOALSCORER},
    {"BRAZILIAN_CENTRAL_BEST_GOALKEEPER", key::BRAZILIAN_CENTRAL_SOUTH_BEST_GOALKEEPER},
    {"FRENCH_FIRST_TEAM_OF_THE_WEEK", key::FRENCH_FIRST_DIVISION_TEAM_OF_THE_WEEK},
    {"PORTUGUESE_PREMIER_LEAGUE_TEAM_OF_THE_WEEK", key::PORTUGUESE_PREMIER_DIVISION_TEAM_OF_THE_WEEK},
    {"PORTUGUESE_PREMIER_LEAGUE_PLAYER_OF_THE_YEAR", key::PORTUGUESE_PREMIER_DIVISION_PLAYER_OF_THE_YEAR},
    {"PORTUGUESE_PREMIER_LEAGUE_MOST_MAN_OF_THE_MATCH", key::PORTUGUESE_PREMIER_DIVISION_MOST_MAN_OF_THE_MATCH},
    {"PORTUGUESE_PREMIER_LEAGUE_TOP_GOALSCORER", key::PORTUGUESE_PREMIER_DIVISION_TOP_GOALSCORER},
    {"PORTUGUESE_PREMIER_LEAGUE_TEAM_OF_THE_YEAR", key::PORTUGUESE_PREMIER_DIVISION_TEAM_OF_THE_YEAR},
    {"PORTUGUESE_SECOND_LEAGUE_TEAM_OF_THE_WEEK", key::PORTUGUESE_SECOND_DIVISION_TEAM_OF_THE_WEEK},
    {"PORTUGUESE_SECOND_LEAGUE_PLAYER_OF_THE_YEAR", key::PORTUGUESE_SECOND_DIVISION_PLAYER_OF_THE_YEAR},
    {"PORTUGUESE_SECOND_LEAGUE_MOST_MAN_OF_THE_MATCH", key::PORTUGUESE_SECOND_DIVISION_MOST_MAN_OF_THE_MATCH},
    {"PORTUGUESE_SECOND_LEAGUE_TOP_GOALSCORER", key::PORTUGUESE_SECOND_DIVISION_TOP_GOALSCORER},
    {"PORTUGUESE_SECOND_LEAGUE_TEAM_OF_THE_YEAR", key::PORTUGUESE_SECOND_DIVISION_TEAM_OF_THE_YEAR},
    {"SWEDISH_FIRST_DIVISION_NORTH_TEAM_OF_THE_WEEK", key::SWEDISH_FIRST_DIVISION_TEAM_OF_THE_WEEK},
    {"GALATASARAY_SK", key::GALATASARAY},
    {"BESIKTAS_JK", key::BJK_BESIKTAS},
    {"FENERBAHCE_SK", key::FENERBAHCE},
    {"_1__FC_KOLN", key::_1_FC_KOLN},
    {"_1__FC_KOLN_AMATEURE", key::_1_FC_KOLN_AMATEURE},
    {"_1__FC_NURNBERG", key::_1_FC_NURNBERG},
    {"_1__FC_NURNBERG_AMATEURE", key::_1_FC_NURNBERG_AMATEURE},
    {"_1__FC_SAARBRUCKEN", key::_1_FC_SAARBRUCKEN},
    {"_1__FC_SAARBRUCKEN_AMATEURE", key::_1_FC_SAARBRUCKEN_AMATEURE},
};

/// The keys of names.h and award_names.h as texts.
struct KEY_SPELLINGS {
    std::vector<std::string_view> by_number;
    std::map<std::string_view, int> by_text[KEY_KINDS];

    KEY_SPELLINGS()
    {
        // In the order of NAME and AWARD_NAME, because `by_number` is indexed by them.
        add(CONTINENT_KEY, SPELL_KEYS(CONTINENT_KEYS));
        add(NATION_KEY, SPELL_KEYS(NATION_KEYS));
        add(COLOUR_KEY, SPELL_KEYS(COLOUR_KEYS));
        add(COMP_KEY, SPELL_KEYS(COMP_KEYS));
        add(CLUB_KEY, SPELL_KEYS(CLUB_KEYS));
        add(AWARD_KEY, SPELL_KEYS(AWARD_KEYS));
    }

    void add(KEY_KIND kind, std::string_view list)
    {
        for (size_t start = 0; start != list.npos;) {
            const size_t end = list.find(',', start);
            const std::string_view text = list.substr(start, end - start);
            by_text[kind][text] = int(by_number.size());
            by_number.push_back(text);
            start = list.find_first_not_of(", ", end);
        }
    }
};

const KEY_SPELLINGS &spellings()
{
    static const KEY_SPELLINGS table;
    return table;
}

/// If several records have the same name, the first one gets the key.
template <class RECORD, class GET_NAME> void index_records(KEY_KIND kind, std::span<RECORD> records, GET_NAME get_name)
{
    const std::map<std::string_view, int> &keys = spellings().by_text[kind];
    std::vector<std::pair<int, int32_t>> second_choices;
    for (const RECORD &record : records) {
        const std::string text = make_name_key(get_name(&record));
        if (const auto found = keys.find(text); found != keys.end()) {
            if (name_index[found->second] < 0) name_index[found->second] = record.id;
            continue;
        }
        for (const auto &[other_name, name] : OTHER_NAMES)
            if (other_name == text && keys.contains(spellings().by_number[name])) second_choices.push_back({name, record.id});
    }
    for (const auto &[name, id] : second_choices)
        if (name_index[name] < 0) name_index[name] = id;
}

} // namespace

std::string make_name_key(std::string_view name)
{
    // The characters from 128 on, without their accents. Some of them have no plain letter and become "_".
    static constexpr char PLAIN_LETTERS[] = "__________S___Z___________S___ZY________________________________"
                                            "AAAAAA_CEEEEIIII__OOOOO__UUUUY__AAAAAA_CEEEEIIII__OOOOO__UUUUY_Y";
    std::string text = !name.empty() && name[0] >= '0' && name[0] <= '9' ? "_" : "";
    for (const unsigned char c : name) {
        if (c >= 128) text += PLAIN_LETTERS[c - 128];
        else if (c >= 'a' && c <= 'z') text += char(c - 'a' + 'A');
        else if ((c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9')) text += char(c);
        else text += '_';
    }
    return text;
}

void clear_name_indexes() { std::fill_n(name_index, int(key::COUNT), -1); }

void build_name_indexes()
{
    clear_name_indexes();
    index_records(CONTINENT_KEY, all<CONTINENT>(), get_english_continent_name);
    index_records(NATION_KEY, all_nations(), get_english_nation_name);
    index_records(COLOUR_KEY, all<COLOUR>(), [](const COLOUR *colour) { return "Colour " + std::string(colour->name); });
    // The extra records are left out: the game gives them names, and they must not be taken for a missing competition.
    index_records(COMP_KEY, all_comps().first(db_comp_count - EXTRA_COMP_RECORDS), get_english_comp_name);
    index_records(AWARD_KEY, all<STAFF_COMP>(), get_english_staff_comp_name);
    index_records(CLUB_KEY, ordinary_clubs(), get_english_club_name);
}

std::vector<std::string_view> missing_built_in_names()
{
    std::vector<std::string_view> missing;
    for (int name = 0; name < key::COUNT; name++)
        if (name_index[name] < 0) missing.push_back(spellings().by_number[name]);
    return missing;
}

std::vector<int> list_named_clubs()
{
    std::vector<int> clubs;
    for (const auto &[text, name] : spellings().by_text[CLUB_KEY])
        if (name_index[name] >= 0) clubs.push_back(name_index[name]);
    return clubs;
}
