#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class VIRTUAL_STAFF
{
public:
    explicit VIRTUAL_STAFF(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline VIRTUAL_STAFF *virtual_staff = nullptr; ///< none until a game runs
