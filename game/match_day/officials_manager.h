// The referees: who is appointed to which match, their figures this season, and their successors.
#pragma once

#include "game/database/records.h"

#include <vector>

class SAVED_GAME;
class SECTION;
struct FIXTURE;

/// A referee's figures this season.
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

    /// Appoints a referee to the fixture: one from the competition's nation or, in a friendly or a reserve match, from that of
    /// both clubs; else a neutral one, or -1 (nobody) if all of them have a match today.
    void choose_referee(FIXTURE &fixture);
    /// Makes all referees available again. Once a year it also begins a new season for those of nations whose leagues don't run.
    void clear_day();

    /// Adds a match to the referee's figures. Does nothing if `official` is null.
    void record_match(const OFFICIAL *official, int reds, int yellows, int rating);
    const OFFICIAL_STATS &get_official_stats(const OFFICIAL *official) const { return stats[size_t(official->id)]; }
    void reset_official_stats(const OFFICIAL *official);
    /// The referees from the competition's nation (or all, if it has none) who have had a match this season.
    std::vector<OFFICIAL *> list_active_officials(const COMP_RECORD *comp) const;

    /// Begins a new season for the referees of a nation. Each of its divisions calls it, but only the first call of a day has an
    /// effect.
    void renew_officials_for_season(const COMP_RECORD *comp);
    /// Replaces the referee with a young one, who takes over the record.
    void replace_official(OFFICIAL &official);

private:
    std::vector<int32_t> list_neutral_officials(const FIXTURE &fixture, const CONTINENT *continent) const;
    void renew_officials(const NATION &nation);

    std::vector<OFFICIAL_STATS> stats;           ///< indexed by official
    std::vector<uint8_t> busy_today;             ///< indexed by official
    std::vector<DATE> last_renewal;              ///< indexed by nation
    std::vector<std::vector<int32_t>> of_nation; ///< indexed by nation; not saved, because referees never change their nation
};

inline OFFICIALS_MANAGER *officials_manager = nullptr; ///< null until a game runs
