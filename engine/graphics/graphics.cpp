// Draws shapes into the back buffer. A box is drawn in parts, from its background to its frame: `draw_box` at the end lists them.
#include "engine/graphics/graphics.h"

#include "engine/graphics/picture.h"
#include "engine/platform/platform.h"

#include <algorithm>
#include <array>
#include <cstdlib>

PIXEL back_buffer[SCREEN_HEIGHT][SCREEN_WIDTH];

namespace {

constexpr int SHADE_PERCENT = 60;
constexpr int FADE_STEP_MS = 15;

/// Scales many pixels by the same percentage, with a table for each channel.
class COLOUR_SCALE
{
public:
    explicit COLOUR_SCALE(int percent)
    {
        for (int value = 0; value < 64; value++) {
            green[value] = scale_colour(PIXEL(value << 5), percent);
            red_or_blue[value / 2] = scale_colour(PIXEL(value / 2), percent);
        }
    }
    PIXEL operator()(PIXEL pixel) const
    {
        return PIXEL(red_or_blue[pixel >> 11] << 11 | green[pixel >> 5 & 63] | red_or_blue[pixel & 31]);
    }

private:
    std::array<PIXEL, 32> red_or_blue;
    std::array<PIXEL, 64> green;
};

bool drawable(int x1, int y1, int x2, int y2, RECT &rect) { return !graphics_unavailable && clip_rect(x1, y1, x2, y2, rect); }
bool on_screen(int x, int y) { return x >= 0 && x < SCREEN_WIDTH && y >= 0 && y < SCREEN_HEIGHT; }

/// True if a line has a pixel at this step. Dotted lines have four pixels and then a gap of two.
bool is_inked(int step, bool solid) { return solid || step % 6 < 4; }

void draw_straight_line(const RECT &line, bool solid, PIXEL colour)
{
    for (int y = line.y1; y <= line.y2; y++)
        for (int x = line.x1; x <= line.x2; x++)
            if (is_inked(x - line.x1 + y - line.y1, solid)) back_buffer[y][x] = colour;
}

void draw_slanted_line(int x1, int y1, int x2, int y2, bool solid, PIXEL colour)
{
    const bool steep = std::abs(y2 - y1) > std::abs(x2 - x1);
    if (steep) {
        std::swap(x1, y1);
        std::swap(x2, y2);
    }
    if (x1 > x2) {
        std::swap(x1, x2);
        std::swap(y1, y2);
    }
    const int length = x2 - x1, rise = std::abs(y2 - y1);
    int error = 2 * rise - length, visible = 0;
    for (int along = x1, across = y1; along <= x2; along++) {
        const int x = steep ? across : along, y = steep ? along : across;
        if (on_screen(x, y) && is_inked(visible++, solid)) back_buffer[y][x] = colour;
        if (error >= 0) {
            across += y2 > y1 ? 1 : -1;
            error -= 2 * length;
        }
        error += 2 * rise;
    }
}

/// False for coordinates so far outside the screen that drawing a slanted line or a circle to them would take very long.
bool within_reach(int x1, int y1, int x2, int y2)
{
    constexpr int REACH = 0x8000;
    return std::min({x1, y1, x2, y2}) > -REACH && std::max({x1, y1, x2, y2}) < REACH;
}

void draw_gradient(const RECT &box, bool across, PIXEL colour)
{
    const int last = across ? box.x2 - box.x1 : box.y2 - box.y1;
    for (int step = 0; step <= last; step++) {
        const PIXEL shade = scale_colour(colour, last ? 100 - 100 * step / last : 100);
        if (across) draw_line(box.x1 + step, box.y1, box.x1 + step, box.y2, SHAPE_SOLID, shade);
        else draw_line(box.x1, box.y1 + step, box.x2, box.y1 + step, SHAPE_SOLID, shade);
    }
}

void draw_background(const RECT &box, int style, PIXEL colour)
{
    const auto fill = style & BOX_CIRCLE ? draw_rounded_rect : draw_rect;
    if (style & BOX_SHADED) shade_rect(box.x1, box.y1, box.x2, box.y2);
    else if (style & BOX_FILLED) fill(box.x1, box.y1, box.x2, box.y2, SHAPE_FILLED, colour);
    else if (style & (BOX_GRADIENT_ACROSS | BOX_GRADIENT_DOWN)) draw_gradient(box, style & BOX_GRADIENT_ACROSS, colour);
}

int line_style(int box_style) { return box_style & BOX_DOTTED ? SHAPE_DOTTED : SHAPE_SOLID; }

/// Black can't be made lighter, so its edges and lines are navy.
PIXEL edge_colour(PIXEL colour) { return colour == colour_black ? colour_navy : colour; }

void draw_bevel(const RECT &box, int style, PIXEL colour)
{
    // A large filled box at the top of the screen is a title. It has a deeper edge.
    const bool is_title = box.x2 - box.x1 >= 50 && box.y2 - box.y1 >= 50 && box.y2 < 100 && style & BOX_FILLED;
    const int depth = is_title ? 4 : 2;
    for (int ring = 1; ring <= depth; ring++) {
        const int inset = depth - ring, contrast = 66 * ring / depth;
        const int x1 = box.x1 + inset, y1 = box.y1 + inset, x2 = box.x2 - inset, y2 = box.y2 - inset;
        PIXEL top_left = scale_colour(edge_colour(colour), 100 + contrast), bottom_right = scale_colour(colour, 100 - contrast);
        if (style & BOX_SUNKEN) std::swap(top_left, bottom_right);
        draw_line(x1, y1, x2, y1, line_style(style), top_left);
        draw_line(x1, y1, x1, y2, line_style(style), top_left);
        draw_line(x2, y1, x2, y2, line_style(style), bottom_right);
        draw_line(x1, y2, x2, y2, line_style(style), bottom_right);
    }
}

void draw_border(const RECT &box, int style, PIXEL colour, PIXEL second_colour)
{
    if (style & BOX_CIRCLE) draw_rounded_rect(box.x1, box.y1, box.x2, box.y2, line_style(style), second_colour);
    else if (style & BOX_PLAIN_BORDER) draw_rect(box.x1, box.y1, box.x2, box.y2, line_style(style), colour);
    else draw_bevel(box, style, colour);
}

void draw_box_line(RECT line, int style, PIXEL colour)
{
    if (style & BOX_LINE_HORIZONTAL) line.y1 = line.y2 = style & BOX_LINE_AT_TOP ? line.y1 : (line.y1 + line.y2) / 2;
    draw_line(line.x1, line.y1, line.x2, line.y2, line_style(style), colour);
}

void draw_separator(const RECT &box, int style, PIXEL colour)
{
    const int y = (box.y1 + box.y2) / 2;
    draw_line(box.x1 + 2, y, box.x2 - 2, y, line_style(style), scale_colour(edge_colour(colour), 66));
    draw_line(box.x1 + 2, y + 1, box.x2 - 2, y + 1, line_style(style), scale_colour(edge_colour(colour), 133));
}

} // namespace

