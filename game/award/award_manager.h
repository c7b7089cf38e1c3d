#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct FIXTURE;
struct MATCH_STATS_RECORD;

class AWARD_MANAGER
{
public:
    explicit AWARD_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// After every match.
    void add_match_ratings(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    void process_day(DATE today);
};

inline AWARD_MANAGER *award_manager = nullptr; ///< none until a game runs
