#include "game/comp/uefa_seeding_news.h"

void summer_cup_invitation_news_action(STAFF &, int32_t) {}
