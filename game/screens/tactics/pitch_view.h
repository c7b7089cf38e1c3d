// Draws a football pitch, and tells where on it the positions are.
#pragma once

#include "engine/display/gui_utils.h"

constexpr PIXEL colour_grass = make_colour(0, 64, 0), colour_grass_stripe = make_colour(0, 56, 0);
/// For the box of a shape that has only an outline.
constexpr int BOX_OUTLINE = BOX_BORDER | BOX_PLAIN_BORDER;

enum PITCH_POSE { STANDING, LYING };
/// Draws a pitch with its markings at `scale` pixels a yard, and returns the rectangle within the lines. LYING puts the goals at
/// the left and right, STANDING at the top and bottom. With an `area`, the pitch is a darker background for what is drawn over
/// it.
RECT draw_pitch(const RECT &box, PITCH_POSE pose, int scale, int area = NO_AREA);

/// Adds the frame of a small dialog over the screen below: its title, and a pitch as the background of its options. Returns the
/// rectangle for the options. The buttons belong below the pitch, in `get_dialog_buttons`.
RECT add_pitch_dialog(const RECT &box, const std::string &title, int scale);
constexpr RECT get_dialog_buttons(const RECT &box) { return {box.x1 + 10, box.y2 - 40, box.x2 - 10, box.y2 - 10}; }
constexpr LOOK PITCH_DIALOG_BUTTON{.box = BOX_BUTTON, .fill = colour_grass, .font = 3};

struct SCREEN_POINT {
    int x = 0, y = 0;
};
/// Where a position is on a STANDING pitch, with the own goal at the bottom. If `centre_lane_taken`, the line is spread more
/// evenly to make room for the player in its centre.
SCREEN_POINT get_position_point(uint16_t position, const RECT &playing, bool centre_lane_taken);
/// Where the name of the player at that point is written, below his marker. It leaves a gap to the names beside it.
RECT get_name_place(SCREEN_POINT at, const RECT &playing, bool centre_lane_taken);
