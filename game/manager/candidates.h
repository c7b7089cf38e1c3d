// The search for a manager.
#pragma once

#include "game/database/records.h"

struct BEST_CANDIDATE {
    STAFF *person = nullptr;
    int score = 0;
    int score_to_beat = 0; ///< by a human who applies: that of the second best, or half of his own
};

/// A contract may settle where a man goes next.
enum CLAUSES { IGNORE_CLAUSES, RESPECT_CLAUSES };
/// Who would come and could do it best, apart from `excluded`.
BEST_CANDIDATE find_best_candidate(const CLUB *club, const STAFF *excluded, CLAUSES clauses);
/// The best that `MANAGER_MANAGER::rate_candidate` can say of him for a job beside the pitch, where nobody favours him.
int get_highest_rating(const STAFF *person, JOB job);
/// The club has parted with him in the last half year.
bool left_lately(const STAFF *manager, const CLUB *club);
