// One of a manager's ten searches: his short list, his search for players, his search for staff, or what one of his scouts looks
// for.
//
// `run_search` returns the people who pass the filters. The short list and a scout's finds are kept from day to day; the other
// two searches choose their candidates anew each day from all people whom the manager knows.
//
// A scout gets a task with `assign_scout`. He then has some candidates in mind (hidden entries of the list), and `daily_scouting`
// reports a few of them every few days until he is done. Instead, or as well, he can watch all matches of one club.
//
// Each search can be saved as a ".pls" file, which other games and other managers can read. player_search.cpp has the list and
// the run, scout_search.cpp the scout's work, and search_file.cpp the file.
#pragma once

#include "game/search/scouted_player.h"
#include "game/search/search_filters.h"
#include "game/search/search_list.h"

#include <functional>
#include <optional>
#include <vector>

class SECTION;
class SLOTS;
struct MATCH_STATS_RECORD;
struct SCOUT_REPORT;

/// The task of a scout: where, or for whom, he searches. Only one of the four members is set.
struct SCOUT_TARGET {
    static constexpr uint8_t NO_REGION = 255;

    ref<NATION> nation;
    uint8_t region = NO_REGION;
    ref<COMP_RECORD> comp;
    bool youth = false;

    enum KIND { A_NATION, A_REGION, A_COMPETITION, YOUTH, NOWHERE };
    KIND kind() const;
    bool is_set() const { return kind() != NOWHERE; }
    /// The name of the nation, region or competition.
    WORD place() const;
    /// The word for a search there, such as "French".
    WORD adjective() const;
    void fields(SECTION &section);
    void slots(SLOTS &slot);
};

/// Sorts a result list: by the higher number, then by text, then by name.
struct SORT_KEY {
    double number = 0;
    std::string text = {};
};
using GET_SORT_KEY = std::function<SORT_KEY(const SEARCH_ENTRY &)>;

struct SEARCH_RESULTS {
    std::vector<SEARCH_ENTRY> entries; ///< the people who have passed the filters
    int candidates = 0;                ///< how many there were before the filters
    bool has_stored = false;           ///< true if somebody is on the search's own list, or plays for the watched club
};

class PLAYER_SEARCH
{
public:
    enum KIND : uint8_t { SHORT_LIST = 1, QUICK_SEARCH, STAFF_SEARCH, SCOUT_SEARCH };
    static constexpr int SLOTS = 10, FIRST_SCOUT_SLOT = 3;

    /// An empty search in one of the human's ten slots. The slot decides its kind.
    PLAYER_SEARCH() = default;
    PLAYER_SEARCH(const STAFF &human, int slot);
    void fields(SECTION &section);

    const STAFF &get_owner() const { return *owner; }
    int get_slot() const { return slot; }
    KIND get_kind() const { return slot < FIRST_SCOUT_SLOT ? KIND(slot + 1) : SCOUT_SEARCH; }
    bool is_for_staff() const { return get_kind() == STAFF_SEARCH; }
    /// "Short List" or "Scout #2".
    static std::string get_slot_name(int slot);

    // ---- The list

    bool keeps_list() const { return get_kind() == SHORT_LIST || get_kind() == SCOUT_SEARCH; }
    const std::vector<SEARCH_ENTRY> &get_list() const { return list; } ///< For tests.
    bool contains_person(const STAFF *person) const;                   ///< false for a hidden entry
    void add_person(const STAFF *person);
    /// Adds an entry, or replaces the person's earlier one.
    void put_entry(const SEARCH_ENTRY &entry);
    bool remove_person(const STAFF *person);
    void clear_list(); ///< also stops watching a club
    /// Drops people who have retired and people whose records belong to somebody else by now. With `find_again`, the list is from
    /// another game, and people whose numbers have changed are found by their names.
    void validate_list(bool find_again = false);
    /// Returns the people who pass the filters. `own_searches` are all searches of this manager. A search for players also takes
    /// candidates from their lists.
    SEARCH_RESULTS run_search(std::span<const PLAYER_SEARCH> own_searches, const GET_SORT_KEY &get_key = {});

