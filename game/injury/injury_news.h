// What the managers hear of injuries.
#pragma once

#include "game/injury/injury.h"
#include "game/news/news.h"

void send_injury_news(const STAFF &person, const INJURY_RECORD &record, const NATION *trip);
/// He is fit again, or back in light training.
void send_recovery_news(const STAFF &person, const INJURY_RECORD &record, INJURY::STATUS now);
/// A star's long absence is news for all; anybody else's for his own manager and those who want him.
/// `interested`: INTEREST_FLAG bits.
HUMANS readers_of_long_absence(const STAFF *person, int interested);
