// Retirement and newcomers. Nobody is added to the tables of people or deleted from them: who retires for good waits, and some
// days later his record is a young player's. The data of players and of other staff that become free wait for new owners.
//
// retirements.cpp says who retires and when, new_coaches.cpp who goes on beside the pitch, newcomers.cpp what a young player is
// like, first_clubs.cpp where he begins.
#pragma once

#include "game/database/records.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

class SAVED_GAME;
class SECTION;

enum RETIREMENT_KIND : uint8_t {
    RETIRE_TOO_OLD = 1,
    RETIRE_LAST_SEASON = 2,
    RETIRE_INJURY = 8,
    RETIRE_CANNOT_SUPPORT = 16, ///< he cannot live on football
    RETIRE_FROM_JOB = 32,       ///< somebody who does not play
};

struct [[gnu::packed]] RETIREMENT_ENTRY {
    ref<STAFF> person;
    ref<CLUB> club; ///< where he was when it was planned
    DATE announcement, retirement;
    RETIREMENT_KIND kind = RETIRE_TOO_OLD;
    uint8_t announced = 0;

    bool sound() const;
};
static_assert(sizeof(RETIREMENT_ENTRY) == 26);

/// A record that waits to be a newcomer's.
struct [[gnu::packed]] REGEN_ENTRY {
    ref<STAFF> person;
    DATE due;

    bool sound() const;
};
static_assert(sizeof(REGEN_ENTRY) == 12);

/// A record of non-playing data that belongs to nobody.
struct [[gnu::packed]] SPARE_NON_PLAYER {
    ref<NON_PLAYER> record;
    ref<NATION> nation; ///< of whoever had it; none: any

    bool sound() const { return record.sound() && record && nation.sound(); }
};

/// A record of playing data that belongs to nobody.
struct [[gnu::packed]] SPARE_PLAYER {
    ref<PLAYER> record;
    ref<NATION> nation, second_nation; ///< of whoever had it

    bool sound() const { return record.sound() && record && nation.sound() && nation && second_nation.sound(); }
};

class PLAYER_REGEN
{
public:
    explicit PLAYER_REGEN(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    // ---- Retirement

    /// Four times a year.
    void plan_retirements();
    /// Every evening: announces what is planned, and carries out what is due.
    void process_retirements();
    /// An injury ends his career within half of so many days.
    void plan_injury_retirement(STAFF *person, int days);
    /// His own, announced or not.
    const RETIREMENT_ENTRY *find_retirement(const STAFF *person) const;
    bool is_retirement_planned(const STAFF *person) const { return find_retirement(person); }

    // ---- Newcomers

    /// Every evening: records that are due go to young players, and spare non-playing data to older ones.
    void process_regens();
    /// For a person who is offered his first job beside the pitch; none when there is none to spare.
    std::optional<SPARE_NON_PLAYER> take_spare_non_player();
    /// Gives it back.
    void add_pending_entry(const SPARE_NON_PLAYER &spare) { spare_non_players.push_back(spare); }

    /// What must hold every evening, in words; empty when all is well.
    std::vector<std::string> check_records() const;

    /// Nothing in the game asks for it yet.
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

    std::map<int32_t, RETIREMENT_ENTRY> retirements; ///< by person
    std::vector<REGEN_ENTRY> regens;                 ///< the first to come back stands first
    std::vector<SPARE_NON_PLAYER> spare_non_players;
    std::vector<SPARE_PLAYER> spare_players;
};

inline PLAYER_REGEN *player_regen = nullptr; ///< none until a game runs
