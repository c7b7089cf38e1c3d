// The small symbols on objects and scroll bars. Only the display itself needs them.
#pragma once

#include "engine/display/display.h"

/// What stands before the text of an entry in a drop-down list.
inline const std::string ENTRY_INDENT = "     ";

enum class POINTING { UP, DOWN, LEFT, RIGHT };

/// A triangle of 7 by 4 pixels in the middle of a rectangle.
void draw_triangle(const RECT &around, POINTING direction, PIXEL colour);
/// Shows on which side of its owner a list opens.
void draw_drop_down_arrow(const GUIO &owner, const RECT &list);
