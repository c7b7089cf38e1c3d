// The screen on which a manager sees and changes how a side plays.
#pragma once

#include "game/screens/tactics/tactics_state.h"

/// If the current human manages the side, the screen is a popup in which he can change the tactics. Otherwise, and
/// for a past match, it only shows them.
void open_tactics_screen(const TACTICS_OCCASION &occasion);
