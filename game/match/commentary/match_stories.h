// Lines of commentary about the press, the season and the crowd. For the files of the match engine only.
#pragma once

#include "game/match/match_engine.h"

#include <initializer_list>

/// True for a nation whose language is English. Some rules treat its clubs, crowds and players differently, whatever language the
/// game is shown in.
inline bool speaks_english(const NATION *nation)
{
    constexpr int ENGLISH = 8; // among the languages of the nations, not those of the game
    return nation && nation->language == ENGLISH;
}
/// Tells that the referee calls the player over. `bad` means that it may be a red card.
void tell_called_over(const MATCH_PLAYER &p, bool bad);
/// Tells the first of `lines` that fits the player. False if there is no such line.
bool tell_first_story(const MATCH_PLAYER &p, std::initializer_list<int> lines);
/// Call it after a miss: tells that a player who was in the news has a quiet match.
void tell_quiet_game(const MATCH_PLAYER &p);
/// Call it after a save or good defending: tells that a player who was in the news has a good match.
bool tell_good_game(const MATCH_PLAYER &p);
/// Tells what a goal of `scoring_side` means for the season of either club.
void tell_club_story(FBK_MATCH_ENGINE &match, int scoring_side);
/// Tells what the crowd does. Call it at a stoppage of a shown match.
void tell_crowd(FBK_MATCH_ENGINE &match);
void announce_full_time(FBK_MATCH_ENGINE &match);
