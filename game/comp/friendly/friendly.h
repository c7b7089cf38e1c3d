// Friendly matches, tours and small tournaments: who asks whom, who answers what, and what gives way.
#pragma once

#include "game/comp/comp.h"

enum INVITATION_STATE : uint8_t { NOT_INVITED, INVITED, PUT_TO_HUMAN, INVITATION_ACCEPTED, INVITATION_DECLINED };
enum FRIENDLY_EVENT : uint8_t { SINGLE_FRIENDLY = 0, FRIENDLY_CUP = 1, FRIENDLY_LEAGUE = 2, TOUR_MATCH = 11 };

/// A match that one of its two clubs asks for. A club asks for one a day at most.
struct [[gnu::packed]] FRIENDLY_REQUEST {
    DATE date;
    ref<CLUB> requester, home, away;
    INVITATION_STATE state = INVITED;

    CLUB *opponent() const { return requester == home ? away : home; }
    bool involves(const CLUB *club) const { return home == club || away == club; }
    bool sound() const;
};

/// Away matches in one nation, for which a human finds the opponents one by one.
struct TOUR {
    static constexpr size_t MOST_MATCHES = 10;
    struct [[gnu::packed]] MATCH {
        DATE date;
        ref<CLUB> opponent; ///< asked or agreed

        /// Two days before, it is too late to find an opponent.
        bool is_closed() const;
        bool sound() const { return date.sound() && opponent.sound(); }
    };

    ref<CLUB> club;
    ref<NATION> nation;
    std::vector<MATCH> matches; ///< in order of date, one at least

    DATE start() const { return matches.front().date; }
    /// The first that still needs an opponent, or none.
    MATCH *find_free_match();
    void fields(SECTION &section);
};

/// What the host decides.
struct TOURNAMENT_RULES {
    static constexpr int LONGEST_NAME = 25;

    std::string name;
    FRIENDLY_EVENT format = FRIENDLY_LEAGUE;
    uint8_t win_points = 3;
    uint8_t separator = 1;   ///< the first LEAGUE::TIE_BREAK
    uint16_t extra_time = 0; ///< EXTRA_TIME, GOLDEN_GOAL or none
    uint16_t decider = 0;    ///< PENALTIES or none; a cup always has them
    uint8_t teams = 4;       ///< a league may have three
};

/// Played on the host's ground on two or three days running. It becomes a competition when all have accepted.
struct FRIENDLY_TOURNAMENT {
    struct [[gnu::packed]] PLACE {
        ref<CLUB> club;
        INVITATION_STATE state = NOT_INVITED;
        bool sound() const { return club.sound() && state <= INVITATION_DECLINED; }
    };

    uint8_t slot = 0; ///< which of the extra competition records is its own
    DATE start;
    TOURNAMENT_RULES rules;
    std::vector<PLACE> places;       ///< the first is the host's; none while the slot is free
    std::vector<ref<CLUB>> refusers; ///< a computer host does not ask them again
    std::unique_ptr<COMP> comp;

    CLUB *organiser() const { return places.empty() ? ref<CLUB>() : places[0].club; }
    DATE last_day() const;
    COMP_RECORD &record() const;
    /// With no club: the first empty one.
    PLACE *find_place(const CLUB *club);
    bool has_club(const CLUB *club) const;
    /// Fills its record and makes its competition, with the first fixtures.
    void begin();
    void fields(SECTION &section);
};

/// What a day without a fixture holds for a club.
struct FRIENDLY_DAY {
    enum STATUS { AVAILABLE = 1, UNAVAILABLE, IN_TOURNAMENT, CHOSEN, REQUESTED, ON_TOUR } status = UNAVAILABLE;
    const FRIENDLY_TOURNAMENT *tournament = nullptr;
    const FRIENDLY_REQUEST *request = nullptr;
    const TOUR *tour = nullptr;
};

/// Addresses of requests and tours hold until the next change: screens keep what finds them again.
class FRIENDLY : public COMP
{
public:
    /// Nothing is arranged at shorter notice; and so late before its day an invitation can still be taken up.
    static constexpr int NOTICE_DAYS = 7, LAST_CALL_DAYS = 2;

