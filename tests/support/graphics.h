// The headless screen with the game's fonts.
#pragma once

#include "engine/graphics/graphics.h"

#include <string>
#include <vector>

/// Starts graphics and fonts with a black screen. Messages go to the system's message box, which does not wait in tests. With
/// `with_drawn_message_box` the game draws its own, and the test must close it by a click or a key.
void start_graphics(bool with_drawn_message_box = false);

/// A pixel as the player sees it: drawing that has not been presented does not count.
PIXEL shown_pixel(int x, int y);

/// Saves the visible screen as `name`.png in the folder $FENBROOK_SHOTS. Does nothing if that is not set.
void save_screenshot(const std::string &name);

std::vector<uint8_t> bytes_of_file(const std::string &path);
