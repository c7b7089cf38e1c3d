#include "game/screens/openers.h"

/// Every screen is there.
bool has_screen(int) { return true; }
