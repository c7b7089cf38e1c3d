// The searches of all human managers, and the players whom clubs have asked their scouts to watch.
#pragma once

#include "game/search/player_search.h"

#include <array>

class SAVED_GAME;
class SEARCH_EDIT_SESSION;
struct FIXTURE;
struct MATCH_STATS_RECORD;

/// The functions for the short list use the current human if `human` is null. A person who is no human manager has no lists.
class SCOUT_MANAGER
{
public:
    using SEARCHES = std::array<PLAYER_SEARCH, PLAYER_SEARCH::SLOTS>;

    explicit SCOUT_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);
    /// Called when somebody takes over a human's slot.
    void reset_human(const STAFF *human);
    /// Called when the person's record is given to somebody else.
    void forget_person(const STAFF *person);

    /// Called after every match.
    void process_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// True if a human's scout may watch the match, which is then played in full.
    bool is_match_watched(const FIXTURE &fixture) const;
    void process_day();

    // ---- The human's searches. While his search screen is open, he works on copies of them, a session.

    SEARCHES &get_searches(const STAFF &human) { return humans[slot_of(human)].searches; }
    const SEARCHES &get_searches(const STAFF &human) const { return humans[slot_of(human)].searches; }
    /// The search that he looked at last.
    int8_t &current_slot(const STAFF &human) { return humans[slot_of(human)].current_slot; }
    void set_open_session(const STAFF &human, SEARCH_EDIT_SESSION *session) { humans[slot_of(human)].session = session; }
    SEARCH_EDIT_SESSION *get_open_session(const STAFF &human) const { return humans[slot_of(human)].session; }
    void forget_session(const SEARCH_EDIT_SESSION *session);

    bool is_on_shortlist(const STAFF *person, const STAFF *human = nullptr) const;
    void add_to_shortlist(const STAFF *person, const STAFF *human);
    void remove_from_shortlist(const STAFF *person, const STAFF *human);

    // ---- A club whose matches are watched

    /// True while the current human looks for the club that one of his scouts shall watch.
    bool is_awaiting_club() const;
    /// Sends that scout to the club's matches. Does nothing if no scout awaits a club.
    void set_pending_scouted_club(const CLUB *club);
    /// True if one of the current human's scouts watches the club. Always false while his search screen is closed.
    bool is_club_scouted(const CLUB *club) const;
    /// The notes of the current human's scout about a player of a watched club, or null.
    const SCOUTED_PLAYER *get_scout_report(const STAFF *person) const;

    // ---- Players whom a club has asked its scouts to look at

    static constexpr int MOST_VISITS = 3;
    void request_scouting(const STAFF *person, const CLUB *club);
    void remove_scouting_entry(const STAFF *person, const CLUB *club);
    /// Despite the name: true while the club's scouts still have to watch the player, because they were asked to. If `club` is
    /// null, the current human's club is meant. With `not_today`, false if a scout has seen him today,
    /// or if the club asked for it only today.
    bool was_scouted(const STAFF *person, const CLUB *club = nullptr, bool not_today = false) const;
    /// True if scouts of the current human's club have seen the player since they were first asked to.
    bool was_seen_by_scouts(const STAFF *person) const;
    /// True if the club has asked its scouts to watch the player. A request lapses after 90 days without any visit, or 90 days
    /// after the third visit.
    bool has_scouting_request(const STAFF *person, const CLUB *club) const;

    void mark_player_watched(const STAFF *person, const CLUB *club);
    /// True if somebody plays in the match whom the club wants to be watched.
    bool has_request_for_match(const MATCH_STATS_RECORD &match, const CLUB &club) const;

    /// The tournaments that begin within a week, or are being played, and last for at least another week.
    static std::vector<COMP_RECORD *> list_scoutable_competitions();
    /// Gives each scout of the human's club one of the scout slots, and empties the slots of scouts who have left.
    void refresh_assignments(const STAFF *human);

private:
    /// The last opinion that the manager has heard about one of his players from his best judge.
    struct [[gnu::packed]] COACH_OPINION {
        ref<STAFF> player;
        DATE date;
        int8_t verdict = 0; ///< see `COACH_REPORT::verdict`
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
        DATE date; ///< of the last visit or of the last request, whichever was later
        uint8_t visits = 0;

        bool sound() const { return person.sound() && person && club.sound() && club && date.sound(); }
    };

    static size_t slot_of(const STAFF &human);
    void post_coach_opinion(const STAFF &human);
    const PLAYER_SEARCH *short_list_of(const STAFF *human) const;
    PLAYER_SEARCH *short_list_of(const STAFF *human);
    const SCOUTING_ENTRY *find_scouting_entry(const STAFF *person, const CLUB *club) const;

    std::vector<HUMAN> humans; ///< indexed by human slot
    std::vector<SCOUTING_ENTRY> scouting;
};

inline SCOUT_MANAGER *scout_manager = nullptr; ///< null until a game runs
