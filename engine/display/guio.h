// One object of a screen: its text, its look, its place, and what a click on it means.
#pragma once

#include "engine/graphics/fonts.h"
#include "engine/graphics/graphics.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

struct PICTURE;

constexpr int NO_OBJECT = -1, NO_AREA = -1;
constexpr RECT WHOLE_SCREEN{0, 0, SCREEN_WIDTH - 1, SCREEN_HEIGHT - 1};

/// The meaning of a click. `command` is a command of the screen or a link code. `data` goes with it: a record's number, or an
/// index into a list that the screen keeps. With command 0 a click can only open a drop-down list or begin to edit a field.
struct HOT_SPOT {
    int command = 0;
    std::intptr_t data = 0;
};

/// Where an object goes: `{x1, y1, x2, y2}` on the screen, or `in_cell(...)` of an area.
struct PLACEMENT {
    RECT rect; ///< in an area, an x1 of 0 takes the column's width, and a y1 of 0 the row's height
    int area = NO_AREA;
    int column = 0, row = 0;

    PLACEMENT() = default;
    PLACEMENT(const RECT &corners) : rect(corners) {}
    PLACEMENT(int x1, int y1, int x2, int y2) : rect{x1, y1, x2, y2} {}
};
PLACEMENT in_cell(int area, int column, int row, const RECT &rect = {});

/// How an object looks and behaves. The default is small light grey text, centred, without a box.
struct LOOK {
    int box = 0; ///< BOX_STYLE bits
    PIXEL fill = colour_black;
    std::optional<PIXEL> pressed_fill; ///< if empty, the same as `fill`
    int format = TEXT_CENTRED;         ///< TEXT_FLAG bits
    int font = 1;                      ///< 1 to 7, from small to large
    PIXEL colour = colour_light_grey;  ///< of the text
    int flags = 0;                     ///< GUIO::FLAG bits

    constexpr LOOK with_box(int bits) const { return {box | bits, fill, pressed_fill, format, font, colour, flags}; }
    constexpr LOOK with_fill(PIXEL other) const { return {box, other, pressed_fill, format, font, colour, flags}; }
    constexpr LOOK with_format(int other) const { return {box, fill, pressed_fill, other, font, colour, flags}; }
    constexpr LOOK with_font(int other) const { return {box, fill, pressed_fill, format, other, colour, flags}; }
    constexpr LOOK with_colour(PIXEL other) const { return {box, fill, pressed_fill, format, font, other, flags}; }
    constexpr LOOK with_flags(int bits) const { return {box, fill, pressed_fill, format, font, colour, flags | bits}; }
};

/// One visible object.
struct GUIO {
    /// The bit 0x1 is not used.
    enum FLAG {
        PRESSABLE = 0x2,
        STAYS_RAISED = 0x4, ///< only `pressed_fill` shows that it is pressed
        EDIT_FIELD = 0x8,
        STARTS_EDITING = 0x10,
        LAST_FIELD = 0x20, ///< Tab and Return end the editing and do not go on to the next field
        DRAGGABLE = 0x40,
        NO_ARROW = 0x80,       ///< draws no arrow for its drop-down list
        RIGHT_BUTTON = 0x100,  ///< reacts to the right mouse button instead of the left one
        NO_DROP = 0x200,       ///< nothing can be dropped on it
        SHOWS_PICTURE = 0x400, ///< the text is the path of a picture
        ALTERNATING = 0x800,   ///< two texts, separated by `ALTERNATION`, take turns every second
        BLINKING = 0x1000,
        TICK_MARK = 0x2000,
        PLAY_MARK = 0x4000,    ///< an arrow to the right, for a button that opens another screen
        ACCEPTS_PATH = 0x8000, ///< ":", "\" and "/" may be typed
        ACCEPTS_QUESTION = 0x10000,
        UP_MARK = 0x20000,
        DOWN_MARK = 0x40000,
        TYPING_REPLACES = 0x80000, ///< the first key empties the field
    };
    static constexpr char ALTERNATION = 1;

    PLACEMENT place;
    std::string text;
    HOT_SPOT hot_spot;
    LOOK look;
    int max_length = 0;                 ///< of an edit field
    std::string *edit_target = nullptr; ///< a string that always has the same text as an edit field

    // The members below belong to the display.
    RECT rect;                  ///< the present position
    bool visible = true;        ///< false while it is scrolled away or in a closed list
    bool is_list_entry = false; ///< true for an entry of a drop-down list, whose text leaves room for a tick
    int drop_down = NO_AREA;
    int caret = NO_CARET;
    bool pressed = false;
    uint32_t pressed_or_released_at = 0;
    std::shared_ptr<const PICTURE> picture;
    std::string picture_path;

    bool has(int flag) const { return look.flags & flag; }
    /// The text as the player sees it.
    std::string shown_text() const;
    void draw() const;
};
