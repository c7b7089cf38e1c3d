#include "game/national_teams.h"
#include "game/news.h"
#include "game/screens/news_actions.h"

void NATIONAL_TEAMS::send_match_reports(const FIXTURE &, const MATCH_STATS_RECORD &, int) {}
// Until a human can pick a national squad on a screen, "Respond" takes the computer's choice.
void national_squad_news_action(STAFF &human, int32_t item) { news->take_default_action(item, human, human.national_side); }
void national_replacement_news_action(STAFF &human, int32_t item) { national_squad_news_action(human, item); }
