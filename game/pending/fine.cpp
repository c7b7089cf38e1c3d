#include "game/people/fine.h"

FINE::FINE(SAVED_GAME *) {}
void FINE::save_to_disk(SAVED_GAME &) {}
void FINE::process_day() {}
void FINE::reset_club_count(const CLUB *) {}
