// The screen on which a manager sees and sets how a side plays.
#pragma once

#include "game/screens/tactics/tactics_state.h"

/// Editable, as a popup, for a side of the current human; else only to look at.
void open_tactics_screen(const TACTICS_OCCASION &occasion);
