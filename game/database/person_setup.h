// The steps of `initialise_players`.
#pragma once

#include "game/database/records.h"

/// How many people are drawn to find one who is like the person whose attributes are missing.
constexpr int MODEL_CANDIDATES = 250;
constexpr int REPUTATION_SCALE = 50; ///< from the 1..200 of the data files to the game's
/// What the data files hold in place of a potential ability that nobody can know yet.
constexpr int HIGH_POTENTIAL = -1, VERY_HIGH_POTENTIAL = -2;

/// Abilities, and the reputations of the data files.
inline bool is_valid_ability(int value) { return value >= 1 && value <= 200; }
DATE draw_birth_date(int year);
/// A drawn attribute: 20 at most, and a small one by chance in place of less than 1.
int8_t put_on_attribute_scale(int value);

/// Reputations, age, potential and ability.
void complete_player_standing(STAFF &person, DATE start_date);
/// Positions, sides, feet and attributes.
void complete_player_skills(STAFF &person);
void complete_non_player(STAFF &person);

/// All personal values anew, for somebody who gets the record of another.
void draw_personality(STAFF &person);
