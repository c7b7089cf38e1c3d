#include "game/match/match_events.h"

[[gnu::weak]] void MATCH_EVENT_STORE::fields(SECTION &) {}
