#include "engine/display/gui_utils.h"

#include "engine/display/scrman.h"
#include "engine/language/text.h"
#include "engine/report.h"

#include <algorithm>

static constexpr int CONTENT_LEFT = 100, CONTENT_RIGHT = 790;

int add_area(const RECT &rect, AREA_FORM form) { return screen_manager.display().add_area(rect, std::move(form)); }

int add_label(const PLACEMENT &place, std::string text, const LOOK &look)
{
    return screen_manager.display().add_text({.place = place, .text = std::move(text), .look = look});
}

int add_button(const PLACEMENT &place, std::string text, HOT_SPOT hot_spot, const LOOK &look)
{
    return screen_manager.display().add_text({place, std::move(text), hot_spot, look.with_flags(GUIO::PRESSABLE)});
}

int add_link(const PLACEMENT &place, std::string text, HOT_SPOT hot_spot, const LOOK &look)
{
    return add_button(place, std::move(text), hot_spot, look);
}

int add_edit_field(const PLACEMENT &place, std::string &text, int max_length, HOT_SPOT hot_spot, const LOOK &look)
{
    return screen_manager.display().add_text({place, text, hot_spot, look.with_flags(GUIO::EDIT_FIELD), max_length, &text});
}

int add_picture(const PLACEMENT &place, std::string path)
{
    return add_label(place, std::move(path), {.flags = GUIO::SHOWS_PICTURE});
}
int add_line(int x1, int y1, int x2, int y2, PIXEL colour)
{
    return add_label({x1, y1, x2, y2}, "", {.box = BOX_LINE, .fill = colour});
}
void add_hot_key(char character, HOT_SPOT hot_spot) { screen_manager.display().add_hot_key(character, hot_spot); }

int add_drop_down(int owner, int style, PIXEL colour)
{
    if (owner == NO_OBJECT) return NO_AREA;
    // The list of an entry opens beside it, so that it doesn't cover the other entries.
    if (screen_manager.display().object(owner).is_list_entry) style &= ~LIST_BELOW;
    return screen_manager.display().add_area({}, {.box = BOX_BUTTON | style, .colour = colour}, owner);
}

int add_entry(int list, std::string text, HOT_SPOT hot_spot, bool ticked, const LOOK &look)
{
    if (list == NO_AREA) return NO_OBJECT;
    return add_button(in_cell(list, 0, 0), std::move(text), hot_spot, look.with_flags(ticked ? GUIO::TICK_MARK : 0));
}

LOOK dead_look(const LOOK &look)
{
    const RGB fill = split_colour(look.fill);
    // Green looks brightest to the eye, and blue hardly counts.
    const bool too_dark_to_engrave = fill.red + 2 * fill.green < 150;
    return too_dark_to_engrave ? look.with_colour(scale_colour(colour_grey, 90)) : look.with_format(look.format | TEXT_ENGRAVED);
}

int add_disabled_entry(int list, std::string text, const LOOK &look)
{
    if (list == NO_AREA) return NO_OBJECT;
    return add_label(in_cell(list, 0, 0), std::move(text), dead_look(look));
}

int add_separator(int list, const LOOK &look) { return add_disabled_entry(list, "", look.with_box(BOX_SEPARATOR)); }

bool draw_list_columns(const RECT &rect, std::vector<LIST_BUTTON> buttons, const BUTTON_GRID &grid)
{
    if (buttons.empty() || grid.columns < 1) {
        report_error("a list without buttons");
        return false;
    }
    if (grid.sorted) std::ranges::stable_sort(buttons, {}, &LIST_BUTTON::text);
    const int area = add_area(rect, {.columns = grid.columns, .rows = grid.rows});
    const int count = int(buttons.size()), in_last_row = count % grid.columns;
    constexpr int GAP = 2;
    const int width = (rect.width() - GAP * (grid.columns - 1)) / grid.columns;
    const int last_row_width = (width + GAP) * in_last_row - GAP;
    const int last_row_left = rect.x1 + (rect.width() - last_row_width) / 2;

    for (int index = 0; index < count; index++) {
        const LIST_BUTTON &button = buttons[index];
        const int column = index % grid.columns, left = last_row_left + column * (width + GAP);
        // Only the buttons of an incomplete last row have a place of their own. An empty RECT fills the cell.
        const RECT centred = index < count - in_last_row ? RECT{} : RECT{left, 0, left + width - 1, 0};
        add_button(in_cell(area, column, index / grid.columns, centred), button.text, button.hot_spot,
                   {.box = BOX_SHADED | BOX_BORDER | (button.selected ? BOX_FOCUS : 0),
                    .fill = colour_navy,
                    .font = button.font.value_or(grid.font),
                    .colour = button.colour.value_or(button.selected ? colour_yellow : colour_light_grey)});
    }
    return true;
}

