// The steps of `initialise_players`, which fills in what the data files leave open about people.
#pragma once

#include "game/database/records.h"

#include <functional>

constexpr int REPUTATION_SCALE = 50; ///< multiplies the reputations of the data files, 1 to 200
/// In the data files, these replace the potential ability of players who are too young to be judged.
constexpr int HIGH_POTENTIAL = -1, VERY_HIGH_POTENTIAL = -2;

/// Also for the reputations of the data files, which have the same range.
inline bool is_valid_ability(int value) { return value >= 1 && value <= 200; }
DATE draw_birth_date(int year);
/// For managers, coaches and others who don't play: 1940 to 1965.
int draw_birth_year_of_staff();
/// Draws 250 random people and returns the one with the lowest `unlikeness`, from whom missing attributes are copied. Null if nobody
/// suits. `unlikeness` returns CANT_BE_MODEL for a person who doesn't.
STAFF *draw_model(const std::function<int(STAFF &)> &unlikeness);
constexpr int CANT_BE_MODEL = -1;
/// Limits a drawn attribute to 20. Replaces a value below 1 by a small random one.
int8_t put_on_attribute_scale(int value);

/// Completes reputations, age, potential and ability.
void complete_player_standing(STAFF &person, DATE start_date);
/// Completes positions, sides, feet and attributes.
void complete_player_skills(STAFF &person);
void complete_non_player(STAFF &person);

/// Draws all personal values again, for a person who takes over the record of another.
void draw_personality(STAFF &person);
