// The window and its back buffer: colours, lines, boxes, shading, fades and the cursor.
//
// Drawing changes only the back buffer; `present_rect` shows a part of it in the window. A rectangle is given by two
// corners, and both belong to it. A straight line or a filled box that is not wholly on the screen is not drawn;
// slanted lines, circles and TrueType text are cut off at the edge.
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

/// Scales each channel to a percentage of its value, 255 at most.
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

/// Orders the corners and cuts the rectangle to the screen. True if nothing had to be cut off.
bool clip_rect(int x1, int y1, int x2, int y2, RECT &out);

/// The picture that is being drawn, row by row. It is seen only after `present_rect`.
extern PIXEL back_buffer[SCREEN_HEIGHT][SCREEN_WIDTH];
/// While this is true, nothing is drawn.
inline bool graphics_unavailable = true;

/// Opens the window, loads the fonts and installs the game's own message box. Called again, it switches between window and full
/// screen. False after a failure, which the player has been told.
bool init_graphics(bool full_screen, std::string_view title);
void shutdown_graphics();
bool is_full_screen();
void present_rect(int x1, int y1, int x2, int y2);

/// How lines, rectangles and circles are drawn.
enum SHAPE_STYLE { SHAPE_DOTTED = 1, SHAPE_SOLID = 2, SHAPE_FILLED = 4 };

void draw_line(int x1, int y1, int x2, int y2, int style, PIXEL colour);
void draw_rect(int x1, int y1, int x2, int y2, int style, PIXEL colour);
/// Despite the name: draws a circle in the middle of the rectangle, as high as the rectangle.
void draw_rounded_rect(int x1, int y1, int x2, int y2, int style, PIXEL colour);
/// Draws a symbol in one colour. `mask` holds a byte each for width and height, and then a byte for each pixel, row by row, which
/// is not 0 where the symbol is.
void draw_mask(int x, int y, PIXEL colour, std::span<const uint8_t> mask);
/// Darkens a rectangle to 60 percent.
void shade_rect(int x1, int y1, int x2, int y2);
/// Fades in from black if `steps` is above 0, or out to black if it is below, and shows each step.
void fade_rect(int x1, int y1, int x2, int y2, int steps);

/// The bits of a box's style. They are sent to players at other machines, so their values must not change.
enum BOX_STYLE {
    BOX_SHADED = 0x2,          ///< if several of the four backgrounds are set, the first counts: shaded, filled, across, down
    BOX_GRADIENT_ACROSS = 0x4, ///< from the colour at the left to black at the right
    BOX_GRADIENT_DOWN = 0x8,
    BOX_FILLED = 0x10,
    BOX_BORDER = 0x20, ///< a raised edge, unless combined with SUNKEN, PLAIN_BORDER or CIRCLE
    BOX_SUNKEN = 0x40,
    BOX_UNDERLINE = 0x80,
    BOX_PLAIN_BORDER = 0x200,
    BOX_LINE = 0x400,           ///< a line from corner to corner, unless combined with LINE_HORIZONTAL
    BOX_FOCUS = 0x800,          ///< a yellow frame, one pixel outside the box
    BOX_SCREEN_COLOUR = 0x1000, ///< takes the colour of the pixel at the box's top left corner
    BOX_DOTTED = 0x2000,
    BOX_LINE_HORIZONTAL = 0x4000, ///< in the middle row, unless combined with LINE_AT_TOP
    BOX_LINE_AT_TOP = 0x8000,
    BOX_CIRCLE = 0x10000,      ///< its border has `second_colour`
    BOX_INSET_END = 0x20000,   ///< moves the right and bottom edges in by two pixels
    BOX_INSET_START = 0x40000, ///< moves the left and top edges in by two pixels
    BOX_SEPARATOR = 0x1000000, ///< a groove from left to right, between the entries of a menu
    BOX_BUTTON = BOX_FILLED | BOX_BORDER,
};

void draw_box(int x1, int y1, int x2, int y2, int style, PIXEL colour, PIXEL second_colour = colour_black);

enum CURSOR_STATE { CURSOR_NONE = -1, CURSOR_NORMAL = 0, CURSOR_BUSY = 1, CURSOR_POINTING = 2 };

CURSOR_STATE get_cursor_state();
void set_cursor_state(CURSOR_STATE state);

// Part of the interface; unused.

/// The number of pixels that two rectangles share, if their right and bottom edges don't count.
int overlap_area(const RECT &a, const RECT &b);
