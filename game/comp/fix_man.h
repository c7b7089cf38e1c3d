// The calendar of all matches, of all years.
#pragma once

#include "game/comp/fixture.h"

#include <list>
#include <map>
#include <vector>

class SAVED_GAME;
class SECTION;

/// What a search for fixtures asks for. A value left alone matches everything.
struct FIXTURE_FILTER {
    static constexpr int ANY_STAGE = -2;

    const CLUB *club = nullptr, *opponent = nullptr;
    const COMP_RECORD *comp = nullptr;
    int first_round = -1, last_round = -1; ///< round indexes; without a last one only the first
    int stage_index = ANY_STAGE;
    int team = -1; ///< FIXTURE::TEAM of `club`; without a club, of both sides
    enum : uint8_t { UNPLAYED, PLAYED, BOTH } played = BOTH;
    bool postponed = false; ///< with BOTH: the marks of put-off and abandoned matches too
    const STADIUM *stadium = nullptr;

    bool matches(const FIXTURE &fixture) const;
};

/// A stored fixture keeps its address until it is removed. Anybody may write its result, referee and ground there;
/// its clubs, competition, date and time change only by `remove_fixture` and `add_fixture`.
/// Searches that name a club or a competition look at nothing else, and so are cheap.
class FIX_MAN
{
public:
    /// For `find_next_fixtures`: the first one; all of the first day that has any.
    static constexpr int FIRST_ONE = -1, FIRST_DAY = -2;

    explicit FIX_MAN(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Enters a fixture. Where it clashes, it or the others move. False: it was refused or dropped.
    bool add_fixture(FIXTURE fixture);
    /// Enters it without any check, under a new serial number.
    FIXTURE &store_fixture(const FIXTURE &fixture);
    /// Removes the stored one with this serial number; false when it is not there (any more).
    bool remove_fixture(const FIXTURE &fixture);
    /// The stored one goes to a competition without stages, and keeps its address and serial number.
    void hand_over(const FIXTURE &fixture, const COMP_RECORD *comp);
    /// Gives this copy the next date that suits it. Nothing is stored or removed.
    void reschedule_fixture(FIXTURE &fixture);
    /// Moves the club's first-team fixtures from the day before to the day after.
    void clear_club_fixtures_near(const CLUB *club, DATE date);
    /// The evening's work: reserve matches, news of moved matches, legs that changed their order.
    void update_day();

    /// What stands in a fixture's way, and how firmly: the highest priority among them, or a LEVEL.
    struct CLASHES {
        enum LEVEL { NONE = 0, MINOR = 1, BARRED_DATE = 19, SAME_PLACE = 20, PLAYERS_AWAY = 21, ALREADY_PLAYED = 22 };
        int level = NONE;
        std::vector<FIXTURE> fixtures;
    };
    /// `wide` looks two days either way instead of one. A stored fixture does not clash with itself.
    CLASHES find_clashes(const FIXTURE &fixture, bool wide = false) const;

    /// The fixtures of all competitions at one time, in the order in which they were entered. Do not add or erase here.
    std::list<FIXTURE> &get_day_list(DATE date, int time_of_day);
    std::vector<FIXTURE> get_day_fixtures(DATE date, int time_of_day, const FIXTURE_FILTER &filter = {}) const;
    /// The stored one with this serial number, or none.
    FIXTURE *find_fixture(const FIXTURE &fixture);
    /// All from one date to another, both included, in order of time.
    std::vector<FIXTURE> get_fixtures(DATE from, DATE to, const FIXTURE_FILTER &filter = {}) const;
    /// Up to `wanted` from this date and time on (included), nearest first. Looks five years far, for FIRST_ONE two.
    std::vector<FIXTURE> find_next_fixtures(DATE from, int time_of_day, bool forward, int wanted,
                                            const FIXTURE_FILTER &filter = {}) const;
    /// The nearest stored one within five years, or none.
    FIXTURE *find_first_fixture(DATE from, int time_of_day, bool forward, const FIXTURE_FILTER &filter);
    bool stadium_in_use(const STADIUM *stadium, DATE date, int time_of_day = -1) const;
    bool comp_plays_on_date(DATE date, const COMP_RECORD *comp) const;
    /// The years between which a club has fixtures.
    int get_first_fixture_year(const CLUB *club) const;
    int get_last_fixture_year(const CLUB *club) const;

private:
    class SCHEDULER;
    using TIME_LINE = std::vector<FIXTURE *>; ///< in order of time, then of entry

    /// A tie whose legs may have changed their order.
    struct [[gnu::packed]] MOVED_LEG {
        ref<COMP_RECORD> comp;
        int8_t stage_index = -1;
        int16_t round_index = 0;
        ref<CLUB> home, away;
        bool sound() const { return comp.sound() && home.sound() && away.sound() && comp && home && away; }
    };
    /// A move of which the managers hear in the evening. Without a cause, `cause` holds only the old date.
    struct [[gnu::packed]] MOVE {
        FIXTURE moved, cause;
        bool sound() const { return moved.sound() && cause.sound() && moved.comp && moved.home && moved.away; }
    };

    FIXTURE &insert(const FIXTURE &fixture);
    template <class VISIT> void walk(int from, int to, const FIXTURE_FILTER &filter, VISIT visit) const;
    void post_rearrangement_news(const FIXTURE &moved, const FIXTURE *cause, DATE old_date);
    void send_rearrangement_news();
    void forget_reserve_matches(DATE date);
    void relabel_moved_legs();

    std::map<int, std::list<FIXTURE>> times; ///< by a number that grows with date and time of day
    std::vector<TIME_LINE> of_club, of_comp;
    std::vector<MOVED_LEG> moved_legs;
    std::vector<MOVE> moves;
    int32_t last_serial = 0;
};

inline FIX_MAN *fixture_manager = nullptr; ///< none until a game runs

/// When a competition plays on a weekday (0 = Monday).
int choose_time_of_day(const COMP_RECORD *comp, int weekday);

/// No competition of this nation plays then: Christmas Day, Sundays in Northern Ireland, the Greek Easter.
bool is_barred_date(const NATION *nation, DATE date);
/// Filed with the European or South American club competitions.
bool is_continental_club_fixture(const FIXTURE &fixture);

/// The match day groups its matches by category: the running number of a key-nation entry in use. These are always there.
enum FIXTURE_CATEGORY {
    WORLD_CUP_CATEGORY = 0,
    INTERNATIONAL_CATEGORY = 1,
    WORLD_CLUB_CATEGORY = 2,
    EUROPEAN_CATEGORY = 3,
    NORTH_AMERICAN_CATEGORY = 4,
    SOUTH_AMERICAN_CATEGORY = 5,
    ASIAN_CATEGORY = 7,
    NO_CATEGORY = 255,
};
int get_fixture_category(const COMP_RECORD *comp, const FIXTURE *fixture = nullptr);
int get_club_nation_category(const CLUB *club);
/// Wales for an English club and England for a Welsh one; else NO_CATEGORY.
int get_linked_nation_category(const CLUB *club);
int get_stadium_category(const STADIUM *stadium);
int get_key_nation_index_by_category(int category);
