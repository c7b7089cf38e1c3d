#include "engine/files/section.h"
#include "game/injury/injury.h"

#include <gtest/gtest.h>

struct STATE {
    int32_t count = 3;
    std::vector<INJURY_RECORD> records{2};
    std::string note = "out";
    void fields(SECTION &section)
    {
        section.limited(count, 0, 10);
        section(records, note);
    }
};

TEST(Section, WhatIsWrittenIsRead)
{
    STATE state, copy;
    state.records[1].days_to_full = 40;
    SECTION out;
    out(state);
    SECTION in(out.data(), SECTION::VERSION);
    copy.note = "";
    in(copy);
    EXPECT_TRUE(in.finished());
    EXPECT_EQ(copy.records[1].days_to_full, 40);
    EXPECT_EQ(copy.note, "out");
    for (size_t length = 0; length < out.data().size(); length++) {
        SECTION cut(out.data().substr(0, length), SECTION::VERSION);
        cut(copy);
        EXPECT_FALSE(cut.finished()) << length;
    }
}
