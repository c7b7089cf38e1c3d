// Measuring and drawing text (Windows-1252) in the eight fonts.
#pragma once

#include "engine/graphics/graphics.h"

#include <string>
#include <string_view>
#include <vector>

/// Fonts 1 to 7 are for text, from small to large: their lines are 15, 18, 21, 24, 27, 39 and 45 pixels high. Fonts 6 and 7 have
/// a shadow. Font 0 has symbols: "(" and ")" for back and forward, "*" and "+" for previous and next, "." and "/" for ten pages
/// back and on, "," and "-" for up and down.
constexpr int NO_FONT = -1, SYMBOL_FONT = 0, FONT_COUNT = 8;
constexpr int NO_CARET = -1;

/// False if text is drawn with the bitmap fonts, which have no symbols. May change at any time.
inline bool truetype_fonts = true;

/// Reads the four TrueType faces and the seven bitmap fonts from the data folder. Called by `init_graphics`.
bool load_fonts();
void release_fonts();

int get_text_width(int font, std::string_view text);
int get_font_height(int font);

/// Draws one line with its top left corner at (x, y). "|" is drawn as a blank. `caret` is the index of the character before
/// which the caret is drawn.
void draw_text_line(int x, int y, int font, PIXEL colour, std::string_view text, int caret = NO_CARET);

/// How `draw_text_box` places a text. With no flag it is centred in both directions, and lines that don't fit are cut off.
enum TEXT_FLAG {
    TEXT_LEFT = 0x1,
    TEXT_TOP = 0x2,
    TEXT_CENTRED = 0xC,   ///< the same as no flag, for callers that want to say so
    TEXT_ENGRAVED = 0x20, ///< drawn in shades of the background instead of `colour`
    TEXT_RIGHT = 0x40,
    TEXT_PASSWORD = 0x80,
    TEXT_WRAP = 0x100,
};

void draw_text_box(int x1, int y1, int x2, int y2, int flags, int font, PIXEL colour, std::string_view text,
                   int caret = NO_CARET);

/// The lines into which `draw_text_box` breaks a text in a box of this width, with the same flags.
std::vector<std::string> split_text_lines(int font, std::string_view text, int width, int flags);

/// Draws and shows the line at the bottom of the screen that says what the game is busy with. It has a progress bar
/// if `maximum` is at least 1 and `value` is not above it. With value 0 the screen is darkened first. False if there
/// is no text or no graphics.
bool show_status_line(std::string_view text, int value = 0, int maximum = 0);

/// Set by the screen manager. Marks the current screen as darkened by the status line, and returns true if
/// it was not darkened before.
inline bool (*claim_screen_darkening)() = nullptr;
