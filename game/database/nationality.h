// Decides who counts as a foreigner, and names groups of nations and clubs that several rules use.
#pragma once

#include "game/database/records.h"

/// True if one of the person's nationalities is in the EU. The leagues of Germany, Italy and Denmark count some more nations.
bool staff_counts_as_eu_national(const STAFF *person, const NATION *league_nation = nullptr);
bool is_club_in_eu_nation(const CLUB *club);
/// The nations of the British Isles are not foreign to each other, and neither are Australia and New Zealand. In Portugal,
/// players from outside the EU who signed before 1995 are not foreign either. If `nation` is null, everybody is foreign.
bool staff_is_foreign_in_nation(const STAFF *person, const NATION *nation);

/// True if players may leave the nation's clubs for nothing when their contracts end: in Brazil, and in Europe without Poland,
/// Turkey, Croatia and Russia.
bool nation_in_european_rule_group(const NATION *nation);
bool is_british_isles_nation(const NATION *nation);
bool is_melanesian_nation(const NATION *nation);
bool is_polynesian_nation(const NATION *nation);
/// True for clubs that sign only Basque players. Real Sociedad and Alavés also sign others.
bool is_basque_club(const CLUB *club);
