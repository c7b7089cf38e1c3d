// Events among the people of a club, most of which its manager hears about in the news.
#pragma once

#include "game/database/records.h"

/// The assistant manager praises or criticises a player's training, if there is a reason.
void report_good_training(const STAFF *player);
void report_poor_training(const STAFF *player);
void create_thanks_manager_news(STAFF *player, CLUB *club);
void create_unhappy_with_training_news(const STAFF *player);
void create_unhappy_with_role_news(STAFF *player, CLUB *club);
/// Tells the manager that a scout of a bigger club has watched the player.
void create_scout_watching_news(STAFF *player, CLUB *watching_club);
/// The club tells the press that the player is not for sale.
void create_club_statement_news(const STAFF *player, const CLUB *club, const STAFF *chairman);

/// The player may start a quarrel with a colleague whom he dislikes.
void create_feud_news(STAFF *player);
/// Despite the name: lets two people of a club meet. They may end a quarrel or a friendship, or begin to like or
/// dislike each other.
void create_feud_settled_news(STAFF *player, STAFF *team_mate);
/// Lets players of the club quarrel with colleagues whom they dislike. A player has one day in fourteen for it.
void process_club_dressing_room(CLUB *club);

/// A physio reports on players whose old injury came back yesterday, if they need more than two weeks to be fully fit.
void post_physio_reports();
