// Chooses the clubs of South America and Mexico that play in the Copa Libertadores.
#pragma once

#include "game/database/records.h"

class SAVED_GAME;
class SECTION;

class CONMEBOL_SEEDING
{
public:
    explicit CONMEBOL_SEEDING(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// To be called every evening.
    void update();
    /// Writes this year's places into the clubs' records, unless that has been done already.
    void give_out_places();
    /// Sets the club that has won a place in the play-offs of the Brazilian championship.
    void set_brazilian_entrant(const CLUB *club) { brazilian_entrant = club; }

private:
    int place_brazilian_winners() const;

    uint16_t last_year = 0;
    ref<CLUB> brazilian_entrant;
};

inline CONMEBOL_SEEDING *conmebol_seeding = nullptr; ///< null until a game runs
