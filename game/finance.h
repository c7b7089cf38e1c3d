#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class FINANCE
{
public:
    explicit FINANCE(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline FINANCE *finance = nullptr; ///< none until a game runs
