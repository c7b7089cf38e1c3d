// Compares a player's recent form with what is written about him.
#pragma once

#include "game/database/records.h"
#include "game/media/press_codes.h"

/// Positive if the player's football speaks for him, negative if it speaks against him; usually near 0. 0 if he has no contract
/// with the club. `club_form`: TEAM_STAT::FORM, -15 to 15.
double rate_player_press_standing(const STAFF *player, const CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer,
                                  double club_form);
