// The logos and the main menu, and the menus for saving and loading.
#include "engine/files/file.h"
#include "engine/graphics/input.h"
#include "engine/graphics/picture.h"
#include "engine/platform/platform.h"
#include "engine/program.h"
#include "engine/sound.h"
#include "game/screens/file_selector.h"
#include "game/screens/menubar.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"
#include "game/screens/shell/shell.h"
#include "game/shell/game.h"
#include "game/shell/save_game.h"

#include <utility>

using CODE = SCREEN::CODE;

CODE request_game(GAME_REQUEST request)
{
    game_request = std::move(request);
    return SCREEN::END_LOOP;
}

/// Returns false if the player has skipped it.
static bool show_logo(const char *picture_name, const char *sound_name)
{
    constexpr int LOGO_MS = 4000, FADE_IN_STEPS = 70, FADE_OUT_STEPS = 50;
    const std::optional<PICTURE> picture = load_picture(make_path(KW_DATA, picture_name));
    if (!picture) return true;
    put_picture(0, 0, *picture);
    fade_rect(0, 0, SCREEN_WIDTH - 1, SCREEN_HEIGHT - 1, FADE_IN_STEPS);
    screen_manager.play_sound(SOUND_PLAYER::CENTRE, make_path(FBK_SOUNDS, sound_name));
    const auto take_press = [] {
        const bool was_pressed = left_click_pending || right_click_pending || last_key != 0;
        left_click_pending = right_click_pending = false;
        last_key = 0;
        return was_pressed;
    };
    bool cut_short = false;
    for (const int start = get_clock(); !cut_short && pump_messages() - start < LOGO_MS; platform::wait(10))
        cut_short = take_press();
    screen_manager.stop_sound(SOUND_PLAYER::NO_SLOT);
    left_button_down = false;
    if (!cut_short) fade_rect(0, 0, SCREEN_WIDTH - 1, SCREEN_HEIGHT - 1, -FADE_OUT_STEPS);
    return !cut_short;
}

// A script starts at the main menu, without logos.
void show_logos()
{
    if (has_switch("-headless")) return;
    if (show_logo("logo1.rgn", "intro1.wav")) show_logo("logo2.rgn", "intro2.wav");
    screen_manager.display().fade_in = true;
}

static FILE_CHOICE choice_of_saves(const std::string &prompt, FILE_CHOICE::MODE mode,
                                   GAME_FILE_KIND kind = GAME_FILE_KIND::SAVE_GAME)
{
    const bool quick = kind == GAME_FILE_KIND::QUICK_START;
    return {
        .title = get_game_title(),
        .prompt = prompt,
        .mode = mode,
        .folder = get_user_folder(quick ? "qstart" : "save"),
        .extension = quick ? ".qst" : ".sav",
        .classifier = [kind](const std::string &path) { return is_save_game_file(path, kind) ? FILE_LISTED : FILE_NOT_LISTED; },
        .describe = get_save_summary};
}

static std::string last_save_name;

static void remember_name(const std::string &path)
{
    const std::string name = base_name(path);
    last_save_name = from_utf8(name.substr(0, name.rfind('.')));
}

void open_save_game_selector()
{
    FILE_CHOICE choice = choice_of_saves(format_message("Save Game"), FILE_CHOICE::NAME);
    choice.default_name = last_save_name;
    choice.chosen = [](const std::string &path) {
        if (save_game_data(path)) remember_name(path);
        return SCREEN::REBUILD;
    };
    open_file_selector(std::move(choice));
}

void open_load_game_selector()
{
    FILE_CHOICE choice = choice_of_saves(format_message("Restore Saved Game"), FILE_CHOICE::CHOOSE);
    choice.default_name = last_save_name;
    choice.chosen = [](const std::string &path) {
        remember_name(path);
        return request_game({GAME_REQUEST::LOAD, path});
    };
    open_file_selector(std::move(choice));
}

