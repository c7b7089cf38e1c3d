// What screens are built from. Everything here adds to the screen that is being built and answers the number of the new object
// or area, or -1 when the display is full. screen.h opens with an example.
#pragma once

#include "engine/display/display.h"

class COMP_TEXT;

constexpr LOOK BUTTON_LOOK{.box = BOX_BUTTON, .fill = colour_grey};
constexpr LOOK ENTRY_LOOK{
    .box = BOX_FILLED, .fill = colour_green, .pressed_fill = colour_yellow, .format = TEXT_LEFT, .colour = colour_black};
constexpr LOOK FIELD_LOOK{.box = BOX_BUTTON | BOX_SUNKEN, .fill = colour_dark_navy, .format = TEXT_LEFT, .font = 2};
/// The same look for something that can't be pressed now.
LOOK dead_look(const LOOK &look);

// Single objects and areas

int add_area(const RECT &rect, AREA_FORM form = {});
/// A text or a box that takes no clicks.
int add_label(const PLACEMENT &place, std::string text, const LOOK &look = {});
int add_button(const PLACEMENT &place, std::string text, HOT_SPOT hot_spot = {}, const LOOK &look = BUTTON_LOOK);
/// A button that looks like a label: a name in a list.
int add_link(const PLACEMENT &place, std::string text, HOT_SPOT hot_spot, const LOOK &look = {});
/// Every key is copied into `text` at once, which must live as long as the screen. The event comes when a changed field is left.
int add_edit_field(const PLACEMENT &place, std::string &text, int max_length, HOT_SPOT hot_spot = {},
                   const LOOK &look = FIELD_LOOK);
int add_picture(const PLACEMENT &place, std::string path);
int add_line(int x1, int y1, int x2, int y2, PIXEL colour);
void add_hot_key(char character, HOT_SPOT hot_spot);

// Drop-down lists

/// A list that opens from a button: below it, or with a `style` of 0 beside it. Of an entry it is the sub-list, always beside it.
int add_drop_down(int owner, int style = LIST_BELOW, PIXEL colour = colour_green);
int add_entry(int list, std::string text, HOT_SPOT hot_spot = {}, bool ticked = false, const LOOK &look = ENTRY_LOOK);
/// An entry that cannot be chosen now.
int add_disabled_entry(int list, std::string text, const LOOK &look = ENTRY_LOOK);
int add_separator(int list, const LOOK &look = ENTRY_LOOK);

// Texts of several lines

struct TEXT_BLOCK {
    int rows = 1;
    int box = BOX_SHADED;
    PIXEL fill = colour_black;
    int font = 2;
    PIXEL colour = colour_light_grey;
};
/// A short text stands in the middle; a long one is wrapped from the top, and scrolls when it must. Its names can be clicked.
void draw_text_block(const RECT &rect, const COMP_TEXT &text, const TEXT_BLOCK &block);
void draw_text(const RECT &rect, const std::string &text, const TEXT_BLOCK &block);

struct WRAPPING {
    int font = 2;
    PIXEL colour = colour_light_grey;
    bool centred = false;
    bool first_line_only = false;
    int rows_in_sight = 0; ///< with more lines than these, room is left for a scroll bar; 0 never
};
/// Wraps a text between two edges into an area, from a row on, with a link over each of its names. Answers the last row used.
int add_wrapped_text(int area, int left, int right, int row, const COMP_TEXT &text, const WRAPPING &wrapping = {});

// Rows of buttons

struct LIST_BUTTON {
    std::string text;
    HOT_SPOT hot_spot;
    bool selected = false;
    bool leads_away = false;     ///< of a tab: to another screen
    std::optional<int> font;     ///< none: the list's
    std::optional<PIXEL> colour; ///< none: the one of its state
};

struct BUTTON_GRID {
    int columns = 1, rows = 1;
    int font = 3;
    bool sorted = false;
};
/// A grid of buttons whose last row is centred. False after a report when there are none.
bool draw_list_columns(const RECT &rect, std::vector<LIST_BUTTON> buttons, const BUTTON_GRID &grid);

/// Which row has one tab more than the other when their number is odd.
enum LARGER_ROW { LARGER_AT_BOTTOM, LARGER_ON_TOP };
/// Up to twelve tabs: under `top`, and from six on half of them over `bottom`. Both lines move in by the room taken.
bool draw_list(const std::vector<LIST_BUTTON> &tabs, int &top, int &bottom, LARGER_ROW larger = LARGER_AT_BOTTOM);

/// Their commands are SCREEN::BACK and SCREEN::FORWARD. Without arguments they are live where the history goes on.
void add_back_next_buttons(bool back, bool next);
void add_back_next_buttons();

/// Without a command for the first or last page that button is left out.
struct PAGE_COMMANDS {
    HOT_SPOT first, previous, next, last;
};
/// "Pg 2/5" between its buttons, from the right edge leftwards. Answers the x at which it begins.
int add_page_indicator(int right, int y, int page, int page_count, const PAGE_COMMANDS &commands);
