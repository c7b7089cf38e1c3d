#include "engine/display/plot.h"

#include "engine/display/gui_utils.h"
#include "engine/report.h"

#include <algorithm>
#include <cstdlib>

/// At least 1, because a graph of one match has a single value.
int PLOT::AXIS::units() const { return std::max(std::abs(to - from), 1); }

int PLOT::AXIS::position(int value, int first_pixel, int last_pixel) const
{
    const int64_t along = std::clamp<int64_t>(from <= to ? int64_t(value) - from : int64_t(from) - value, 0, units());
    return first_pixel + int(along * (last_pixel - first_pixel) / units());
}

int PLOT::AXIS::step(int length, int pixels) const
{
    int size = 1;
    while (size < units() && int64_t(size) * length / units() <= pixels) size++;
    return size;
}

int PLOT::add_series(PIXEL colour, std::string label)
{
    all_series.push_back({colour, std::move(label)});
    return int(all_series.size()) - 1;
}

void PLOT::add_point(int series, int x, int y)
{
    if (series < 0 || series >= int(all_series.size())) return report_error("a point for a series that does not exist");
    all_series[series].points.push_back({x, y});
}

void PLOT::draw(RECT rect, const std::string &x_label, const std::string &y_label) const
{
    clip_rect(rect.x1, rect.y1, rect.x2, rect.y2, rect);
    const RECT box{rect.x1 + 20, rect.y1 + 20, rect.x2, rect.y2 - 30};
    draw_axes(box, x_label, y_label);
    for (const SERIES &series : all_series) {
        std::optional<POINT> previous;
        for (const POINT &point : series.points) {
            const POINT to{across.position(point.x, box.x1, box.x2), down.position(point.y, box.y1, box.y2)};
            const POINT from = previous.value_or(to);
            // Two lines make one that is two pixels thick.
            add_line(from.x, from.y, to.x, to.y, series.colour);
            add_line(from.x, from.y - 1, to.x, to.y - 1, series.colour);
            previous = to;
        }
    }
}

void PLOT::draw_axes(const RECT &box, const std::string &x_label, const std::string &y_label) const
{
    add_area(box,
             {.columns = std::min(across.units(), box.width()), .rows = std::min(down.units(), box.height()), .box = AREA_GRID});
    for (const RECT &frame : {box, RECT{box.x1 - 1, box.y1 - 1, box.x2 + 1, box.y2 + 1}}) {
        add_line(frame.x1, frame.y1, frame.x1, frame.y2, colour_blue);
        add_line(frame.x1, frame.y1, frame.x2, frame.y1, colour_blue);
        add_line(frame.x1, frame.y2, frame.x2, frame.y2, colour_black);
        add_line(frame.x2, frame.y1, frame.x2, frame.y2, colour_black);
    }
    add_label({box.x1, box.y2 + 20, box.x2, box.y2 + 30}, x_label);
    add_label({box.x1, box.y1 - 20, box.x2, box.y1}, y_label, {.format = TEXT_LEFT});

    const int x_step = across.step(box.x2 - box.x1, 15), y_step = down.step(box.y2 - box.y1, 10);
    // An x axis that runs downwards would get no numbers.
    for (int value = across.from; value <= across.to; value += x_step) {
        const int x = across.position(value, box.x1, box.x2);
        add_label({x - 10, box.y2, x + 10, box.y2 + 20}, std::to_string(value));
    }
    for (int value = std::min(down.from, down.to); value <= std::max(down.from, down.to); value += y_step) {
        const int y = down.position(value, box.y1, box.y2);
        add_label({box.x1 - 20, y - 10, box.x1, y + 10}, std::to_string(value));
    }
}
