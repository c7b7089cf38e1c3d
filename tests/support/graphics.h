// The headless screen with the game's fonts.
#pragma once

#include "engine/graphics/graphics.h"

#include <string>
#include <vector>

/// Brings graphics and fonts up with a black screen. Messages still go to the system box, so that no test can hang in one;
/// a test of the game's own box asks for it and answers it by script.
void start_graphics(bool with_drawn_message_box = false);

/// What the player sees there: only what has been presented.
PIXEL shown_pixel(int x, int y);

/// Writes what the player sees as NAME.png into the folder that $FENBROOK_SHOTS names; nothing when it is not set.
void save_screenshot(const std::string &name);

std::vector<uint8_t> bytes_of_file(const std::string &path);
