// Finds what transfers, retirements, loans and saves may have damaged.
#pragma once

#include <string>
#include <vector>

/// What is wrong with the tables, a line for each fault: clubs and people that disagree, values off their scales, clubs of
/// running divisions without a team. Empty for a sound world. Right after the set-up more must hold.
std::vector<std::string> check_world(bool just_set_up = false);
