#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class PLAYER_STATS
{
public:
    explicit PLAYER_STATS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline PLAYER_STATS *player_stats = nullptr; ///< none until a game runs
