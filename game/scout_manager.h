#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class SCOUT_MANAGER
{
public:
    explicit SCOUT_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline SCOUT_MANAGER *scout_manager = nullptr; ///< none until a game runs
