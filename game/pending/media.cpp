#include "game/media.h"

MEDIA::MEDIA(SAVED_GAME *) {}
void MEDIA::save_to_disk(SAVED_GAME &) {}
