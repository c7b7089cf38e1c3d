#pragma once

#include "game/database/records.h"

class SAVED_GAME;

class PLAYER_REGEN
{
public:
    explicit PLAYER_REGEN(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// An injury of so many days ends his career.
    void plan_injury_retirement(STAFF *person, int days);
    /// Four times a year.
    void plan_retirements();
    void process_retirements();
    void process_regens();
    /// On the first day of the humans: the changes that "player_setup.cfg" asks for.
    void read_player_setup_config();
};

inline PLAYER_REGEN *player_regen = nullptr; ///< none until a game runs
