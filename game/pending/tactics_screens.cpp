#include "game/screens/openers.h"

void open_tactics_screen(const CLUB *, bool) {}
void open_match_tactics_screen(const CLUB *, int) {}
