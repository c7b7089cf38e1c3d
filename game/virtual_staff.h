#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct FIXTURE;

enum FILL_IN_MODE { FILL_FOR_SHOWN_MATCH = -1, FILL_FOR_INSTANT_MATCH = -2, FILL_FOR_BACKGROUND_MATCH = -3 };

class VIRTUAL_STAFF
{
public:
    explicit VIRTUAL_STAFF(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// Gives both clubs fill-in players where they are short, until the fixture is released.
    void select_teams_for_fixture(const FIXTURE &fixture, int mode);
    void release_fixture(const FIXTURE &fixture);
};

inline VIRTUAL_STAFF *virtual_staff = nullptr; ///< none until a game runs
