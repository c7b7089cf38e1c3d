#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class SQUAD_MANAGER
{
public:
    explicit SQUAD_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline SQUAD_MANAGER *squad_manager = nullptr; ///< none until a game runs
