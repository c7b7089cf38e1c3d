// The tables of the game database.
//
// There is one table for each kind of record in records.h. `all<CITY>()` goes through a whole table; the functions below it give
// the usual parts, such as `ordinary_clubs()`. `db_cities` and `db_city_count` are the same table as a pointer and a count.
//
// A program loads the database from files once. A new game then shapes it, and trims it to the people and clubs that matter
// (new_game.h). From then on the records change with the game and are saved with it. Their number stays the same, apart from
// the history of the competitions, which grows.
#pragma once

#include "game/database/records.h"

#include <span>
#include <string>
#include <vector>

class SAVED_GAME;

constexpr int HUMAN_MANAGER_SLOTS = 16; ///< the last of the `db_staff_count` people
/// Records of fill-in players, after the counted people and player records. With fewer of them, fewer matches can be played side
/// by side.
constexpr int VIRTUAL_PLAYER_SLOTS = 1325;
constexpr int EXTRA_COMP_RECORDS = 127; ///< the last competitions, for tournaments that the game creates
/// The last non-player records of a trimmed database, which belong to nobody. A player needs a free one to become a member of
/// staff.
constexpr int SPARE_NON_PLAYERS = 10;

// clang-format off
inline CONTINENT *&db_continents = TABLE<CONTINENT>::records;
inline NATION *&db_nations = TABLE<NATION>::records;
inline CITY *&db_cities = TABLE<CITY>::records;
inline STADIUM *&db_stadiums = TABLE<STADIUM>::records;
/// Ordinary clubs, then the nations' main sides, then their second sides.
inline CLUB *&db_clubs = TABLE<CLUB>::records;
inline STAFF *&db_staff = TABLE<STAFF>::records;
inline PLAYER *&db_players = TABLE<PLAYER>::records;
inline NON_PLAYER *&db_non_players = TABLE<NON_PLAYER>::records;
inline STAFF_PREFERENCES *&db_staff_preferences = TABLE<STAFF_PREFERENCES>::records;
inline STAFF_HISTORY *&db_staff_history = TABLE<STAFF_HISTORY>::records;
/// Competitions of clubs, then of national sides, then extra records.
inline COMP_RECORD *&db_comps = TABLE<COMP_RECORD>::records;
inline COMP_HISTORY *&db_comp_history = TABLE<COMP_HISTORY>::records;
inline STAFF_COMP *&db_staff_comps = TABLE<STAFF_COMP>::records;
inline STAFF_COMP_HISTORY *&db_staff_comp_history = TABLE<STAFF_COMP_HISTORY>::records;
inline OFFICIAL *&db_officials = TABLE<OFFICIAL>::records;
inline COLOUR *&db_colours = TABLE<COLOUR>::records;
inline FIRST_NAME *&db_first_names = TABLE<FIRST_NAME>::records;
inline SECOND_NAME *&db_second_names = TABLE<SECOND_NAME>::records;
inline COMMON_NAME *&db_common_names = TABLE<COMMON_NAME>::records;

inline const int32_t &db_continent_count = TABLE<CONTINENT>::count;
inline const int32_t &db_nation_count = TABLE<NATION>::count;
inline const int32_t &db_city_count = TABLE<CITY>::count;
inline const int32_t &db_stadium_count = TABLE<STADIUM>::count;
inline const int32_t &db_club_count = TABLE<CLUB>::count;
inline const int32_t &db_staff_count = TABLE<STAFF>::count;
inline const int32_t &db_player_count = TABLE<PLAYER>::count;
inline const int32_t &db_non_player_count = TABLE<NON_PLAYER>::count;
inline const int32_t &db_staff_preference_count = TABLE<STAFF_PREFERENCES>::count;
inline const int32_t &db_staff_history_count = TABLE<STAFF_HISTORY>::count;
inline const int32_t &db_comp_count = TABLE<COMP_RECORD>::count;
inline const int32_t &db_comp_history_count = TABLE<COMP_HISTORY>::count;
inline const int32_t &db_staff_comp_count = TABLE<STAFF_COMP>::count;
inline const int32_t &db_staff_comp_history_count = TABLE<STAFF_COMP_HISTORY>::count;
inline const int32_t &db_official_count = TABLE<OFFICIAL>::count;
inline const int32_t &db_colour_count = TABLE<COLOUR>::count;
inline const int32_t &db_first_name_count = TABLE<FIRST_NAME>::count;
inline const int32_t &db_second_name_count = TABLE<SECOND_NAME>::count;
inline const int32_t &db_common_name_count = TABLE<COMMON_NAME>::count;
// clang-format on

