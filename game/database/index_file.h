// "index.dat", the file that says which files hold the tables of the database.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

enum TABLE_TYPE : int32_t {
    CLUBS_TABLE = 0,
    NATION_CLUBS_TABLE = 1,
    COLOURS_TABLE = 2,
    CONTINENTS_TABLE = 3,
    NATIONS_TABLE = 4,
    STADIUMS_TABLE = 5,
    STAFF_TABLE = 6,
    OFFICIALS_TABLE = 7,
    NO_TABLE = 8, ///< the entry is skipped
    NON_PLAYERS_TABLE = 9,
    PLAYERS_TABLE = 10,
    STAFF_COMPS_TABLE = 11,
    CLUB_COMPS_TABLE = 12,
    FIRST_NAMES_TABLE = 13,
    SECOND_NAMES_TABLE = 14,
    COMMON_NAMES_TABLE = 15,
    NATION_COMPS_TABLE = 16,
    STAFF_HISTORY_TABLE = 17,
    STAFF_COMP_HISTORY_TABLE = 18,
    CLUB_COMP_HISTORY_TABLE = 19,
    NATION_COMP_HISTORY_TABLE = 20,
    CITIES_TABLE = 21,
    STAFF_PREFERENCES_TABLE = 22,
    TABLE_TYPE_COUNT = 23,
};

/// The properties of a table that never change.
struct TABLE_FORMAT {
    TABLE_TYPE type;
    const char *file; ///< the name of the file in which the game saves it
    int record_size;
    int version;
    bool optional = false; ///< true if its entry or its file may be missing
};
constexpr int INDEX_ENTRIES = 22;
/// In the order in which the tables are saved.
extern const TABLE_FORMAT TABLE_FORMATS[INDEX_ENTRIES];

struct [[gnu::packed]] DATABASE_INDEX_ENTRY {
    char file[51] = "";
    TABLE_TYPE type = NO_TABLE;
    int32_t count = 0;
    int32_t offset = 0; ///< position of the first record; several tables may share a file
    int32_t version = 0;
};
static_assert(sizeof(DATABASE_INDEX_ENTRY) == 67);

struct DATABASE_INDEX {
    static constexpr const char *FILE_NAME = "index.dat";

    int32_t extra_comp_count = 0;  ///< extra records after the competitions of national sides, in the same file
    int32_t human_staff_count = 0; ///< number of human managers, who are the last people
    DATABASE_INDEX_ENTRY entries[INDEX_ENTRIES];
    /// True if the file has the two members below. They are missing from the database with which new games begin. That database
    /// gets blank people, who become the staff of the clubs.
    bool extended = false;
    std::vector<int32_t> club_source_numbers; ///< see `db_club_source_numbers`
    int32_t language = 0;

    /// Reads the contents of the file. Returns what is wrong with it, or an empty text.
    std::string parse(std::string_view bytes);
    std::string bytes() const;
    /// Returns null if the table is not listed.
    const DATABASE_INDEX_ENTRY *find(TABLE_TYPE type) const;
};
