// The three kinds of matches: competitive, friendly, reserve.
#pragma once

#include <cstdint>

struct COMP_RECORD;
struct FIXTURE;

enum class MATCH_KIND : uint8_t {
    COMPETITIVE, ///< also a match without a competition, which is only simulated for the players' statistics
    FRIENDLY,
    RESERVE, ///< matches of reserves, 'B' teams and under-21s, and of the French and Spanish leagues in which second teams play
};
MATCH_KIND kind_of(const COMP_RECORD *comp);
MATCH_KIND kind_of(const FIXTURE &fixture);
