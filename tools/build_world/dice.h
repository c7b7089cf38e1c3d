// Random numbers for the world's builder.
#pragma once

#include <algorithm>
#include <cstdint>
#include <numeric>
#include <span>
#include <string_view>
#include <vector>

namespace builder {

/// A generator of its own, so that the world does not change when the game's generator does. Every subject (a club, a nation) has
/// its own dice: a change to one line of a table does not affect the squads of other clubs.
class DICE
{
public:
    DICE(uint32_t seed, std::string_view subject) : state_(seed)
    {
        for (unsigned char character : subject) state_ = next() ^ character;
    }

    int below(int limit) { return int(next() % uint64_t(limit)); }
    int between(int low, int high) { return low + below(high - low + 1); }
    double fraction() { return double(next() >> 11) / double(uint64_t(1) << 53); }
    bool chance(double share) { return fraction() < share; }

    /// A nearly normal distribution around 0. It is made of sums, which every machine rounds in the same way.
    double noise(double deviation)
    {
        double sum = -3;
        for (int i = 0; i < 6; i++) sum += fraction();
        // The sum of six fractions has a standard deviation of 0.707. The factor, the root of 2, makes that 1.
        return sum * deviation * 1.41421356;
    }

    /// Chooses an index. Its probability is proportional to its weight.
    int weighted(std::span<const int> weights)
    {
        int rest = below(std::accumulate(weights.begin(), weights.end(), 0));
        int index = 0;
        while (rest >= weights[index]) {
            rest -= weights[index];
            index++;
        }
        return index;
    }

    template <class T> const T &one_of(const std::vector<T> &choices) { return choices[below(int(choices.size()))]; }

    template <class T> void shuffle(std::span<T> items)
    {
        for (int i = int(items.size()) - 1; i > 0; i--) std::swap(items[i], items[below(i + 1)]);
    }

private:
    uint64_t next()
    {
        uint64_t value = state_ += 0x9E3779B97F4A7C15;
        value = (value ^ value >> 30) * 0xBF58476D1CE4E5B9;
        value = (value ^ value >> 27) * 0x94D049BB133111EB;
        return value ^ value >> 31;
    }

    uint64_t state_;
};

} // namespace builder
