// Fill-in players for clubs that are short. They stand in free squad places, and nothing else knows them.
#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct FIXTURE;

/// Its whole state lies in the spare records of the database: one is in use while it names an employer.
class VIRTUAL_STAFF
{
public:
    explicit VIRTUAL_STAFF(SAVED_GAME *) {}
    void save_to_disk(SAVED_GAME &) {}

    /// Two whole teams could be filled in beside those that are there.
    bool has_room_for_match() const;
    /// Gives both clubs fill-in players where they are short, until the fixture is released.
    void select_teams_for_fixture(const FIXTURE &fixture);
    void release_fixture(const FIXTURE &fixture);
    /// Makes room for real players.
    void remove_virtual_players(const CLUB *club);
    /// Before a squad is listed: the current human's short team gets fill-in players whom he can pick, or loses those that it
    /// no longer needs.
    void refresh_club_for_view(const CLUB *club);
};

inline VIRTUAL_STAFF *virtual_staff = nullptr; ///< none until a game runs
