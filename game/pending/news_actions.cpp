#include "game/screens/news_actions.h"

#include "game/news/news.h"

// No screen picks a national squad yet: "Respond" takes the computer's choice.
void national_squad_news_action(STAFF &human, int32_t item) { news->take_default_action(item, human, human.national_side); }
void national_replacement_news_action(STAFF &human, int32_t item) { national_squad_news_action(human, item); }
void show_accept_job_confirmation(STAFF &, int32_t) {}
