// The stages through which the engine takes a match. For the files of the match engine.
#pragma once

#include "game/match/play/pitch.h"

#include <bitset>

void settle_quick_result(FBK_MATCH_ENGINE &match);
/// The other side wins, by 3-0 at least; a tie too.
void forfeit_match(FBK_MATCH_ENGINE &match, int side);
/// Writes the score at the end of the present period into the fixture.
void record_period_score(FBK_MATCH_ENGINE &match);

/// Everybody on the pitch takes his turn, until the ball is dead.
void play_step(FBK_MATCH_ENGINE &match);
/// The managers' changes at a stoppage; then everybody takes his place for the restart.
void dead_ball_decisions(FBK_MATCH_ENGINE &match);
/// Forgets the pass and the move that were under way.
void reset_play(FBK_MATCH_ENGINE &match);
void set_up_restart(FBK_MATCH_ENGINE &match);
/// None only when all are `taken`, which is given in a shoot-out.
MATCH_PLAYER *choose_restart_taker(FBK_MATCH_ENGINE &match, int side, RESTART kind,
                                   const std::bitset<PLAYERS_PER_SIDE> *taken = nullptr);
/// The beginning of the shoot-out, one kick, or its end.
void shootout_action(FBK_MATCH_ENGINE &match);

void count_possession(FBK_MATCH_ENGINE &match);
void make_percentages(FBK_MATCH_ENGINE &match);
void report_referee_rating(const FBK_MATCH_ENGINE &match);
