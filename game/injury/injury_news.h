// The news about injuries.
#pragma once

#include "game/injury/injury.h"
#include "game/news/news.h"

/// `trip` is the nation where the player caught an illness, or null.
void send_injury_news(const STAFF &person, const INJURY_RECORD &record, const NATION *trip);
/// Tells the manager that the player is fit again or back in light training.
void send_recovery_news(const STAFF &person, const INJURY_RECORD &record, INJURY::STATUS now);
/// The humans who hear of a long absence: all of them for a star, else the player's manager and those whom the INTEREST_FLAG bits
/// in `interested` name.
HUMANS readers_of_long_absence(const STAFF *person, int interested);
