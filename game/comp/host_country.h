#pragma once

#include "game/database/records.h"

class SAVED_GAME;

struct HOST_NATIONS {
    const NATION *host = nullptr, *co_host = nullptr;
};

class HOST_COUNTRY
{
public:
    explicit HOST_COUNTRY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// Of an edition. `accept`: while they are undecided, the first candidates.
    HOST_NATIONS find_host(const COMP_RECORD *comp, int year, bool accept) const;
    void update_day(DATE today);
};

inline HOST_COUNTRY *host_country = nullptr; ///< none until a game runs
