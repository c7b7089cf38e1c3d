// Finding a typed text in names, whatever its case and accents.
#pragma once

#include <string_view>

bool text_contains(std::string_view text, std::string_view search);
