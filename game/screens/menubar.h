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
