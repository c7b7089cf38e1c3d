// Telling two events as one, and telling an event with the weather in it.
#pragma once

#include "game/match/commentary/match_events.h"
#include "game/match_day/weather.h"

/// Either event may be changed. True when `next` now tells both and takes the place of `previous`.
bool combine_with_previous(EVENT_RECORD &previous, EVENT_RECORD &next, GRID_CELL ball, uint32_t &generator);
/// Now and then another id for the same thing on this pitch, in this wind or in the rain.
int get_weather_variant(int id, const MATCH_WEATHER &weather, PITCH_CONDITION pitch, uint32_t &generator);
