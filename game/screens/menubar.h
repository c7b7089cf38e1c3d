// The column at the left of the screen. It holds the menu bar, or during a match the controls of the match.
#pragma once

#include "game/screens/game_screen.h"

/// Adds buttons to the column, from the top down.
class MENU_COLUMN
{
public:
    static constexpr int HEAD_HEIGHT = 44;
    static constexpr LOOK ITEM_LOOK{
        .box = BOX_FILLED, .fill = colour_navy, .pressed_fill = colour_blue, .format = TEXT_LEFT, .colour = colour_white};

    /// `picture` is a file of the data folder. If the file is missing, the background is plain.
    explicit MENU_COLUMN(const std::string &picture);

    /// Adds a button. Without a command it can't be clicked.
    int add(const std::string &text, HOT_SPOT hot_spot, PIXEL colour = colour_light_cyan);
    /// Adds a button with a list beside it, and returns the list.
    int add_group(const std::string &text);
    /// Adds Back and Next.
    void add_arrows();
    /// Returns the place of the next entry, `height` pixels high.
    RECT next(int height);

private:
    int y = 10;
};

/// Three entries of the menu bar have commands instead of tasks, because other code may handle them first.
enum MENU_COMMAND {
    MENU_CONTINUE = 1000, ///< the news screen and the match day may handle it
    MENU_NEWS,            ///< the news screen may be open already
    MENU_PREFERENCES      ///< a player at another machine has his own preferences
};
/// If `answer_wanted` is true, Continue is highlighted, because the page shows news that must be answered.
void build_menubar(bool answer_wanted = false);
/// True if everybody at the other machines waits for the current manager. The menu bar then says so below Continue.
bool do_others_wait();
/// Does what MENU_CONTINUE and MENU_NEWS mean, and what Back and Next do. Also presses Continue for a manager on holiday, after a
/// pause. MENU_PREFERENCES never comes here: the screen manager handles it itself (`menu_handler` in scrman.h).
SCREEN::CODE handle_menubar_event(const SCREEN_EVENT &event);
/// Starts the pause of a manager on holiday again, because he has just done something.
void put_off_holiday();
