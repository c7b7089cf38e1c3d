// Picking the team, or the order of the penalty takers, in the squad view: boxes that are clicked or dragged.
#pragma once

#include "game/screens/club/club_views.h"

/// A click on a player's empty box gives him the first free place, one on a filled box empties it.
/// A box dropped on another exchanges their players; dropped on a player, it gives him its place.
class TEAM_PICKER
{
public:
    TEAM_PICKER(SHOWN_TEAM team, bool penalty_takers);

    /// Draws the boxes of all places at the edges of the room, which shrinks.
    void add_boxes(RECT &room) const;
    /// The box beside his name. In a team that is not the manager's own: his place in its last match.
    CELL get_cell(const STAFF *person) const;
    void clear() const;
    /// False for an event that is not its own.
    bool handle(const SCREEN_EVENT &event) const;

private:
    enum COMMAND { PLACE = 20, FREE_PLAYER };

    /// In the order in which they are shown and filled.
    std::vector<int> list_places() const;
    bool is_in_use(int place) const;
    std::string get_place_name(int place) const;
    CELL make_box(int place) const;
    STAFF *get_player(int place) const;
    void set_player(int place, const STAFF *person) const;
    void drop(int place, const SCREEN_EVENT::DROP &target) const;

    SHOWN_TEAM team;
    bool penalty_takers;
    std::optional<FIXTURE> match; ///< the next of his own team, the last of any other
};
