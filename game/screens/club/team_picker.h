// Picks the team, or the order of the penalty takers, in the squad view. Each place has a box that can be clicked and dragged.
#pragma once

#include "game/screens/club/club_views.h"

/// A click on the empty box beside a player gives him the first free place. A click on a filled box empties its place. A box that
/// is dropped on another one swaps their players; dropped on a player, it gives him its place.
class TEAM_PICKER
{
public:
    TEAM_PICKER(SHOWN_TEAM team, bool penalty_takers);

    /// Draws the boxes of all places at the edges of `room`, and takes their space from it.
    void add_boxes(RECT &room) const;
    /// The box beside the person's name. In a team that isn't the manager's own, it shows where he played in the last match.
    CELL get_cell(const STAFF *person) const;
    void clear() const;
    /// Returns false if the event is not for the picker.
    bool handle(const SCREEN_EVENT &event) const;

private:
    enum COMMAND { PLACE = 20, FREE_PLAYER }; // numbers that screen.h, menubar.h and links.h don't use

    /// In the order in which the places are shown and filled.
    std::vector<int> list_places() const;
    bool is_in_use(int place) const;
    std::string get_place_name(int place) const;
    CELL make_box(int place) const;
    STAFF *get_player(int place) const;
    void set_player(int place, const STAFF *person) const;
    void drop(int place, const SCREEN_EVENT::DROP &target) const;

    SHOWN_TEAM team;
    bool penalty_takers;
    std::optional<FIXTURE> match; ///< the next match of the manager's own team, or the last one of any other
};
