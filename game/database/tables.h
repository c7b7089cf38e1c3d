// The memory behind the tables, and the list of all links between records. Only the database itself and the check of its records
// (shell/check_world.cpp) need this; everybody else includes database.h.
#pragma once

#include "game/database/database.h"

#include <type_traits>

/// All records of a table, with the spare ones.
template <class T> inline std::vector<T> table_storage;

/// Replaces the records of a table. The last `spare` records are not counted in `TABLE<T>::count`.
template <class T> void set_table(std::vector<T> records, int spare = 0)
{
    table_storage<T> = std::move(records);
    TABLE<T>::records = table_storage<T>.data();
    TABLE<T>::count = int32_t(table_storage<T>.size()) - spare;
    TABLE<T>::spare = spare;
}

/// Takes the counted records out of a table. The caller changes them and gives them back with `set_table`.
template <class T> std::vector<T> take_table()
{
    table_storage<T>.resize(TABLE<T>::count);
    std::vector<T> records = std::move(table_storage<T>);
    set_table<T>({});
    return records;
}

/// Appends a record and sets its `id`.
template <class T> T &append_record(std::vector<T> &records, T record = {})
{
    record.id = int32_t(records.size());
    return records.emplace_back(record);
}

template <class T> void number_records(std::span<T> records)
{
    for (size_t i = 0; i < records.size(); i++) records[i].id = int32_t(i);
}

/// Appends blank records for the fill-in players to the tables of people and players.
void add_room_for_virtual_players();

/// Calls `visit` with the records of every table.
template <class VISIT> void for_each_table(VISIT visit)
{
    const auto each_of = [&](auto &...tables) { (visit(tables), ...); };
    each_of(table_storage<CONTINENT>, table_storage<NATION>, table_storage<CITY>, table_storage<STADIUM>, table_storage<CLUB>,
            table_storage<COLOUR>, table_storage<OFFICIAL>);
    each_of(table_storage<STAFF>, table_storage<PLAYER>, table_storage<NON_PLAYER>, table_storage<STAFF_PREFERENCES>,
            table_storage<STAFF_HISTORY>);
    each_of(table_storage<COMP_RECORD>, table_storage<COMP_HISTORY>, table_storage<STAFF_COMP>,
            table_storage<STAFF_COMP_HISTORY>);
    each_of(table_storage<FIRST_NAME>, table_storage<SECOND_NAME>, table_storage<COMMON_NAME>);
}

/// Calls `visit` with every link of the record `r`. A link that is missing here is not checked when the database is loaded, and
/// points to the wrong record after trimming. STAFF_COMP_HISTORY stores plain numbers instead, which trimming.cpp changes itself.
template <class T, class VISIT> void for_each_link(T &r, VISIT visit)
{
    const auto one = [&](auto &field) {
        if constexpr (std::is_array_v<std::remove_reference_t<decltype(field)>>)
            for (auto &link : field) visit(link);
        else visit(field);
    };
    [[maybe_unused]] const auto links = [&](auto &...fields) { (one(fields), ...); };

    if constexpr (std::is_same_v<T, CLUB>)
        links(r.nation, r.current_division, r.previous_division, r.regional_division, r.stadium, r.second_stadium, r.kit_colours,
              r.favoured_staff, r.disliked_staff, r.rival_clubs, r.chairman, r.directors, r.manager, r.assistant_manager, r.squad,
              r.coaches, r.scouts, r.physios, r.senior, r.reserve_side);
    if constexpr (std::is_same_v<T, NATION>) links(r.continent, r.capital, r.national_stadium, r.colours, r.linked_nations);
    if constexpr (std::is_same_v<T, STADIUM>) links(r.city, r.second_stadium);
    if constexpr (std::is_same_v<T, CITY>) links(r.nation);
    if constexpr (std::is_same_v<T, STAFF>)
        links(r.first_name, r.second_name, r.common_name, r.nation, r.second_nation, r.national_side, r.club, r.player,
              r.preferences, r.non_player);
    if constexpr (std::is_same_v<T, STAFF_PREFERENCES>)
        links(r.favoured_clubs, r.disliked_clubs, r.favoured_staff, r.disliked_staff);
    if constexpr (std::is_same_v<T, STAFF_HISTORY>) links(r.staff, r.club);
    if constexpr (std::is_same_v<T, OFFICIAL>) links(r.first_name, r.second_name, r.nation, r.city);
    if constexpr (std::is_same_v<T, COMP_RECORD> || std::is_same_v<T, STAFF_COMP>) links(r.continent, r.nation, r.colours);
    if constexpr (std::is_same_v<T, COMP_HISTORY>) links(r.comp, r.winner, r.runner_up, r.third, r.fourth);
}
