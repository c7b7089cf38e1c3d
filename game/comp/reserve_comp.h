// The matches of reserves, 'B' teams and under-21s. They have neither table nor history; their fixtures are all there is.
#pragma once

#include "game/comp/comp.h"

/// A competition that is no more than a name for its fixtures.
class MINOR_COMP : public COMP
{
public:
    /// Enters itself in `comp_table`.
    explicit MINOR_COMP(const COMP_RECORD *record);
    bool accept_fixture(const FIXTURE &) override { return false; }
    bool contains_team(const CLUB *) const override { return false; }
};

class RESERVE_COMP : public MINOR_COMP
{
public:
    explicit RESERVE_COMP(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &) {}

    /// After any match: tells a human how his reserves have done.
    bool process_fixture(FIXTURE &fixture, const MATCH_STATS_RECORD *match) override;
    bool accept_fixture(const FIXTURE &) override { return true; }

    /// The reserves of those who meet in the leagues on this date meet two days apart from them.
    void schedule_reserve_fixtures(DATE date);
    /// An international is about to enter the calendar; it gets a flag when juniors play beside it.
    void schedule_minor_international(FIXTURE &fixture);
    void drop_unplayable_fixtures(DATE date, int time_of_day);
    static bool can_field_sides(const FIXTURE &fixture);

private:
    MINOR_COMP b_internationals, under_21_internationals;
};

inline RESERVE_COMP *reserve_comp = nullptr; ///< none until a game runs

/// Those three, and the French and Spanish leagues in which second teams play.
bool is_reserve_or_minor_comp(const COMP_RECORD *comp);
