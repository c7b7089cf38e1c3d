// The searches of the human managers, and their scouts.
#pragma once

#include "game/search/player_search.h"

#include <array>

class SAVED_GAME;
class SEARCH_EDIT_SESSION;
struct FIXTURE;
struct MATCH_STATS_RECORD;

/// Where an operation is given no human it means the current one. Somebody who is no human manager has no lists.
class SCOUT_MANAGER
{
public:
    using SEARCHES = std::array<PLAYER_SEARCH, PLAYER_SEARCH::SLOTS>;

    explicit SCOUT_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);
    /// For somebody who takes a human's slot.
    void reset_human(const STAFF *human);
    /// His record goes to somebody else.
    void forget_person(const STAFF *person);

    /// After every match.
    void process_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// A human has somebody watching it, so it is played in full.
    bool is_match_watched(const FIXTURE &fixture) const;
    void process_day();

    // ---- His searches, and the copies on which he works while his search screen is open

    SEARCHES &get_searches(const STAFF &human) { return humans[slot_of(human)].searches; }
    const SEARCHES &get_searches(const STAFF &human) const { return humans[slot_of(human)].searches; }
    /// Which of them he looked at last.
    int8_t &current_slot(const STAFF &human) { return humans[slot_of(human)].current_slot; }
    void set_open_session(const STAFF &human, SEARCH_EDIT_SESSION *session) { humans[slot_of(human)].session = session; }
    SEARCH_EDIT_SESSION *get_open_session(const STAFF &human) const { return humans[slot_of(human)].session; }

    bool is_on_shortlist(const STAFF *person, const STAFF *human = nullptr) const;
    void add_to_shortlist(const STAFF *person, const STAFF *human);
    void remove_from_shortlist(const STAFF *person, const STAFF *human);

    // ---- A club to be watched

    /// The current human is setting up a scout's task, and looks for the club that he shall watch.
    bool is_awaiting_club() const;
    void set_pending_scouted_club(const CLUB *club);
    bool is_club_scouted(const CLUB *club) const;
    /// What the current human's scout has noted of a player of a watched club, or none.
    const SCOUTED_PLAYER *get_scout_report(const STAFF *person) const;

    // ---- Players whom a club has asked its scouts to look at

    static constexpr int MOST_VISITS = 3;
    void add_scouting_entry(const STAFF *person, const CLUB *club);
    void remove_scouting_entry(const STAFF *person, const CLUB *club);
    /// They are asked to look at him, and are not done yet. No club: the current human's. `not_today`: nobody has been there today.
    bool was_scouted(const STAFF *person, const CLUB *club = nullptr, bool not_today = false) const;
    /// The current human's have seen him play lately.
    bool is_known_to_scouts(const STAFF *person) const;

    void mark_player_watched(const STAFF *person, const CLUB *club);
    /// Somebody plays in it whom the club wants looked at.
    bool has_request_for_match(const MATCH_STATS_RECORD &match, const CLUB &club) const;

    /// The tournaments that are being played, or soon will be.
    static std::vector<COMP_RECORD *> list_scoutable_competitions();
    /// Brings his scouts' slots into line with the scouts of his club.
    void refresh_assignments(const STAFF *human);

private:
    /// What the manager's best judge told him last about a player of his.
    struct [[gnu::packed]] COACH_OPINION {
        ref<STAFF> player;
        DATE date;
        int8_t verdict = 0; ///< COACH_REPORT::verdict
        bool sound() const { return player.sound() && player && date.sound(); }
    };
    struct HUMAN {
        SEARCHES searches;
        std::vector<COACH_OPINION> opinions;
        int8_t current_slot = 0;
        SEARCH_EDIT_SESSION *session = nullptr;
    };
    struct [[gnu::packed]] SCOUTING_ENTRY {
        ref<STAFF> person;
        ref<CLUB> club;
        DATE date; ///< of the last visit, else of the request
        uint8_t visits = 0;

        bool sound() const { return person.sound() && person && club.sound() && club && date.sound(); }
    };

    static size_t slot_of(const STAFF &human);
    void post_coach_opinion(const STAFF &human);
    const PLAYER_SEARCH *short_list_of(const STAFF *human) const;
    PLAYER_SEARCH *short_list_of(const STAFF *human);
    const SCOUTING_ENTRY *find_scouting_entry(const STAFF *person, const CLUB *club) const;

    std::vector<HUMAN> humans; ///< by slot
    std::vector<SCOUTING_ENTRY> scouting;
};

inline SCOUT_MANAGER *scout_manager = nullptr; ///< none until a game runs
