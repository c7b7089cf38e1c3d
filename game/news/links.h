// Links in texts: what opens when the player clicks on a name. Each kind is the command of a screen object. Its data is the
// number of the record, unless the kind says otherwise.
#pragma once

#include <cstdint>

enum LINK_KIND {
    LINK_COMP = 2000,
    LINK_TOURNAMENT = 2001, ///< a friendly tournament; the data is its `slot`
    LINK_MATCH = 2003,      ///< the data is an index in the match statistics
    LINK_AWARD = 2004,
    LINK_CLUB = 2005,
    LINK_RESERVES = 2006,
    LINK_PERSON = 2007,
    LINK_PERSON_INJURY = 2008,
    LINK_PERSON_BANS = 2009,
    LINK_PERSON_CONTRACT = 2010,
    LINK_PERSON_OTHER = 2011,    ///< the page "Information"
    LINK_NATIONAL_PERSON = 2012, ///< 2012 to 2016: the same five links for a member of a national side
    LINK_SEARCH = 2020,          ///< the data is the slot of one of the manager's searches
    LINK_STAGE = 2021,           ///< the data is a STAGE_LINK
    LINK_CLUB_HISTORY = 2022,
    LINK_SCOUT_REPORT = 2023,
};

/// A competition, stage and round in one number.
struct STAGE_LINK {
    int comp = 0, stage_code = 0, round_code = 0;

    constexpr int32_t packed() const { return int32_t(uint32_t(comp) << 22 | (stage_code & 0x7FF) << 11 | (round_code & 0x7FF)); }
    static constexpr STAGE_LINK unpacked(int32_t value)
    {
        return {int(uint32_t(value) >> 22), value >> 11 & 0x7FF, value & 0x7FF};
    }
};