inline int32_t db_nation_comp_count = 0;         ///< number of competitions of national sides
inline int32_t db_nation_comp_history_count = 0; ///< the last lines of the history, which have a file of their own
/// Language of the names in the tables: 0 and 1 are English, -1 means no database.
inline int32_t db_language = -1;
/// The number that each club had before the database was trimmed. Empty if it was not trimmed.
inline std::vector<int32_t> db_club_source_numbers;

/// A whole table, to loop over: `for (CITY &city : all<CITY>())`.
template <class T> std::span<T> all() { return {TABLE<T>::records, size_t(TABLE<T>::count)}; }

inline std::span<NATION> all_nations() { return all<NATION>(); }
inline std::span<CLUB> all_clubs() { return all<CLUB>(); } ///< includes the national sides
inline std::span<CLUB> ordinary_clubs() { return all_clubs().first(db_club_count - 2 * db_nation_count); }
inline std::span<CLUB> national_sides() { return all_clubs().last(2 * db_nation_count); }
inline std::span<STAFF> all_staff() { return all<STAFF>(); } ///< includes the human managers, but not the fill-in players
inline std::span<STAFF> computer_staff() { return all_staff().first(db_staff_count - HUMAN_MANAGER_SLOTS); }
inline std::span<STAFF> human_staff() { return all_staff().last(HUMAN_MANAGER_SLOTS); }
/// The records for fill-in players. Each is linked to a player record of its own. One that is in use names a club.
inline std::span<STAFF> virtual_staff_records() { return {db_staff + db_staff_count, size_t(VIRTUAL_PLAYER_SLOTS)}; }
inline std::span<COMP_RECORD> all_comps() { return all<COMP_RECORD>(); }
inline std::span<COMP_RECORD> extra_comps() { return all_comps().last(EXTRA_COMP_RECORDS); } ///< one without a name is free
inline std::span<COMP_RECORD> club_comps()
{
    return all_comps().first(db_comp_count - EXTRA_COMP_RECORDS - db_nation_comp_count);
}
inline std::span<COMP_RECORD> nation_comps() { return all_comps().subspan(club_comps().size(), db_nation_comp_count); }

/// True if the record is not null. A missing record is reported with the line of the caller.
bool is_given(const void *record, const char *file = __builtin_FILE(), int line = __builtin_LINE());

/// True for everybody but fill-in players.
inline bool is_real_person(const STAFF *person) { return person && person->id < db_staff_count; }
inline bool is_virtual_player(const STAFF *person) { return person && person->id >= db_staff_count; }
/// 0 to 15 for the record of a human manager, -1 for anybody else.
inline int get_human_slot(const STAFF *person)
{
    const int slot = is_real_person(person) ? person->id - (db_staff_count - HUMAN_MANAGER_SLOTS) : -1;
    return slot < 0 ? -1 : slot;
}
inline bool is_human_staff(const STAFF *person) { return get_human_slot(person) >= 0; }
/// True for a competition of national sides.
inline bool is_nation_comp(const COMP_RECORD *comp)
{
    const int end = db_comp_count - EXTRA_COMP_RECORDS;
    return comp && comp->id < end && comp->id >= end - db_nation_comp_count;
}

// Loading replaces the database that was there before. It checks every link and builds all that is derived from the tables: the
// index of names, the key nations and fresh runtime data. If it fails, there is no database, and `database_failure` names the
// file and the fault.

/// Reads "index.dat" in `folder` and the tables that it lists, and repairs people whose data contradict each other.
bool load_database_from_files(const std::string &folder);
/// Reads the database from a saved game, with the fill-in players, the runtime data and the seasons of the key nations. Clears
/// impossible links and values (`mend_records`), but corrects nothing else, and draws no random numbers. A failure also marks the
/// section in `save` as damaged.
bool load_database_from_archive(SAVED_GAME &save);
/// Saves everything that `load_database_from_archive` reads.
void save_database_to_archive(SAVED_GAME &save);
/// Returns why the last load or save failed.
const std::string &database_failure();

void free_database();
void free_staff_history();
void free_staff_comp_history();
/// Appends free lines to the history of the competitions. Pointers into the table may become invalid.
void grow_comp_history(int lines);

/// Writes "index.dat" and a file for each table into an existing folder. Part of the interface; unused.
bool save_database(const std::string &folder);
