// Opening and closing the window, and its cursor.
#include "engine/graphics/fonts.h"
#include "engine/graphics/graphics.h"
#include "engine/graphics/message_box.h"
#include "engine/graphics/picture.h"
#include "engine/platform/platform.h"
#include "engine/report.h"

static bool fonts_loaded = false, shows_full_screen = false;
static CURSOR_STATE cursor_state = CURSOR_NONE;

/// Sets the icon for title bar and task list: the centre circle of a pitch.
static void set_icon()
{
    constexpr int SIZE = 64, LAST = SIZE - 1, MIDDLE = SIZE / 2;
    const auto draw_disc = [](int radius, PIXEL colour) {
        draw_rounded_rect(MIDDLE - radius, MIDDLE - radius, MIDDLE + radius, MIDDLE + radius, SHAPE_FILLED, colour);
    };
    draw_rect(0, 0, LAST, LAST, SHAPE_FILLED, colour_green);
    draw_disc(24, colour_white);
    draw_disc(19, colour_green);
    draw_rect(0, MIDDLE - 2, LAST, MIDDLE + 2, SHAPE_FILLED, colour_white);
    draw_disc(8, colour_white);
    if (const std::optional<PICTURE> icon = grab_picture(0, 0, LAST, LAST)) platform::set_icon(icon->pixels.data(), SIZE);
}

bool init_graphics(bool full_screen, std::string_view title)
{
    graphics_unavailable = true;
    drawn_message_box = nullptr;
    if (!platform::open_window(title, full_screen)) {
        message_box("Error", std::string("Unable to initialise the graphics in ") + (full_screen ? "full screen" : "windowed") +
                                 " mode (" + platform::get_window_failure() +
                                 ") - please ensure that the game is started on a desktop with at least 800 x 600 pixels");
        return false;
    }
    const bool first_time = !fonts_loaded;
    if (first_time && !load_fonts()) {
        message_box("Error", "Unable to load the fonts");
        return false;
    }
    fonts_loaded = true;
    graphics_unavailable = false;
    if (first_time) {
        set_cursor_state(CURSOR_BUSY);
        set_icon();
    }
    shows_full_screen = full_screen;
    drawn_message_box = run_message_box;
    draw_rect(0, 0, SCREEN_WIDTH - 1, SCREEN_HEIGHT - 1, SHAPE_FILLED, colour_black);
    present_rect(0, 0, SCREEN_WIDTH - 1, SCREEN_HEIGHT - 1);
    return true;
}

void shutdown_graphics()
{
    graphics_unavailable = true;
    drawn_message_box = nullptr;
    cursor_state = CURSOR_NONE;
    fonts_loaded = false;
    release_fonts();
    platform::close_window();
}

bool is_full_screen() { return shows_full_screen; }
CURSOR_STATE get_cursor_state() { return cursor_state; }

void set_cursor_state(CURSOR_STATE state)
{
    if (state == cursor_state) return;
    cursor_state = state;
    if (state != CURSOR_NONE) platform::set_cursor(platform::CURSOR(state));
}
