// One of a manager's ten searches: his short list, one for players, one for staff, and what each of his scouts looks for.
// Each can be kept in a ".pls" file, which other games and other managers can read.
//
// player_search.cpp keeps the list and runs the search, scout_search.cpp is the scout's work, search_file.cpp the file.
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

/// Whom a scout has been sent to find. Only one of these is set.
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
    /// What a search there is called: "French", say.
    WORD adjective() const;
    void fields(SECTION &section);
    void slots(SLOTS &slot);
};

/// What a result list is sorted by: the higher number first, then the text, then the name.
struct SORT_KEY {
    double number = 0;
    std::string text = {};
};
using GET_SORT_KEY = std::function<SORT_KEY(const SEARCH_ENTRY &)>;

struct SEARCH_RESULTS {
    std::vector<SEARCH_ENTRY> entries; ///< who has passed the filters
    int candidates = 0;                ///< how many there were before
    bool has_stored = false;           ///< one of them is on the search's own list
};

class PLAYER_SEARCH
{
public:
    enum KIND : uint8_t { SHORT_LIST = 1, QUICK_SEARCH, STAFF_SEARCH, SCOUT_SEARCH };
    static constexpr int SLOTS = 10, FIRST_SCOUT_SLOT = 3;

    /// Empty, in one of a human manager's ten slots, which decides its kind.
    PLAYER_SEARCH() = default;
    PLAYER_SEARCH(const STAFF &human, int slot);
    void fields(SECTION &section);

    const STAFF &get_owner() const { return *owner; }
    int get_slot() const { return slot; }
    KIND get_kind() const { return slot < SCOUT_SEARCH - 1 ? KIND(slot + 1) : SCOUT_SEARCH; }
    bool is_for_staff() const { return get_kind() == STAFF_SEARCH; }
    /// "Short List", "Scout #2".
    static std::string get_slot_name(int slot);

    // ---- The list. That of a search for players or staff is made anew each day.

    bool keeps_list() const { return get_kind() == SHORT_LIST || get_kind() == SCOUT_SEARCH; }
    const std::vector<SEARCH_ENTRY> &get_list() const { return list; }
    bool contains_person(const STAFF *person) const; ///< one who is not hidden
    void add_person(const STAFF *person);
    /// In the place of his earlier entry, if there is one.
    void put_entry(const SEARCH_ENTRY &entry);
    bool remove_person(const STAFF *person);
    void clear_list();
    /// Drops those who have retired, or whose record is somebody else's by now. `find_again`: in a list from another game
    /// the records may have other numbers.
    void validate_list(bool find_again = false);
    /// Who passes the filters. `own_searches`: all of this manager's; a search for players or staff also looks there.
    SEARCH_RESULTS run_search(std::span<const PLAYER_SEARCH> own_searches, const GET_SORT_KEY &get_key = {});

    // ---- The scout

    /// None when he has left.
    STAFF *get_search_subject() const { return scout.find(); }
    /// Another scout begins without a task.
    void set_search_subject(const STAFF *person);
    /// The club whose matches he watches, or none.
    void set_scouted_club(const CLUB *club);
    /// While he plays there.
    const SCOUTED_PLAYER *find_report(const STAFF *person) const;
    /// His record goes to somebody else. The list notices that by itself.
    void forget_person(const STAFF *person);
    bool is_assigned() const { return scouted_club || target.is_set(); }
    /// He begins anew, and has his candidates in mind.
    void assign_scout(const SCOUT_TARGET &where);
    /// He is free again. What he has found stays.
    void recall_scout();
    /// Every evening: on his days he reports some of those whom he has in mind.
    void daily_scouting();
    /// After every match: he may have been there.
    void watch_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);

    // ---- Files

    /// False, and nothing changes, for a file that is no such search or was damaged.
    [[nodiscard]] bool load_from_file(const std::string &path);
    /// `lock`: the password that it gets in the file, instead of its own.
    [[nodiscard]] bool save_to_file(const std::string &path, const std::string *lock = nullptr);

    std::string title;
    std::string password;  ///< that of a human manager; empty: not locked
    bool unchanged = true; ///< since it was made, loaded or saved
    bool file_locked = false, has_file = false;
    SEARCH_FILTERS filters;
    SEARCH_LIST_VIEW view;

    SCOUT_TARGET target;
    ref<CLUB> scouted_club;
    bool awaits_club = false; ///< the manager is looking for the club that the scout shall watch
    DATE next_watch_date, next_report_date;
    int8_t steps_done = 0;
    DATE period_start, period_end; ///< of the target competition

private:
    friend class SEARCH_FILE_READER;

    bool qualifies(const STAFF &person) const;
    void build_known_pool(const SEARCH_VIEWER &viewer, std::span<const PLAYER_SEARCH> own_searches);
    bool knows(const STAFF &person, const SEARCH_VIEWER &viewer) const;
    void add_own_squad(std::vector<SEARCH_ENTRY> &candidates) const;
    void forget_departed_players();

    /// Why a scout looks at a player in a match.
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
    std::vector<SEARCH_ENTRY> list; ///< by the numbers of the people
    DATE pool_date;                 ///< when a search for players or staff last looked round
    STAFF_REF scout;
    std::vector<SCOUTED_PLAYER> watched_players; ///< of the watched club
};

/// The head of a search file: enough to know what it is and whom it belongs to.
struct SEARCH_FILE_HEADER {
    PLAYER_SEARCH::KIND kind;
    std::string title, creator, password;
};
std::optional<SEARCH_FILE_HEADER> read_search_file_header(const std::string &path);
