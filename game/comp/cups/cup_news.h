// The news of knock-outs: draws, and how a club's tie has ended.
#pragma once

#include "game/comp/cups/cup.h"

/// Tells the managers of all clubs in the draw that it takes place today.
void send_draw_today_news(const CUP &cup, int round);
void send_tie_arranged_news(const FIXTURE &fixture);
/// Reports a drawn tie of which one or both clubs are not known yet.
void send_pending_tie_news(const CUP &cup, int round, int tie);
/// Reports how a club's tie has ended. `progress` is a CUP_STATUS, `readers` a READER_CLASS or COMP::USUAL_READERS. `detail` is the
/// result of `COMP::record_team_progress`: it chooses among the competition's own texts (FATE in comp_news.h). `next_round_code` is
/// -1 if no round follows.
void send_cup_news(const CLUB *club, int progress, int detail, const FIXTURE &fixture, int next_round_code, int readers);
