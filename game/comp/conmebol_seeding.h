#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class CONMEBOL_SEEDING
{
public:
    explicit CONMEBOL_SEEDING(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    /// Every evening.
    void update();
};

inline CONMEBOL_SEEDING *conmebol_seeding = nullptr; ///< none until a game runs
