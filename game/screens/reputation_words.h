// A reputation in words.
#pragma once

#include <string>

/// "Very Poor" to "World Class": of a manager, out of 10000.
std::string describe_reputation(int reputation);
