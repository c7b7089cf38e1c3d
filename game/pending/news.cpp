#include "game/news.h"

NEWS::NEWS(SAVED_GAME *) {}
void NEWS::save_to_disk(SAVED_GAME &) {}
