// The final league position of every club in each season, and how far it got in each cup.
#pragma once

#include "engine/files/file_llist.h"
#include "game/comp/leagues/league.h"

#include <vector>

class SAVED_GAME;

struct [[gnu::packed]] CLUB_LEAGUE_SEASON {
    ref<COMP_RECORD> comp;
    int16_t season_year = 0;
    int8_t position = 0; ///< 0 is the top
    RESULT_BLOCK results;

    bool sound() const { return comp.sound() && comp && position >= 0; }
};

struct [[gnu::packed]] CLUB_CUP_SEASON {
    ref<COMP_RECORD> comp;
    int16_t season_year = 0;
    FINISH finish = TOOK_PART;              ///< in the last stage that the club reached
    int16_t stage_code = 0, round_code = 0; ///< that stage, and its round if it is a knock-out

    bool sound() const { return comp.sound() && comp; }
};

class CLUB_HISTORY
{
public:
    explicit CLUB_HISTORY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Called when a competition's season is complete.
    void record_positions(const COMP &comp);

    // Both lists begin with the current season and go back in time. A league season is listed from the eighth match day on.

    std::vector<CLUB_LEAGUE_SEASON> get_league_history(const CLUB *club) const;
    std::vector<CLUB_CUP_SEASON> get_cup_history(const CLUB *club) const;

private:
    struct [[gnu::packed]] CHAINS {
        CHAIN leagues, cups;
        bool sound() const { return leagues.sound() && cups.sound(); }
    };

    void record_division(const LEAGUE &division);

    std::vector<CHAINS> clubs; ///< indexed by club number
    FILE_LLIST<CLUB_LEAGUE_SEASON> leagues{"club league history.tmp"};
    FILE_LLIST<CLUB_CUP_SEASON> cups{"club cup history.tmp"};
};

inline CLUB_HISTORY *club_history = nullptr; ///< null until a game runs
