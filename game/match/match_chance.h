// Chance as the rules of the match use it. A limit may be a fraction, which is cut off.
#pragma once

#include "engine/random.h"

#include <algorithm>

/// 0 .. limit - 1; for a negative limit the same below zero.
inline int roll(int limit) { return random(limit); }
inline int roll(double limit) { return random(int(std::clamp(limit, -2e9, 2e9))); }

inline bool chance_1_in(auto odds) { return roll(odds) == 0; }
inline bool coin_toss() { return roll(2) == 0; }

/// One roll less another; the first is drawn first on every machine.
inline int roll_minus(auto first, auto second)
{
    const int value = roll(first);
    return value - roll(second);
}
inline bool outrolls(auto first, auto second) { return roll_minus(first, second) > 0; }
/// Around zero, less than `limit` either way.
inline int wobble(int limit) { return roll_minus(limit, limit); }
inline int best_of_two(int limit)
{
    const int first = roll(limit);
    return std::max(first, roll(limit));
}
