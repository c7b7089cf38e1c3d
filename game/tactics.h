#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class TACTICS
{
public:
    explicit TACTICS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline TACTICS *tactics = nullptr; ///< none until a game runs
