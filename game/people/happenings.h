// What happens among the people of a club, and is told to its manager.
#pragma once

#include "game/database/records.h"

/// The assistant speaks of a player's training when there is reason for it.
void report_good_training(const STAFF *player);
void report_poor_training(const STAFF *player);
void create_thanks_manager_news(STAFF *player, CLUB *club);
void create_unhappy_with_training_news(const STAFF *player);
void create_unhappy_with_role_news(STAFF *player, CLUB *club);
/// A bigger club has sent somebody to look at him.
void create_scout_watching_news(STAFF *player, CLUB *watching_club);
/// The club tells the press that he is not for sale.
void create_club_statement_news(const STAFF *player, const CLUB *club, const STAFF *chairman);

/// His dislike of a colleague may come out.
void create_feud_news(STAFF *player);
/// Two of a club meet: they may make up, or think better or worse of each other.
void create_feud_settled_news(STAFF *player, STAFF *team_mate);
void process_club_dressing_room(CLUB *club);

/// The physio's word on those who were badly hurt yesterday.
void post_physio_reports();
