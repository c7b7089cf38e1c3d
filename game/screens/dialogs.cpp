#include "engine/graphics/input.h"
#include "game/database/person_names.h"
#include "game/manager/human_manager.h"
#include "game/screens/game_screen.h"
#include "game/shell/game.h"
#include "game/shell/game_world.h"

#include <utility>

static AFTERWARDS waiting_work;

SCREEN::CODE close_popup_then(AFTERWARDS work)
{
    waiting_work = std::move(work);
    return SCREEN::CLOSE_POPUP;
}

SCREEN::CODE run_afterwards(const SCREEN_EVENT &event)
{
    if (!event.after_popup || !waiting_work) return SCREEN::STAY;
    const SCREEN::CODE code = std::exchange(waiting_work, nullptr)();
    return code == SCREEN::STAY ? SCREEN::REBUILD : code;
}

namespace {

class MESSAGE_DIALOG : public GAME_SCREEN
{
public:
    explicit MESSAGE_DIALOG(DIALOG shown) : GAME_SCREEN(POPUP), dialog(std::move(shown))
    {
        background = screen_manager.get_screen_name();
    }

private:
    void build() override
    {
        build_menubar();
        add_title(dialog.title, dialog.colours);
        add_subtitle(dialog.heading);
        draw_text_block(CONTENT_RECT, dialog.text, {.rows = CONTENT_RECT.height() / get_font_height(4), .font = 4});
        const bool asks = dialog.buttons == DIALOG_NO_YES;
        if (asks) add_bottom_buttons({{format_message("No"), ANSWER_NO}, {format_message("Yes"), ANSWER_YES}});
        else add_bottom_buttons({{format_message("Ok"), ANSWER_OK}});
        for (const char key : {char(KEY_RETURN), 'y'}) add_hot_key(key, {asks ? ANSWER_YES : ANSWER_OK});
        for (const char key : {char(KEY_ESCAPE), 'n'}) add_hot_key(key, {asks ? ANSWER_NO : ANSWER_OK});
    }

    CODE own_action(const SCREEN_EVENT &event) override
    {
        if (event.command < ANSWER_NO || event.command > ANSWER_OK) return STAY;
        if (dialog.id) screen_manager.pending_dialog = {dialog.id, event.command};
        return close_popup_then(event.command == ANSWER_NO ? dialog.on_no : dialog.on_yes);
    }

    bool is_same_popup(const SCREEN &other) const override
    {
        const auto *message = dynamic_cast<const MESSAGE_DIALOG *>(&other);
        return message && message->dialog.text.text == dialog.text.text;
    }

    DIALOG dialog;
};

DIALOG framed_for(const CLUB *club)
{
    if (club) return {.title = format_club_name(club, false, LONG_CLUB_NAME), .colours = get_title_colours(club)};
    const STAFF *human = is_game_running() ? current_human() : nullptr;
    if (!human) return {.title = get_game_title()};
    return {.title = format_staff_name(human), .colours = get_title_colours(human->club)};
}

} // namespace

bool show_message_dialog(DIALOG dialog) { return screen_manager.open<MESSAGE_DIALOG>(std::move(dialog)); }

void show_notice(const std::string &heading, const std::string &text, const CLUB *club)
{
    DIALOG dialog = framed_for(club);
    dialog.heading = heading;
    dialog.text.set_text(text);
    show_message_dialog(std::move(dialog));
}

void ask_to_confirm(const std::string &question, AFTERWARDS on_yes, const CLUB *club)
{
    DIALOG dialog = framed_for(club);
    dialog.heading = format_message("Please Confirm");
    dialog.text.set_text(question);
    dialog.buttons = DIALOG_NO_YES;
    dialog.on_yes = std::move(on_yes);
    show_message_dialog(std::move(dialog));
}
