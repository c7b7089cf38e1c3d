#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class SIMULATED_STATS
{
public:
    explicit SIMULATED_STATS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void play_simulated_matches();
};

inline SIMULATED_STATS *simulated_stats = nullptr; ///< none until a game runs
