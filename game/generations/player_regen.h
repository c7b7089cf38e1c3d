// Retirement, and the young players who replace those who retire.
//
// The number of people in the database never changes. Four times a year `plan_retirements` decides who will retire.
// `process_retirements` announces this and carries it out when the day comes. At a computer club most members of staff have a
// successor, who takes over job and record at once. Any other record is turned into a young player by `process_regens`, mostly
// some weeks later.
//
// Some players go on as staff. They need a NON_PLAYER record and no longer need their PLAYER record. Such records wait in two
// pools for their next owners.
//
// retirements.cpp decides who retires and when, new_coaches.cpp who goes on as staff, newcomers.cpp what a young player is like,
// and first_clubs.cpp where he begins.
#pragma once

#include "game/database/records.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

class SAVED_GAME;
class SECTION;

/// Each kind is one bit, and 4 is not used.
enum RETIREMENT_KIND : uint8_t {
    RETIRE_TOO_OLD = 1,
    RETIRE_LAST_SEASON = 2, ///< like RETIRE_TOO_OLD, but announced in other words
    RETIRE_INJURY = 8,
    RETIRE_CANNOT_SUPPORT = 16, ///< he cannot make a living from football
    RETIRE_FROM_JOB = 32,       ///< a member of staff who does not play
};
constexpr int RETIREMENT_KINDS = RETIRE_TOO_OLD | RETIRE_LAST_SEASON | RETIRE_INJURY | RETIRE_CANNOT_SUPPORT | RETIRE_FROM_JOB;

struct [[gnu::packed]] RETIREMENT_ENTRY {
    ref<STAFF> person;
    ref<CLUB> club; ///< his club when the retirement was planned
    DATE announcement, retirement;
    RETIREMENT_KIND kind = RETIRE_TOO_OLD;
    uint8_t announced = 0;

    bool sound() const;
};
static_assert(sizeof(RETIREMENT_ENTRY) == 26);

/// The record of a retired person, which will become a young player on the first evening after the day `due` on which a PLAYER
/// record is free.
struct [[gnu::packed]] REGEN_ENTRY {
    ref<STAFF> person;
    DATE due;

    bool sound() const;
};
static_assert(sizeof(REGEN_ENTRY) == 12);

/// A NON_PLAYER record that belongs to nobody.
struct [[gnu::packed]] SPARE_NON_PLAYER {
    ref<NON_PLAYER> record;
    ref<NATION> nation; ///< nation of the last owner; null if any nation will do

    bool sound() const { return record.sound() && record && nation.sound(); }
};

/// A PLAYER record that belongs to nobody.
struct [[gnu::packed]] SPARE_PLAYER {
    ref<PLAYER> record;
    ref<NATION> nation, second_nation; ///< those of the last owner

    bool sound() const { return record.sound() && record && nation.sound() && nation && second_nation.sound(); }
};

class PLAYER_REGEN
{
public:
    explicit PLAYER_REGEN(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    // ---- Retirement

    /// Decides who will retire. To be called four times a year.
    void plan_retirements();
    /// To be called every evening. Announces planned retirements, and carries out those that are due.
    void process_retirements();
    /// Plans a retirement through injury, on a random day within the first half of `days`.
    void plan_injury_retirement(STAFF *person, int days);
    /// Returns the person's planned retirement, announced or not, or null.
    const RETIREMENT_ENTRY *find_retirement(const STAFF *person) const;
    bool is_retirement_planned(const STAFF *person) const { return find_retirement(person); }
    /// True if the person will retire through injury, even if nobody knows yet.
    bool has_career_ending_injury(const STAFF *person) const;

    // ---- Newcomers

    /// To be called every evening. Turns records that are due into young players, and gives spare NON_PLAYER records to older
    /// players.
    void process_regens();
    /// Takes a record from the pool for a player who is offered his first job as staff. Empty if the pool is.
    std::optional<SPARE_NON_PLAYER> take_spare_non_player();
    /// Returns a record to the pool.
    void add_pending_entry(const SPARE_NON_PLAYER &spare) { spare_non_players.push_back(spare); }

    /// Checks that every record belongs to one person or one pool. Returns the faults as text, or an empty list.
    std::vector<std::string> check_records() const;

    /// Part of the interface; unused.
    bool has_spare_non_player() const { return !spare_non_players.empty(); }

private:
    void plan_initial_retirements();
    void add_retirement(const STAFF &person, RETIREMENT_KIND kind);
    void announce(RETIREMENT_ENTRY &entry);
    void retire(STAFF &person, const RETIREMENT_ENTRY &entry, std::vector<STAFF *> &succeeded);
    void consider_staff_career(STAFF &person);
    void become_staff(STAFF &person);
    void await_regeneration(STAFF &person);
    void add_spare_player(STAFF &person);

    void take_over_spare_player(STAFF &person);
    void give_out_spare_non_players();
    void give_non_player(STAFF &person, const SPARE_NON_PLAYER &spare);

    std::map<int32_t, RETIREMENT_ENTRY> retirements; ///< by number of the person
    std::vector<REGEN_ENTRY> regens;                 ///< the first that is due comes first
    std::vector<SPARE_NON_PLAYER> spare_non_players;
    std::vector<SPARE_PLAYER> spare_players;
};

inline PLAYER_REGEN *player_regen = nullptr; ///< null until a game runs
