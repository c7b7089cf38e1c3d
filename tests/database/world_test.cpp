#include "game/database/clubs.h"
#include "game/database/name_index.h"
#include "tests/support/world.h"

#include <gtest/gtest.h>

static std::string first_faults(bool just_set_up)
{
    std::vector<std::string> faults = check_world(just_set_up);
    std::string text = faults.empty() ? "" : std::to_string(faults.size()) + " faults\n";
    for (size_t i = 0; i < std::min<size_t>(faults.size(), 10); i++) text += faults[i] + "\n";
    return text;
}

TEST(World, TheSmallOneIsSound)
{
    load_small_world();
    EXPECT_EQ(first_faults(true), "");
    EXPECT_STREQ(named<CLUB>(key::ARSENAL)->nation->name, "England");
}
