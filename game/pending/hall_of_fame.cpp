#include "game/hall_of_fame.h"

void save_hall_of_fame() {}
