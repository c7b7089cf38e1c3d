// How scouts and coaches grade players for a club.
//
// An estimate is a player's ability as a scout sees it, on the scale of `compute_club_rating`. Compared with the club's own
// rating it becomes a grade from 0 (too weak) to 5 (outstanding): one for today and one for the player's future.
#pragma once

#include "game/search/scout_news.h"

constexpr int KNOWN_AT_HOME = 4000;     ///< a reputation, 0 to 10,000, with which a player needs no scout to be known
constexpr double WORTH_A_THOUGHT = 0.6; ///< a player whose estimate is below this share of the club's rating is ignored

struct SCOUTING_OCCASION {
    uint32_t flags = 0;     ///< RATING_FLAG bits that are added for his present ability
    int bonus = 0;          ///< added to his estimates for how he has played
    bool for_youth = false; ///< the search is for talents: nobody of 25 or more is considered
};

/// The demands of a club on a new player.
struct GRADING {
    int rating;   ///< the club's own rating, see `compute_club_rating`
    int standing; ///< twice the club's reputation: 0 to 20,000

    explicit GRADING(const CLUB &club);
    bool is_worth_a_thought(const SEARCH_ENTRY &entry) const
    {
        return std::max(entry.estimate, entry.future_estimate) > WORTH_A_THOUGHT * rating;
    }
    /// 0 too weak to 5 outstanding.
    int grade(int estimate, bool future) const;
    /// Fills in the estimates and grades of `entry`. Draws chance: two scouts don't see quite the same.
    void judge(SEARCH_ENTRY &entry, const STAFF &judge, const STAFF &person, const SCOUTING_OCCASION &occasion = {}) const;
};

/// Returns the best judge of players among the club's coaches and assistant manager. Null if it has none, or only humans.
const STAFF *find_best_judge(const CLUB *club);
/// Draws no chance: a coach sees the player every day and doesn't change his mind each time he is asked.
COACH_REPORT make_coach_report(const STAFF &coach, const STAFF &player);
