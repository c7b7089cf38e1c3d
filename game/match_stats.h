#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class MATCH_STATS
{
public:
    explicit MATCH_STATS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline MATCH_STATS *match_stats = nullptr; ///< none until a game runs
