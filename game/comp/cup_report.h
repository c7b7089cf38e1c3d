// The report of a decided cup tie, in the words of the news.
#pragma once

#include "game/comp/fixture.h"

struct NEWS_TEXT;

/// How the result looks beside the standing of the two clubs: 2 excellent, 3 fine, 4 as expected, 5 disappointing, 6 a shock,
/// 7 very disappointing.
int grade_cup_result(const CLUB *club, const FIXTURE &fixture);
/// `progress`: a CUP_STATUS. `next_round`: the code of the round that the winners reach, -1 for none.
void say_cup_report(NEWS_TEXT &text, const CLUB *club, const FIXTURE &fixture, int progress, int grade, int next_round);
