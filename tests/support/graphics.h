// The headless screen with the game's fonts.
#pragma once

#include "engine/graphics/graphics.h"

#include <string>
#include <vector>

/// Starts graphics and fonts with a black screen. Messages go to the system box, in which no test can hang. A test of the game's
/// own message box asks for it and answers it by script.
void start_graphics(bool with_drawn_message_box = false);

/// A pixel as the player sees it: drawing that has not been presented does not count.
PIXEL shown_pixel(int x, int y);

/// Saves the visible screen as `name`.png in the folder $FENBROOK_SHOTS. Does nothing if that is not set.
void save_screenshot(const std::string &name);

std::vector<uint8_t> bytes_of_file(const std::string &path);
