// Names and adjectives of regions, continents, nations and other records.
#pragma once

#include "game/database/records.h"

#include <string>
#include <vector>

/// `form` is the grammar code of the noun that an adjective belongs to. In some languages the ending depends on it.
constexpr int NOUN_FORM = -1;
constexpr int PLAIN_ADJECTIVE = 0;
constexpr int BEFORE_CLUBS = 2, BEFORE_COMPETITIONS = 6, BEFORE_WORK_PERMIT = 8, BEFORE_DEADLINE = 10, BEFORE_PLAYERS = 13,
              BEFORE_TRANSFERS = 14, BEFORE_AWARDS = 16;
constexpr int REGION_COUNT = 14;

/// Returns the noun for NOUN_FORM. For every other form it is the same adjective, without an ending that suits the noun. Returns
/// an empty text if `region` is not a REGION.
std::string format_region_name(int region, int form = NOUN_FORM);
int8_t region_adjective_form(int region); ///< grammar code of the region's adjective
/// Returns all regions, sorted by name.
std::vector<int> regions_by_name(int form = NOUN_FORM);
std::string format_nationality_adjective(const NATION *nation, int form = PLAIN_ADJECTIVE);
std::string format_continent_adjective(const CONTINENT *continent, int form = PLAIN_ADJECTIVE);
/// Returns the class of a noun in a language, 0 to 4, from its grammar code. Returns -1 if there is no class
/// for this code or language.
int get_grammar_class(int noun_code, int language);

/// Despite the name: returns the language of the names in the tables, or 0 if they are English.
int name_language_mode();

// These return English names, whatever language the tables hold.
std::string get_english_continent_name(const CONTINENT *continent);
std::string get_english_continent_adjective(const CONTINENT *continent);
std::string get_english_nation_name(const NATION *nation);
std::string get_english_nationality(const NATION *nation);
std::string get_english_comp_name(const COMP_RECORD *comp);
std::string get_english_staff_comp_name(const STAFF_COMP *award);
std::string get_english_club_name(const CLUB *club);
std::string get_english_stadium_name(const STADIUM *stadium);

/// Copies the English names. To be called before another language is written into the tables, because the functions above then
/// need the copies.
void keep_english_names();
void free_english_names();

// Part of the interface; unused. The first three return the name in the language of the tables, or an empty text for null.
std::string get_club_name(const CLUB *club);
std::string get_comp_name(const COMP_RECORD *comp);
std::string get_nation_name(const NATION *nation);
std::string get_english_club_short_name(const CLUB *club);
std::string get_english_nation_abbreviation(const NATION *nation);
