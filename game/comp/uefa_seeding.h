#pragma once

#include "game/database/records.h"

class SAVED_GAME;

struct EUROPEAN_PLACES {
    int champions_cup = 0, uefa_cup = 0;
};

class UEFA_SEEDING
{
public:
    explicit UEFA_SEEDING(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    EUROPEAN_PLACES get_nation_places(const NATION *nation) const;
    /// Every evening.
    void update();
};

inline UEFA_SEEDING *uefa_seeding = nullptr; ///< none until a game runs
