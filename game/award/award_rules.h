// The rules of every award, one row each: what decides it, when it is given, and how much reputation it brings.
#pragma once

#include "game/comp/rounds.h"

#include <span>
#include <vector>

namespace key {
enum AWARD_NAME : int16_t; // award_names.h
}

/// The figures that decide an award.
enum class AWARD_BY : uint8_t {
    // A statistic: the best of the league's players, or of all players if the row has an AWARD_FOR
    RATING,
    GOALS,
    ASSISTS,
    MAN_OF_MATCH,
    CONCEDED, ///< the fewest goals conceded per match; not together with an AWARD_FOR
    POINTS,   ///< the points that a manager has won in the league this season: 3 for a victory, 1 for a draw
    // The best ratings by position: of the season; or of the last round, picked whenever a page shows the team
    ELEVEN,
    WEEK,
    // The best of each month: by the players' ratings or the managers' points
    MONTH_RATING,
    MONTH_POINTS,
    // The ratings of the whole year, ranked in seven ways: see YEAR_RATINGS. An award that is given in December reads those
    // of the calendar year, any other one those of the season, which are deleted around 20 June. They are collected only for
    // some players: for a new award, see whether `AWARD_MANAGER::add_match_ratings` has to admit more.
    FORM,       ///< domestic matches count more than in the next two
    CLUB_FORM,  ///< continental matches count more
    WORLD_FORM, ///< international matches count more, and so does the player's ability
    POPULAR,    ///< goals, assists and international form, at a great club
    CARDS,      ///< the most cards per match; a sending-off counts twice
    CHARACTER,  ///< like POPULAR, but for a well-known player with a good character
    SCORING,    ///< the most goals per match
};

/// The players who can win an award, seen from the nation of its set. NATIONALS: its citizens at any club. AT_CLUBS: all players
/// at its clubs. AT_HOME: its citizens at its clubs. FOREIGNERS: all other players at its clubs. EITHER: its citizens, and all
/// players at its clubs.
enum class AWARD_FOR : uint8_t { ANYBODY, NATIONALS, AT_CLUBS, AT_HOME, FOREIGNERS, EITHER };

struct AWARD_LIMITS {
    int age = 0;    ///< highest age; 0 for no limit
    int places = 0; ///< ROLE bits; the player must be able to play in one of them
    AWARD_FOR who = AWARD_FOR::ANYBODY;
    /// For an award without a competition: its league, but for FORM and the kinds below it a continent.
    NAME from = NONE;
    DAY day = {}; ///< only if it differs from the set's day
    /// If given, the nominees are published on `day` and the votes are counted on this day. Only for FORM and the kinds below it.
    /// The nominees are the best of the season in the whole world: the other limits don't count.
    DAY vote = {};
};

/// A winner's reputations are raised to these if they are lower: `home` is for his home and his current reputation, `world` for
/// his world reputation. If he has no club in his own nation, his home reputation is raised only to the mean of the two. They
/// have no effect on a team of the week (WEEK), which is only shown.
struct AWARD_RULES {
    key::AWARD_NAME award;
    int home, world;
    AWARD_BY by;
    AWARD_LIMITS only = {};
};

/// The awards of one competition; with NONE, those without a competition. The group is left out if the competition is not played.
struct AWARD_GROUP {
    NAME comp;
    std::vector<AWARD_RULES> awards;
};

/// The awards of one nation that is played, of a continent or of the world. A continent's set exists while one of its nations is
/// played, the world's set always.
struct AWARD_SET {
    NAME nation = NONE, continent = NONE;
    DAY day = {};
    int8_t first_month = 0, last_month = 0; ///< of the monthly awards, 1 to 12
    int8_t pause = 0;                       ///< a month without an award, 1 to 12; 0 if there is no such month
    uint8_t formation = 0;                  ///< of the set's teams: an index into FORMATIONS (team_award.cpp)
    /// A player who has a place in one award is left out of the following ones of the same day. Only for FORM and the kinds
    /// below it.
    bool one_award_each = false;
    std::vector<AWARD_GROUP> groups;
};

/// News and saved games store the place of a set in this list, and the place of an award in its set. So neither order may change:
/// a new set goes to the end of the list, and a new award to the end of its set, perhaps in a second group for its competition.
std::span<const AWARD_SET *const> all_award_sets();
