// A football pitch on the screen, and where the positions stand on it.
#pragma once

#include "engine/display/gui_utils.h"

constexpr PIXEL colour_grass = make_colour(0, 64, 0), colour_grass_stripe = make_colour(0, 56, 0);
/// The box of a shape that is only an outline.
constexpr int BOX_OUTLINE = BOX_BORDER | BOX_PLAIN_BORDER;

/// Its markings are in true proportion at `scale` pixels a yard. Lying, the goals are left and right. In an area it is the
/// darker backdrop of whatever later areas show. Answers the playing rectangle.
enum PITCH_POSE { STANDING, LYING };
RECT draw_pitch(const RECT &box, PITCH_POSE pose, int scale, int area = NO_AREA);

struct SCREEN_POINT {
    int x = 0, y = 0;
};
/// On a standing pitch with the own goal at the bottom. With a man in the centre lane the others of his line stand wider.
SCREEN_POINT get_position_point(uint16_t position, const RECT &playing, bool centre_lane_taken);
