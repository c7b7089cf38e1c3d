// Combines two events into one line of commentary, and finds lines that mention the weather.
#pragma once

#include "game/match/commentary/match_events.h"
#include "game/match_day/weather.h"

/// Combines two events if a rule fits, and may change either of them. True if `next` now tells both and replaces `previous`.
bool combine_with_previous(EVENT_RECORD &previous, EVENT_RECORD &next, GRID_CELL ball, uint32_t &generator);
/// Returns `id`, or now and then the id of a line that also mentions this pitch, the wind or the rain.
int get_weather_variant(int id, const MATCH_WEATHER &weather, PITCH_CONDITION pitch, uint32_t &generator);
