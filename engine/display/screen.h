// A screen is an object. What it must remember are its members; `build` describes what is seen, `action` answers input:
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
    /// What an action asks of the loop.
    enum CODE {
        STAY = 0, ///< also: "not mine", from a handler that several screens share
        FIRST_SCREEN = -1,
        BACK = -2,
        FORWARD = -3,
        REBUILD = -4,  ///< also after opening another screen
        CONTINUE = -5, ///< a second one takes the first back
        CONTINUE_AND_LEAVE = -6,
        END_LOOP = -7,
        CONTINUE_ALL = -8, ///< for every manager at this machine
        CLOSE_POPUP = -9,
        CLOSE_ALL_POPUPS = -10,
        LEAVE_NETWORK_GAME = -12,    ///< for a player at another machine
        CONTINUE_UNLESS_POPUP = -13, ///< even a working popup holds the manager back
    };
    enum KIND {
        PAGE,
        POPUP,         ///< Back does not leave it, and it must be answered before the game goes on
        WORKING_POPUP, ///< may be left open: its `release` then deals with the unfinished work
    };
    /// Commands of objects that carry their own work. Their data only count these objects, and count others after the next build.
    enum { ON_DROP = 98, ON_CLICK = 99 };

    explicit SCREEN(KIND of_kind = PAGE) : kind(of_kind) {}
    virtual ~SCREEN() = default;

    virtual void build() = 0;
    /// Called about a hundred times a second, mostly without input.
    virtual CODE action(const SCREEN_EVENT &event) = 0;
    /// The screen stops being shown. It may be shown again.
    virtual void close() {}
    /// The whole history ends with this screen in it.
    virtual void release() {}
    /// A popup that is open already is brought back instead of opened twice. By default a class is one popup.
    virtual bool is_same_popup(const SCREEN &other) const;

    bool is_popup() const { return kind != PAGE; }

    KIND kind;
    /// The path of a picture, DEFAULT_BACKGROUND or SCREEN_BELOW.
    std::string background = DEFAULT_BACKGROUND;

private:
    friend class SCREEN_MANAGER;
    std::shared_ptr<const PICTURE> screen_below;
};

/// BACK or FORWARD for the buttons that have these codes as their commands, else STAY.
SCREEN::CODE navigation_code(const SCREEN_EVENT &event);
