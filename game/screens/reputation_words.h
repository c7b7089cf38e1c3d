// A reputation in words.
#pragma once

#include <string>

/// From "Very Poor" to "World Class", for players and managers. `reputation` is 0 to 10,000.
std::string describe_reputation(int reputation);
/// From "Very Poor" to "Superb", for the search for staff and a coach's own page. A young man without a name is "Unproven".
std::string describe_coach_reputation(int reputation, int age);
