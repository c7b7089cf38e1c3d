#include "game/comp/competitions.h"
#include "game/comp/comp.h"
#include "game/database/database.h"

void create_competitions(SAVED_GAME *) { comp_table.assign(db_comp_count, nullptr); }
void save_competitions(SAVED_GAME &) {}
void destroy_competitions() { comp_table.clear(); }
