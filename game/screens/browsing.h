// The parts of which pages are made: tabs, menus, buttons for choices, and lists of cells.
//
// A page with views begins with `draw_list` of its tabs. The room that they leave is a VIEW_FRAME. A view puts its menus into the
// first row of the frame, then its title, and then a LISTING with the content:
//
//     add_choices(add_menu(frame.left_control(), format_message("View")), order, {{format_message("Age"), BY_AGE}, ...});
//     frame.add_title(format_message("Players"));
//     LISTING list(frame.content(), {3, 1}, 3, &top_row);
//     for (const STAFF *person : people) list.add_row({person_cell(person), figure_cell(person->age)});
#pragma once

#include "game/screens/game_screen.h"

/// A button for one of several choices. The chosen one is lit and can't be clicked.
void add_option_button(const PLACEMENT &place, const std::string &text, bool chosen, HOT_SPOT hot_spot);

/// The room that the tabs leave for a view. Its controls are in the first row, its title below them, then its content.
struct VIEW_FRAME {
    static constexpr int LEFT = 110, RIGHT = 780, CONTROL_WIDTH = 125, CONTROL_HEIGHT = 20;
    int top = 80, bottom = 545;

    /// `place` counts from 0 at the left edge for left controls, and at the right edge for right ones.
    RECT left_control(int place = 0) const;
    RECT right_control(int place = 0) const;
    RECT content() const { return {LEFT, top + 65, RIGHT, bottom}; }
    RECT whole() const { return {LEFT, top, RIGHT, bottom}; }
    RECT below_controls(bool has_controls = true) const { return {LEFT, top + (has_controls ? 25 : 0), RIGHT, bottom}; }
    /// Puts the title into the row of the controls, between `left` controls and `right` controls.
    void add_title_between_controls(const std::string &text, int left, int right) const;
    void add_title(const std::string &text, HOT_SPOT link = {}) const;
    /// Adds such a title at the top of `room`, and takes its height from it.
    static void add_title_in(RECT &room, const std::string &text, HOT_SPOT link = {});
    /// Adds "<< Date" and "Date >>". A step without a command can't be clicked.
    void add_steps(const std::string &back_text, HOT_SPOT back, const std::string &forward_text, HOT_SPOT forward) const;
};

/// Adds a title bar whose text leaves room for the buttons in its corners.
void add_title_between_buttons(const std::string &text, TITLE_COLOURS colours);
/// Adds a button with a drop-down list in the title's right corner, and returns the list.
int add_title_menu(const std::string &text, TITLE_COLOURS colours);
/// Adds the button for the one thing that the manager can do now, in the same corner but wider and higher up. If `is_on`, it is
/// drawn as pressed.
int add_title_action(const std::string &text, TITLE_COLOURS colours, HOT_SPOT hot_spot, bool is_on = false);
/// Adds the small button in the title's left corner, and returns its list.
int add_title_switcher(TITLE_COLOURS colours);
/// Adds a button with a drop-down list and returns the list.
int add_menu(const RECT &rect, const std::string &text);
/// Adds "Pg 2/5" between buttons that turn the pages. `page` counts from 0 and must be a member of the screen. It is corrected if
/// there are fewer pages by now. With `turns_ten`, there are also buttons for ten pages at a time.
void add_page_turner(int right, int y, int &page, int pages, bool turns_ten = true);

/// A value that the manager may choose. If it isn't `possible`, it is shown but can't be chosen.
template <class VALUE> struct CHOICE {
    std::string text;
    VALUE value;
    bool possible = true;
};
template <class VALUE> using CHOICES = std::vector<CHOICE<std::type_identity_t<VALUE>>>;
/// Adds entries to a menu that set `chosen`, a member of the screen. `afterwards` runs after each choice.
template <class VALUE>
void add_choices(int menu, VALUE &chosen, const CHOICES<VALUE> &choices, const std::function<void()> &afterwards = {})
{
    for (const auto &[text, value, possible] : choices) {
        const auto choose = [&chosen, value, afterwards] {
            chosen = value;
            if (afterwards) afterwards();
        };
        if (possible) add_entry(menu, text, on_click(choose), value == chosen);
        else add_disabled_entry(menu, text);
    }
}
/// The same as buttons in a row of an area, beginning at `column`.
template <class VALUE> void add_options(int area, int row, int column, VALUE &chosen, const CHOICES<VALUE> &choices)
{
    for (const auto &[text, value, possible] : choices)
        add_option_button(in_cell(area, column++, row), text, possible && value == chosen,
                          on_click_if(possible, [&chosen, value] { chosen = value; }));
}
/// A tab that shows another part of the same screen. With an empty task it can't be clicked.
LIST_BUTTON make_tab(const std::string &text, bool selected, TASK show);
/// A tab that leads to another screen. Without a command it can't be clicked.
LIST_BUTTON make_tab_away(const std::string &text, HOT_SPOT hot_spot);
/// A tab that sets `chosen`, a member of the screen, as `add_choices` does.
template <class VALUE> LIST_BUTTON make_tab(VALUE &chosen, const CHOICE<std::type_identity_t<VALUE>> &choice,
                                            const std::function<void()> &afterwards = {})
{
    const auto choose = [&chosen, value = choice.value, afterwards] {
        chosen = value;
        if (afterwards) afterwards();
    };
    return make_tab(choice.text, choice.value == chosen, task_if(choice.possible, choose));
}
/// Takes the place of a list that would be empty.
void add_message(const RECT &rect, const std::string &text);
/// Shortens a text that is wider than `width` pixels: "Wolverhampton Wand.."
std::string cut_to_width(const std::string &text, int font, int width);

