#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class NEWS
{
public:
    explicit NEWS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline NEWS *news = nullptr; ///< none until a game runs
