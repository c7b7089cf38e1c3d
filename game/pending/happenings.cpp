#include "game/people/happenings.h"

void report_on_training(STAFF *, bool) {}
void create_thanks_manager_news(STAFF *, CLUB *) {}
void create_feud_news(STAFF *) {}
void create_feud_settled_news(STAFF *, STAFF *) {}
void process_club_dressing_room(CLUB *) {}
void create_unhappy_with_training_news(const STAFF *) {}
void create_unhappy_with_role_news(STAFF *, CLUB *) {}
void create_scout_watching_news(STAFF *, CLUB *) {}
