// Whom a club wants to have, and what for: decided by all clubs that are due, side by side, and then carried out.
#pragma once

#include "game/transfer/clubs/shortlist_manager.h"

/// What one club has in mind. While clubs decide, nothing changes for anybody: each reads the world as it was that morning and
/// writes only here. So it does not matter how many of them think at a time, nor who is first.
struct DECISIONS {
    struct RUMOUR {
        const STAFF *player;
        int32_t fee;
        double keenness;
    };

    explicit DECISIONS(CLUB *deciding) : club(deciding), plan(shortlist_manager->get_club_shortlist(deciding)) {}
    bool is_after(const STAFF *person) const
    {
        return std::ranges::any_of(plan.entries, [&](const SHORTLIST_ENTRY &entry) { return entry.pursued() == person; });
    }

    CLUB *club;
    CLUB_SHORTLIST plan; ///< its copy, where it puts new targets and the money for them
    std::vector<RUMOUR> rumours;
    std::vector<STAFF *> watched; ///< by its scouts, as their human manager will hear
};
