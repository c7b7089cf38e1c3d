#include "engine/files/packing.h"

#include <gtest/gtest.h>

TEST(Packing, TextsComeBackAndACutOneIsRefused)
{
    std::string large(10'000'000, 'a');
    for (size_t at = 0; at < large.size(); at += 7) large[at] = char(at * at >> 8);
    const std::vector<std::string> packed = pack_all({"", "short", large}).value();
    EXPECT_EQ(unpack_all({packed[0], packed[1], packed[2]}), (std::vector<std::string>{"", "short", large}));

    const std::string_view text = packed[2];
    for (const size_t length : {size_t(0), size_t(3), size_t(4), text.size() / 2, text.size() - 1})
        EXPECT_FALSE(unpack_all({packed[1], text.substr(0, length)})) << length;
    EXPECT_FALSE(unpack_all({packed[1] + "x"}));
}
