// A line graph, made of objects of the screen that is being built.
#pragma once

#include "engine/graphics/graphics.h"

#include <string>
#include <vector>

class PLOT
{
public:
    /// The values at the left and top edges, then at the right and bottom: places 1 to 20 put the leader on top.
    PLOT(int x_left, int y_top, int x_right, int y_bottom) : across{x_left, x_right}, down{y_top, y_bottom} {}

    /// Answers the number of the new series, from 0.
    int add_series(PIXEL colour, std::string label = {});
    void add_point(int series, int x, int y);
    void draw(RECT rect, const std::string &x_label, const std::string &y_label) const;

private:
    struct AXIS {
        int from, to;

        int units() const;
        int position(int value, int first_pixel, int last_pixel) const;
        /// The smallest step between numbers that puts them more than so many pixels apart.
        int step(int length, int pixels) const;
    };
    struct POINT {
        int x, y;
    };
    struct SERIES {
        PIXEL colour;
        std::string label;
        std::vector<POINT> points;
    };

    AXIS across, down;
    std::vector<SERIES> all_series;

    void draw_axes(const RECT &box, const std::string &x_label, const std::string &y_label) const;
};
