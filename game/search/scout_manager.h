#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct FIXTURE;
struct MATCH_STATS_RECORD;

class SCOUT_MANAGER
{
public:
    explicit SCOUT_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// After every match.
    void process_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// A human has somebody watching it, so it is played in full.
    bool is_match_watched(const FIXTURE &fixture) const;
    /// The current human has a recent report on him.
    bool was_scouted(const STAFF *person) const;
    /// A human's own list; without one, the current human's.
    bool is_on_shortlist(const STAFF *person, const STAFF *human = nullptr) const;
    void add_to_shortlist(const STAFF *person, const STAFF *human);
    void remove_from_shortlist(const STAFF *person, const STAFF *human);
    /// The current human is setting up a scout's task, and looks for the club that he shall watch.
    bool is_awaiting_club() const;
    void set_pending_scouted_club(const CLUB *club);
    bool is_club_scouted(const CLUB *club) const;
    /// A club asks its scouts to look at a player.
    void add_scouting_entry(const STAFF *person, const CLUB *club);
    void process_day();
    /// Brings his scouts' slots into line with the scouts of his club.
    void refresh_assignments(const STAFF *human);
};

inline SCOUT_MANAGER *scout_manager = nullptr; ///< none until a game runs
