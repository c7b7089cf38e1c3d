// Random draws for the rules of the match. A limit may be a fraction, which is rounded toward zero.
#pragma once

#include "engine/random.h"

#include <algorithm>

/// Returns 0 to `limit - 1`. For a negative limit the result is negative or 0.
inline int roll(int limit) { return random(limit); }
inline int roll(double limit) { return random(int(std::clamp(limit, -2e9, 2e9))); }

/// True once in `odds` draws. With 0 it is always true.
inline bool chance_1_in(auto odds) { return roll(odds) == 0; }
inline bool coin_toss() { return roll(2) == 0; }

/// The difference of two rolls. Two statements, because every compiler must draw the first one first.
inline int roll_minus(auto first, auto second)
{
    const int value = roll(first);
    return value - roll(second);
}
inline bool outrolls(auto first, auto second) { return roll_minus(first, second) > 0; }
/// Returns a number around 0 whose size is less than `limit`.
inline int wobble(int limit) { return roll_minus(limit, limit); }
inline int best_of_two(int limit)
{
    const int first = roll(limit);
    return std::max(first, roll(limit));
}
