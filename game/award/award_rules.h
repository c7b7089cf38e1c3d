// Every award of the game as a row: who decides it, when, and what it is worth.
#pragma once

#include "game/comp/rounds.h"

#include <span>
#include <vector>

namespace key {
enum AWARD_NAME : int16_t; // award_names.h
}

/// What decides an award.
enum class AWARD_BY : uint8_t {
    // A statistic: of the league's players, or with an AWARD_FOR of all players
    RATING,
    GOALS,
    ASSISTS,
    MAN_OF_MATCH,
    CONCEDED,
    POINTS, ///< the managers' of the season
    // The best ratings by position: of the season; of the last round, whenever somebody looks
    ELEVEN,
    WEEK,
    // Of each month: the players' ratings, the managers' points
    MONTH_RATING,
    MONTH_POINTS,
    // The ratings of the whole year, weighted in six ways: see YEAR_RATINGS
    FORM,
    CLUB_FORM,
    WORLD_FORM,
    POPULAR,
    CARDS,
    CHARACTER,
};

/// Whose award it is, measured by the nation of its set. AT_HOME: nationals at its clubs. EITHER: nationals, and all at its clubs.
enum class AWARD_FOR : uint8_t { ANYBODY, NATIONALS, AT_CLUBS, AT_HOME, FOREIGNERS, EITHER };

struct AWARD_LIMITS {
    int age = 0;    ///< the oldest
    int places = 0; ///< ROLE bits, one of which he must be able to play
    AWARD_FOR who = AWARD_FOR::ANYBODY;
    NAME from = NONE; ///< the league that decides where the award has none, or a continent
    DAY day = {};     ///< when it is not the set's
    DAY vote = {};    ///< the day shows the nominees, and this one counts the votes
};

/// `home` and `world` are the reputations that a winner has at least.
struct AWARD_RULES {
    key::AWARD_NAME award;
    int home, world;
    AWARD_BY by;
    AWARD_LIMITS only = {};
};

/// The awards of one competition, or those that belong to none. They are left out when the competition doesn't run.
struct AWARD_GROUP {
    NAME comp;
    std::vector<AWARD_RULES> awards;
};

/// The awards of a nation that runs. Those of no nation are always there, or with a continent while one of its nations runs.
struct AWARD_SET {
    NAME nation = NONE, continent = NONE;
    DAY day = {};
    int8_t first_month = 0, last_month = 0; ///< of the monthly awards, 1 to 12
    int8_t pause = 0;                       ///< a month without
    uint8_t formation = 0;                  ///< of its teams
    bool one_award_each = false;            ///< who has a place in one award gets none in the next
    std::vector<AWARD_GROUP> groups;
};

/// News and saves name a set and an award by their places here, so the order stays.
std::span<const AWARD_SET *const> all_award_sets();
