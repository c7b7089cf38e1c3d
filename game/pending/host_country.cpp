#include "game/comp/host_country.h"

HOST_COUNTRY::HOST_COUNTRY(SAVED_GAME *) {}
void HOST_COUNTRY::save_to_disk(SAVED_GAME &) {}
