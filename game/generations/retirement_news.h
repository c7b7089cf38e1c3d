// What human managers hear of players who retire, and of boys who come up.
#pragma once

#include "game/generations/player_regen.h"

/// Before he leaves his club. Nobody hears of it when that is the computer's.
void post_retirement_news(const STAFF &person, RETIREMENT_KIND kind, bool announced);
/// He will retire at the end of the season.
void post_retirement_announcement(const STAFF &person, RETIREMENT_KIND kind);
/// A newcomer has joined a human's club; somebody from the backroom may have an opinion on him.
void post_youth_promotion_news(const STAFF &player, const CLUB *club);
