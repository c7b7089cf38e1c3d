// The matches of reserves, 'B' teams and under-21s. These competitions have neither a table nor a history, only fixtures.
#pragma once

#include "game/comp/comp.h"

/// A competition that only gives its fixtures a name.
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

    /// Sends the result to human managers whose reserves have played.
    bool process_fixture(FIXTURE &fixture, const MATCH_STATS_RECORD *match) override;
    bool accept_fixture(const FIXTURE &) override { return true; }

    /// For each league match on `date`, adds a match between the two clubs' reserves two days earlier; two days later if the
    /// league plays on a Friday.
    void schedule_reserve_fixtures(DATE date);
    /// To be called before an international enters the calendar. May add a match of the 'B' teams or under-21s on the day
    /// before, and marks that in the flags of `fixture`.
    void schedule_minor_international(FIXTURE &fixture);
    void drop_unplayable_fixtures(DATE date, int time_of_day);
    static bool can_field_sides(const FIXTURE &fixture);

private:
    MINOR_COMP b_internationals, under_21_internationals;
};

inline RESERVE_COMP *reserve_comp = nullptr; ///< null until a game runs

/// True for the three competitions above, and for the French and Spanish leagues in which second teams play.
bool is_reserve_or_minor_comp(const COMP_RECORD *comp);
