// What a press story is about.
#pragma once

#include <cstdint>

/// Stories about players up to 59, about clubs from 60 on; those are CLUB_STORY (game/manager/press_views.h).
enum PRESS_CODE : uint8_t {
    PLAYER_CRITICISED = 0,
    LOYALTY_QUESTIONED = 1,
    OUT_OF_FORM = 2,
    OUT_OF_FAVOUR = 3,
    TOO_OLD = 4,
    COPES_BADLY = 5, ///< a young player with the pressure
    TOO_INDISCIPLINED = 6,
    NOT_READY = 7,
    LAX_IN_TRAINING = 8,
    POOR_BUY = 9,
    ANGRY_AT_LEAVING_PITCH = 10,
    NOT_GIVING_HIS_ALL = 12,
    COMPLACENT = 13,
    ABILITY_QUESTIONED = 14,
    UNDER_ACHIEVING = 17,
    NO_PROBLEM_LEFT = 18, ///< of what he thanks the manager for
    BLAMES_TEAM_MATES = 30,
    MAY_BE_LEAVING = 31,
    INSULTED_FANS = 32,
    RIFT_REPORTED = 33, ///< with his manager, by the media
    RIFT_ADMITTED = 34, ///< by the player
    LEFT_OUT = 35,
    WANTS_TO_MOVE = 36, ///< his own words, among the speculation
    PRAISE_FIRST = 41,
    PRAISE_IN_NATIONAL_TEAM = 51,
    PRAISE_AT_TOURNAMENT = 52,
    PRAISE_LAST = 59,
    UNBEATEN_RUN_ENDED = 80, ///< a club's story after a defeat
    WINLESS_RUN_ENDED = 81,  ///< after a victory
    STARVED_OF_CHANCES = 82, ///< about its striker
};

/// The manager's answer. What the first two say goes by the story.
enum PRESS_ANSWER : uint8_t { NO_ANSWER_YET = 0, BACKS_HIM = 1, CRITICISES_HIM = 2, NO_COMMENT = 3 };

/// The news types that a manager can answer.
enum PRESS_TYPE : int32_t {
    CRITICISM_TYPE = 3024,
    STATEMENT_TYPE = 3033,
    PRAISE_TYPE = 3037,
    CLUB_STORY_TYPE = 3039,
    SPECULATION_TYPE = 4028
};
