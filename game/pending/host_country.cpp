#include "game/comp/host_country.h"

HOST_COUNTRY::HOST_COUNTRY(SAVED_GAME *) {}
void HOST_COUNTRY::save_to_disk(SAVED_GAME &) {}
HOST_NATIONS HOST_COUNTRY::find_host(const COMP_RECORD *, int, bool) const { return {}; }
void HOST_COUNTRY::update_day(DATE) {}
