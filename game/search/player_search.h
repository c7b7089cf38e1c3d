// One of a manager's ten searches: his short list, one for players, one for staff, and what each of his scouts looks for.
// Each can be kept in a ".pls" file, which other games and other managers can read.
#pragma once

#include "game/news/result_records.h"
#include "game/search/search_filters.h"

#include <functional>
#include <optional>
#include <vector>

class SECTION;
class SLOTS;
struct MATCH_STATS_RECORD;
struct SCOUT_REPORT;

/// A person on a list, with what a scout makes of him. Stored as it stands.
struct [[gnu::packed]] SEARCH_ENTRY {
    enum FLAG : uint8_t {
        HIDDEN = 1,      ///< a scout has him in mind, but has not reported him yet
        TEMPORARY = 2,   ///< there for one run of the search only
        RECOMMENDED = 4, ///< the scout has sent news of him
    };
    static constexpr int TOP_GRADE = 5;

    STAFF_REF person;
    DATE date; ///< when he was entered, or last reported on
    uint8_t flags = 0;
    int32_t estimate = 0; ///< of his present ability; in a search for staff his reputation
    int32_t future_estimate = 0;
    int8_t grade = 0, future_grade = 0;
    uint8_t reserved_43 = 0;

    SEARCH_ENTRY() = default;
    SEARCH_ENTRY(const STAFF &who, DATE day, uint8_t with_flags = 0) : person(make_staff_ref(&who)), date(day), flags(with_flags)
    {
    }
    bool is_hidden() const { return flags & HIDDEN; }
    bool sound() const
    {
        return person.sound() && date.sound() && flags <= (HIDDEN | TEMPORARY | RECOMMENDED) && grade >= 0 &&
               grade <= TOP_GRADE && future_grade >= 0 && future_grade <= TOP_GRADE;
    }
};
static_assert(sizeof(SEARCH_ENTRY) == 44);

/// How the list is looked at. Stored as it stands.
struct [[gnu::packed]] SEARCH_LIST_VIEW {
    // clang-format off
    enum SHOWN : uint32_t {
        GENERAL = 0x1, STATS = 0x2, MORE_STATS = 0x4, ATTRIBUTES = 0x8, OTHER = 0x10, CONTRACT = 0x20, SCOUT_REPORT = 0x1000,
        ANY_PAGE = GENERAL | STATS | MORE_STATS | ATTRIBUTES | OTHER | CONTRACT | SCOUT_REPORT,
        /// The groups of attributes. For staff the first one has all that they need.
        PHYSICAL = 0x40, MENTAL = 0x80, GOALKEEPING = 0x100, DEFENSIVE = 0x200, ATTACKING = 0x400, FILTERED = 0x800,
        ANY_GROUP = PHYSICAL | MENTAL | GOALKEEPING | DEFENSIVE | ATTACKING | FILTERED,
    };
    /// The column by which it is sorted.
    enum ORDER : uint32_t {
        BY_GRADE = 0x1, BY_STATUS = 0x2, BY_NAME = 0x4, BY_CLUB = 0x8, BY_CLUB_OR_NATION = 0x10, BY_BASE = 0x20,
        BY_POSITION = 0x40, BY_JOB = 0x80, BY_VALUE = 0x100, BY_REPUTATION = 0x200, BY_STATISTIC = 0x400, BY_ATTRIBUTE = 0x800,
        BY_NATION = 0x1000, BY_AGE = 0x2000, BY_CAPS = 0x4000, BY_INTERNATIONAL_GOALS = 0x8000, BY_FORM = 0x10000,
        BY_MORALE = 0x20000, BY_CONDITION = 0x40000, BY_NATIONAL_SQUAD = 0x80000, BY_WAGE = 0x100000, BY_EXPIRY = 0x200000,
        BY_RELEASE_CLAUSE = 0x400000,
        BY_MATCHES_WATCHED = 0x800000, BY_GOALS_SEEN = 0x1000000, BY_ASSISTS_SEEN = 0x2000000, BY_CONCEDED_SEEN = 0x4000000,
        BY_RATING_SEEN = 0x8000000, BY_LAST_MATCH_SEEN = 0x10000000, ANY_ORDER = 0x1FFFFFFF,
    };
    // clang-format on
    static constexpr uint8_t NO_DETAIL = 255;

    uint32_t shown = GENERAL | PHYSICAL;
    uint32_t order = BY_NAME;
    uint8_t statistic = NO_DETAIL, attribute = NO_DETAIL; ///< of BY_STATISTIC and BY_ATTRIBUTE
    int32_t reversed = 0;
    int16_t page = 1;
    uint8_t filters_page = 1; ///< on which the filters screen opens: 1 general, 2 attributes

    bool shows(SHOWN page_or_group) const { return shown & page_or_group; }
    bool sorts_by(ORDER column, int detail) const;
    /// Once more by the same column turns the list round.
    void sort_by(ORDER column, int detail);
    bool sound() const;
};
static_assert(sizeof(SEARCH_LIST_VIEW) == 17);

/// What a scout has noted of one player in one match. Stored as it stands.
struct [[gnu::packed]] SCOUTED_MATCH {
    int16_t day = 0, year = 0;
    int32_t opponent = -1; ///< a club's number; negative: a match of the reserves
    uint8_t goals_for = 0, goals_against = 0;
    int32_t match_stats = -1;
    uint8_t side = 0; ///< a FIXTURE_SIDE
    uint8_t minutes = 0, goals = 0, assists = 0, goals_conceded = 0;
    uint8_t bookings = 0, sent_off = 0, rating = 0;
    uint8_t passes_tried = 0, passes_completed = 0, chances_created = 0, tackles_tried = 0, tackles_won = 0, blocks_in_area = 0;
    uint8_t headers_tried = 0, headers_won = 0, key_headers = 0, blocks = 0;
    uint8_t dribbles = 0, shots = 0, shots_on_target = 0, fouls_committed = 0, fouls_suffered = 0, offsides = 0;
    uint8_t penalties_taken = 0, penalties_scored = 0;
    uint8_t how = 0; ///< 1 from the start, 2 as a substitute; 4 more when he went off hurt or was sent off

    DATE date() const { return DATE(day, year); }
    const CLUB *get_opponent() const { return ref<CLUB>::numbered(std::abs(opponent)); }
    bool sound() const { return date().sound() && ref<CLUB>::numbered(std::abs(opponent)).sound(); }
};
static_assert(sizeof(SCOUTED_MATCH) == 41);

/// A player of a club that a scout watches, with the last ten matches in which he was seen. Stored as it stands.
struct [[gnu::packed]] SCOUTED_PLAYER {
    static constexpr int MATCHES_KEPT = 10;

    ref<STAFF> person;
    int16_t matches_watched = 0;
    SCOUTED_MATCH matches[MATCHES_KEPT];
    int8_t first = 0, count = 0; ///< of the ring

    /// The oldest is 0.
    const SCOUTED_MATCH &get_match(int index) const { return matches[(first + index) % MATCHES_KEPT]; }
    void add_match(const SCOUTED_MATCH &match);
    int total(uint8_t SCOUTED_MATCH::*figure) const;
    double average_rating() const; ///< 0 without a match
    bool sound() const;
};
static_assert(sizeof(SCOUTED_PLAYER) == 418);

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