    /// Enters itself and its tournaments in `comp_table`.
    explicit FRIENDLY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section) override;

    void update(DATE date, PHASE_OF_DAY phase) override;
    bool process_fixture(FIXTURE &, const MATCH_STATS_RECORD *) override { return false; }
    bool contains_team(const CLUB *) const override { return false; }

    /// The record of the plain friendlies.
    bool is_own_record(const COMP_RECORD *comp) const;
    /// A friendly or a friendly tournament.
    bool is_friendly_comp(const COMP_RECORD *comp) const;
    /// 1 to 5: how far a club can travel.
    static int reputation_band(const CLUB *club);
    /// A human takes it over: what the computer has asked for or planned in its name is dropped.
    void forget_club(const CLUB *club);

    // The calendar of a club

    static int event_days(FRIENDLY_EVENT event);
    /// It has no match from the day before the event to the day after. Only a single friendly may fall in its season.
    bool is_club_available(DATE date, const CLUB *club, FRIENDLY_EVENT event) const;
    /// Whether an event can begin on the day; `chosen`, in order, are the days picked for it so far.
    FRIENDLY_DAY get_club_day_status(const CLUB *club, DATE date, FRIENDLY_EVENT event = SINGLE_FRIENDLY,
                                     std::span<const DATE> chosen = {}) const;
    static bool is_ground_free(const CLUB *host, DATE date, FRIENDLY_EVENT event = SINGLE_FRIENDLY);

    // Single matches

    /// A human is asked through the news, the computer answers in the evening. False when the ground is taken.
    static constexpr bool AT_HOME = true, AWAY = false;
    bool request_friendly(const CLUB *requester, DATE date, const CLUB *opponent, bool at_home);
    const FRIENDLY_REQUEST *find_request(DATE date, const CLUB *requester) const;
    /// Tells who asked, and enters the match. It is declined after all when a club or the ground is no longer free.
    INVITATION_STATE answer_friendly_request(FRIENDLY_REQUEST request, bool accept);
    void delete_request(FRIENDLY_REQUEST request);
    /// A stored friendly gives way, and its tournament with it. The club that calls it off, if any, needs no news.
    void cancel_clashing_fixture(const FIXTURE &fixture, const CLUB *club);

    // Tours

    void create_tour(const CLUB *club, const NATION *nation, std::span<const DATE> dates);
    TOUR *find_tour(const CLUB *club, DATE start);
    /// Asks the club for the tour's first free date. False when there is none, or its ground is taken.
    bool add_tour_opponent(TOUR &tour, const CLUB *club);
    void cancel_tour(const TOUR &tour);

    // Tournaments

    /// None when all slots are in use.
    FRIENDLY_TOURNAMENT *create_tournament(const CLUB *organiser, DATE start, const TOURNAMENT_RULES &rules);
    /// None for a free slot, and for another start than the given one.
    FRIENDLY_TOURNAMENT *get_tournament(int slot, std::optional<DATE> start = {});
    FRIENDLY_TOURNAMENT *find_tournament(const COMP_RECORD *comp);
    /// False when the club is in it already, or no place is free.
    bool invite_club(FRIENDLY_TOURNAMENT &tournament, const CLUB *club);
    void uninvite_club(FRIENDLY_TOURNAMENT &tournament, const CLUB *club);
    /// Without an answer given the computer decides. The host is told, and the last acceptance starts the tournament.
    INVITATION_STATE answer_invitation(FRIENDLY_TOURNAMENT &tournament, const CLUB *club, std::optional<bool> accept = {});
    enum TOLD { ALL_CLUBS, GUESTS };
    /// Frees its slot. Matches played, and those of today, stay as plain friendlies.
    void cancel_tournament(FRIENDLY_TOURNAMENT &tournament, TOLD told);
    /// Cancels the tournaments of its two clubs that would leave them no day of rest before or after a new fixture.
    void cancel_tournaments_near(const FIXTURE &fixture);

private:
    void issue_planned_requests();
    void arrange_international_friendlies();
    void collect_tournament_answers(FRIENDLY_TOURNAMENT &tournament);
    void start_when_complete(FRIENDLY_TOURNAMENT &tournament);
    void answer_for_computer_clubs();
    void drop_what_is_past();
    /// Erases the request, and nothing else.
    void close_request(const FRIENDLY_REQUEST &request);
    void free_tour_match(DATE date, const CLUB *touring_club, const CLUB *opponent);
    FRIENDLY_DAY::STATUS get_tour_day_status(const CLUB *club, DATE date, std::span<const DATE> chosen) const;

    std::vector<FRIENDLY_TOURNAMENT> tournaments; ///< by slot
    std::vector<FRIENDLY_REQUEST> requests;
    std::vector<FRIENDLY_REQUEST> planned_requests; ///< made a week before their day
    std::vector<TOUR> tours;
    std::vector<std::vector<ref<NATION>>> nations_met; ///< this year, by nation
    /// Of tournaments cancelled today: one may be cancelled while it enters a fixture.
    std::vector<std::unique_ptr<COMP>> cancelled_comps;
};

inline FRIENDLY *friendly = nullptr; ///< none until a game runs