CODE leave_game_then(const std::function<CODE()> &work)
{
    if (screen_manager.count_players() > 0) ask_before_others_leave(work, !is_game_saved());
    else if (is_game_saved()) return work();
    else ask_to_confirm(format_message("The game has not been saved. Continue ?"), work);
    return SCREEN::REBUILD;
}

void ask_before_others_leave(const std::function<CODE()> &work, bool is_unsaved)
{
    ask_to_confirm(format_message("[|The game has not been saved. ]The players at other machines will have to leave. Continue ?",
                                  is_unsaved),
                   work);
}

static CODE quick_start()
{
    FILE_CHOICE choice = choice_of_saves(format_message("Quick Start"), FILE_CHOICE::CHOOSE, GAME_FILE_KIND::QUICK_START);
    choice.second_folder = get_folder(FBK_QSTART); // came with the game; the player's own are in `folder`
    if (list_folder(choice.folder, "*.qst").empty() && list_folder(choice.second_folder, "*.qst").empty())
        return request_game({GAME_REQUEST::QUICK_START});
    choice.chosen = [](const std::string &path) { return request_game({GAME_REQUEST::QUICK_START, path}); };
    open_file_selector(std::move(choice));
    return SCREEN::REBUILD;
}

namespace {

class MAIN_MENU : public GAME_SCREEN
{
    void build_column() override {}
    void add_history_buttons() override {}

    void build_page() override
    {
        set_random_background();
        add_label({10, 10, 790, 70}, get_game_title(), {.box = BOX_BUTTON, .fill = colour_navy, .font = 7});
        auto add = [y = 120](const char *text, HOT_SPOT hot_spot) mutable {
            constexpr int HEIGHT = 42, PITCH = 48;
            constexpr LOOK look{.box = BOX_BUTTON, .fill = colour_dark_navy, .font = 4};
            add_button({240, y, 560, y + HEIGHT}, translate(text), hot_spot, look);
            y += PITCH;
        };
        add("Start New Game", on_click([] { return request_game({GAME_REQUEST::NEW_GAME}); }));
        add("Quick Start", on_click(quick_start));
        add("Restore Saved Game", on_click(open_load_game_selector));
        add("Delete Saved Game",
            on_click([] { open_file_selector(choice_of_saves(format_message("Delete Saved Game"), FILE_CHOICE::DELETE)); }));
        if (!has_switch("-nonetwork")) add("Join Network Game", on_click(open_join_network_screen));
        add("Preferences", {MENU_PREFERENCES});
        add("Hall of Fame", on_click(open_hall_of_fame_screen));
        add("Credits", on_click(open_credits_screen));
        add("Exit Game", on_click([]() -> CODE { end_program(0); }));
    }
};

class CREDITS_SCREEN : public GAME_SCREEN
{
    void build_page() override
    {
        static const char *const LINES[] = {"Made by the Fenbrook team",
                                            "",
                                            "Nations, cities, clubs and grounds are those of the summer of 2000.",
                                            "Positions and populations of the cities: GeoNames (CC BY 4.0).",
                                            "Every player, manager and official is invented.",
                                            "",
                                            "Pictures and sounds are drawn and made by the game's own code.",
                                            "The typefaces are the free DejaVu fonts.",
                                            "Window, input and sound come through SDL.",
                                            "",
                                            "Thank you for playing."};
        set_random_background();
        add_title(get_game_title());
        add_subtitle(format_message("Credits"));
        const int list = add_area(CONTENT_RECT, {.rows = 14, .box = BOX_SHADED, .top_row = &top_row});
        for (int row = 2; const char *line : LINES) add_label(in_cell(list, 0, row++), translate(line), {.font = 3});
    }

    int top_row = 0;
};

} // namespace

void open_credits_screen() { screen_manager.open<CREDITS_SCREEN>(); }

void run_main_menu()
{
    while (game_request.kind == GAME_REQUEST::NONE) {
        screen_manager.open<MAIN_MENU>();
        screen_manager.monitor();
    }
}
