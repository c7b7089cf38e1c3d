#include "game/screens/tactics/pitch_view.h"

#include "engine/report.h"
#include "game/database/position.h"

namespace {

/// Draws a pitch whose goals are at the left and right: x is along it, y across. For a standing pitch, x and y are swapped.
struct PITCH_PAINTER {
    bool lying;
    int area;
    PIXEL lines;

    RECT turned(const RECT &rect) const { return lying ? rect : RECT{rect.y1, rect.x1, rect.y2, rect.x2}; }
    void shape(RECT rect, int box, PIXEL colour) const
    {
        if (rect.x1 > rect.x2) std::swap(rect.x1, rect.x2);
        add_label(area == NO_AREA ? PLACEMENT(turned(rect)) : in_cell(area, 0, 0, turned(rect)), "",
                  {.box = box, .fill = colour, .colour = colour});
    }
    void outline(const RECT &rect) const { shape(rect, BOX_OUTLINE, lines); }
    void circle(int x, int y, int radius) const
    {
        shape({x - radius, y - radius, x + radius, y + radius}, BOX_CIRCLE | BOX_BORDER, lines);
    }

    /// Draws one end of the pitch. `yard` is the length of a yard in pixels, negative at the right end.
    void end(int goal_line, int middle, int yard, const RECT &middle_stripe) const
    {
        const int size = std::abs(yard), spot = goal_line + 12 * yard, edge = goal_line + 18 * yard;
        circle(spot, middle, 10 * size);
        shape({goal_line + yard, middle - 10 * size, edge, middle + 10 * size}, BOX_FILLED, colour_grass); // leaves only the arc
        shape({goal_line + yard, middle_stripe.y1, edge, middle_stripe.y2}, BOX_FILLED, colour_grass_stripe);
        shape({spot, middle, spot, middle}, BOX_FILLED, lines);
        outline({goal_line, middle - 10 * size, goal_line + 6 * yard, middle + 10 * size});
        outline({goal_line, middle - 22 * size, edge, middle + 22 * size});
    }
};

} // namespace

RECT draw_pitch(const RECT &whole, PITCH_POSE pose, int scale, int area)
{
    const PITCH_PAINTER paint{pose == LYING, area, area == NO_AREA ? colour_green : make_colour(0, 80, 0)};
    const RECT box = paint.turned(whole);
    const auto stripe = [&](int seventh) {
        return RECT{box.x1 + 1, box.y1 + seventh * (box.y2 - box.y1) / 7, box.x2 - 1,
                    box.y1 + (seventh + 1) * (box.y2 - box.y1) / 7};
    };
    paint.shape(box, area == NO_AREA ? BOX_BUTTON : BOX_BUTTON | BOX_SUNKEN, colour_grass);
    for (const int seventh : {1, 3, 5}) paint.shape(stripe(seventh), BOX_FILLED, colour_grass_stripe);

    const RECT playing{box.x1 + 2 * scale, box.y1 + 2 * scale, box.x2 - 2 * scale, box.y2 - 2 * scale};
    const int halfway = playing.x1 + playing.width() / 2, middle = playing.y1 + playing.height() / 2;
    paint.outline(playing);
    paint.shape({halfway, playing.y1, halfway, playing.y2}, BOX_FILLED, paint.lines);
    paint.circle(halfway, middle, 10 * scale);
    paint.end(playing.x1, middle, scale, stripe(3));
    paint.end(playing.x2, middle, -scale, stripe(3));
    return paint.turned(playing);
}

RECT add_pitch_dialog(const RECT &box, const std::string &title, int scale)
{
    add_area(WHOLE_SCREEN, {.box = BOX_SHADED});
    const int frame = add_area(box, {.box = BOX_BUTTON, .colour = colour_grass_stripe});
    add_label(in_cell(frame, 0, 0, {box.x1 + 10, box.y1 + 10, box.x2 - 10, box.y1 + 55}), title,
              PITCH_DIALOG_BUTTON.with_font(5).with_colour(colour_yellow));
    draw_pitch({box.x1 + 20, box.y1 + 75, box.x2 - 20, box.y2 - 60}, LYING, scale, frame);
    return {box.x1 + 25, box.y1 + 80, box.x2 - 25, box.y2 - 65};
}

SCREEN_POINT get_position_point(uint16_t position, const RECT &playing, bool centre_lane_taken)
{
    const int width = playing.x2 - playing.x1, height = playing.y2 - playing.y1;
    const int role = role_index(position), lane = lane_index(position);
    if (role < 0 || lane < 0) report_error("a position without a role or a lane");
    if (role <= 0 || lane < 0) return {playing.x1 + width / 2, playing.y2 - 10};
    // How far the line of each role is above the own goal line. The lanes are at tenths or eighths of the width.
    const int up[ROLE_COUNT] = {
        0, height / 12 + 15, height / 6 + 20, 2 * height / 6 + 10, 3 * height / 6, 4 * height / 6, 5 * height / 6};
    constexpr int EIGHTHS[LANE_COUNT] = {1, 3, 4, 5, 7};
    return {playing.x1 + (centre_lane_taken ? (2 * lane + 1) * width / 10 : EIGHTHS[lane] * width / 8), playing.y2 - up[role]};
}

RECT get_name_place(SCREEN_POINT at, const RECT &playing, bool centre_lane_taken)
{
    constexpr int GAP = 6;
    const int between_players = (playing.x2 - playing.x1) / (centre_lane_taken ? 5 : 4), half = (between_players - GAP) / 2;
    return {at.x - half, at.y + 7, at.x + half, at.y + 21};
}
