#include "engine/parallel.h"
#include "engine/random.h"

#include <gtest/gtest.h>

#include <set>
#include <vector>

TEST(Parallel, ChancesDependNeitherOnTheOrderNorOnWhatTheWorkDraws)
{
    const auto draw_all = [](int extra_draws) {
        seed_random(7);
        std::vector<int> first(200);
        share_with_own_chances(first.size(), [&](size_t number) {
            first[number] = random(30000);
            for (int draw = 0; draw < extra_draws * int(number % 5); draw++) random(10);
        });
        first.push_back(random(30000));
        return first;
    };
    const std::vector<int> drawn = draw_all(0);
    EXPECT_EQ(drawn, draw_all(3));
    const std::set<int> different(drawn.begin(), drawn.end());
    EXPECT_GT(different.size(), 150u);
}
