#include "game/match_day.h"

void MATCH_DAY::prepare_day(DATE, int) {}
void MATCH_DAY::show_scores_screen() {}
void MATCH_DAY::play_day() {}
void MATCH_DAY::clear_day() {}
void MATCH_DAY::mark_human_fixtures() {}
bool MATCH_DAY::is_club_playing(const CLUB *, bool) const { return false; }
void MATCH_DAY::update_shown_match(MATCH_SLOT *) {}
