// Which nations stage the tournaments, and the finals of the club competitions.
#pragma once

#include "game/database/records.h"

#include <vector>

class SAVED_GAME;
class SECTION;

struct HOST_NATIONS {
    const NATION *host = nullptr, *co_host = nullptr;
};

struct [[gnu::packed]] HOST_RECORD {
    static constexpr int BIDS = 3;
    /// From 0 up: the bid that was chosen.
    enum STATE : int8_t { FIXED_HOST = -3, UNANNOUNCED = -2, ANNOUNCED = -1 };

    ref<COMP_RECORD> comp;
    uint16_t year = 0; ///< 0: every year
    ref<NATION> bids[BIDS];
    ref<NATION> co_host; ///< of the first bid
    int8_t state = FIXED_HOST;
    int16_t decision_day = 0; ///< of the year: of the bids eight years ahead, and of the choice three years later
    uint8_t cycle = 0;        ///< years until the same bids return

    /// While none is chosen, those of the first bid.
    HOST_NATIONS hosts() const;
    bool sound() const;
};

class HOST_COUNTRY
{
public:
    explicit HOST_COUNTRY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Of an edition. While its bids have not been announced, the first of them.
    HOST_NATIONS find_host(const COMP_RECORD *comp, int year) const;
    /// Of the next edition whose hosts are known.
    HOST_NATIONS get_host(const COMP_RECORD *comp) const;
    void update_day(DATE today);
    /// For the next world club championship and confederations cup.
    void choose_world_club_hosts();
    void alternate_oceania_club_host();

private:
    void create_table();
    void sort_table();
    void choose_european_final_hosts();
    void set_standing_host(NAME comp, const NATION *host);
    void alternate_oceanian_host(NAME comp);

    std::vector<HOST_RECORD> records; ///< by year, then by day
};

inline HOST_COUNTRY *host_country = nullptr; ///< none until a game runs
