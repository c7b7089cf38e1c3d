// All random numbers of the game. The same seed gives the same game.
//
// `random` takes its values from a fixed table, one after the other. The position in the table is saved with the game.
#pragma once

#include <cstdint>

/// The state of a series of random numbers.
struct RANDOM_STATE {
    static constexpr int TABLE_SIZE = 51000;

    int32_t position = 0;
    int32_t offset = 0;     ///< added to each value during one pass through the table
    uint32_t generator = 1; ///< the state of `next_rand`

    bool sound() const { return position >= 0 && position < TABLE_SIZE && offset >= 0 && offset <= 0xFFFF; }
};
/// Each thread has its own state; see `share_with_own_chances` (parallel.h).
inline constinit thread_local RANDOM_STATE random_state;

/// Starts a new series and returns its seed. Seed 0 means a seed from the clock.
int32_t seed_random(int32_t seed);

/// Returns the start of a separate series of random numbers. Its start is drawn from the present series.
RANDOM_STATE draw_random_state();

/// A random number from 0 to `count` - 1, or from `count` + 1 to 0 if `count` is negative. `random(0)` is 0 and draws nothing.
/// Never call it twice in one expression: the order of the two draws would not be fixed.
int32_t random(int32_t count);
inline bool one_in(int32_t count) { return random(count) == 0; }

/// A simple generator of numbers from 0 to 32767, for rules that need a series of their own with a seed.
int next_rand(uint32_t &generator = random_state.generator);
