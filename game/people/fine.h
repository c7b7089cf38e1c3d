#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class FINE
{
public:
    explicit FINE(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void process_day();
    /// A new manager does not answer for the fines of the old one.
    void reset_club_count(const CLUB *club);
};

inline FINE *fine = nullptr; ///< none until a game runs
