// Who counts as foreign where, and the groups of nations and clubs that rules name.
#pragma once

#include "game/database/records.h"

/// By either nationality; the leagues of Germany, Italy and Denmark count some more nations.
bool staff_counts_as_eu_national(const STAFF *person, const NATION *league_nation = nullptr);
bool is_club_in_eu_nation(const CLUB *club);
/// The British Isles are one nation, so are Australia and New Zealand, and Portugal takes in those from
/// outside the EU who signed before 1995. Everybody is foreign in no nation.
bool staff_is_foreign_in_nation(const STAFF *person, const NATION *nation);

/// Brazil, and Europe without Poland, Turkey, Croatia and Russia.
bool nation_in_european_rule_group(const NATION *nation);
bool is_british_isles_nation(const NATION *nation);
bool is_melanesian_nation(const NATION *nation);
bool is_polynesian_nation(const NATION *nation);
bool is_basque_club(const CLUB *club);
