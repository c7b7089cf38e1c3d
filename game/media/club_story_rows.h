// The wordings of the stories about clubs: tables of which the first row that fits is told.
#pragma once

#include "game/media/lettered_text.h"

#include <span>

enum CLUB_STORY_CONDITION : unsigned {
    BY_FIGURE = 1 << 2, ///< somebody of another club speaks
    BY_FORMER = 1 << 3, ///< a former international speaks
    PERSON_GIVEN = 1 << 4,
    HOLDERS = 1 << 5,   ///< they won the competition last time
    IS_HOST = 1 << 6,   ///< their country is a host of the tournament
    ONE_HOST = 1 << 7,  ///< one other country is
    TWO_HOSTS = 1 << 8, ///< two others are
    BOASTFUL = 1 << 9,  ///< their manager
    MODEST = 1 << 10,
    OTHER_WORDS = 1 << 11, ///< so that clubs in the same plight, and the same club weeks later, read differently
};

// The person is who speaks, or whom the story is about. The tables' own letters:
//   E the nation's continent   Z competition, in full   V opponent, short
//   n length of the run   h 1: holders   t 1: the match has a round
//   m margin: 0 heavy, 1 many goals, 2 plain   x 0 lost, 1 lost in a round, 2 drawn
//   w where: 0 at home, 1 in another country, 2 in two, 3 not known

std::span<const STORY_TEXT> club_story_headlines();
std::span<const STORY_TEXT> club_story_tellings();
/// What follows when the match that set off the story was won.
std::span<const STORY_TEXT> club_story_match_lines();
/// What its manager answered.
std::span<const STORY_TEXT> club_story_answers();