PIXEL scale_colour(PIXEL pixel, int percent)
{
    const auto scaled = [&](int channel) { return std::clamp(channel * percent / 100, 0, 255); };
    const RGB colour = split_colour(pixel);
    return make_colour(scaled(colour.red), scaled(colour.green), scaled(colour.blue));
}

bool clip_rect(int x1, int y1, int x2, int y2, RECT &out)
{
    const RECT ordered{std::min(x1, x2), std::min(y1, y2), std::max(x1, x2), std::max(y1, y2)};
    out = {std::clamp(ordered.x1, 0, SCREEN_WIDTH - 1), std::clamp(ordered.y1, 0, SCREEN_HEIGHT - 1),
           std::clamp(ordered.x2, 0, SCREEN_WIDTH - 1), std::clamp(ordered.y2, 0, SCREEN_HEIGHT - 1)};
    return out == ordered;
}

int overlap_area(const RECT &a, const RECT &b)
{
    return std::max(0, std::min(a.x2, b.x2) - std::max(a.x1, b.x1)) * std::max(0, std::min(a.y2, b.y2) - std::max(a.y1, b.y1));
}

void present_rect(int x1, int y1, int x2, int y2)
{
    if (RECT rect; drawable(x1, y1, x2, y2, rect)) platform::show(&back_buffer[0][0], rect.x1, rect.y1, rect.x2, rect.y2);
}

void draw_line(int x1, int y1, int x2, int y2, int style, PIXEL colour)
{
    if (graphics_unavailable || !within_reach(x1, y1, x2, y2)) return;
    if (x1 != x2 && y1 != y2) draw_slanted_line(x1, y1, x2, y2, style & SHAPE_SOLID, colour);
    else if (RECT line; clip_rect(x1, y1, x2, y2, line)) draw_straight_line(line, style & SHAPE_SOLID, colour);
}

void draw_rect(int x1, int y1, int x2, int y2, int style, PIXEL colour)
{
    if (style & (SHAPE_DOTTED | SHAPE_SOLID)) {
        const int line = style & SHAPE_DOTTED ? SHAPE_DOTTED : SHAPE_SOLID;
        draw_line(x1, y1, x2, y1, line, colour);
        draw_line(x2, y1, x2, y2, line, colour);
        draw_line(x2, y2, x1, y2, line, colour);
        draw_line(x1, y2, x1, y1, line, colour);
    } else if (RECT rect; drawable(x1, y1, x2, y2, rect)) {
        for (int y = rect.y1; y <= rect.y2; y++) std::fill_n(&back_buffer[y][rect.x1], rect.width(), colour);
    }
}

