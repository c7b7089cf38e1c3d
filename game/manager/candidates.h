// The search for a manager: the people who could do the job, how good they would be, and whether they would come.
#pragma once

#include "game/database/records.h"

struct BEST_CANDIDATE {
    STAFF *person = nullptr;
    int score = 0;
};

/// Whether the search leaves out those of the club's own players who are about to leave it, or whom its human manager must let go if
/// they are offered a manager's job.
enum CLAUSES { IGNORE_CLAUSES, RESPECT_CLAUSES };
/// Finds the best manager who would come to the club, except `excluded`.
BEST_CANDIDATE find_best_candidate(const CLUB *club, const STAFF *excluded, CLAUSES clauses);
/// The highest rating that `MANAGER_MANAGER::rate_candidate` can give the person for a staff job at another club, if nobody there
/// favours him.
int get_highest_rating(const STAFF *person, JOB job);
/// True if the manager lost his job at the club, or resigned there, in the last 180 days.
bool left_lately(const STAFF *manager, const CLUB *club);
