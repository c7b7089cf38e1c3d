// How well a player's recent football stands up to what is written about him.
#pragma once

#include "game/database/records.h"
#include "game/media/press_codes.h"

/// Around 0; 0 for who has no contract with the club. `club_form`: TEAM_STAT::FORM.
double rate_player_press_standing(const STAFF *player, const CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer,
                                  double club_form);
