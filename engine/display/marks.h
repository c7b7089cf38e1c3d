// The small symbols on objects and scroll bars. Only the display uses them.
#pragma once

#include "engine/display/display.h"

/// Put before the text of each entry in a drop-down list, to leave room for a tick.
inline const std::string ENTRY_INDENT = "     ";

enum class POINTING { UP, DOWN, LEFT, RIGHT };

/// Draws a triangle, 7 by 4 pixels or 4 by 7, in the middle of a rectangle.
void draw_triangle(const RECT &around, POINTING direction, PIXEL colour);
/// Draws an arrow on `owner` that shows on which side its list opens.
void draw_drop_down_arrow(const GUIO &owner, const RECT &list);
