#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct FIXTURE;
struct MATCH_STATS_RECORD;
struct VOTE_CANDIDATE;

class AWARD_MANAGER
{
public:
    explicit AWARD_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// After every match.
    void add_match_ratings(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    void process_day(DATE today);

    /// The award with which the awards of a competition begin; may be none.
    const STAFF_COMP *find_award_by_competition(const COMP_RECORD *comp) const;
    /// What the human would vote in, when he has come to this person from the nominations of an award; else none.
    const VOTE_CANDIDATE *get_vote_candidate(const STAFF *human, const STAFF *person) const;
};

inline AWARD_MANAGER *award_manager = nullptr; ///< none until a game runs
