// The world ranking of the national sides.
#pragma once

#include "game/database/records.h"

#include <array>
#include <vector>

class SAVED_GAME;
class SECTION;
struct FIXTURE;

/// `points` are whole points; the values of matches and years are in thousandths of a point.
struct FIFA_RANKING_ENTRY {
    struct [[gnu::packed]] MATCH {
        int16_t value = 0;
        uint8_t month = 0;
        uint16_t year = 0;
        int months() const { return month + 12 * year; }
    };

    ref<NATION> nation;
    float points = 0;
    int16_t rank = 0, previous_rank = 0;     ///< from 1; 0 if the nation has no continent
    std::array<int32_t, 6> year_values = {}; ///< one for each period of twelve months, the latest first
    std::vector<MATCH> matches;              ///< in the last two years; only those of the last twelve months give points

    void fields(SECTION &section);
};

class FIFA_RANKINGS
{
public:
    explicit FIFA_RANKINGS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    void process_result(const FIXTURE &fixture);
    /// Called every evening. Points and ranks change only on the 18th of a month.
    void monthly_update(DATE today);

    const FIFA_RANKING_ENTRY &get_entry(const NATION *nation) const { return entries[size_t(nation->id)]; }
    /// The nations that have a continent, the best first.
    std::vector<const FIFA_RANKING_ENTRY *> get_ranked_entries() const;
    /// Counts the nation's matches from one month (0 to 11) to another, both included. Knows those of the last two years.
    int count_matches(const NATION *nation, int first_month, int first_year, int last_month, int last_year) const;

    DATE last_update;

private:
    int get_strength_class(const NATION *nation) const;
    void give_ranks();

    std::vector<FIFA_RANKING_ENTRY> entries; ///< indexed by nation number
};
