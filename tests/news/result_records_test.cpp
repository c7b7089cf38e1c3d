#include "game/news/result_records.h"

#include <gtest/gtest.h>

TEST(Durations, AreToldInTheNearestUnit)
{
    const struct {
        int days;
        const char *roughly, *exactly;
    } cases[] = {
        {5, "a few days", "5 days"},        {13, "about ten days", "13 days"},   {14, "about 2 weeks", "2 weeks"},
        {44, "about a month", "1 month"},   {60, "about 2 months", "2 months"},  {360, "about 12 months", "12 months"},
        {365, "about a year", "12 months"}, {910, "about 2 years", "30 months"},
    };
    for (const auto &[days, roughly, exactly] : cases) {
        EXPECT_EQ(format_duration_text(days), roughly);
        EXPECT_EQ(format_duration_text(days, false), exactly);
    }
}
