// The lines that tie a match to the world around it: the press, the season, the crowd. For the files of the match engine.
#pragma once

#include "game/match/match_engine.h"

#include <initializer_list>

/// Some phrases exist only in English.
inline bool speaks_english(const NATION *nation) { return nation && nation->language == 8; }
/// The referee has him over for a card; `bad`: it may be a red one.
void tell_called_over(const MATCH_PLAYER &p, bool bad);
/// Tells the first of these lines that applies to him.
bool tell_first_story(const MATCH_PLAYER &p, std::initializer_list<int> lines);
/// After a miss.
void tell_quiet_game(const MATCH_PLAYER &p);
/// After a save or a good piece of defending.
bool tell_good_game(const MATCH_PLAYER &p);
/// What a goal of this side means for either club's season.
void tell_club_story(FBK_MATCH_ENGINE &match, int scoring_side);
/// At a stoppage of a match that is shown.
void tell_crowd(FBK_MATCH_ENGINE &match);
void announce_full_time(FBK_MATCH_ENGINE &match);
