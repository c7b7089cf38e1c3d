// The game's own message box. Call `message_box` of report.h instead, which uses this one while there are graphics.
#pragma once

#include <string_view>

/// Shows the box until "Ok" is clicked or Return is pressed, then restores the screen. If a box is open already, does nothing.
void run_message_box(std::string_view caption, std::string_view text);
