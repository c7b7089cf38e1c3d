#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct FIXTURE;

class OFFICIALS_MANAGER
{
public:
    explicit OFFICIALS_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    void choose_referee(FIXTURE &fixture);

    /// Each division calls it in its roll-over; only the first call of a day for a nation acts.
    void renew_officials_for_season(const COMP_RECORD *comp);
    /// Forgets who refereed today.
    void clear_day();
};

inline OFFICIALS_MANAGER *officials_manager = nullptr; ///< none until a game runs