    // ---- The scout

    /// Null if there is no scout. One who leaves the club stays until `SCOUT_MANAGER::refresh_assignments` is called.
    STAFF *get_search_subject() const { return scout.find(); }
    /// Gives the search another scout, who has no task yet.
    void set_search_subject(const STAFF *person);
    /// Sends the scout to the club's matches. Null ends that.
    void set_scouted_club(const CLUB *club);
    /// Null if the person doesn't play for the watched club, or hasn't been seen there.
    const SCOUTED_PLAYER *find_report(const STAFF *person) const;
    /// To be called when the person's record is given to somebody else. The list needs no call: `validate_list` notices it.
    void forget_person(const STAFF *person);
    bool is_assigned() const { return scouted_club || target.is_set(); }
    /// Gives the scout a new task and draws the players whom he has in mind.
    void assign_scout(const SCOUT_TARGET &where);
    /// Ends the scout's task, and also the watching of a club. The players whom he has found by his task stay on the list.
    void recall_scout();
    /// Called every evening. On some days the scout reports a few of the players whom he has in mind.
    void daily_scouting();
    /// Called after every match, which the scout may have watched.
    void watch_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);

    // ---- Files

    /// Returns false and changes nothing if the file is damaged or holds another kind of search.
    [[nodiscard]] bool load_from_file(const std::string &path);
    /// `lock` replaces the search's own password in the file.
    [[nodiscard]] bool save_to_file(const std::string &path, const std::string *lock = nullptr);

    std::string title;
    std::string password;  ///< a human manager's; empty if the search isn't locked
    bool unchanged = true; ///< true if nothing has changed since the search was made, loaded or saved
    bool has_file = false; ///< true once the search has been loaded or saved
    SEARCH_FILTERS filters;
    SEARCH_LIST_VIEW view;

    SCOUT_TARGET target;
    ref<CLUB> scouted_club;
    bool awaits_club = false; ///< true while the manager looks for the club that the scout shall watch
    DATE next_watch_date, next_report_date;
    int8_t steps_done = 0;         ///< how far the scout is with his task, see `daily_scouting`
    DATE period_start, period_end; ///< first and last match day of the target competition

private:
    friend class SEARCH_FILE_READER;

    bool qualifies(const STAFF &person) const;
    void build_known_pool(const SEARCH_VIEWER &viewer, std::span<const PLAYER_SEARCH> own_searches);
    bool knows(const STAFF &person, const SEARCH_VIEWER &viewer) const;
    void add_own_squad(std::vector<SEARCH_ENTRY> &candidates) const;
    void forget_departed_players();

    /// The reason why a scout looks at a player in a match.
    enum INTEREST { FOUND, REQUESTED, OUTSTANDING_PLAYER };
    void generate_candidates();
    bool is_sought(const STAFF &person, const STAFF &by, int future_estimate) const;
    bool covers_nation(const NATION &nation, const STAFF &by) const;
    SCOUT_REPORT make_report(const STAFF &by, const STAFF &player, const SEARCH_ENTRY &entry) const;
    void reveal(SEARCH_ENTRY &entry, const STAFF &by);
    int reveal_somebody(const STAFF &by);
    void record_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    void judge_in_match(const STAFF &by, const STAFF &player, int bonus, INTEREST interest, const FIXTURE &fixture, int side);

    ref<STAFF> owner;
    int8_t slot = 0;
    std::vector<SEARCH_ENTRY> list; ///< sorted by the people's numbers
    DATE pool_date;                 ///< the day on which a search for players or staff last chose its candidates
    STAFF_REF scout;
    std::vector<SCOUTED_PLAYER> watched_players; ///< the players of the watched club
};

/// The beginning of a search file: its kind and its owner.
struct SEARCH_FILE_HEADER {
    PLAYER_SEARCH::KIND kind;
    std::string title, creator, password;
};
std::optional<SEARCH_FILE_HEADER> read_search_file_header(const std::string &path);
