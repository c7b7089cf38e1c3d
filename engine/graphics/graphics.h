// The window and its back buffer: colours, lines, boxes, shading, fades and the cursor.
// Rectangles are two corners and include both. What does not lie wholly on the screen is not drawn; only slanted lines,
// circles and TrueType text are cut at the edge.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

constexpr int SCREEN_WIDTH = 800, SCREEN_HEIGHT = 600;

/// A colour on the screen: five bits of red, six of green, five of blue.
using PIXEL = uint16_t;

constexpr PIXEL make_colour(int red, int green, int blue)
{
    return PIXEL((red & 0xF8) << 8 | (green & 0xFC) << 3 | (blue & 0xF8) >> 3);
}

struct RGB {
    int red = 0, green = 0, blue = 0; ///< 0 to 255
};
constexpr RGB split_colour(PIXEL pixel) { return {pixel >> 8 & 0xF8, pixel >> 3 & 0xFC, pixel << 3 & 0xF8}; }

/// Every channel at a percentage of itself, 255 at most.
PIXEL scale_colour(PIXEL pixel, int percent);

constexpr PIXEL colour_black = make_colour(0, 0, 0);
constexpr PIXEL colour_white = make_colour(255, 255, 255);
constexpr PIXEL colour_light_grey = make_colour(224, 224, 224); ///< ordinary text
constexpr PIXEL colour_silver = make_colour(192, 192, 192);
constexpr PIXEL colour_grey = make_colour(128, 128, 128); ///< boxes and buttons
constexpr PIXEL colour_dark_grey = make_colour(64, 64, 64);
constexpr PIXEL colour_red = make_colour(255, 0, 0);
constexpr PIXEL colour_dark_red = make_colour(128, 0, 0);
constexpr PIXEL colour_orange = make_colour(255, 128, 0);
constexpr PIXEL colour_brown = make_colour(128, 64, 0);
constexpr PIXEL colour_yellow = make_colour(255, 255, 0); ///< highlights
constexpr PIXEL colour_light_yellow = make_colour(255, 255, 128);
constexpr PIXEL colour_green = make_colour(0, 128, 0);
constexpr PIXEL colour_dark_green = make_colour(0, 64, 0);
constexpr PIXEL colour_teal = make_colour(0, 128, 128);
constexpr PIXEL colour_cyan = make_colour(0, 255, 255);
constexpr PIXEL colour_light_cyan = make_colour(128, 255, 255);
constexpr PIXEL colour_blue = make_colour(0, 0, 255);
constexpr PIXEL colour_sky_blue = make_colour(0, 128, 255);
constexpr PIXEL colour_navy = make_colour(0, 0, 128); ///< title bars
constexpr PIXEL colour_dark_navy = make_colour(0, 0, 96);
constexpr PIXEL colour_purple = make_colour(128, 0, 128);
constexpr PIXEL colour_dark_purple = make_colour(64, 0, 64);

struct RECT {
    int x1 = 0, y1 = 0, x2 = 0, y2 = 0;

    int width() const { return x2 - x1 + 1; }
    int height() const { return y2 - y1 + 1; }
    bool contains(int x, int y) const { return x >= x1 && x <= x2 && y >= y1 && y <= y2; }
    bool operator==(const RECT &) const = default;
};

/// Orders the corners and cuts them to the screen. True when nothing had to be cut.
bool clip_rect(int x1, int y1, int x2, int y2, RECT &out);

/// Everything is drawn here, and seen only after `present_rect`.
extern PIXEL back_buffer[SCREEN_HEIGHT][SCREEN_WIDTH];
/// While true nothing is drawn.
inline bool graphics_unavailable = true;

/// Opens the window, loads the fonts and installs the game's own message box; called again, switches the mode.
/// False after a failure that it has told the player.
bool init_graphics(bool full_screen, std::string_view title);
void shutdown_graphics();
bool is_full_screen();
void present_rect(int x1, int y1, int x2, int y2);

/// How lines, rectangles and circles are drawn.
enum SHAPE_STYLE { SHAPE_DOTTED = 1, SHAPE_SOLID = 2, SHAPE_FILLED = 4 };

void draw_line(int x1, int y1, int x2, int y2, int style, PIXEL colour);
void draw_rect(int x1, int y1, int x2, int y2, int style, PIXEL colour);
/// The circle as high as the rectangle, in its middle.
void draw_rounded_rect(int x1, int y1, int x2, int y2, int style, PIXEL colour);
/// A one-colour symbol: a byte each for width and height, then a byte a pixel, row by row, not 0 where the symbol is.
void draw_mask(int x, int y, PIXEL colour, std::span<const uint8_t> mask);
/// Darkens to 60 percent.
void shade_rect(int x1, int y1, int x2, int y2);
/// Fades in from black (steps above 0) or out to black (below 0), presenting every step.
void fade_rect(int x1, int y1, int x2, int y2, int steps);

/// The bits of a box's style. They travel to network players, so their values are fixed.
enum BOX_STYLE {
    BOX_SHADED = 0x2,          ///< of the four backgrounds the first holds: shaded, filled, across, down
    BOX_GRADIENT_ACROSS = 0x4, ///< from the colour at the left to black
    BOX_GRADIENT_DOWN = 0x8,
    BOX_FILLED = 0x10,
    BOX_BORDER = 0x20, ///< a raised bevel, unless sunken, plain or a circle
    BOX_SUNKEN = 0x40,
    BOX_UNDERLINE = 0x80,
    BOX_PLAIN_BORDER = 0x200,
    BOX_LINE = 0x400,           ///< from corner to corner, unless horizontal
    BOX_FOCUS = 0x800,          ///< a yellow frame one pixel outside
    BOX_SCREEN_COLOUR = 0x1000, ///< the colour is that of the pixel at the top left corner
    BOX_DOTTED = 0x2000,
    BOX_LINE_HORIZONTAL = 0x4000, ///< on the middle row, unless at the top
    BOX_LINE_AT_TOP = 0x8000,
    BOX_CIRCLE = 0x10000,      ///< its border has the second colour
    BOX_INSET_END = 0x20000,   ///< right and bottom edges two pixels in
    BOX_INSET_START = 0x40000, ///< left and top edges two pixels in
    BOX_SEPARATOR = 0x1000000,
    BOX_BUTTON = BOX_FILLED | BOX_BORDER,
};

void draw_box(int x1, int y1, int x2, int y2, int style, PIXEL colour, PIXEL second_colour = colour_black);

enum CURSOR_STATE { CURSOR_NONE = -1, CURSOR_NORMAL = 0, CURSOR_BUSY = 1, CURSOR_POINTING = 2 };

CURSOR_STATE get_cursor_state();
void set_cursor_state(CURSOR_STATE state);

// Nothing in the game asks for this yet

/// The area that two rectangles share; here the right and bottom edges are outside.
int overlap_area(const RECT &a, const RECT &b);
