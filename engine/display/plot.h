// A line graph that is added to the screen that is being built.
#pragma once

#include "engine/graphics/graphics.h"

#include <string>
#include <vector>

class PLOT
{
public:
    /// The values at the four edges. With `y_top` 1 and `y_bottom` 20, the leader of a table is on top.
    PLOT(int x_left, int y_top, int x_right, int y_bottom) : across{x_left, x_right}, down{y_top, y_bottom} {}

    /// Returns the index of the new series, from 0.
    int add_series(PIXEL colour, std::string label = {});
    void add_point(int series, int x, int y);
    void draw(RECT rect, const std::string &x_label, const std::string &y_label) const;

private:
    struct AXIS {
        int from, to;

        int units() const;
        int position(int value, int first_pixel, int last_pixel) const;
        /// The smallest step between two numbers on the axis that keeps them more than `pixels` apart. `length` is
        /// the axis's length in pixels.
        int step(int length, int pixels) const;
    };
    struct POINT {
        int x, y;
    };
    struct SERIES {
        PIXEL colour;
        std::string label; ///< part of the interface; not drawn
        std::vector<POINT> points;
    };

    AXIS across, down;
    std::vector<SERIES> all_series;

    void draw_axes(const RECT &box, const std::string &x_label, const std::string &y_label) const;
};
