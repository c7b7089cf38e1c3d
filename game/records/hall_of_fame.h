// The best managers of all games played on this machine, stored in "hall_of_fame.bin" in the working folder.
#pragma once

#include "game/database/records.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

struct [[gnu::packed]] HALL_OF_FAME_ENTRY {
    char name[50] = "";
    char teams[50] = "";       ///< the manager's club and national side
    int32_t moment = 0;        ///< when the entry was made, in seconds since 1970
    uint32_t points = 0;       ///< for results and titles, see `STAFF_RECORDS::give_points`; 0: the place is empty
    int32_t game = 0;          ///< the seed of the game, which tells games apart
    int16_t day = 0, year = 0; ///< the date in that game
    int32_t leap = 0;          ///< 1 if `year` is a leap year

    bool operator==(const HALL_OF_FAME_ENTRY &) const;
};
static_assert(sizeof(HALL_OF_FAME_ENTRY) == 120);

class HALL_OF_FAME
{
public:
    /// One list for the points of a calendar year, and one for those of a season in each nation whose leagues can be played.
    static constexpr int LISTS = 27, PLACES = 100;

    /// Reads the file. A damaged file is set aside and the user is told. If that fails, the file is never overwritten.
    HALL_OF_FAME();
    /// Tells the user if saving fails.
    bool save();

    /// These two ignore computer managers.
    void add_year_points(const STAFF *human, int points);
    void add_season_points(const STAFF *human, const NATION *nation, int points);

    const HALL_OF_FAME_ENTRY &get_entry(int list, int place) const { return table[size_t(list)][size_t(place)]; }
    /// Adds the entries of another file. False if it is not a hall of fame.
    bool merge_file(const std::string &path);
    [[nodiscard]] bool export_text(const std::string &path) const;

    static bool is_hall_of_fame_file(const std::string &path);
    static constexpr bool BRIEF = true; ///< the short form, for a menu
    static std::string get_list_name(int list, bool brief = false);
    /// The calendar year's list, then the nations in alphabetical order.
    static std::vector<int> get_list_order();

private:
    using TABLE_OF_LISTS = std::array<std::array<HALL_OF_FAME_ENTRY, PLACES>, LISTS>;

    static bool read_table(const std::string &path, TABLE_OF_LISTS &lists);
    static bool set_damaged_file_aside();
    void add_entry(int list, const STAFF &human, int points);
    void place_entry(int list, const HALL_OF_FAME_ENTRY &entry);

    TABLE_OF_LISTS table = {}; ///< the most points first; if equal, the older entry first
    bool may_write = true;
};

inline std::unique_ptr<HALL_OF_FAME> hall_of_fame; ///< exists from the program's start to its end