void draw_rounded_rect(int x1, int y1, int x2, int y2, int style, PIXEL colour)
{
    if (graphics_unavailable || !within_reach(x1, y1, x2, y2)) return;
    const int radius = (y2 - y1 - 1) / 2, centre_x = x1 + 1 + (x2 - x1 - 1) / 2, centre_y = y1 + 1 + radius;
    const RECT allowed{std::max(x1, 0), std::max(y1, 0), std::min(x2, SCREEN_WIDTH - 1), std::min(y2, SCREEN_HEIGHT - 1)};
    const auto draw_row = [&](int half_width, int y) {
        const int left = centre_x - half_width, right = centre_x + half_width;
        if (y < allowed.y1 || y > allowed.y2) return;
        for (int x = std::max(left, allowed.x1); x <= std::min(right, allowed.x2); x++)
            if (style & SHAPE_FILLED || x == left || x == right) back_buffer[y][x] = colour;
    };
    // One eighth of the circle is computed. The four rows mirror it.
    for (int x = 0, y = radius, decision = 3 - 2 * radius; x <= y; x++) {
        if (is_inked(x, !(style & SHAPE_DOTTED))) {
            draw_row(x, centre_y - y);
            draw_row(x, centre_y + y);
            draw_row(y, centre_y - x);
            draw_row(y, centre_y + x);
        }
        // `decision` says whether the next pixel of the circle has the same `y` or is one nearer to the centre.
        if (decision < 0) {
            decision += 4 * x + 6;
        } else {
            decision += 4 * (x - y) + 10;
            y--;
        }
    }
}

void draw_mask(int x, int y, PIXEL colour, std::span<const uint8_t> mask)
{
    if (mask.size() < 2) return;
    const int width = mask[0], count = width * mask[1];
    RECT rect;
    if (count == 0 || int(mask.size()) < 2 + count || !drawable(x, y, x + width - 1, y + mask[1] - 1, rect)) return;
    for (int i = 0; i < count; i++)
        if (mask[2 + i]) back_buffer[y + i / width][x + i % width] = colour;
}

void shade_rect(int x1, int y1, int x2, int y2)
{
    static const std::vector<PIXEL> shade_of = [] {
        const COLOUR_SCALE shade(SHADE_PERCENT);
        std::vector<PIXEL> table(0x10000);
        for (size_t pixel = 0; pixel < table.size(); pixel++) table[pixel] = shade(PIXEL(pixel));
        return table;
    }();
    RECT rect;
    if (!drawable(x1, y1, x2, y2, rect)) return;
    const PIXEL *table = shade_of.data();
    for (int y = rect.y1; y <= rect.y2; y++)
        for (int x = rect.x1; x <= rect.x2; x++) back_buffer[y][x] = table[back_buffer[y][x]];
}

void fade_rect(int x1, int y1, int x2, int y2, int steps)
{
    RECT rect;
    if (steps == 0 || !drawable(x1, y1, x2, y2, rect)) return;
    const PICTURE full = *grab_picture(x1, y1, x2, y2);
    const int count = std::abs(steps);
    for (int step = 0; step <= count; step++) {
        const COLOUR_SCALE dim(100 * (steps > 0 ? step : count - step) / count);
        const PIXEL *source = full.pixels.data();
        for (int y = rect.y1; y <= rect.y2; y++)
            for (int x = rect.x1; x <= rect.x2; x++) back_buffer[y][x] = dim(*source++);
        present_rect(x1, y1, x2, y2);
        platform::pause(FADE_STEP_MS);
    }
}

void draw_box(int x1, int y1, int x2, int y2, int style, PIXEL colour, PIXEL second_colour)
{
    if (graphics_unavailable || !within_reach(x1, y1, x2, y2)) return;
    const int start_inset = style & BOX_INSET_START ? 2 : 0, end_inset = style & BOX_INSET_END ? 2 : 0;
    const RECT box{x1 + start_inset, y1 + start_inset, x2 - end_inset, y2 - end_inset};
    if (style & BOX_SCREEN_COLOUR && on_screen(box.x1, box.y1)) colour = back_buffer[box.y1][box.x1];

    draw_background(box, style, colour);
    if (style & BOX_BORDER) draw_border(box, style, colour, second_colour);
    else if (style & BOX_UNDERLINE)
        draw_line(box.x1 + 2, box.y2, box.x2 - 2, box.y2, SHAPE_DOTTED, scale_colour(edge_colour(colour), 90));
    else if (style & BOX_LINE) draw_box_line(box, style, colour);
    if (style & BOX_SEPARATOR) draw_separator(box, style, colour);
    if (style & BOX_FOCUS) draw_rect(box.x1 - 1, box.y1 - 1, box.x2 + 1, box.y2 + 1, SHAPE_SOLID, colour_yellow);
}
