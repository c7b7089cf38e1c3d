// Texts of bytes made small, and whole again. All cores help: a long game has some hundred megabytes to save.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// None when there is too little memory.
std::optional<std::vector<std::string>> pack_all(const std::vector<std::string_view> &texts);
/// None when one of them can't have been packed.
std::optional<std::vector<std::string>> unpack_all(const std::vector<std::string_view> &packed);
