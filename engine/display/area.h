// An area is a part of a screen: a box, a table of objects that scrolls, or a drop-down list.
#pragma once

#include "engine/display/guio.h"

#include <vector>

/// The columns or rows of an area: a number of equal parts, `= 3`, or weights, `= {5, 24, 10}`. A part with weight 0 is hidden.
struct AREA_SHARES {
    std::vector<int> weights;

    AREA_SHARES(int count = 1) : weights(count > 0 ? count : 0, 1) {}
    AREA_SHARES(std::initializer_list<int> list) : weights(list) {}
    AREA_SHARES(std::vector<int> list) : weights(std::move(list)) {}
    int count() const { return int(weights.size()); }
};

// Bits for AREA_FORM::box beside those of BOX_STYLE.
constexpr int AREA_NO_MARGINS = 0x1;
constexpr int AREA_GRID = 0x80000; ///< draws only lines, between equal rows and columns
constexpr int LIST_BELOW = 0x100;  ///< a drop-down list opens below or above its owner, not beside it
/// Part of the interface; unused. For a list beside its owner: the side on which it opens, and the edge at which both are level.
/// Without these bits its place on the screen decides.
constexpr int LIST_TO_LEFT = 0x100000, LIST_TO_RIGHT = 0x200000, LIST_ALIGN_BOTTOM = 0x400000, LIST_ALIGN_TOP = 0x800000;

struct AREA_FORM {
    AREA_SHARES columns;
    AREA_SHARES rows; ///< the rows that fit; an area with more rows gets a scroll bar
    int box = AREA_NO_MARGINS;
    PIXEL colour = colour_black;
    int *top_row = nullptr; ///< a member of the screen that keeps the scroll position when the screen is built again
};

struct AREA {
    enum BAR_PART { NO_PART, UP_BUTTON, DOWN_BUTTON, ABOVE_THUMB, BELOW_THUMB, THUMB };
    struct SPAN {
        int from = 0, to = 0;
    };
    static constexpr int SCROLL_BAR_ROOM = 22;

    RECT rect;
    AREA_FORM form;
    int owner = NO_OBJECT;  ///< the object that opens this drop-down list
    std::vector<int> cells; ///< indices of the objects in the area, sorted by row
    int last_row = 0;       ///< the highest row that has an object
    int top_row = 0;
    bool shown = true;
    std::vector<SPAN> column_spans, row_spans; ///< in pixels from the area's top left corner
    int thumb_top = 0;                         ///< in pixels from the top of the track
    BAR_PART pressed_part = NO_PART;

    bool is_drop_down() const { return owner != NO_OBJECT; }
    /// The highest value that `top_row` can have; 0 if all rows fit.
    int scroll_range() const;
    bool has_scroll_bar() const { return scroll_range() > 0; }
    void layout();
    void set_top_row(int row);
    /// Sets the rectangle of one of the area's objects, and hides the object if it is scrolled out of sight.
    void place(GUIO &cell) const;
    void draw_frame() const;

    RECT bar() const;
    RECT track() const;
    RECT thumb() const;
    BAR_PART bar_part_at(int x, int y) const;
    /// Moves the top of the thumb to `y`, and scrolls the rows to match.
    void drag_thumb_to(int y);
    void draw_scroll_bar() const;
};
