// All chance of the game: one seed, one history.
#pragma once

#include <cstdint>

/// Where the walk through the table of stored values stands. It is saved with the game.
struct RANDOM_STATE {
    static constexpr int TABLE_SIZE = 51000;

    int32_t position = 0;
    int32_t offset = 0;     ///< added to every value of one pass through the table
    uint32_t generator = 1; ///< of `next_rand`

    bool sound() const { return position >= 0 && position < TABLE_SIZE && offset >= 0 && offset <= 0xFFFF; }
};
/// A thread that helps with a piece of work has its own, see `share_with_own_chances`.
inline constinit thread_local RANDOM_STATE random_state;

/// Seed 0 takes the clock. Returns the seed that was used.
int32_t seed_random(int32_t seed);

/// The start of another series, which leaves its mark on this one.
RANDOM_STATE draw_random_state();

/// 0 .. count - 1; for a negative count, count + 1 .. 0. `random(0)` is 0 and draws nothing.
/// Two draws in one expression have no fixed order: give each a statement of its own.
int32_t random(int32_t count);
inline bool one_in(int32_t count) { return random(count) == 0; }

/// The plain generator behind the walk, for rules that want a series of their own from a seed: 0 .. 32767.
int next_rand(uint32_t &generator = random_state.generator);
