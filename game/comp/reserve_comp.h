#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class RESERVE_COMP
{
public:
    explicit RESERVE_COMP(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline RESERVE_COMP *reserve_comp = nullptr; ///< none until a game runs