/// Breaks a text that is too wide at the last blank before which it fits.
static std::string in_two_lines(std::string text, int font, int width)
{
    if (get_text_width(font, text) <= width) return text;
    size_t blank = text.rfind(' ');
    while (blank != text.npos && blank > 0 && get_text_width(font, text.substr(0, blank)) > width)
        blank = text.rfind(' ', blank - 1);
    if (blank != text.npos) text[blank] = '\n';
    return text;
}

static void add_tab_row(std::span<const LIST_BUTTON> tabs, const RECT &rect)
{
    constexpr PIXEL TAB_COLOUR = make_colour(32, 0, 96);
    constexpr int ROOM_FOR_MARK = 14;
    add_area(rect, {.box = BOX_SHADED});
    const int row = add_area(rect, {.columns = int(tabs.size())});
    for (int column = 0; const LIST_BUTTON &tab : tabs) {
        PIXEL colour = tab.leads_away ? colour_light_cyan : colour_light_grey;
        if (tab.selected) colour = colour_yellow;
        const int room = rect.width() / int(tabs.size()) - 2 * (tab.leads_away ? ROOM_FOR_MARK : 2);
        add_button(in_cell(row, column++, 0), in_two_lines(tab.text, tab.font.value_or(1), room), tab.hot_spot,
                   {.box = BOX_BUTTON | (tab.selected ? BOX_FOCUS : 0),
                    .fill = TAB_COLOUR,
                    .font = tab.font.value_or(1),
                    .colour = tab.colour.value_or(colour),
                    .flags = tab.leads_away ? GUIO::PLAY_MARK : 0});
    }
}

bool draw_list(const std::vector<LIST_BUTTON> &tabs, int &top, int &bottom, LARGER_ROW larger)
{
    constexpr size_t MOST_TABS = 12, MOST_IN_ONE_ROW = 5;
    constexpr int HEIGHT = 35, ROOM = 45;
    if (tabs.empty() || tabs.size() > MOST_TABS) {
        report_error("no tabs, or too many");
        return false;
    }
    size_t on_top = tabs.size();
    if (tabs.size() > MOST_IN_ONE_ROW) on_top = larger == LARGER_ON_TOP ? (tabs.size() + 1) / 2 : tabs.size() / 2;

    add_tab_row(std::span(tabs).first(on_top), {CONTENT_LEFT, top, CONTENT_RIGHT, top + HEIGHT});
    top += ROOM;
    if (on_top == tabs.size()) return true;
    add_tab_row(std::span(tabs).subspan(on_top), {CONTENT_LEFT, bottom - HEIGHT, CONTENT_RIGHT, bottom});
    bottom -= ROOM;
    return true;
}

void add_back_next_buttons(bool back, bool next)
{
    const int strip = add_area({CONTENT_LEFT, 555, CONTENT_RIGHT, 590}, {.columns = {3, 1}});
    const auto add = [strip](int column, const std::string &text, bool live, SCREEN::CODE code) {
        constexpr LOOK look = BUTTON_LOOK.with_font(3);
        if (live) add_button(in_cell(strip, column, 0), text, {code}, look);
        else add_label(in_cell(strip, column, 0), text, look.with_format(TEXT_CENTRED | TEXT_ENGRAVED));
    };
    add(0, format_message("Back"), back, SCREEN::BACK);
    add(1, format_message("Next"), next, SCREEN::FORWARD);
}

void add_back_next_buttons() { add_back_next_buttons(!screen_manager.is_oldest_screen(), !screen_manager.is_newest_screen()); }

int add_page_indicator(int right, int y, int page, int page_count, const PAGE_COMMANDS &commands)
{
    constexpr int SIZE = 20, STEP = 22, FONT = 2;
    const auto add_arrow = [&](const char *symbol, const char *plain, HOT_SPOT step, bool live) {
        add_button({right - SIZE, y, right, y + SIZE}, truetype_fonts ? symbol : plain, live ? step : HOT_SPOT(),
                   BUTTON_LOOK.with_fill(colour_navy).with_font(truetype_fonts ? SYMBOL_FONT : 1));
        right -= STEP;
    };
    const auto page_text = [page_count](int number) {
        return format_message("Pg <%d - page>/<%d - maximum page>", number, page_count);
    };
    // In the symbol font the characters / + * . are arrows.
    if (commands.last.command) add_arrow("/", ">>", commands.last, page < page_count);
    add_arrow("+", ">", commands.next, page < page_count);

    const int width = get_text_width(FONT, page_text(page_count)) + 10;
    add_label({right - width, y, right, y + SIZE}, page_text(page), {.box = BOX_SHADED, .font = FONT, .colour = colour_yellow});
    right -= width + STEP - SIZE;

    add_arrow("*", "<", commands.previous, page > 1);
    const int left = right - SIZE;
    if (commands.first.command) add_arrow(".", "<<", commands.first, page > 1);
    return left;
}
