// What the screens for browsing the game share: controls, tabs, menus, and lists of cells.
#pragma once

#include "game/screens/game_screen.h"

/// One of several of which one is chosen.
void add_option_button(const PLACEMENT &place, const std::string &text, bool chosen, HOT_SPOT hot_spot);

/// The room that the tabs leave for a view. Its controls come first, then its title, then its content.
struct VIEW_FRAME {
    static constexpr int LEFT = 110, RIGHT = 780, CONTROL_WIDTH = 125, CONTROL_HEIGHT = 20;
    int top = 80, bottom = 545;

    /// The places of the controls count from their own edge.
    RECT left_control(int place = 0) const;
    RECT right_control(int place = 0) const;
    RECT content() const { return {LEFT, top + 65, RIGHT, bottom}; }
    RECT whole() const { return {LEFT, top, RIGHT, bottom}; }
    RECT below_controls(bool has_controls = true) const { return {LEFT, top + (has_controls ? 25 : 0), RIGHT, bottom}; }
    /// In the row of the controls, between so many at its left and its right.
    void add_title_between_controls(const std::string &text, int left, int right) const;
    void add_title(const std::string &text, HOT_SPOT link = {}) const;
    /// "<< Date" and "Date >>"; a step without a command is dead.
    void add_steps(const std::string &back_text, HOT_SPOT back, const std::string &forward_text, HOT_SPOT forward) const;
};

/// A title bar that keeps clear of the buttons in its corners.
void add_title_between_buttons(const std::string &text, TITLE_COLOURS colours);
/// The button in its right corner, and the list behind the small one in its left corner.
int add_title_button(const std::string &text, TITLE_COLOURS colours, HOT_SPOT hot_spot = {});
int add_title_switcher(TITLE_COLOURS colours);
/// A button with its drop-down list, which it answers.
int add_menu(const RECT &rect, const std::string &text);
/// "Pg 2/5" between its buttons, which turn `page`, a member of the screen that counts from 0. It is kept within the pages.
void add_page_turner(int right, int y, int &page, int pages);

/// A value that the manager may choose. It is dead unless it is possible.
template <class VALUE> struct CHOICE {
    std::string text;
    VALUE value;
    bool possible = true;
};
template <class VALUE> using CHOICES = std::vector<CHOICE<std::type_identity_t<VALUE>>>;
/// Entries of a menu that set a member of the screen. `afterwards` may see to what depends on it.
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
/// The same as buttons in a row of an area, from a column on.
template <class VALUE> void add_options(int area, int row, int column, VALUE &chosen, const CHOICES<VALUE> &choices)
{
    for (const auto &[text, value, possible] : choices)
        add_option_button(in_cell(area, column++, row), text, possible && value == chosen,
                          on_click_if(possible, [&chosen, value] { chosen = value; }));
}
/// A tab that shows another side of the screen; without a task it is dead.
LIST_BUTTON make_tab(const std::string &text, bool selected, TASK show);
/// One that leads to another screen; without a command it is dead.
LIST_BUTTON make_tab_away(const std::string &text, HOT_SPOT hot_spot);
/// One that sets a member of the screen, as the choices do.
template <class VALUE> LIST_BUTTON make_tab(VALUE &chosen, const CHOICE<std::type_identity_t<VALUE>> &choice,
                                            const std::function<void()> &afterwards = {})
{
    const auto choose = [&chosen, value = choice.value, afterwards] {
        chosen = value;
        if (afterwards) afterwards();
    };
    return make_tab(choice.text, choice.value == chosen, task_if(choice.possible, choose));
}
/// Stands in the place of a view that has nothing to show.
void add_message(const RECT &rect, const std::string &text);
/// "Wolverhampton Wand.." where even the smallest font is too wide.
std::string cut_to_width(const std::string &text, int font, int width);

struct CELL {
    std::string text;
    LOOK look = {};
    HOT_SPOT hot_spot = {};
    bool small = false; ///< for a column of long texts, of which only the shortest would fit in the list's font
};
inline CELL in_small_print(CELL cell) { return cell.small = true, cell; }
CELL text_cell(const std::string &text, PIXEL colour = colour_light_grey, HOT_SPOT hot_spot = {});   ///< at the left
CELL figure_cell(const std::string &text, PIXEL colour = colour_light_grey, HOT_SPOT hot_spot = {}); ///< in the middle
CELL figure_cell(int number, PIXEL colour = colour_light_grey);
CELL index_cell(const std::string &text, HOT_SPOT hot_spot = {});  ///< a date or a rank, at the head of a row
CELL result_cell(const std::string &text, HOT_SPOT hot_spot = {}); ///< a score or a sum, at its end
CELL header_cell(const std::string &text, HOT_SPOT hot_spot = {});
/// A click sorts the list by this column; yellow while it is.
CELL sort_heading(const std::string &text, HOT_SPOT sort, bool is_sorted);
/// The teams of human managers stand out in yellow. Without a record these three are empty.
/// A club has the name that it has, or had, in the competition.
CELL club_cell(const CLUB *club, const COMP_RECORD *comp = nullptr, bool reserves = false);
CELL person_cell(const STAFF *person, PIXEL colour = colour_light_grey);
CELL nation_cell(const NATION *nation); ///< its three letters

/// A shaded table that is filled row by row and scrolls when it must. A text too wide for its cell gets a smaller font.
class LISTING
{
public:
    static constexpr int HEADINGS_HEIGHT = 20;

    LISTING(const RECT &rect, std::vector<int> weights, int font, int *top_row = nullptr);
    /// The headings stay in sight above it; they must know whether its rows will need a scroll bar.
    static LISTING with_headings(RECT rect, const std::vector<int> &weights, const std::vector<CELL> &headings, int row_count,
                                 int font, int *top_row = nullptr);
    /// Of two columns: what is told, and how it is. The values begin where wrapped texts do, with or without a scroll bar.
    static LISTING of_facts(const RECT &rect, std::vector<int> weights, int font, int *top_row = nullptr);
    /// Of one that shows so many rows.
    static int height_of(int rows, int font);

    void put(int column, const CELL &cell);
    void add_row(const std::vector<CELL> &cells = {});
    /// Across all columns, with a rule under it.
    void add_heading(const std::string &text, HOT_SPOT hot_spot = {});
    /// A small line in the middle, which explains the row above.
    void add_note(const std::string &text);
    /// A line along the top of the coming row, from a column up to before another; -1: to the edge.
    void add_rule(PIXEL colour, int first_column = 0, int end_column = -1);
    /// From a column to the right edge, in as many rows as it needs.
    void add_text(int column, const COMP_TEXT &text, PIXEL colour = colour_yellow);
    void add_text(int column, const WORD &words);
    /// Brings a row to the middle, as far as the list's ends allow.
    void scroll_to(int to_row) const { screen_manager.display().set_top_row(area, std::max(to_row - rows_in_sight / 2, 0)); }
    void add_fact(const std::string &name, const CELL &value) { add_row({text_cell(name), value}); }
    void add_fact(const std::string &name, const std::string &value) { add_fact(name, text_cell(value, colour_yellow)); }

    const int rows_in_sight;
    int row = 0;

private:
    int left_edge(int column) const;

    RECT rect;
    std::vector<int> weights;
    int font, area;
    bool holds_facts = false;
};

/// Any amount, in the chosen currency; `flags` are CASH_FLAG bits.
std::string format_pounds(int64_t pounds, int flags);
