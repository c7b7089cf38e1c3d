#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class AWARD_MANAGER
{
public:
    explicit AWARD_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline AWARD_MANAGER *award_manager = nullptr; ///< none until a game runs
