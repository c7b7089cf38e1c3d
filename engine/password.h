// Passwords are never kept as they were typed.
#pragma once

#include <string>
#include <string_view>

/// What is stored for a password: under 50 characters, empty for an empty password. The same password always gives the same
/// digest, so that a file locked in one game opens in the next.
std::string digest_password(std::string_view typed);
