// Unseen matches for the clubs whose leagues do not run, so that their players have seasons too.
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

    /// Sorts those clubs into groups of about equal standing: once the competitions exist, and at every roll-over.
    void build_groups();
    /// The evening round. Each group plays once a week, except in June and July.
    void play_simulated_matches();

private:
    void mix_groups();

    std::vector<std::vector<ref<CLUB>>> groups;
};

inline SIMULATED_STATS *simulated_stats = nullptr; ///< none until a game runs
