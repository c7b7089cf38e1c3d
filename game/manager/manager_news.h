// News of managers who come and go. Each finds its own readers, and is silent before the first day of the humans.
#pragma once

#include "game/manager/manager_manager.h"

/// What a person was at the post that he leaves.
enum FORMER_ROLE { FORMER_PLAYER = 1, FORMER_STAFF = 2, FORMER_MANAGER = 3 };

void create_manager_departure_news(const STAFF *manager, DEPARTURE_KIND kind, DEPARTURE_REASON reason, const CLUB *club,
                                   FORMER_ROLE role);
/// `left`: his old post, may be none.
void create_appointment_news(const STAFF *manager, const CLUB *left, JOB old_job, const CLUB *joined, FORMER_ROLE role);
void create_job_rumour_news(const STAFF *person, const CLUB *club);
/// To the human whose player or assistant is wanted as manager.
void create_veteran_offer_news(const STAFF *person, const CLUB *club);
