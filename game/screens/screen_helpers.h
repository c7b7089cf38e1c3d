// What the club, competition and match screens share.
#pragma once

#include "game/database/records.h"

struct FIXTURE;

/// How a human manager likes to see his squad. Every manager, and every club that he does not run, starts with these.
struct [[gnu::packed]] CLUB_VIEW_STATE {
    int32_t view_bits = 0x41;           ///< the traditional view; of the attributes the physical ones
    int32_t sort_bits = 0x8;            ///< by position
    int32_t filter_bits = 0x154A21;     ///< every position and side, and no restriction
    int8_t statistics_scope = 6;
    int8_t attribute_sort_column = -1;
    int8_t statistics_sort_column = -1;
};
static_assert(sizeof(CLUB_VIEW_STATE) == 15);

/// Whether he can play for the club in the fixture. Without a fixture everybody is shown as available.
bool is_player_available_for_fixture(const STAFF *person, const FIXTURE *fixture, const CLUB *club, DATE date);
