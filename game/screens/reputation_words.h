// A reputation in words.
#pragma once

#include <string>

/// From "Very Poor" to "World Class". `reputation` is a manager's, 0 to 10,000.
std::string describe_reputation(int reputation);