struct CELL {
    std::string text;
    LOOK look = {};
    HOT_SPOT hot_spot = {};
    bool small = false; ///< for columns of long texts: it gets a smaller font than the list
};
inline CELL in_small_print(CELL cell)
{
    cell.small = true;
    return cell;
}
CELL text_cell(const std::string &text, PIXEL colour = colour_light_grey, HOT_SPOT hot_spot = {});   ///< at the left
CELL figure_cell(const std::string &text, PIXEL colour = colour_light_grey, HOT_SPOT hot_spot = {}); ///< in the middle
CELL figure_cell(int number, PIXEL colour = colour_light_grey);
CELL index_cell(const std::string &text, HOT_SPOT hot_spot = {});  ///< a date or a rank, at the head of a row
CELL result_cell(const std::string &text, HOT_SPOT hot_spot = {}); ///< a score or a sum, at its end
CELL header_cell(const std::string &text, HOT_SPOT hot_spot = {});
/// The heading of a column by which a click sorts the list. It is yellow if the list is sorted by it.
CELL sort_heading(const std::string &text, HOT_SPOT sort, bool is_sorted);
/// These three are empty for null. The teams of human managers are yellow. With `comp`, a club has the name under which it plays
/// there.
CELL club_cell(const CLUB *club, const COMP_RECORD *comp = nullptr, bool reserves = false);
CELL person_cell(const STAFF *person, PIXEL colour = colour_light_grey);
CELL nation_cell(const NATION *nation); ///< the three letters of its name

/// A shaded table that is filled row by row, and scrolls if its rows need more room. A text that is too wide for its cell gets a
/// smaller font. `weights` are the widths of the columns in relation to each other; a column with weight 0 is hidden. `font` is 1
/// to 7, from small to large. `top_row` points to a member of the screen, which keeps the scroll position from build to build.
class LISTING
{
public:
    static constexpr int HEADINGS_HEIGHT = 20;

    LISTING(const RECT &rect, std::vector<int> weights, int font, int *top_row = nullptr);
    /// A list under headings that don't scroll with it. A heading that begins with blanks stands at the left of its column, all
    /// others in the middle. `row_count` tells whether the list will have a scroll bar, beside which the headings end.
    static LISTING with_headings(RECT rect, const std::vector<int> &weights, const std::vector<CELL> &headings, int row_count,
                                 int font, int *top_row = nullptr);
    /// A list of two columns, names and values, for `add_fact`. A short value begins where the lines of a long text do.
    static LISTING of_facts(const RECT &rect, std::vector<int> weights, int font, int *top_row = nullptr);
    /// Returns the height in pixels of a list that shows `rows` rows.
    static int height_of(int rows, int font);

    void put(int column, const CELL &cell);
    void add_row(const std::vector<CELL> &cells = {});
    /// Adds a heading across all columns, and a row with a line below it.
    void add_heading(const std::string &text, HOT_SPOT hot_spot = {}, PIXEL colour = colour_yellow);
    /// Adds a line that explains the row above.
    void add_note(const std::string &text);
    /// Adds a row that has only a line across all columns.
    void add_separator(PIXEL colour);
    /// Draws a line along the top of the next row, from `first_column` to the left edge of `end_column`, or to the right edge for
    /// -1.
    void add_rule(PIXEL colour, int first_column = 0, int end_column = -1);
    /// Adds a text that begins at `column` and takes as many rows as it needs.
    void add_text(int column, const COMP_TEXT &text, PIXEL colour = colour_yellow);
    void add_text(int column, const WORD &words);
    /// Scrolls until the row is in the middle, or as near to it as the list's ends allow.
    void scroll_to(int to_row) const { screen_manager.display().set_top_row(area, std::max(to_row - rows_in_sight / 2, 0)); }
    void add_fact(const std::string &name, const CELL &value) { add_row({text_cell(name), value}); }
    void add_fact(const std::string &name, const std::string &value) { add_fact(name, text_cell(value, colour_yellow)); }

    const int rows_in_sight; ///< the number of rows that fit without scrolling
    int row = 0;             ///< the row that is filled next; set it to fill groups of columns one after the other

private:
    int left_edge(int column) const;

    RECT rect;
    std::vector<int> weights;
    int font, area;
    bool holds_facts = false;
};

/// Formats any amount in the chosen currency. `flags` are CASH_FLAG bits.
std::string format_pounds(int64_t pounds, int flags);
