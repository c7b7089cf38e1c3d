// The world while it is being built.
#pragma once

#include "game/database/records.h"
#include "tools/build_world/table.h"

#include <deque>
#include <map>
#include <set>
#include <string>

namespace builder {

/// A growing table. Records keep their addresses; links are followed with [], because the game's own tables stay empty.
template <class T> struct RECORDS : std::deque<T> {
    T &add()
    {
        T &record = this->emplace_back();
        record.id = int32_t(this->size()) - 1;
        return record;
    }
    T &operator[](ref<T> link) { return this->at(link.number()); }
    const T &operator[](ref<T> link) const { return this->at(link.number()); }
};

template <class T> ref<T> link_to(const T &record) { return ref<T>::numbered(record.id); }
template <class T> bool is_set(ref<T> link) { return link.number() >= 0; }

/// A table whose records the tables of world/ refer to by name.
template <class T> struct NAMED_RECORDS : RECORDS<T> {
    std::map<std::string, ref<T>> by_name;

    T &add_named(const ROW &row, const std::string &name)
    {
        T &record = this->add();
        if (!by_name.emplace(name, link_to(record)).second) row.fail(name + " stands twice");
        return record;
    }

    /// None for an empty name; an unknown one is a fault of the row.
    ref<T> find(const ROW &row, const std::string &name) const
    {
        if (name.empty()) return {};
        const auto found = by_name.find(name);
        if (found == by_name.end()) row.fail("unknown name " + name);
        return found->second;
    }
    ref<T> named_in(const ROW &row, const char *column) const { return find(row, row.text(column)); }
};

/// The year of the summer in which the world stands.
constexpr int WORLD_YEAR = 2000;

struct WORLD {
    std::string tables; ///< the folder world/
    bool small = false; ///< people only for the English and Danish leagues
    uint32_t seed = WORLD_YEAR;

    NAMED_RECORDS<COLOUR> colours;
    NAMED_RECORDS<CONTINENT> continents;
    NAMED_RECORDS<NATION> nations;
    NAMED_RECORDS<CITY> cities;       ///< named by `city_key`
    NAMED_RECORDS<STADIUM> stadiums;  ///< named by `ground_key`
    NAMED_RECORDS<COMP_RECORD> comps; ///< those of clubs, then those of nations
    NAMED_RECORDS<CLUB> clubs;        ///< clubs, then all first national sides, then all second ones
    RECORDS<STAFF_COMP> awards;
    RECORDS<COMP_HISTORY> past_winners; ///< in the order of the competitions
    RECORDS<FIRST_NAME> first_names;
    RECORDS<SECOND_NAME> second_names;
    RECORDS<COMMON_NAME> common_names;
    RECORDS<STAFF> staff;
    RECORDS<PLAYER> players;
    RECORDS<NON_PLAYER> non_players;
    RECORDS<STAFF_PREFERENCES> preferences;
    RECORDS<STAFF_HISTORY> careers;
    RECORDS<OFFICIAL> officials;

    int club_comp_count = 0;
    int club_count = 0;             ///< without the national sides
    std::set<int> played_divisions; ///< numbers of the competitions that are leagues which a game can run

    std::vector<ROW> read(const std::string &table) const { return read_table(tables + "/" + table); }

    /// `side` is 0 for the first side, 1 for the second.
    CLUB &national_side(const NATION &nation, int side) { return clubs.at(club_count + side * nations.size() + nation.id); }

    /// Sets a pair of colours from a cell such as "Red 1/White"; an empty cell sets none.
    void read_colours(const ROW &row, const char *column, ref<COLOUR> *pair) const;
};

/// Cities of different nations may have the same name, and so may grounds of different cities.
inline std::string city_key(const std::string &nation, const std::string &city) { return city + ", " + nation; }
inline std::string ground_key(const std::string &nation, const std::string &city, const std::string &ground)
{
    return ground + ", " + city_key(nation, city);
}

/// The ground that a row of a nation's table names in the column `name`; it is made from the row when it is new.
STADIUM &ground_of_row(WORLD &world, const ROW &row, const std::string &nation, const char *name);

} // namespace builder
