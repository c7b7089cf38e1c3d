#include "game/comp/fix_man.h"

FIX_MAN::FIX_MAN(SAVED_GAME *) {}
