#include "game/comp/cup_report.h"

int grade_cup_result(const CLUB *, const FIXTURE &) { return 4; }
void say_cup_report(NEWS_TEXT &, const CLUB *, const FIXTURE &, int, int, int) {}
