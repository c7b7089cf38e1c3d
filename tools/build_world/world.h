// The world while it is being built.
#pragma once

#include "game/database/records.h"
#include "tools/build_world/table.h"

#include <deque>
#include <map>
#include <set>
#include <string>

namespace builder {

/// A table that grows while it is built. Records keep their addresses. Links are followed with [], because the game's own tables
/// are empty.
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

/// A table whose records are referred to by name in the tables of world/.
template <class T> struct NAMED_RECORDS : RECORDS<T> {
    std::map<std::string, ref<T>> by_name;

    T &add_named(const ROW &row, const std::string &name)
    {
        T &record = this->add();
        if (!by_name.emplace(name, link_to(record)).second) row.fail(name + " is listed twice");
        return record;
    }

    /// Null for an empty name. Throws an error if the name is unknown.
    ref<T> find(const ROW &row, const std::string &name) const
    {
        if (name.empty()) return {};
        const auto found = by_name.find(name);
        if (found == by_name.end()) row.fail("unknown name " + name);
        return found->second;
    }
    ref<T> named_in(const ROW &row, const char *column) const { return find(row, row.text(column)); }
};

/// The world is that of the summer of this year.
constexpr int WORLD_YEAR = 2000;

/// Returns the age that the person reaches in WORLD_YEAR.
inline int age_of(const STAFF &person) { return WORLD_YEAR - person.birth_date.year; }

struct WORLD {
    std::string tables; ///< the folder world/
    bool small = false; ///< only the English and Danish leagues have people
    uint32_t seed = WORLD_YEAR;

    NAMED_RECORDS<COLOUR> colours;
    NAMED_RECORDS<CONTINENT> continents;
    NAMED_RECORDS<NATION> nations;
    NAMED_RECORDS<CITY> cities;       ///< named by `city_key`
    NAMED_RECORDS<STADIUM> stadiums;  ///< named by `ground_key`
    NAMED_RECORDS<COMP_RECORD> comps; ///< those for clubs first, then those for nations
    NAMED_RECORDS<CLUB> clubs;        ///< the clubs, then all first national sides, then all second ones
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
    int club_count = 0;             ///< without national sides
    std::set<int> played_divisions; ///< numbers of the competitions that are leagues and can be played in a game

    std::vector<ROW> read(const std::string &table) const { return read_table(tables + "/" + table); }

    /// `side` is 0 for the first side and 1 for the second.
    CLUB &national_side(const NATION &nation, int side) { return clubs.at(club_count + side * nations.size() + nation.id); }

    /// Reads a pair of colours from a cell such as "Red 1/White". An empty cell changes nothing.
    void read_colours(const ROW &row, const char *column, ref<COLOUR> *pair) const;
};

/// Cities in different nations may have the same name, and so may stadiums in different cities.
inline std::string city_key(const std::string &nation, const std::string &city) { return city + ", " + nation; }
inline std::string ground_key(const std::string &nation, const std::string &city, const std::string &ground)
{
    return ground + ", " + city_key(nation, city);
}

/// The stadium that is named in the column `name`. If it is new, it is created from the row.
STADIUM &ground_of_row(WORLD &world, const ROW &row, const std::string &nation, const char *name);

} // namespace builder
