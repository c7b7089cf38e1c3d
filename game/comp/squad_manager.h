// Two duties of a club: the numbers on its shirts, and the list of players for the European cups.
#pragma once

#include "game/database/records.h"

#include <vector>

class SAVED_GAME;
class SECTION;
class COMP;
enum REGISTRATION_PHASE : uint8_t; ///< defined in comp.h

/// Values of `STAFF::european_registration`. BARRED_AFTER_LOAN is set when a registered player goes on loan, and lasts until the
/// next season or his next transfer. BARRED_FROM_SQUAD is respected, but nothing sets it.
enum EUROPEAN_REGISTRATION : uint8_t {
    UNREGISTERED = 0,
    PROPOSED = 1,
    REGISTERED = 2,
    TO_BE_WITHDRAWN = 4,
    BARRED_FROM_SQUAD = 8,
    BARRED_AFTER_LOAN = 16,
};

class SQUAD_MANAGER
{
public:
    static constexpr int HIGHEST_NUMBER = 50;
    static constexpr int USUAL_EUROPEAN_SQUAD = 20, LARGEST_EUROPEAN_SQUAD = 25, LATE_REPLACEMENTS = 2;

    /// Numbers all squads if `save` is null, that is in a new game.
    explicit SQUAD_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    // Squad numbers. A club and its reserve side in the leagues share one set.

    bool uses_squad_numbers(const CLUB *club) const;
    /// Returns the player's number, or 0 if he has no number. A registered number is negative. A positive one is provisional, which
    /// only the clubs of humans have, or belongs to a fill-in player.
    int get_squad_number(const STAFF *player, const CLUB *club) const;
    void set_squad_number(const STAFF *player, const CLUB *club, int number);
    /// Returns all players who share the club's set of numbers, without fill-in players.
    static std::vector<STAFF *> list_players(const CLUB *club);
    /// Returns the first player with this number, provisional or registered, or null.
    STAFF *find_holder(const CLUB *club, int number) const;
    /// Gives a free number to a player who has none, if possible one that suits his position.
    void give_free_squad_number(const CLUB *club, const STAFF *player);
    /// Players keep their numbers, except those on the fringe of the squad for whom the club has no future. A player without one
    /// gets the number of his rank in the squad, if it is free.
    void assign_squad_numbers(const CLUB *club);
    /// Turns the provisional numbers into registered ones.
    void submit_squad_numbers(const CLUB *club);
    /// To be called two weeks before the competition's first match. Numbers the squads of computer clubs, and asks
    /// the humans to number theirs.
    void register_comp_squads(const COMP &comp);

    // The European cups

    /// Registers the squads of computer clubs, and asks the humans to register theirs. FOR_QUALIFYING first clears all lists.
    void request_registration(REGISTRATION_PHASE phase);
    /// Registers the squad of a human's club on the evening before a European match, if he has not answered the request. Otherwise
    /// only players under 20 could play.
    void register_for_silent_managers();
    /// True if this season's lists are in force for this cup. eligibility.cpp says in which rounds, and whom they keep out.
    bool is_registration_in_force(const COMP_RECORD *comp) const;
    /// Returns the club's own players who are neither on trial nor on loan nor barred.
    static std::vector<STAFF *> list_registrable_players(const CLUB *club);
    /// Counts among the players of `list_registrable_players`.
    static int count_registrations(const CLUB *club, EUROPEAN_REGISTRATION state);
    /// Proposes the best players until `limit` is reached. For the later stages it also proposes two players to be withdrawn.
    void propose_european_squad(const CLUB *club, REGISTRATION_PHASE phase, int limit);
    enum PROPOSALS { CARRIED_OUT, TAKEN_BACK };
    /// Registers the players who are PROPOSED and withdraws those who are TO_BE_WITHDRAWN, or leaves both as they were before.
    void settle_european_squad(const CLUB *club, PROPOSALS are);
    void register_computer_club(const CLUB *club, REGISTRATION_PHASE phase);

private:
    void take_stored_numbers(const CLUB *club);

    int32_t registration_year = 0; ///< the year in which the lists were last started afresh
};

inline SQUAD_MANAGER *squad_manager = nullptr; ///< null until a game runs
