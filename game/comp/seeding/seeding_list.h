// The order in which the clubs of a nation are given its continental places.
#pragma once

#include "game/comp/comp.h"

/// The nation for which a club plays abroad: that of its league, so that a Welsh club in England does not count for Wales.
const NATION *seeding_nation(const CLUB *club);

/// A nation's clubs by last season's division and place, then by reputation. They lose the places that they held.
class SEEDING_LIST
{
public:
    explicit SEEDING_LIST(const NATION *nation);
    /// The first that holds no place yet, or none.
    CLUB *next_club(bool skip_humans = false) const;

    CLUB_LIST clubs;
};

/// A club that exists and holds no place yet.
inline bool is_unplaced(const CLUB *club) { return club && club->nation && club->continental_comp < 0; }
/// False when the club is none or holds a place already.
bool give_continental_place(CLUB *club, NAME comp, int entry_stage);
