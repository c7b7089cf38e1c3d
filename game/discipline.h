#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class DISCIPLINE
{
public:
    explicit DISCIPLINE(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline DISCIPLINE *discipline = nullptr; ///< none until a game runs
