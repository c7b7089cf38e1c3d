#include "game/records/club_history.h"

CLUB_HISTORY::CLUB_HISTORY(SAVED_GAME *) {}
void CLUB_HISTORY::save_to_disk(SAVED_GAME &) {}
void CLUB_HISTORY::record_positions(const COMP &) {}
bool has_history_text(const std::string &) { return false; }
std::vector<std::string> verify_history_files() { return {"The written histories cannot be checked yet."}; }
