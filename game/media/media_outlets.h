#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class MEDIA_OUTLETS
{
public:
    explicit MEDIA_OUTLETS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline MEDIA_OUTLETS *media_outlets = nullptr; ///< none until a game runs
