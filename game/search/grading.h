// How scouts and coaches mark players for a club.
#pragma once

#include "game/search/scout_news.h"

constexpr int KNOWN_AT_HOME = 4000;     ///< a reputation: nobody needs a scout to hear of him
constexpr double WORTH_A_THOUGHT = 0.6; ///< a share of the club's own rating

struct SCOUTING_OCCASION {
    uint32_t flags = 0;     ///< more RATING_FLAG bits for his present ability
    int bonus = 0;          ///< for how he played
    bool for_youth = false; ///< only what he may become counts
};

/// What a club must ask of a player who shall make it better.
struct GRADING {
    int rating; ///< the club's own
    int standing;

    explicit GRADING(const CLUB &club);
    bool is_worth_a_thought(const SEARCH_ENTRY &entry) const
    {
        return std::max(entry.estimate, entry.future_estimate) > WORTH_A_THOUGHT * rating;
    }
    /// 0 too weak .. 5 outstanding.
    int grade(int estimate, bool future) const;
    /// Fills in estimates and grades. Draws chance.
    void judge(SEARCH_ENTRY &entry, const STAFF &judge, const STAFF &person, const SCOUTING_OCCASION &occasion = {}) const;
};

/// Of a club's assistant manager and coaches the one who knows most about players; none without any.
const STAFF *find_best_judge(const CLUB *club);
/// Without chance: a coach who sees the player every day does not change his mind from look to look.
COACH_REPORT make_coach_report(const STAFF &coach, const STAFF &player);
