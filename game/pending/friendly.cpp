#include "game/comp/friendly.h"

FRIENDLY::FRIENDLY(SAVED_GAME *) {}
void FRIENDLY::save_to_disk(SAVED_GAME &) {}
bool FRIENDLY::is_friendly_comp(const COMP_RECORD *) const { return false; }
void FRIENDLY::cancel_clashing_fixture(const FIXTURE &, const CLUB *) {}
void FRIENDLY::forget_club(const CLUB *) {}
bool FRIENDLY::is_own_record(const COMP_RECORD *) const { return false; }
