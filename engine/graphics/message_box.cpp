#include "engine/graphics/message_box.h"

#include "engine/graphics/fonts.h"
#include "engine/graphics/input.h"
#include "engine/graphics/picture.h"
#include "engine/language/text.h"
#include "engine/platform/platform.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int FONT = 1, POLL_MS = 10;
constexpr int MIN_WIDTH = 200, MAX_WIDTH = 600, MARGIN = 12, BUTTON_WIDTH = 75;
constexpr int USUAL_TOP = 242, USUAL_BOTTOM = 357, USUAL_LINES = 3;

struct MESSAGE_BOX {
    std::string caption, text, label = format_message("Ok");
    RECT frame, title, body, button;
    bool pressed = false;

    MESSAGE_BOX(std::string_view its_caption, std::string_view its_text) : caption(its_caption), text(its_text)
    {
        const int width = std::clamp(get_text_width(FONT, text) + 2 * MARGIN, MIN_WIDTH, MAX_WIDTH);
        // A long text makes the box taller, so that it does not cover the title and the button.
        const int lines = int(split_text_lines(FONT, text, width - 2 * MARGIN, TEXT_WRAP).size());
        const int growth = std::clamp(((lines - USUAL_LINES) * get_font_height(FONT) + 1) / 2, 0, USUAL_TOP);
        const int left = (SCREEN_WIDTH - width) / 2, button_left = left + (width - BUTTON_WIDTH) / 2;
        frame = {left, USUAL_TOP - growth, left + width - 1, USUAL_BOTTOM + growth};
        title = {frame.x1 + 2, frame.y1 + 2, frame.x2 - 2, frame.y1 + 22};
        body = {frame.x1 + MARGIN, frame.y1 + 24, frame.x2 - MARGIN, frame.y2 - 42};
        button = {button_left, frame.y2 - 39, button_left + BUTTON_WIDTH - 1, frame.y2 - 15};
    }

    void draw() const
    {
        draw_box(frame.x1, frame.y1, frame.x2, frame.y2, BOX_BUTTON, colour_grey);
        draw_rect(title.x1, title.y1, title.x2, title.y2, SHAPE_FILLED, colour_navy);
        draw_text_box(title.x1 + 8, title.y1, title.x2 - 8, title.y2, TEXT_LEFT, FONT, colour_light_grey, caption);
        draw_text_box(body.x1, body.y1, body.x2, body.y2, TEXT_CENTRED | TEXT_WRAP, FONT, colour_light_grey, text);
        draw_box(button.x1, button.y1, button.x2, button.y2, BOX_BUTTON | (pressed ? BOX_SUNKEN : 0), colour_grey);
        const int in = pressed ? 2 : 0;
        draw_text_box(button.x1 + in, button.y1 + in, button.x2 + in, button.y2 + in, TEXT_CENTRED, FONT, colour_light_grey,
                      label);
        present();
    }

    void present() const { present_rect(frame.x1, frame.y1, frame.x2, frame.y2); }

    /// True if the player has closed the box.
    bool handle_input()
    {
        const bool over_button = button.contains(mouse_x, mouse_y);
        set_cursor_state(over_button ? CURSOR_POINTING : CURSOR_NORMAL);
        if (pressed && !left_button_down && over_button) return true;
        const bool goes_down = !pressed && left_button_down && over_button, comes_up = pressed && !left_button_down;
        if (goes_down || comes_up) {
            pressed = goes_down;
            draw();
        }
        return last_key == KEY_RETURN;
    }

    std::vector<platform::headless::SHOWN_TEXT> shown_texts() const
    {
        return {{caption, title.x1, title.y1, title.x2, title.y2},
                {text, body.x1, body.y1, body.x2, body.y2},
                {label, button.x1, button.y1, button.x2, button.y2}};
    }
};

} // namespace

void run_message_box(std::string_view caption, std::string_view text)
{
    static bool is_open = false;
    if (std::exchange(is_open, true)) return;
    MESSAGE_BOX box(caption, text);
    const std::optional<PICTURE> covered = grab_picture(box.frame.x1, box.frame.y1, box.frame.x2, box.frame.y2);
    const CURSOR_STATE cursor = get_cursor_state();
    auto texts_below = std::exchange(platform::headless::list_texts, [&] { return box.shown_texts(); });

    box.draw();
    last_key = 0; // a Return from before must not close the box unread
    for (pump_messages(); !box.handle_input(); pump_messages()) platform::wait(POLL_MS);

    // Clicks and keys that were meant for the box must not reach the screen below.
    last_key = last_char = 0;
    left_click_pending = right_click_pending = false;
    platform::headless::list_texts = std::move(texts_below);
    set_cursor_state(cursor);
    if (covered) put_picture(box.frame.x1, box.frame.y1, *covered);
    box.present();
    is_open = false;
}
