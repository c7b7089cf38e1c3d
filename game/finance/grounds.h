// What the other files of the finances need of grounds and training facilities.
#pragma once

#include "engine/date.h"

struct CLUB_FINANCE;

constexpr int BEST_FACILITIES = 20;
constexpr int SMALLEST_GROUND = 1500; ///< a smaller one is enlarged as soon as it is used
constexpr int USUAL_NEGLECT = 10, RUINOUS_NEGLECT = 50;

/// Two clubs have a new ground waiting for them in the first summer.
void move_into_new_grounds(DATE today);
/// The board decides on its ground and facilities for the coming season.
void plan_ground_works(CLUB_FINANCE &account);
/// A very rich club buys the ground that it rents.
void consider_buying_ground(CLUB_FINANCE &account);
/// A part of a neglected ground has to be given up.
void let_ground_decay(CLUB_FINANCE &account);
