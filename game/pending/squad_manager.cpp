#include "game/comp/squad_manager.h"

SQUAD_MANAGER::SQUAD_MANAGER(SAVED_GAME *) {}
void SQUAD_MANAGER::save_to_disk(SAVED_GAME &) {}
bool SQUAD_MANAGER::uses_squad_numbers(const CLUB *) const { return false; }
int SQUAD_MANAGER::get_squad_number(const STAFF *, const CLUB *) const { return 0; }
void SQUAD_MANAGER::give_free_squad_number(const CLUB *, const STAFF *) {}
void SQUAD_MANAGER::register_comp_squads(const COMP &) {}
void SQUAD_MANAGER::request_registration(int) {}
