// The functions with which a screen builds itself. Most add to the screen that is being built and return the index of the new
// object or area, or -1 if the display is full. screen.h opens with an example.
#pragma once

#include "engine/display/display.h"

class COMP_TEXT;

constexpr LOOK BUTTON_LOOK{.box = BOX_BUTTON, .fill = colour_grey};
constexpr LOOK ENTRY_LOOK{
    .box = BOX_FILLED, .fill = colour_green, .pressed_fill = colour_yellow, .format = TEXT_LEFT, .colour = colour_black};
constexpr LOOK FIELD_LOOK{.box = BOX_BUTTON | BOX_SUNKEN, .fill = colour_dark_navy, .format = TEXT_LEFT, .font = 2};
/// The same look for an object that can't be pressed now.
LOOK dead_look(const LOOK &look);

// Single objects and areas

int add_area(const RECT &rect, AREA_FORM form = {});
/// Adds a text or a box that can't be clicked.
int add_label(const PLACEMENT &place, std::string text, const LOOK &look = {});
int add_button(const PLACEMENT &place, std::string text, HOT_SPOT hot_spot = {}, const LOOK &look = BUTTON_LOOK);
/// Adds a button that looks like a label, such as a name in a list.
int add_link(const PLACEMENT &place, std::string text, HOT_SPOT hot_spot, const LOOK &look = {});
/// Adds an edit field. Each key changes `text` at once, so `text` must live as long as the screen. The field's event comes when
/// the player leaves it after a change.
int add_edit_field(const PLACEMENT &place, std::string &text, int max_length, HOT_SPOT hot_spot = {},
                   const LOOK &look = FIELD_LOOK);
int add_picture(const PLACEMENT &place, std::string path);
int add_line(int x1, int y1, int x2, int y2, PIXEL colour);
void add_hot_key(char character, HOT_SPOT hot_spot);

// Drop-down lists

/// Adds a list that opens from the button `owner`: below it, or beside it if `style` is 0. If `owner` is an entry of another
/// list, the new list is its sub-list and always opens beside it.
int add_drop_down(int owner, int style = LIST_BELOW, PIXEL colour = colour_green);
int add_entry(int list, std::string text, HOT_SPOT hot_spot = {}, bool ticked = false, const LOOK &look = ENTRY_LOOK);
/// Adds an entry that can't be chosen now.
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
/// Despite the name: adds a text, in which names can be clicked. A text of one line is centred. A longer one is wrapped from the
/// top, and scrolls if it doesn't fit. `draw_text` does the same without links.
void draw_text_block(const RECT &rect, const COMP_TEXT &text, const TEXT_BLOCK &block);
void draw_text(const RECT &rect, const std::string &text, const TEXT_BLOCK &block);

struct WRAPPING {
    int font = 2;
    PIXEL colour = colour_light_grey;
    bool centred = false;
    bool first_line_only = false;
    int rows_in_sight = 0; ///< a text with more lines leaves room for a scroll bar; 0: never
};
/// Wraps a text into `area`, between the x coordinates `left` and `right` and from `row` on, with a link on each name in it.
/// Returns the last row used.
int add_wrapped_text(int area, int left, int right, int row, const COMP_TEXT &text, const WRAPPING &wrapping = {});

// Rows of buttons

struct LIST_BUTTON {
    std::string text;
    HOT_SPOT hot_spot;
    bool selected = false;
    bool leads_away = false;     ///< true for a tab that opens another screen
    std::optional<int> font;     ///< if empty, the font of the grid or row
    std::optional<PIXEL> colour; ///< if empty, the colour that shows whether the button is selected
};

struct BUTTON_GRID {
    int columns = 1, rows = 1;
    int font = 3;
    bool sorted = false;
};
/// Part of the interface; unused. Adds a grid of buttons, with the last row centred. Returns false, after an error
/// report, if there are no buttons.
bool draw_list_columns(const RECT &rect, std::vector<LIST_BUTTON> buttons, const BUTTON_GRID &grid);

/// The row that has one tab more than the other if the number of tabs is odd.
enum LARGER_ROW { LARGER_AT_BOTTOM, LARGER_ON_TOP };
/// Adds one to twelve tabs: one row below `top` and, if there are more than five, a second one above `bottom`. Moves both lines
/// inwards by the height used. Returns false, after an error report, if there are no tabs or too many.
bool draw_list(const std::vector<LIST_BUTTON> &tabs, int &top, int &bottom, LARGER_ROW larger = LARGER_AT_BOTTOM);

/// Adds the buttons "Back" and "Next", whose commands are SCREEN::BACK and SCREEN::FORWARD. The arguments say which of them can
/// be pressed; without arguments, the history decides.
void add_back_next_buttons(bool back, bool next);
void add_back_next_buttons();

/// If `first` or `last` has no command, its button is left out.
struct PAGE_COMMANDS {
    HOT_SPOT first, previous, next, last;
};
/// Adds "Pg 2/5" between its buttons, with its right edge at `right`. Returns the x coordinate of the left
/// edge of the `first` button, even if that is left out.
int add_page_indicator(int right, int y, int page, int page_count, const PAGE_COMMANDS &commands);
