// A part of a screen: a box, a table of objects that scrolls, or a drop-down list.
#pragma once

#include "engine/display/guio.h"

#include <vector>

/// Equal parts, `= 3`, or weights, `= {5, 24, 10}`. A weight of 0 hides its part.
struct AREA_SHARES {
    std::vector<int> weights;

    AREA_SHARES(int count = 1) : weights(count > 0 ? count : 0, 1) {}
    AREA_SHARES(std::initializer_list<int> list) : weights(list) {}
    AREA_SHARES(std::vector<int> list) : weights(std::move(list)) {}
    int count() const { return int(weights.size()); }
};

// Bits that an area's box may have beside those of BOX_STYLE.
constexpr int AREA_NO_MARGINS = 0x1;
constexpr int AREA_GRID = 0x80000; ///< only lines between equal rows and columns
constexpr int LIST_BELOW = 0x100;  ///< a drop-down list opens below or above its owner, not beside it
constexpr int LIST_TO_LEFT = 0x100000, LIST_TO_RIGHT = 0x200000, LIST_ALIGN_BOTTOM = 0x400000, LIST_ALIGN_TOP = 0x800000;

struct AREA_FORM {
    AREA_SHARES columns;
    AREA_SHARES rows; ///< those in sight; with more there is a scroll bar
    int box = AREA_NO_MARGINS;
    PIXEL colour = colour_black;
    int *top_row = nullptr; ///< a member of the screen, in which the list's position outlives rebuilds
};

/// A box, a table of objects that scrolls, or a drop-down list.
struct AREA {
    enum BAR_PART { NO_PART, UP_BUTTON, DOWN_BUTTON, ABOVE_THUMB, BELOW_THUMB, THUMB };
    struct SPAN {
        int from = 0, to = 0;
    };
    static constexpr int SCROLL_BAR_ROOM = 22;

    RECT rect;
    AREA_FORM form;
    int owner = NO_OBJECT;  ///< the object whose drop-down list this is
    std::vector<int> cells; ///< objects, by row
    int last_row = 0;
    int top_row = 0;
    bool shown = true;
    std::vector<SPAN> column_spans, row_spans; ///< counted from the corner
    int thumb_top = 0;                         ///< counted from the top of the track
    BAR_PART pressed_part = NO_PART;

    bool is_drop_down() const { return owner != NO_OBJECT; }
    /// The highest top row; 0 when all rows are in sight.
    int scroll_range() const;
    bool has_scroll_bar() const { return scroll_range() > 0; }
    void layout();
    void set_top_row(int row);
    /// Gives one of its objects its rectangle, or hides it.
    void place(GUIO &cell) const;
    void draw_frame() const;

    RECT bar() const;
    RECT track() const;
    RECT thumb() const;
    BAR_PART bar_part_at(int x, int y) const;
    /// Moves the thumb pixel by pixel, and the rows with it.
    void drag_thumb_to(int y);
    void draw_scroll_bar() const;
};
