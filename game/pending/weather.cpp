#include "game/weather.h"

WEATHER::WEATHER(SAVED_GAME *) {}
void WEATHER::update_day() {}
MATCH_WEATHER WEATHER::set_match_weather(const FIXTURE *) const { return {}; }
WEATHER::CODE WEATHER::get_match_conditions_code(const FIXTURE &) { return PLAYABLE; }
PITCH_CONDITION WEATHER::get_pitch_condition(const MATCH_WEATHER &, const FIXTURE &) const { return PITCH_NORMAL; }
std::string WEATHER::get_weather_text(const MATCH_WEATHER &) const { return ""; }
std::string WEATHER::get_pitch_text(int) const { return ""; }
void WEATHER::postponement_news(const FIXTURE &, CODE) {}
void WEATHER::abandonment_news(const FIXTURE &, CODE) {}
void WEATHER::save_to_disk(SAVED_GAME &) {}
