// Mouse and keyboard on a display: hot keys, presses, dragging, and blinking objects.
#include "engine/display/display.h"

#include "engine/graphics/input.h"

#include <algorithm>
#include <cctype>
#include <utility>

namespace {

/// In milliseconds, like all times in this file.
constexpr int BUTTON_REPEAT_DELAY = 500, BUTTON_REPEAT_INTERVAL = 80;
constexpr uint32_t ALTERNATION_PERIOD = 1000, BLINKING_PERIOD = 100;

bool under_mouse(const GUIO &object) { return object.rect.contains(mouse_x, mouse_y); }
bool button_held_for(const GUIO &object) { return object.has(GUIO::RIGHT_BUTTON) ? right_button_down : left_button_down; }

/// True once in every `period`. `last` is when it was true the last time; this function keeps it up to date.
bool take_tick(uint32_t &last, uint32_t period)
{
    if (uint32_t(tick_count) - last < period) return false;
    last = tick_count;
    return true;
}

/// Exchanges the two texts of an ALTERNATING object. A text without a separator takes turns with nothing.
std::string other_part_first(const std::string &text)
{
    const size_t middle = text.find(GUIO::ALTERNATION);
    return (middle == std::string::npos ? "" : text.substr(middle + 1)) + GUIO::ALTERNATION + text.substr(0, middle);
}

} // namespace

SCREEN_EVENT DISPLAY::poll_input()
{
    // The later presses of a double or triple click must not answer a question that the first one has opened.
    if (left_click_pending && is_new_popup) {
        if (is_double_click) left_click_pending = left_button_down = false;
        else is_new_popup = false;
    }
    const bool left_click = std::exchange(left_click_pending, false), right_click = std::exchange(right_click_pending, false);
    std::optional<HOT_SPOT> anywhere = take_hot_key();
    if (!anywhere && left_click) anywhere = std::exchange(left_click_event, {});
    if (!anywhere && right_click) anywhere = std::exchange(right_click_event, {});

    cursor = CURSOR_NORMAL;
    SCREEN_EVENT event;
    if (anywhere) {
        event = {.command = anywhere->command, .data = anywhere->data};
        left_button_down = right_button_down = false;
    } else {
        // A click counts even if the button was released during long work or by a rebuild before this poll.
        const bool left_tap = left_click && !left_button_down, right_tap = right_click && !right_button_down;
        left_button_down |= left_tap;
        right_button_down |= right_tap;
        update_blinking();
        if (now.dragged != NO_OBJECT) event = poll_object_drag();
        else if (now.open_list != NO_AREA) event = poll_drop_down(left_click);
        else event = poll_normal(left_click || right_click);
        left_button_down &= !left_tap;
        right_button_down &= !right_tap;
    }
    last_key = 0;
    last_char = 0;
    wheel_steps = 0;
    set_cursor_state(cursor);
    return event;
}

std::optional<HOT_SPOT> DISPLAY::take_hot_key()
{
    const unsigned char typed = last_char;
    if (!typed || now.open_list != NO_AREA || (now.field != NO_OBJECT && typed != KEY_RETURN && typed != KEY_ESCAPE)) return {};
    for (const HOT_KEY &key : hot_keys)
        if (std::tolower(static_cast<unsigned char>(key.character)) == std::tolower(typed)) return key.hot_spot;
    return {};
}

void DISPLAY::update_blinking()
{
    const bool alternate = take_tick(alternated_at, ALTERNATION_PERIOD), blink = take_tick(blinked_at, BLINKING_PERIOD);
    if (!alternate && !blink) return;
    for (GUIO &object : objects) {
        const bool alternates = alternate && object.has(GUIO::ALTERNATING), blinks = blink && object.has(GUIO::BLINKING);
        if (alternates) object.text = other_part_first(object.text);
        if (blinks) std::swap(object.look.fill, object.look.colour);
        if ((alternates || blinks) && object.visible) redraw(object.rect);
    }
}

SCREEN_EVENT DISPLAY::event_of(int index) const
{
    if (index == NO_OBJECT) return {};
    return {.object = index, .command = get_item_value(index), .data = get_item_data(index)};
}

void DISPLAY::set_pressed(int index, bool pressed)
{
    GUIO &object = objects[index];
    if (object.pressed == pressed) return;
    object.pressed = pressed;
    object.pressed_or_released_at = tick_count;
    const bool shows = !object.has(GUIO::STAYS_RAISED) || object.look.pressed_fill.value_or(object.look.fill) != object.look.fill;
    if (object.visible && (object.look.box & BOX_BUTTON) && shows) redraw(object.rect);
}

void DISPLAY::settle()
{
    if (now.open_list != NO_AREA) close_list(now.open_list);
    for (int index = 0; index < int(objects.size()); index++) set_pressed(index, false);
}

/// Returns true if a held button acts now, and then sets the time of its next action. It acts at once when `first` is true, then
/// after `delay`, then every `interval`. An ordinary click lasts for many polls and must act only once.
bool DISPLAY::take_repeat(bool first, int delay, int interval)
{
    if (!first && int32_t(uint32_t(tick_count) - now.repeat_at) < 0) return false;
    now.repeat_at = tick_count + (first ? delay : interval);
    return true;
}

