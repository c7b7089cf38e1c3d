// Matches in the background for the clubs whose leagues are not in the game, so that their players have seasons too.
#pragma once

#include "game/database/records.h"

#include <vector>

class SAVED_GAME;
class SECTION;

class SIMULATED_STATS
{
public:
    explicit SIMULATED_STATS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Sorts these clubs into groups of similar reputation. The constructor calls it if there is no saved game, so the competitions
    /// must exist by then. For new groups after a season, `renew_simulated_stats` makes a new object.
    void build_groups();
    /// Called every evening. Each group plays once a week, except in June and July.
    void play_simulated_matches();

private:
    void mix_groups();

    std::vector<std::vector<ref<CLUB>>> groups;
};

inline SIMULATED_STATS *simulated_stats = nullptr; ///< null until a game runs
