// The stages of a match, called by match_engine.cpp. For the files of the match engine only.
#pragma once

#include "game/match/play/pitch.h"

#include <bitset>

/// Plays the whole match as a quick result, without the grid.
void settle_quick_result(FBK_MATCH_ENGINE &match);
/// Awards the match to the opponent of `side`, by 3-0 at least, and by one goal more if the tie would be level otherwise.
/// An opponent who was further behind after the first leg is out all the same.
void forfeit_match(FBK_MATCH_ENGINE &match, int side);
/// Writes the score at the end of the present period into the fixture.
void record_period_score(FBK_MATCH_ENGINE &match);

/// Lets the players on the pitch act in turn, until the ball is dead.
void play_step(FBK_MATCH_ENGINE &match);
/// Lets the managers make their changes at a stoppage. Then the players take their places for the restart.
void dead_ball_decisions(FBK_MATCH_ENGINE &match);
/// Clears the pass and the move that were under way.
void reset_play(FBK_MATCH_ENGINE &match);
void set_up_restart(FBK_MATCH_ENGINE &match);
/// Returns the best player for the restart who is not in `taken`, which is only passed in a shoot-out. Null if all are taken.
MATCH_PLAYER *choose_restart_taker(FBK_MATCH_ENGINE &match, int side, RESTART kind,
                                   const std::bitset<PLAYERS_PER_SIDE> *taken = nullptr);
/// Plays the next part of the shoot-out: its beginning, one kick, or its end.
void shootout_action(FBK_MATCH_ENGINE &match);

void count_possession(FBK_MATCH_ENGINE &match);
void make_percentages(FBK_MATCH_ENGINE &match);
void report_referee_rating(const FBK_MATCH_ENGINE &match);
