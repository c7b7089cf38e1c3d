// The subjects of press stories, and a manager's possible answers.
#pragma once

#include <cstdint>

/// The subject of a story. News and saved games store the numbers.
enum PRESS_CODE : uint8_t {
    // A player is criticised
    PLAYER_CRITICISED = 0,
    LOYALTY_QUESTIONED = 1,
    OUT_OF_FORM = 2,
    OUT_OF_FAVOUR = 3,
    TOO_OLD = 4,
    COPES_BADLY = 5, ///< a young player does not cope with the pressure
    TOO_INDISCIPLINED = 6,
    NOT_READY = 7,
    LAX_IN_TRAINING = 8,
    POOR_BUY = 9,
    ANGRY_AT_LEAVING_PITCH = 10,
    INCITED_CROWD = 11, ///< he is banned for it, and his manager is not asked
    NOT_GIVING_HIS_ALL = 12,
    COMPLACENT = 13,
    ABILITY_QUESTIONED = 14,
    CAUSE_OF_POOR_RUN = 16, ///< no story uses this yet
    UNDER_ACHIEVING = 17,
    NO_PROBLEM_LEFT = 18, ///< only in his thanks to the manager

    // The player speaks himself, or is said to have quarrelled
    BLAMES_TEAM_MATES = 30,
    MAY_BE_LEAVING = 31,
    INSULTED_FANS = 32,
    RIFT_REPORTED = 33, ///< the media report a quarrel with his manager
    RIFT_ADMITTED = 34, ///< the player admits the quarrel
    LEFT_OUT = 35,
    WANTS_TO_MOVE = 36, ///< in his own words, among the speculation

    // He is praised
    NEAR_FIRST_CAP = 41,
    PROMISING_YOUNGSTER = 42,
    IN_TOP_FORM = 43,
    DUE_A_CALL_UP = 44,
    IMPROVING = 45,
    TOO_GOOD_FOR_CLUB = 46,
    EXPERIENCED = 47,
    NEARLY_WORLD_CLASS = 48,
    WORLD_CLASS = 49,
    GOOD_START_AT_CLUB = 50,
    TIPPED_FOR_TOURNAMENT = 51, ///< before a tournament of national sides
    STARRED_AT_TOURNAMENT = 52,

    // A club
    SUPPORTERS_COMPLAIN = 60,
    SUPPORTERS_LOSE_PATIENCE = 61, ///< after a match
    SLIDING_DOWN = 62,
    TIPPED_FOR_THE_DROP = 63,
    PROMOTION_WRITTEN_OFF = 64,
    TITLE_WRITTEN_OFF = 65,
    SILVERWARE_WRITTEN_OFF = 66,
    CALLED_BORING = 67,
    NATION_WRITTEN_OFF = 68,
    UNBEATEN_RUN_ENDED = 80, ///< after a defeat
    WINLESS_RUN_ENDED = 81,  ///< after a victory
    STARVED_OF_CHANCES = 82, ///< about its striker, who may complain himself
    NATION_TIPPED = 90,
    SPENDING_SPREE = 91,
    CONTINENT_WITHIN_REACH = 92, ///< after a match
    TITLE_FAVOURITES = 93,
    SURPRISE_OF_THE_SEASON = 94,
    TIPPED_FOR_PROMOTION = 95,
    TIPPED_TO_ESCAPE = 96,
    TITLE_FOR_AN_OUTSIDER = 97,
    TITLE_FOR_THE_LEADERS = 98,
    TITLE_FOR_A_CHALLENGER = 99,
};
constexpr bool is_praise(int code) { return code >= NEAR_FIRST_CAP && code <= STARRED_AT_TOURNAMENT; }
constexpr bool is_about_club(int code) { return code >= SUPPORTERS_COMPLAIN; }

/// The manager's answer. The exact meaning of the first two answers depends on the story.
enum PRESS_ANSWER : uint8_t { NO_ANSWER_YET = 0, BACKS_HIM = 1, CRITICISES_HIM = 2, NO_COMMENT = 3 };

/// The news types that a manager can answer.
enum PRESS_TYPE : int32_t {
    CRITICISM_TYPE = 3024,
    STATEMENT_TYPE = 3033,
    PRAISE_TYPE = 3037,
    CLUB_STORY_TYPE = 3039,
    SPECULATION_TYPE = 4028
};
