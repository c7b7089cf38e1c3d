// A player's character and his skill at set pieces, as far as a scout or coach notices them.
#pragma once

#include "game/database/records.h"

#include <string>

/// Two sets of PLAYER_TRAIT bits.
struct NOTICED_QUALITIES {
    int32_t good = 0, bad = 0;
};
// clang-format off
enum PLAYER_TRAIT : int32_t {
    TRAIT_INFLUENCE = 0x1, TRAIT_LOYALTY = 0x2, TRAIT_PRESSURE = 0x4, TRAIT_DETERMINATION = 0x8, TRAIT_WORK_RATE = 0x10,
    TRAIT_PROFESSIONALISM = 0x20, TRAIT_MATURITY = 0x40, TRAIT_BRAVERY = 0x80, TRAIT_CORNERS = 0x100, TRAIT_PENALTIES = 0x200,
    TRAIT_FREE_KICKS = 0x400, TRAIT_INCONSISTENCY = 0x800, TRAIT_CONSISTENCY = 0x1000,
};
// clang-format on

/// Returns what `judge` notices. His errors are always the same for the same player. Empty if the judge has no club.
NOTICED_QUALITIES judge_player_qualities(const STAFF *player, const STAFF *judge);
/// Returns a paragraph, or an empty text. `club_reputation` is that of the player's club; `scout` and `player` are surnames.
std::string format_quality_phrases(const NOTICED_QUALITIES &noticed, int club_reputation, int age, const std::string &scout,
                                   const std::string &player);
