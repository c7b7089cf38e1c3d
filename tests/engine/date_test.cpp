#include "engine/date.h"
#include "engine/random.h"
#include "tests/support/reports.h"

#include <chrono>
#include <gtest/gtest.h>

TEST(Date, KnowsLeapYearsAndTheTurnOfTheYear)
{
    EXPECT_EQ(DATE::from_day_month_year(29, FEBRUARY, 2000), DATE(59, 2000));
    EXPECT_EQ(DATE::from_day_month_year(29, FEBRUARY, 1900).get_month(), MARCH);
    EXPECT_EQ(DATE(365, 2000).add_days(1), DATE(0, 2001));
    EXPECT_EQ(DATE(0, 2001).subtract_days(1), DATE(365, 2000));
    EXPECT_EQ(DATE(0, 2000).days_between(DATE(0, 2001)), -366);
    EXPECT_EQ(DATE(40, 1980).difference(DATE(4, 2001)), DATE(329, 20)); // 20 years and 329 days
    // With a weekday, the result is the nearest day that has it.
    EXPECT_EQ(DATE::from_day_month_year(1, JANUARY, 2000, MONDAY), DATE(2, 2000));
    EXPECT_EQ(DATE::from_day_month_year(6, JANUARY, 2000, MONDAY), DATE(2, 2000));
    EXPECT_EQ(DATE::from_day_month_year(32, 12, 2000), DATE(0, 2000));
    EXPECT_EQ(take_error_reports(), 2); // neither the day nor the month of the last date exists
}

TEST(Date, AgreesWithTheCalendarAndComesBack)
{
    using namespace std::chrono;
    for (int i = 0; i < 10000; i++) {
        const DATE start(random(365), 1800 + random(500));
        const int span = random(40001) - 20000;
        const DATE moved = start.add_days(span);
        const sys_days expected = sys_days(year(start.year) / January / 1) + days(start.day + span);
        ASSERT_EQ(year(moved.year) / (moved.get_month() + 1) / moved.get_day_of_month(), year_month_day(expected));
        ASSERT_EQ(moved.get_weekday() + 1, int(weekday(expected).iso_encoding()));
        ASSERT_EQ(moved.days_between(start), span);
        ASSERT_EQ(moved.subtract_days(span), start);
    }
}

TEST(Date, IsWrittenInEveryStyle)
{
    const DATE day; // 10 February 1972
    EXPECT_EQ(day.format_short(), "10.2.72");
    EXPECT_EQ(DATE(0, 2001).format_short(2), "1.1.01 EVE");
    EXPECT_EQ(day.format_day_numeric(0), "Thursday\n10.2.72 AM");
    EXPECT_EQ(day.format_abbreviated(1), "Thu 10th Feb 1972 PM");
    EXPECT_EQ(DATE(61, 1972).format_day_month_year(), "2nd Mar 1972");
    EXPECT_EQ(day.format_day_month(), "Thu 10th Feb");
    EXPECT_EQ(day.format_long(0), "Thursday 10th February 1972 (Morning)");
    EXPECT_EQ(day.format_long_no_year(), "Thursday 10th February");
    EXPECT_EQ(DATE(121, 1972).format_medium(), "1st May 1972");
}

TEST(Random, RepeatsWithItsSeedAndFillsItsRangeEvenly)
{
    for (const int count : {1, 6, -5, 65535, 5000000}) {
        const auto draw_many = [&] {
            seed_random(7);
            std::vector<int> values(120000); // more than two passes through the table
            for (int &value : values) value = random(count);
            return values;
        };
        const std::vector<int> values = draw_many();
        EXPECT_EQ(values, draw_many());
        double sum = 0;
        for (const int value : values) {
            ASSERT_TRUE(count > 0 ? value >= 0 && value < count : value <= 0 && value > count) << count;
            sum += std::abs(value);
        }
        EXPECT_NEAR(sum / double(values.size()), (std::abs(count) - 1) / 2.0, std::abs(count) * 0.01) << count;
    }
    const int32_t before = random_state.position;
    EXPECT_EQ(random(0), 0);
    EXPECT_EQ(random_state.position, before);
}
