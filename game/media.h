#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class MEDIA
{
public:
    explicit MEDIA(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline MEDIA *media = nullptr; ///< none until a game runs
