// The names and ages of people.
//
// A person has a first and a second name. If he also has a common name, he is called only by that, in all styles but FORMAL_NAME.
#pragma once

#include "game/database/records.h"

#include <string>
#include <string_view>

enum NAME_STYLE {
    FULL_NAME = 1,           ///< John Smith
    INITIAL_AND_SURNAME = 2, ///< J.Smith
    SURNAME_FIRST = 3,       ///< Smith, John
    SURNAME_AND_INITIAL = 4, ///< Smith, J
    SURNAME = 5,             ///< Smith
    INITIALS = 6,            ///< JS
    FORMAL_NAME = 7,         ///< John Smith, even if he has a common name
};

std::string format_staff_name(const STAFF *person, NAME_STYLE style = FULL_NAME);
std::string format_name_from_parts(std::string_view first, std::string_view second, std::string_view common, NAME_STYLE style);
/// For names that are stored by number; a negative number means that there is no name. If `person` still has these names and
/// the current human has given him a nickname, that is used.
std::string format_name_by_ids(int first, int second, int common, NAME_STYLE style, int person = -1);
std::string format_official_name(const OFFICIAL *official, NAME_STYLE style = FULL_NAME);
/// True if the person still has these names and this birth date. His record may meanwhile belong to somebody else.
bool staff_name_ids_match(const STAFF *person, int first, int second, int common, const DATE *birth_date = nullptr);

/// Returns whole years.
int get_age_between(DATE date, DATE birth_date);
int get_staff_age(const STAFF *person, DATE date);
std::string format_age_between(DATE date, DATE birth_date);

/// Returns a random name that suits the nation, which may be null. Null only if there are no names at all.
FIRST_NAME *pick_random_first_name(const NATION *nation);
SECOND_NAME *pick_random_second_name(const NATION *nation);
/// These two are for referees and fill-in players. If the nation has only a few names, they take one of any nation.
FIRST_NAME *pick_official_first_name(const NATION *nation);
SECOND_NAME *pick_official_second_name(const NATION *nation);
/// Returns the empty common name, which people without a common name have.
COMMON_NAME *find_blank_common_name();
/// Notes where the names of each nation begin. Loading the database calls this.
void build_name_spread();

/// Returns the name of a language, given by the code that NATION records use.
std::string get_language_name(int code);
