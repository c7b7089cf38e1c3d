// Mouse and keyboard on a display: scrolling and drop-down lists.
#include "engine/display/display.h"

#include "engine/graphics/input.h"

#include <utility>

namespace {

// In milliseconds.
constexpr int SCROLL_REPEAT_DELAY = 300, SCROLL_REPEAT_INTERVAL = 40;
constexpr uint32_t SUB_LIST_DELAY = 300;

constexpr int ROWS_PER_WHEEL_STEP = 3;

int rows_moved_by(const AREA &area, AREA::BAR_PART part)
{
    switch (part) {
    case AREA::UP_BUTTON: return -1;
    case AREA::DOWN_BUTTON: return 1;
    case AREA::ABOVE_THUMB: return -area.form.rows.count();
    case AREA::BELOW_THUMB: return area.form.rows.count();
    default: return 0;
    }
}

} // namespace

/// The topmost area under the mouse: an open drop-down list, or an area of the page that scrolls.
int DISPLAY::area_under_mouse(LAYER layer) const
{
    for (int index = int(areas.size()) - 1; index >= 0; index--) {
        const AREA &area = areas[index];
        const bool counts = layer == DROP_DOWN_LISTS ? area.is_drop_down() : !area.is_drop_down() && area.has_scroll_bar();
        if (counts && area.shown && area.rect.contains(mouse_x, mouse_y)) return index;
    }
    return NO_AREA;
}

void DISPLAY::scroll_to(AREA &area, int row)
{
    const int old = area.top_row;
    area.set_top_row(row);
    if (area.top_row == old) return redraw(area.bar());
    close_lists_of(area);
    arrange(area);
    redraw(area.rect);
}

/// True while the mouse holds a scroll bar, which lasts until the button is released.
bool DISPLAY::poll_scrolling(LAYER layer, bool clicked)
{
    const int pointed_at = area_under_mouse(layer);
    if (pointed_at != NO_AREA && areas[pointed_at].has_scroll_bar() && now.held_bar == NO_AREA) {
        AREA &area = areas[pointed_at];
        if (wheel_steps) scroll_to(area, area.top_row + wheel_steps * ROWS_PER_WHEEL_STEP);
        const AREA::BAR_PART part = clicked && left_button_down ? area.bar_part_at(mouse_x, mouse_y) : AREA::NO_PART;
        if (part != AREA::NO_PART) now.held_bar = pointed_at;
        if (part == AREA::THUMB) now.thumb_grip = mouse_y - area.thumb().y1;
    }
    if (now.held_bar == NO_AREA) return false;

    AREA &area = areas[now.held_bar];
    if (now.thumb_grip) {
        const int old = area.thumb_top;
        area.drag_thumb_to(mouse_y - *now.thumb_grip);
        if (area.thumb_top != old) {
            close_lists_of(area);
            arrange(area);
            redraw(area.rect);
        }
    } else {
        const AREA::BAR_PART part = left_button_down ? area.bar_part_at(mouse_x, mouse_y) : AREA::NO_PART;
        const bool changed = std::exchange(area.pressed_part, part) != part;
        const int rows = rows_moved_by(area, part);
        if (rows && take_repeat(clicked, SCROLL_REPEAT_DELAY, SCROLL_REPEAT_INTERVAL)) scroll_to(area, area.top_row + rows);
        else if (changed) redraw(area.bar());
    }
    if (!left_button_down) {
        now.held_bar = NO_AREA;
        now.thumb_grip.reset();
    }
    return true;
}

void DISPLAY::open_list(int index)
{
    AREA &list = areas[index];
    if (list.shown || list.cells.empty()) return;
    list.rect = drop_down_position(list);
    list.shown = true;
    arrange(list);
    redraw(list.rect);
}

void DISPLAY::close_list(int index)
{
    AREA &list = areas[index];
    if (!list.shown) return;
    list.shown = false;
    list.pressed_part = AREA::NO_PART;
    for (const int cell : list.cells) {
        objects[cell].pressed = false;
        if (objects[cell].drop_down != NO_AREA) close_list(objects[cell].drop_down);
    }
    if (now.open_list == index) now.open_list = NO_AREA;
    if (now.held_bar == index) {
        now.held_bar = NO_AREA;
        now.thumb_grip.reset();
    }
    arrange(list);
    redraw(list.rect);
}

void DISPLAY::close_lists_of(const AREA &area, int kept)
{
    for (const int cell : area.cells)
        if (cell != kept && objects[cell].drop_down != NO_AREA) close_list(objects[cell].drop_down);
}

/// Highlights one entry of a list, and the entries that lead to that list.
void DISPLAY::highlight_entry(int index)
{
    if (!objects[index].is_list_entry) return;
    const AREA &list = areas[objects[index].place.area];
    for (const int cell : list.cells) set_pressed(cell, cell == index);
    highlight_entry(list.owner);
}

/// Sub-lists open and close after a delay, so that the mouse can cross other entries on its way into one.
void DISPLAY::open_and_close_sub_lists()
{
    for (int index = 0; index < int(areas.size()); index++) {
        if (!areas[index].is_drop_down()) continue;
        const GUIO &owner = objects[areas[index].owner];
        const bool rested = uint32_t(tick_count) - owner.pressed_or_released_at >= SUB_LIST_DELAY;
        if (!owner.is_list_entry || !owner.visible || !rested) continue;
        if (owner.pressed) open_list(index);
        else close_list(index);
    }
}

SCREEN_EVENT DISPLAY::poll_drop_down(bool clicked)
{
    if (poll_scrolling(DROP_DOWN_LISTS, clicked)) return {};

    const int list = area_under_mouse(DROP_DOWN_LISTS);
    int entry = NO_OBJECT;
    for (int index = 0; index < int(objects.size()); index++) {
        const GUIO &object = objects[index];
        if (!object.is_list_entry || !object.has(GUIO::PRESSABLE)) continue;
        if (object.visible && object.place.area == list && object.rect.contains(mouse_x, mouse_y)) entry = index;
        // An entry with a sub-list stays highlighted, and the sub-list open, until the mouse is on another entry of its list.
        else if (object.drop_down == NO_AREA) set_pressed(index, false);
    }
    const int sub_list = entry == NO_OBJECT ? NO_AREA : objects[entry].drop_down;
    if (entry != NO_OBJECT) highlight_entry(entry);
    if (get_item_value(entry) || sub_list != NO_AREA) cursor = CURSOR_POINTING;
    open_and_close_sub_lists();

    const bool chosen = std::exchange(left_button_down, false);
    if (chosen && sub_list != NO_AREA && !get_item_value(entry)) {
        // A click on the heading of a sub-list opens it without the delay.
        close_lists_of(areas[list], entry);
        open_list(sub_list);
        return {};
    }
    if (chosen || last_char == KEY_ESCAPE) close_list(now.open_list);
    return chosen ? event_of(entry) : SCREEN_EVENT{};
}
