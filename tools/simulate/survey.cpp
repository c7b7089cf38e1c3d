#include "tools/simulate/survey.h"

#include "game/database/key_nations.h"
#include "game/database/place_names.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

SEASON SEASON::of(const NATION *nation) { return {nation, find_key_nation(nation)->season_year}; }

std::string SEASON::name() const
{
    std::string name = get_english_nation_name(nation);
    std::ranges::replace(name, ' ', '_');
    return name + "." + std::to_string(year);
}

std::vector<const NATION *> running_nations()
{
    std::vector<const NATION *> nations;
    for (const KEY_NATION &entry : key_nations)
        if (entry.nation && entry.in_use()) nations.push_back(entry.nation);
    return nations;
}

void REPORT::add(const std::string &name, double value)
{
    char digits[40];
    std::snprintf(digits, sizeof digits, "%.*f", value == std::floor(value) ? 0 : 3, value);
    add(name, digits);
}
