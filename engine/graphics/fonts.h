// Measuring and drawing text (Windows-1252) in the eight fonts.
#pragma once

#include "engine/graphics/graphics.h"

#include <string>
#include <string_view>
#include <vector>

/// Fonts 1 to 7 are text of rising size, with line heights of 15, 18, 21, 24, 27, 39 and 45; 6 and 7 cast a shadow.
/// Font 0 holds symbols: "(" ")" back and forward, "*" "+" previous and next, "." "/" first and last, "," "-" up and down.
constexpr int NO_FONT = -1, SYMBOL_FONT = 0, FONT_COUNT = 8;
constexpr int NO_CARET = -1;

/// False draws with the bitmap fonts, which have no symbols. May change at any time.
inline bool truetype_fonts = true;

/// Reads the four faces and the seven bitmap fonts from the data folder. `init_graphics` calls it.
bool load_fonts();
void release_fonts();

int get_text_width(int font, std::string_view text);
int get_font_height(int font);

/// One line with its top left corner at (x, y). "|" is drawn as a blank. The caret stands before the character of its index.
void draw_text_line(int x, int y, int font, PIXEL colour, std::string_view text, int caret = NO_CARET);

/// Without any of them a text is centred both ways, and what does not fit a line is cut off.
enum TEXT_FLAG {
    TEXT_LEFT = 0x1,
    TEXT_TOP = 0x2,
    TEXT_CENTRED = 0xC,   ///< changes nothing, and says so
    TEXT_ENGRAVED = 0x20, ///< in shades of the background instead of the colour
    TEXT_RIGHT = 0x40,
    TEXT_PASSWORD = 0x80,
    TEXT_WRAP = 0x100,
};

void draw_text_box(int x1, int y1, int x2, int y2, int flags, int font, PIXEL colour, std::string_view text,
                   int caret = NO_CARET);

/// The lines that `draw_text_box` makes of a text in a box of that width, with the same flags.
std::vector<std::string> split_text_lines(int font, std::string_view text, int width, int flags);

/// Draws and presents the line at the foot of the screen that tells what the game is busy with, with a bar when the maximum
/// is at least 1 and the value not above it. Value 0 darkens the screen first. False without a text or without graphics.
bool show_status_line(std::string_view text, int value = 0, int maximum = 0);

/// Set by the screens: marks the current screen as darkened by the status line, and answers whether it was not yet.
inline bool (*claim_screen_darkening)() = nullptr;
