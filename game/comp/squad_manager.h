#pragma once

#include "game/database/records.h"

class SAVED_GAME;
class COMP;

class SQUAD_MANAGER
{
public:
    explicit SQUAD_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    bool uses_squad_numbers(const CLUB *club) const;
    /// Above 0 provisional, below 0 registered, 0 none.
    int get_squad_number(const STAFF *player, const CLUB *club) const;
    void give_free_squad_number(const CLUB *club, const STAFF *player);

    /// Two weeks before its first match.
    void register_comp_squads(const COMP &comp);

    /// For the European cups; the phase is that of `COMP::collect_teams`.
    void request_registration(int phase);
};

inline SQUAD_MANAGER *squad_manager = nullptr; ///< none until a game runs
