#include "game/screens/openers.h"

