// The referees: who takes which match, their figures of the season, and their successors.
#pragma once

#include "game/database/records.h"

#include <vector>

class SAVED_GAME;
class SECTION;
struct FIXTURE;

/// A referee's season.
struct [[gnu::packed]] OFFICIAL_STATS {
    int16_t matches = 0, yellow_cards = 0, red_cards = 0;
    int32_t rating_sum = 0;
    DATE last_match;

    double average_rating() const { return matches > 0 ? double(rating_sum) / matches : 0; }
    bool sound() const { return last_match.sound(); }
};

class OFFICIALS_MANAGER
{
public:
    explicit OFFICIALS_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// One of the competition's nation, else a neutral one; -1 when all of them have a match today.
    void choose_referee(FIXTURE &fixture);
    /// Forgets who refereed today.
    void clear_day();

    /// Nothing happens without an official.
    void record_match(const OFFICIAL *official, int reds, int yellows, int rating);
    const OFFICIAL_STATS &get_official_stats(const OFFICIAL *official) const { return stats[size_t(official->id)]; }
    void reset_official_stats(const OFFICIAL *official);
    /// Those of the competition's nation (without one: all) who have had a match this season.
    std::vector<OFFICIAL *> list_active_officials(const COMP_RECORD *comp) const;

    /// Each division calls it in its roll-over; only the first call of a day for a nation acts.
    void renew_officials_for_season(const COMP_RECORD *comp);
    /// A young referee takes over the record.
    void replace_official(OFFICIAL &official);

private:
    std::vector<int32_t> list_neutral_officials(const FIXTURE &fixture, const CONTINENT *continent) const;

    std::vector<OFFICIAL_STATS> stats;           ///< by official
    std::vector<uint8_t> busy_today;             ///< by official
    std::vector<DATE> last_renewal;              ///< by nation
    std::vector<std::vector<int32_t>> of_nation; ///< not saved: a record never changes its nation
};

inline OFFICIALS_MANAGER *officials_manager = nullptr; ///< none until a game runs
