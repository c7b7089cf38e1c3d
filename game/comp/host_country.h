#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class HOST_COUNTRY
{
public:
    explicit HOST_COUNTRY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
};

inline HOST_COUNTRY *host_country = nullptr; ///< none until a game runs
