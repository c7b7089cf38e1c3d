// The match ratings that decide awards: those of a month in one nation, and those of a year in the whole world.
#pragma once

#include "game/award/award_rules.h"
#include "game/database/records.h"

#include <functional>
#include <map>
#include <vector>

class SECTION;
struct MATCH_STATS_RECORD;

class MONTH_RATINGS
{
public:
    void fields(SECTION &section);
    void add_match(const MATCH_STATS_RECORD &match);
    /// The player with the best ratings, or null if nobody qualifies. `division` may be null, for any division. `oldest` is the
    /// highest age; 0 for no limit.
    STAFF *best(const COMP_RECORD *division, int oldest) const;
    void start_month() { entries.clear(); }
    void forget_person(const STAFF *person) { entries.erase(person->id); }

private:
    struct [[gnu::packed]] ENTRY {
        ref<COMP_RECORD> division; ///< the division in which he played his first match of the month
        int16_t rating_sum = 0;
        uint8_t games = 0, age = 0;
        bool sound() const { return division.sound() && games > 0; }
    };

    std::map<int32_t, ENTRY> entries; ///< by person number
};

/// The ratings of a season or a calendar year. A match counts more if the club and the competition are strong. Three totals weigh
/// domestic, continental and international matches differently. Appearances as a substitute don't count.
class YEAR_RATINGS
{
public:
    using TEST = std::function<bool(const STAFF &)>;
    static constexpr int GAMES_OF_A_REGULAR = 25;

    void fields(SECTION &section);
    /// Adds the ratings of the starting players of both teams for whom `counts` returns true.
    void add_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match, const TEST &counts);
    /// The best players first. A player with at least `games` matches comes before all who have played fewer.
    std::vector<STAFF *> rank(AWARD_BY by, size_t wanted, const TEST &accepts, int games = GAMES_OF_A_REGULAR) const;
    /// His average rating, with international matches weighted most. Lower if he has missed many matches.
    double get_world_rating(const STAFF *person) const;
    void clear() { entries.clear(); }
    void forget_person(const STAFF *person) { entries.erase(person->id); }

private:
    struct [[gnu::packed]] ENTRY {
        int16_t all = 0;           ///< all matches count the same
        int16_t continental = 0;   ///< domestic matches count one third
        int16_t international = 0; ///< domestic matches count one quarter, continental ones half
        uint8_t games = 0;
        int16_t goals = 0, assists = 0, card_points = 0;
        bool sound() const { return games > 0; }
    };

    static double score(const STAFF &person, const ENTRY &entry, AWARD_BY by);

    std::map<int32_t, ENTRY> entries; ///< by person number
};

/// For awards to young players that YEAR_RATINGS does not decide. The game's rule: a young player passes only after three calls
/// for older ones, so ask about the best candidates first. Callers who ask again about the same candidates, because too few have
/// played enough matches, count the older ones again.
class AGE_LIMIT
{
public:
    explicit AGE_LIMIT(int oldest_age) : oldest(oldest_age) {}
    bool passes(int age);

private:
    int oldest, older_players = 0;
};
