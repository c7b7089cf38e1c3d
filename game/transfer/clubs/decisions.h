// How clubs choose their targets. All clubs that are due decide at the same time. Their decisions are then carried out one after
// the other.
#pragma once

#include "game/transfer/clubs/shortlist_manager.h"

/// The decisions of one club. While clubs decide, nothing in the game changes: each reads the world as it was that morning and
/// writes only to its own DECISIONS. So the result does not depend on how many clubs decide at a time, nor on which is first. The
/// one exception is that `check_can_sign_player` may make a deal public, which no decision reads.
struct DECISIONS {
    struct RUMOUR {
        const STAFF *player;
        int32_t fee;
        double keenness; ///< a score of willingness (shortlist_manager.h)
    };

    explicit DECISIONS(CLUB *deciding) : club(deciding), plan(shortlist_manager->get_club_shortlist(deciding)) {}
    bool is_after(const STAFF *person) const
    {
        return std::ranges::any_of(plan.entries, [&](const SHORTLIST_ENTRY &entry) { return entry.pursued() == person; });
    }

    CLUB *club;
    CLUB_SHORTLIST plan; ///< a copy of the club's plan, which receives the new targets and the money for them
    std::vector<RUMOUR> rumours;
    std::vector<STAFF *> watched; ///< players whom the club's scouts watch; their human managers get news of it
};
