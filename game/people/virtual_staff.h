// Fill-in players, who complete the teams of clubs that are short of players. They use free places in the squad, but have no
// contracts and no statistics, and are always fit. `is_virtual_player` tells them from real people.
#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct FIXTURE;

/// This class has no data of its own. A fill-in player exists while his record, one of `virtual_staff_records()`, names a club.
class VIRTUAL_STAFF
{
public:
    explicit VIRTUAL_STAFF(SAVED_GAME *) {}
    void save_to_disk(SAVED_GAME &) {}

    /// True if there are enough free records for two whole teams.
    bool has_room_for_match() const;
    /// Gives both clubs the fill-in players that they need for this match. They stay until `release_fixture`.
    void select_teams_for_fixture(const FIXTURE &fixture);
    void release_fixture(const FIXTURE &fixture);
    /// To be called before real players join the club.
    void remove_virtual_players(const CLUB *club);
    /// To be called before a squad is shown. If the current human's team is short, it gets fill-in players whom he can pick, and
    /// it loses those that it no longer needs.
    void refresh_club_for_view(const CLUB *club);
};

inline VIRTUAL_STAFF *virtual_staff = nullptr; ///< null until a game runs
