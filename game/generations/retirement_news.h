// News for human managers about players who retire, and about young players who come up.
#pragma once

#include "game/generations/player_regen.h"

/// Tells the manager that a person retires, and other humans too if they have him on their shortlists or he is famous. To be
/// called before the person leaves his club. Does nothing if no human manages the club. `announced` is false if the retirement
/// comes as a surprise.
void post_retirement_news(const STAFF &person, RETIREMENT_KIND kind, bool announced);
/// Tells the manager, and the humans who have him on their shortlists, that a person will retire at the end of the season.
void post_retirement_announcement(const STAFF &person, RETIREMENT_KIND kind);
/// Tells the manager about a newcomer in his club. The assistant or a coach may give an opinion of him.
void post_youth_promotion_news(const STAFF &player, const CLUB *club);
