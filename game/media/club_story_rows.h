// The wordings of the stories about clubs: tables of which the first row that fits is told.
#pragma once

#include "game/media/lettered_text.h"

#include <span>

/// What must hold for a row, joined with `|`.
enum CLUB_STORY_CONDITION : unsigned {
    ALWAYS = 0,
    BY_FIGURE = 1 << 0, ///< somebody of another club speaks
    BY_FORMER = 1 << 1, ///< a former international speaks
    PERSON_GIVEN = 1 << 2,
    AT_HOME = 1 << 3,    ///< for a reader of the club's country
    TO_MANAGER = 1 << 4, ///< for the manager himself
    HOLDERS = 1 << 5,    ///< they won the competition last time
    IS_HOST = 1 << 6,    ///< their country is a host of the tournament
    ONE_HOST = 1 << 7,   ///< one other country is
    TWO_HOSTS = 1 << 8,  ///< two others are
    BOASTFUL = 1 << 9,   ///< their manager
    MODEST = 1 << 10,
    OTHER_WORDS = 1 << 11, ///< so that clubs in the same plight, and the same club weeks later, read differently
};

/// A wording, and what it names: a letter for each argument in order. Capitals, digits and $ are words:
///   C club   D competition, short   F competition, full   N the club's nation   E its continent   M its manager
///   P person   Q person, surname   K person's club   J person's job   W who prints it   $ money spent
///   O opponent   V opponent, short   S score   T round of the match   G H hosts of the tournament
///   2 to 9, 0, 1  the nation's adjective as the next noun needs it: forms 22 to 29, 30, 31
/// Small letters are numbers; all but r choose in "[a|b]":
///   r length of the run   h 1: holders   t 1: the match has a round
///   m margin: 0 heavy, 1 many goals, 2 plain   x 0 lost, 1 lost in a round, 2 drawn
///   w where: 0 at home, 1 in another country, 2 in two, 3 not known
struct CLUB_STORY_TEXT {
    int code;
    int choice; ///< the story's variant, or the manager's answer
    unsigned when;
    LETTERED_TEXT text;

    consteval CLUB_STORY_TEXT(int story, int which, unsigned conditions, std::string_view letters, std::string_view english)
        : code(story), choice(which), when(conditions), text(letters, english)
    {
    }
};

std::span<const CLUB_STORY_TEXT> club_story_headlines();
std::span<const CLUB_STORY_TEXT> club_story_tellings();
/// What follows when the match that set off the story was won.
std::span<const CLUB_STORY_TEXT> club_story_match_lines();
/// What its manager answered.
std::span<const CLUB_STORY_TEXT> club_story_answers();
