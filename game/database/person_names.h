// Names and ages of people.
#pragma once

#include "game/database/records.h"

#include <string>
#include <string_view>

/// A common name or nickname stands for the whole name in all styles but the last.
enum NAME_STYLE {
    FULL_NAME = 1,           ///< John Smith
    INITIAL_AND_SURNAME = 2, ///< J.Smith
    SURNAME_FIRST = 3,       ///< Smith, John
    SURNAME_AND_INITIAL = 4, ///< Smith, J
    SURNAME = 5,             ///< Smith
    INITIALS = 6,            ///< JS
    FORMAL_NAME = 7,         ///< John Smith, whatever he is called
};

std::string format_staff_name(const STAFF *person, NAME_STYLE style = FULL_NAME);
std::string format_name_from_parts(std::string_view first, std::string_view second, std::string_view common, NAME_STYLE style);
/// For names kept by number (negative: none). The nickname of `person` counts while he still has these names.
std::string format_name_by_ids(int first, int second, int common, NAME_STYLE style, int person = -1);
std::string format_official_name(const OFFICIAL *official, NAME_STYLE style = FULL_NAME);
/// Whether the record still belongs to the person who had these names, and this birth date.
bool staff_name_ids_match(const STAFF *person, int first, int second, int common, const DATE *birth_date = nullptr);

/// Whole years.
int get_age_between(DATE date, DATE birth_date);
int get_staff_age(const STAFF *person, DATE date);
std::string format_age_between(DATE date, DATE birth_date);

/// Names that fit a nation, which may be none. The result is none only when the table is empty.
FIRST_NAME *pick_random_first_name(const NATION *nation);
SECOND_NAME *pick_random_second_name(const NATION *nation);
FIRST_NAME *pick_official_first_name(const NATION *nation);
SECOND_NAME *pick_official_second_name(const NATION *nation);
/// The common name of those who have none.
COMMON_NAME *find_blank_common_name();
/// Finds each nation's run in the tables of names. Loading the database calls it.
void build_name_spread();

/// For a language code of a nation.
std::string get_language_name(int code);
