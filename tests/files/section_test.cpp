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

TEST(Section, ReadsBackEverythingThatWasWritten)
{
    for (const SECTION::LAYOUT layout : {SECTION::IN_ORDER, SECTION::BY_TYPE}) {
        STATE state, copy;
        state.records[1].days_to_full = 40;
        SECTION out(layout);
        out(state);
        const std::string bytes = out.take_data();
        SECTION in(bytes, layout);
        copy.note = "";
        in(copy);
        EXPECT_TRUE(in.finished());
        EXPECT_EQ(copy.records[1].days_to_full, 40);
        EXPECT_EQ(copy.note, "out");
        for (size_t length = 0; length < bytes.size(); length++) {
            SECTION cut(std::string_view(bytes).substr(0, length), layout);
            cut(copy);
            EXPECT_FALSE(cut.finished()) << length;
        }
    }
}
