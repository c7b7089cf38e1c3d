#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct FIXTURE;
struct MATCH_STATS_RECORD;

class RESERVE_COMP
{
public:
    explicit RESERVE_COMP(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// Notes what any match means for the reserves.
    bool process_fixture(FIXTURE &fixture, const MATCH_STATS_RECORD *match);
    void drop_unplayable_fixtures(DATE date, int time_of_day);

    void schedule_reserve_fixtures(DATE date);
    /// An international is about to enter the calendar; it gets a flag when juniors play beside it.
    void schedule_minor_international(FIXTURE &fixture);
};

inline RESERVE_COMP *reserve_comp = nullptr; ///< none until a game runs

bool is_reserve_or_minor_comp(const COMP_RECORD *comp);
