// Finds the records that the program knows by name.
#pragma once

#include <string>
#include <string_view>
#include <vector>

/// "Real Madrid C.F." gives "REAL_MADRID_C_F_".
std::string make_name_key(std::string_view name);
/// Offers every continent, nation, colour, competition, award and club to `name_index`.
void build_name_indexes();
void clear_name_indexes();
/// The keys that no record has.
std::vector<std::string_view> missing_built_in_names();
/// The numbers of the clubs that have a built-in name.
std::vector<int> list_named_clubs();
