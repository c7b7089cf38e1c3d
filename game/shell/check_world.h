// Searches the database for damage that transfers, retirements, loans or saving may have done.
#pragma once

#include <string>
#include <vector>

/// Returns a line for each fault: clubs and people that disagree, values out of range, or clubs without a team. A sound world has
/// none. `just_set_up` checks more, because some rules hold only at the beginning of a game.
std::vector<std::string> check_world(bool just_set_up = false);
