// A screen is an object. Its members are what it has to remember, `build` adds what is seen, and `action` handles input:
//
//     class SQUAD_SCREEN : public SCREEN {
//         enum COMMAND { SORT = 1, SHOW_PLAYER };
//         const CLUB &club;
//         bool by_name = false;
//         int top_row = 0;
//
//     public:
//         explicit SQUAD_SCREEN(const CLUB &shown) : club(shown) {}
//
//         void build() override
//         {
//             add_label({100, 10, 790, 70}, club.name, {.box = BOX_BUTTON, .fill = colour_navy, .font = 7});
//             add_button({110, 120, 230, 140}, "Sort", {SORT});
//             const int list = add_area({110, 145, 780, 535}, {.rows = 18, .box = BOX_SHADED, .top_row = &top_row});
//             for (int row = 0; const STAFF *player : squad_of(club, by_name))
//                 add_link(in_cell(list, 0, row++), name_of(*player), {SHOW_PLAYER, player->id});
//             add_back_next_buttons();
//         }
//
//         CODE action(const SCREEN_EVENT &event) override
//         {
//             switch (event.command) {
//                 case SORT: by_name = !by_name; return REBUILD;
//                 case SHOW_PLAYER: screen_manager.open<PLAYER_SCREEN>(event.data); return REBUILD;
//                 default: return navigation_code(event);
//             }
//         }
//     };
//
//     screen_manager.open<SQUAD_SCREEN>(club);
//     screen_manager.monitor();        // until every manager has pressed Continue
#pragma once

#include "engine/display/display.h"

class SCREEN
{
public:
    /// The answer of an action: what the screen manager does next.
    /// The number -11 is not used.
    enum CODE {
        STAY = 0,          ///< also returned by a shared handler that does not know the command
        FIRST_SCREEN = -1, ///< part of the interface; unused
        BACK = -2,
        FORWARD = -3,
        REBUILD = -4,            ///< also after another screen was opened
        CONTINUE = -5,           ///< this manager is done; a second Continue takes it back
        CONTINUE_AND_LEAVE = -6, ///< like CONTINUE, but the manager takes no further part in this loop
        END_LOOP = -7,           ///< ends the loop at once, for every manager
        CONTINUE_ALL = -8,       ///< like CONTINUE, for every manager at this machine; a second one takes back only his own
        /// Also leads back to the screen below. A popup with no screen below it stays, but becomes a PAGE, and this manager is done.
        CLOSE_POPUP = -9,
        CLOSE_ALL_POPUPS = -10,
        LEAVE_NETWORK_GAME = -12,    ///< only for a player at another machine
        CONTINUE_UNLESS_POPUP = -13, ///< like CONTINUE, but an open WORKING_POPUP prevents it too
    };
    enum KIND {
        PAGE,
        POPUP,         ///< Back does not leave it, and the game waits while it is shown or has unfinished work
        WORKING_POPUP, ///< the game may go on while it is open; its `release` then deals with the unfinished work
    };
    /// Reserved for objects with a callback. `data` is the callback's index, which is valid until the next build.
    enum { ON_DROP = 98, ON_CLICK = 99 };

    explicit SCREEN(KIND of_kind = PAGE) : kind(of_kind) {}
    virtual ~SCREEN() = default;

    virtual void build() = 0;
    /// Called about a hundred times a second, mostly without input.
    virtual CODE action(const SCREEN_EVENT &event) = 0;
    /// Called when the manager leaves the screen, unless he is led back to a popup that is open already. It may be shown again.
    virtual void close() {}
    /// Called for every screen in the history when `monitor` or `end_screens` ends that, but not when the manager leaves the game
    /// or the game ends. An open WORKING_POPUP is also released when another screen takes its place in the history.
    virtual void release() {}
    /// True if an open popup `other` is to be shown again instead of opening this one. By default: if both have the same class.
    virtual bool is_same_popup(const SCREEN &other) const;

    /// Asked of a popup that the manager has left by opening another page. If it is false, Continue doesn't lead him back.
    virtual bool has_unfinished_work() const { return true; }

    bool is_popup() const { return kind != PAGE; }

    KIND kind;
    /// The path of a picture, DEFAULT_BACKGROUND or SCREEN_BELOW.
    std::string background = DEFAULT_BACKGROUND;

private:
    friend class SCREEN_MANAGER;
    std::shared_ptr<const PICTURE> screen_below;
};

/// Returns BACK or FORWARD if that is the event's command, else STAY.
SCREEN::CODE navigation_code(const SCREEN_EVENT &event);
