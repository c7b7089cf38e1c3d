// The players' match ratings that decide awards: of a month in one nation, and of a year in the whole world.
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
    /// None when nobody has played. The division may be none, and so may the age limit (0).
    STAFF *best(const COMP_RECORD *division, int oldest) const;
    void start_month() { entries.clear(); }
    void forget_person(const STAFF *person) { entries.erase(person->id); }

private:
    struct [[gnu::packed]] ENTRY {
        ref<COMP_RECORD> division; ///< where he played when the month began for him
        int16_t rating_sum = 0;
        uint8_t games = 0, age = 0;
        bool sound() const { return division.sound() && games > 0; }
    };

    std::map<int32_t, ENTRY> entries; ///< by person
};

/// Each match is weighted by the strength of club and competition, in three ways.
class YEAR_RATINGS
{
public:
    using TEST = std::function<bool(const STAFF &)>;
    static constexpr int GAMES_OF_A_REGULAR = 25;

    void fields(SECTION &section);
    /// Takes the players of both teams that pass the test.
    void add_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match, const TEST &counts);
    /// The best first. Who has played `games` stands before all who have played less.
    std::vector<STAFF *> rank(AWARD_BY by, size_t wanted, const TEST &accepts, int games = GAMES_OF_A_REGULAR) const;
    /// His mean rating, with international matches counted most.
    double get_world_rating(const STAFF *person) const;
    void clear() { entries.clear(); }
    void forget_person(const STAFF *person) { entries.erase(person->id); }

private:
    struct [[gnu::packed]] ENTRY {
        int16_t all = 0;           ///< every match alike
        int16_t continental = 0;   ///< a domestic one counts a third
        int16_t international = 0; ///< a domestic one counts a quarter, a continental one half
        uint8_t games = 0;
        int16_t goals = 0, assists = 0, card_points = 0;
        bool sound() const { return games > 0; }
    };

    static double score(const STAFF &person, const ENTRY &entry, AWARD_BY by);

    std::map<int32_t, ENTRY> entries; ///< by person
};

/// Outside the year's ratings an award for the young goes to somebody who stands behind three older players.
class AGE_LIMIT
{
public:
    explicit AGE_LIMIT(int oldest_age) : oldest(oldest_age) {}
    bool passes(int age);

private:
    int oldest, older_players = 0;
};
