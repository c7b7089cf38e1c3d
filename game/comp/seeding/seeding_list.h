// The order in which the clubs of a nation are given its continental places.
#pragma once

#include "game/comp/comp.h"

/// Returns the nation that the club represents abroad. It is that of its league, so a Welsh club in England
/// does not count for Wales while the English leagues are played.
const NATION *seeding_nation(const CLUB *club);

/// A nation's clubs, sorted by last season's division and place, then by reputation. Creating the list takes away the
/// places that the clubs had.
class SEEDING_LIST
{
public:
    explicit SEEDING_LIST(const NATION *nation);
    /// Returns the first club that has no place yet, or null. `skip_humans` passes over the clubs of humans. It is for
    /// England's places in the Intertoto Cup, for which humans have to apply.
    CLUB *next_club(bool skip_humans = false) const;

    CLUB_LIST clubs;
};

/// True if the club exists and has no place yet.
inline bool is_unplaced(const CLUB *club) { return club && club->nation && club->continental_comp < 0; }
/// Gives the club a place in `comp`, and sets its `continental_entry_stage`. False if `club` is null or has a place already.
bool give_continental_place(CLUB *club, NAME comp, int entry_stage);
