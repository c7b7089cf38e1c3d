// Creates and empties the tables, together with the data that are made from them.
#include "game/database/tables.h"

#include "engine/report.h"
#include "game/database/key_nations.h"
#include "game/database/name_index.h"
#include "game/database/person_names.h"
#include "game/database/place_names.h"
#include "game/database/runtime_data.h"

bool is_given(const void *record, const char *file, int line)
{
    if (!record) report_error("no record", file, line);
    return record;
}

void add_room_for_virtual_players()
{
    std::vector<STAFF> people = take_table<STAFF>();
    std::vector<PLAYER> players = take_table<PLAYER>();
    for (int i = 0; i < VIRTUAL_PLAYER_SLOTS; i++) append_record(people).player = &append_record(players);
    set_table(std::move(people), VIRTUAL_PLAYER_SLOTS);
    set_table(std::move(players), VIRTUAL_PLAYER_SLOTS);
}

void create_runtime_data()
{
    staff_runtime_data.assign(table_storage<STAFF>.size(), {});
    club_continental_entry.assign(db_club_count, {});
    clubs_by_reputation.clear();
    for (const CLUB &club : all_clubs()) clubs_by_reputation.emplace_back(&club);
    sort_club_index();
}

void free_database()
{
    for_each_table([]<class T>(std::vector<T> &) { set_table<T>({}); });
    db_nation_comp_count = 0;
    db_nation_comp_history_count = 0;
    db_club_source_numbers.clear();
    db_language = -1;
    key_nations = {};
    free_english_names();
    clear_name_indexes();
    build_name_spread();
    create_runtime_data();
}

void free_staff_history() { set_table<STAFF_HISTORY>({}); }

void free_staff_comp_history() { set_table<STAFF_COMP_HISTORY>({}); }

void grow_comp_history(int lines)
{
    std::vector<COMP_HISTORY> history = take_table<COMP_HISTORY>();
    for (int i = 0; i < lines; i++) append_record(history);
    set_table(std::move(history));
}
