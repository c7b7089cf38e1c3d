#include "engine/random.h"

#include <algorithm>
#include <array>
#include <ctime>

/// The largest count for which one value of the table is enough.
constexpr int RANGE = 65535;

/// Numbers spread evenly from 0 to 65334, in an order that is the same in every run. Another order or range would change
/// the game that a seed gives, and the way in which saved games go on.
static const auto random_table = [] {
    std::array<uint16_t, RANDOM_STATE::TABLE_SIZE> table;
    uint64_t state = 0;
    for (size_t i = 0; i < table.size(); i++) {
        table[i] = uint16_t(i * 65334 / (table.size() - 1));
        state = state * 6364136223846793005u + 1442695040888963407u;
        std::swap(table[i], table[(state >> 33) % (i + 1)]);
    }
    return table;
}();

int next_rand(uint32_t &generator)
{
    generator = generator * 214013 + 2531011;
    return generator >> 16 & 0x7FFF;
}

int32_t seed_random(int32_t seed)
{
    if (seed == 0) seed = int32_t(std::time(nullptr));
    random_state.generator = uint32_t(seed);
    random_state.position = next_rand() % RANDOM_STATE::TABLE_SIZE;
    random_state.offset = next_rand() % RANGE;
    return seed;
}

static inline uint32_t next_value()
{
    if (++random_state.position == RANDOM_STATE::TABLE_SIZE) {
        random_state.position = 0;
        random_state.offset = next_rand();
    }
    return uint32_t(random_state.offset) + random_table[random_state.position];
}

/// A count above RANGE needs a coarse draw, and a fine one for the numbers between its steps. The fine one is made in tenths.
[[gnu::noinline]] static int32_t random_large(int64_t count)
{
    const int64_t coarse = int64_t(next_value() % RANGE * (double(count) * (1.0 / RANGE)));
    const int64_t fine = random(int32_t(count * 10 / RANGE));
    return int32_t(std::min(coarse + (fine + 5) / 10, count - 1));
}

RANDOM_STATE draw_random_state()
{
    RANDOM_STATE drawn;
    drawn.position = random(RANDOM_STATE::TABLE_SIZE);
    drawn.offset = random(RANGE);
    drawn.generator = next_rand();
    return drawn;
}

int32_t random(int32_t count)
{
    if (count == 0) return 0;
    const int64_t size = count < 0 ? -int64_t(count) : count;
    const int32_t drawn = size <= RANGE ? int32_t(next_value() % uint32_t(size)) : random_large(size);
    return count < 0 ? -drawn : drawn;
}
