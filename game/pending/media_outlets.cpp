#include "game/media/media_outlets.h"

MEDIA_OUTLETS::MEDIA_OUTLETS(SAVED_GAME *) {}
void MEDIA_OUTLETS::save_to_disk(SAVED_GAME &) {}
