// The wordings of the stories about clubs. In each table the first row that fits is used.
#pragma once

#include "game/media/story_text.h"

#include <span>

/// The first two bits are AT_HOME and TO_MANAGER (story_text.h).
enum CLUB_STORY_CONDITION : unsigned {
    BY_FIGURE = 1 << 2, ///< a person speaks whose team and job are named
    BY_FORMER = 1 << 3, ///< a former international speaks
    PERSON_GIVEN = 1 << 4,
    HOLDERS = 1 << 5,   ///< the club won the competition last time
    IS_HOST = 1 << 6,   ///< the club's nation is a host of the tournament
    ONE_HOST = 1 << 7,  ///< the tournament has one host, another nation
    TWO_HOSTS = 1 << 8, ///< the tournament has two hosts, both other nations
    BOASTFUL = 1 << 9,  ///< the club's manager is boastful
    MODEST = 1 << 10,
};

std::span<const STORY_TEXT> club_story_headlines();
std::span<const STORY_TEXT> club_story_tellings();
/// The line that follows if the club won the match that led to the story.
std::span<const STORY_TEXT> club_story_match_lines();
std::span<const STORY_TEXT> club_story_answers();
