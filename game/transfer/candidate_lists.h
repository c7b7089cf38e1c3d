// Everybody whom a club might sign, as of last evening, in records small enough to be searched by the thousand.
#pragma once

#include "game/transfer/shortlist_manager.h"

struct [[gnu::packed]] CANDIDATE {
    enum FLAG : uint8_t { INTERNATIONAL = 1, FOR_LOAN = 2, UNKNOWN_YOUNGSTER = 4 };

    ref<STAFF> person;
    uint32_t categories = 0; ///< a bit for each list that he is in
    int32_t price = 0;       ///< 0 when his contract is running out
    int16_t nation = -1, club_nation = -1;
    int16_t club_reputation = 0;
    int16_t fame = 0; ///< his world reputation
    uint8_t ability = 0, promise = 0; ///< the best that anybody would say of him, as he is and as he may become
    uint8_t age = 0;
    uint8_t flags = 0;

    bool sound() const;
};

class CANDIDATE_LISTS
{
public:
    void refresh();
    void fields(SECTION &section);
    /// The lists of those who could fill the place; somebody may be in several.
    std::span<const std::vector<CANDIDATE>> for_place(const SHORTLIST_ENTRY &entry) const;

private:
    void sort_into_lists();

    std::vector<CANDIDATE> everybody;
    std::vector<std::vector<CANDIDATE>> lists; ///< by category; derived
};
