// Finds the records that the program knows by name, such as `key::ENGLAND` (see names.h).
#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Turns a name into a key: "Real Madrid C.F." becomes "REAL_MADRID_C_F_".
std::string make_name_key(std::string_view name);
/// Looks up the record for every known name and fills `name_index` with the results.
void build_name_indexes();
void clear_name_indexes();
/// Returns the known names that no record has.
std::vector<std::string_view> missing_built_in_names();
/// Returns the numbers of the clubs that the program knows by name.
std::vector<int> list_named_clubs();
