// The column at the left of the screen, which holds the menu bar, or during a match its controls.
#pragma once

#include "game/screens/game_screen.h"

/// Its buttons, from the top down.
class MENU_COLUMN
{
public:
    static constexpr int HEAD_HEIGHT = 44;
    static constexpr LOOK ITEM_LOOK{
        .box = BOX_FILLED, .fill = colour_navy, .pressed_fill = colour_blue, .format = TEXT_LEFT, .colour = colour_white};

    /// Adds its background: a picture of the data folder, if that is there.
    explicit MENU_COLUMN(const std::string &picture);

    /// Without a command it is dead.
    int add(const std::string &text, HOT_SPOT hot_spot, PIXEL colour = colour_light_cyan);
    /// A button with a list beside it; answers the list.
    int add_group(const std::string &text);
    /// Back and forward.
    void add_arrows();
    RECT next(int height);

private:
    int y = 10;
};

/// Every entry of the menu bar carries its own work, but for those that somebody else may answer.
enum MENU_COMMAND {
    MENU_CONTINUE = 1000, ///< the news may hold him back
    MENU_NEWS,            ///< which may be open already
    MENU_PREFERENCES      ///< a player at another machine has those of his own
};
/// `waiting`: a question must be answered before the game goes on.
void build_menubar(bool waiting = false);
/// What the three commands do; and who is on holiday goes on by himself.
SCREEN::CODE handle_menubar_event(const SCREEN_EVENT &event);
/// Who has just done something is left the time to read what it brought.
void put_off_holiday();
