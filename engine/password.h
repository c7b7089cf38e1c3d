// Passwords are never stored as they were typed.
#pragma once

#include <string>
#include <string_view>

/// Returns what is stored for a password: fewer than 50 characters, or an empty text for an empty password. The result is the
/// same in every game, so that a file locked in one game can be opened in another.
std::string digest_password(std::string_view typed);
