// The nations that host the tournaments and the finals of the club competitions.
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
    /// 0 and above is the index of the bid that was chosen.
    enum STATE : int8_t { FIXED_HOST = -3, UNANNOUNCED = -2, ANNOUNCED = -1 };

    ref<COMP_RECORD> comp;
    uint16_t year = 0; ///< 0: all years
    ref<NATION> bids[BIDS];
    ref<NATION> co_host; ///< co-host of the first bid, or null
    int8_t state = FIXED_HOST;
    /// The day of the year on which the bids are announced, eight years ahead, and the host is chosen, five years ahead.
    int16_t decision_day = 0;
    uint8_t cycle = 0; ///< years until the same bids return

    /// Returns the hosts that were chosen. Until then, those of the first bid.
    HOST_NATIONS hosts() const;
    bool sound() const;
};

class HOST_COUNTRY
{
public:
    explicit HOST_COUNTRY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Returns the hosts of the edition in `year`. Until they are chosen, those of the first bid.
    HOST_NATIONS find_host(const COMP_RECORD *comp, int year) const;
    /// Returns the hosts of this year's edition, even if it is over. In a year without an edition, returns the hosts of the next
    /// one for which they are known.
    HOST_NATIONS get_host(const COMP_RECORD *comp) const;
    void update_day(DATE today);
    /// Chooses the hosts of the next world club championship and confederations cup. The Oceanian qualifying section of the world
    /// cup goes to the other one of its two hosts.
    void choose_world_club_hosts();
    /// Gives the next Oceanian club championship to Australia if New Zealand had the last one, and the reverse.
    void alternate_oceania_club_host();

private:
    void create_table();
    void sort_table();
    void choose_european_final_hosts();
    void set_standing_host(NAME comp, const NATION *host);
    void alternate_oceanian_host(NAME comp);

    std::vector<HOST_RECORD> records; ///< sorted by year, then by day
};

inline HOST_COUNTRY *host_country = nullptr; ///< null until a game runs
