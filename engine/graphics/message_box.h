// The game's own message box. Callers use `message_box` of report.h, which leads here while the graphics are up.
#pragma once

#include <string_view>

/// Shows the box until "Ok" is clicked or Return is pressed, then restores the screen. While one is open no other is shown.
void run_message_box(std::string_view caption, std::string_view text);
