// Two duties of a club: the numbers on its shirts, and the list of players for the European cups.
#pragma once

#include "game/database/records.h"

#include <vector>

class SAVED_GAME;
class SECTION;
class COMP;
enum REGISTRATION_PHASE : uint8_t; ///< comp.h

/// `STAFF::european_registration`. The last two come with a move, and hold until the next season.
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

    /// In a new game it numbers all squads.
    explicit SQUAD_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    // Squad numbers. A club and its reserve side in the leagues share one set.

    bool uses_squad_numbers(const CLUB *club) const;
    /// Above 0 provisional, below 0 registered, 0 none. Only a human's club has provisional ones.
    int get_squad_number(const STAFF *player, const CLUB *club) const;
    void set_squad_number(const STAFF *player, const CLUB *club, int number);
    /// All who share the club's set, without fill-in players.
    static std::vector<STAFF *> list_players(const CLUB *club);
    /// The first who has it, provisional or registered; or none.
    STAFF *find_holder(const CLUB *club, int number) const;
    /// To a player who has none; where it is free, one that goes with his position.
    void give_free_squad_number(const CLUB *club, const STAFF *player);
    /// Numbers are kept. Whoever has none gets that of his rank in the squad, where it is free.
    void assign_squad_numbers(const CLUB *club);
    /// Makes the provisional numbers registered ones.
    void submit_squad_numbers(const CLUB *club);
    /// Two weeks before its first match: the computer numbers its clubs anew, the humans are asked to.
    void register_comp_squads(const COMP &comp);

    // The European cups

    /// The computer registers its squads, the humans are asked to.
    void request_registration(REGISTRATION_PHASE phase);
    /// Only those on the lists of their clubs may play in this cup.
    bool is_registration_in_force(const COMP_RECORD *comp) const;
    /// Its own players who are neither on trial nor on loan nor barred.
    static std::vector<STAFF *> list_registrable_players(const CLUB *club);
    static int count_registrations(const CLUB *club, EUROPEAN_REGISTRATION state); ///< among those
    /// Proposes the best up to a limit; for the later stages also two who make room.
    void propose_european_squad(const CLUB *club, REGISTRATION_PHASE phase, int limit);
    enum PROPOSALS { CARRIED_OUT, TAKEN_BACK };
    void settle_european_squad(const CLUB *club, PROPOSALS are);
    void register_computer_club(const CLUB *club, REGISTRATION_PHASE phase);

private:
    void take_stored_numbers(const CLUB *club);

    int32_t registration_year = 0; ///< in which the lists were last begun anew
};

inline SQUAD_MANAGER *squad_manager = nullptr; ///< none until a game runs
