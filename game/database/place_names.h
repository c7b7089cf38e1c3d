// Names and adjectives of regions, continents, nations and other records.
#pragma once

#include "game/database/records.h"

#include <string>
#include <vector>

/// The `form` of an adjective is the code of the noun that follows it, by which some languages inflect it.
constexpr int NOUN_FORM = -1;
constexpr int PLAIN_ADJECTIVE = 0;
constexpr int REGION_COUNT = 14;

/// Empty for a code that is no REGION.
std::string format_region_name(int region, int form = NOUN_FORM);
int8_t region_adjective_form(int region); ///< grammar code of that text
/// The region codes in the order of their names.
std::vector<int> regions_by_name(int form = NOUN_FORM);
std::string format_nationality_adjective(const NATION *nation, int form = PLAIN_ADJECTIVE);
std::string format_continent_adjective(const CONTINENT *continent, int form = PLAIN_ADJECTIVE);
/// The class 0..4 of the noun with this code in a language, -1 where adjectives don't inflect.
int get_grammar_class(int noun_code, int language);

/// 0 while the tables hold English names, else their language.
int name_language_mode();

// The English name, whatever language the tables hold.
std::string get_english_continent_name(const CONTINENT *continent);
std::string get_english_continent_adjective(const CONTINENT *continent);
std::string get_english_nation_name(const NATION *nation);
std::string get_english_nationality(const NATION *nation);
std::string get_english_comp_name(const COMP_RECORD *comp);
std::string get_english_staff_comp_name(const STAFF_COMP *award);
std::string get_english_club_name(const CLUB *club);
std::string get_english_stadium_name(const STADIUM *stadium);

/// Whoever writes another language into the tables calls this first: the getters above then answer from the copy.
void keep_english_names();
void free_english_names();

// Nothing in the game asks for these yet. The first three are the names as they stand, empty for none.
std::string get_club_name(const CLUB *club);
std::string get_comp_name(const COMP_RECORD *comp);
std::string get_nation_name(const NATION *nation);
std::string get_english_club_short_name(const CLUB *club);
std::string get_english_nation_abbreviation(const NATION *nation);
