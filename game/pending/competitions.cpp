#include "game/comp/competitions.h"
#include "game/comp/comp.h"
#include "game/database/database.h"

void create_competitions(SAVED_GAME *) { comp_table.assign(db_comp_count, nullptr); }
void save_competitions(SAVED_GAME &) {}
void destroy_competitions() { comp_table.clear(); }
std::vector<COMP *> get_key_nation_comps(const KEY_NATION &) { return {}; }
void update_competitions(COMP::PHASE_OF_DAY) {}
bool start_new_seasons() { return false; }
std::vector<std::string> check_competitions() { return {}; }