SCREEN_EVENT DISPLAY::poll_normal(bool clicked)
{
    if (const int changed = poll_edit_fields(clicked && left_button_down); changed != NO_OBJECT) return event_of(changed);
    if (poll_scrolling(PAGE_AREAS, clicked)) return {};

    // A click that has ended an edit still presses the button under the mouse, even if the mouse button is up again by now.
    const bool owed = std::exchange(now.click_owed, false);
    // If objects overlap, the last one polled is pressed.
    int candidate = NO_OBJECT;
    for (const int index : polling_order()) {
        const GUIO &object = objects[index];
        if (object.has(GUIO::EDIT_FIELD) && under_mouse(object)) cursor = CURSOR_POINTING;
        const bool pointed_at = object.has(GUIO::PRESSABLE) && under_mouse(object);
        const bool held = pointed_at && (button_held_for(object) || (owed && !object.has(GUIO::RIGHT_BUTTON | GUIO::DRAGGABLE)));
        set_pressed(index, held);
        if (held) candidate = index;
        if (pointed_at && (object.hot_spot.command || object.drop_down != NO_AREA)) cursor = CURSOR_POINTING;
    }
    const bool first = std::exchange(now.held_object, candidate) != candidate || clicked;
    if (candidate == NO_OBJECT || !take_repeat(first, BUTTON_REPEAT_DELAY, BUTTON_REPEAT_INTERVAL)) return {};
    return activate(candidate);
}

SCREEN_EVENT DISPLAY::activate(int index)
{
    const GUIO &object = objects[index];
    if (object.drop_down != NO_AREA) {
        open_list(object.drop_down);
        if (areas[object.drop_down].shown) now.open_list = object.drop_down;
        left_button_down = right_button_down = false;
        return object.hot_spot.command ? event_of(index) : SCREEN_EVENT{};
    }
    if (!object.has(GUIO::DRAGGABLE)) return event_of(index);
    now.dragged = index;
    now.drag_x = mouse_x;
    now.drag_y = mouse_y;
    return {};
}

void DISPLAY::move_drag_outline(std::optional<RECT> outline)
{
    const std::optional<RECT> old = std::exchange(now.drag_outline, outline);
    if (old == outline) return;
    if (old) redraw(*old);
    if (outline) redraw(*outline);
}

SCREEN_EVENT DISPLAY::poll_object_drag()
{
    const RECT from = objects[now.dragged].rect;
    const int dx = std::min(std::max(mouse_x - now.drag_x, -from.x1), WHOLE_SCREEN.x2 - from.x2);
    const int dy = std::min(std::max(mouse_y - now.drag_y, -from.y1), WHOLE_SCREEN.y2 - from.y2);
    const RECT outline{from.x1 + dx, from.y1 + dy, from.x2 + dx, from.y2 + dy};
    if (button_held_for(objects[now.dragged])) {
        poll_scrolling(PAGE_AREAS);
        // The wheel may have scrolled the object. The outline stays with the mouse.
        now.drag_x += objects[now.dragged].rect.x1 - from.x1;
        now.drag_y += objects[now.dragged].rect.y1 - from.y1;
        move_drag_outline(outline);
        return {};
    }
    move_drag_outline({});
    SCREEN_EVENT event = event_of(std::exchange(now.dragged, NO_OBJECT));
    event.dropped_on.rect = outline;
    set_pressed(event.object, false);
    now.held_object = NO_OBJECT;
    // If objects overlap, the first one polled gets the drop, unlike a press.
    for (const int index : polling_order()) {
        const GUIO &target = objects[index];
        if (!target.has(GUIO::PRESSABLE) || target.has(GUIO::NO_DROP) || !under_mouse(target)) continue;
        event.dropped_on = {index, target.hot_spot.command, target.hot_spot.data, outline};
        break;
    }
    return event;
}

/// True if the player can bring the object into sight by scrolling or by opening its list.
bool DISPLAY::can_come_into_sight(int index) const
{
    GUIO object = objects[index];
    if (object.place.area == NO_AREA) return object.rect.width() > 0 && object.rect.height() > 0;
    AREA area = areas[object.place.area];
    area.form.top_row = nullptr; // or the copy would scroll the screen's own list
    area.shown = true;
    area.set_top_row(object.place.row);
    area.place(object);
    return object.visible;
}

std::optional<SCREEN_EVENT> DISPLAY::press_from_elsewhere(int index) const
{
    if (!is_object(index) || !drawn || !can_come_into_sight(index)) return {};
    const GUIO &object = objects[index];
    const bool acts = object.has(GUIO::PRESSABLE) && !object.has(GUIO::DRAGGABLE) && object.hot_spot.command;
    if (!acts && !object.has(GUIO::EDIT_FIELD)) return {};
    return event_of(index);
}

std::optional<SCREEN_EVENT> DISPLAY::drop_from_elsewhere(int index, int target, const RECT &outline) const
{
    const auto in_sight = [this](int each, int flags) {
        return is_object(each) && objects[each].has(flags) && can_come_into_sight(each);
    };
    if (!drawn || !in_sight(index, GUIO::DRAGGABLE)) return {};
    if (target != NO_OBJECT && (!in_sight(target, GUIO::PRESSABLE) || objects[target].has(GUIO::NO_DROP))) return {};
    if (outline.x1 < 0 || outline.y1 < 0 || outline.x2 > WHOLE_SCREEN.x2 || outline.y2 > WHOLE_SCREEN.y2) return {};
    SCREEN_EVENT event = event_of(index);
    event.dropped_on = {target, get_item_value(target), get_item_data(target), outline};
    return event;
}
