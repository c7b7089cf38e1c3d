#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class UEFA_SEEDING
{
public:
    explicit UEFA_SEEDING(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline UEFA_SEEDING *uefa_seeding = nullptr; ///< none until a game runs
