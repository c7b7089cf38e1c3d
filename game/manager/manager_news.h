// News of managers who come and go. Each piece chooses its own readers. Nothing is sent before `game_start_date`.
#pragma once

#include "game/manager/manager_manager.h"

/// The role that a person had in the job that he leaves.
enum FORMER_ROLE { FORMER_PLAYER = 1, FORMER_STAFF = 2, FORMER_MANAGER = 3 };

/// Here `role` is FORMER_STAFF for a player-manager, and FORMER_MANAGER for any other manager.
void create_manager_departure_news(const STAFF *manager, DEPARTURE_KIND kind, DEPARTURE_REASON reason, const CLUB *club,
                                   FORMER_ROLE role);
/// `left` is the club or national side of the job that he has given up for this one, or null. It may be `joined` itself.
void create_appointment_news(const STAFF *manager, const CLUB *left, JOB old_job, const CLUB *joined, FORMER_ROLE role);
void create_job_rumour_news(const STAFF *person, const CLUB *club);
/// Tells a human that another club wants one of his players or staff as its manager.
void create_veteran_offer_news(const STAFF *person, const CLUB *club);
