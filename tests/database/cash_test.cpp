#include "engine/language/characters.h"
#include "game/database/cash.h"

#include <gtest/gtest.h>

class Cash : public testing::Test
{
    void TearDown() override { set_currency(0); }
};

TEST_F(Cash, IsWrittenInTheStyleOfItsCurrency)
{
    const struct {
        int currency; ///< its row in cash.cpp
        int64_t amount;
        int flags;
        const char *text; ///< with | for a blank
    } cases[] = {
        {0, 1234, 0, "£1.23K"_w},
        {0, 1234, CASH_FULL, "£1,234"_w},
        {0, 1005, 0, "£1K"_w},
        {0, 10'050, 0, "£10.05K"_w},
        {0, 2'500'000'000, 0, "£2.5B"_w},
        {0, -5, 0, "£0"_w},
        {4, 7, 0, "R$7,00"},
        {5, 1234, CASH_FULL, "1234|Kn"},
        {5, 1'234'567, 0, "1,23|mil."},
        {5, -1, 0, "0|Kn"},
        {10, 45'600, 0, "45,6|T|DM"},
        {20, 2'500'000'000, 0, "2.500M|Ptas."},
        {21, 1'234'567, CASH_FULL, "1|234|567|:-"},
        {23, 1'500'000'000'000'000, 0, "1500|Trilyon"},
    };
    for (const auto &test : cases) {
        set_currency(test.currency);
        EXPECT_EQ(format_cash_amount(test.amount, test.flags), test.text);
    }
}

TEST_F(Cash, IsConvertedAndRounded)
{
    EXPECT_EQ(CASH(10'000).step_up(CASH_COARSE), 12'000);
    EXPECT_EQ(CASH(10'000).step_down(CASH_COARSE), 9'000);
    EXPECT_EQ(CASH(50'000).step_up(CASH_FINE), 55'000);
    EXPECT_EQ(CASH(INT32_MAX).step_up(CASH_COARSE), INT32_MAX);
    constexpr int DOLLAR = 24;
    set_currency(DOLLAR);
    EXPECT_EQ(CASH(1000).get_display_value(CASH_EXACT), 1620);
    EXPECT_EQ(CASH(1000).format(CASH_COARSE), "$2K");
    EXPECT_EQ(CASH().set_preset(3), 925'925); // in pounds; in dollars it is a round sum, 1,500,000
}

TEST_F(Cash, EveryCurrencyClimbsAndFalls)
{
    for (int currency = 0; currency < CURRENCY_COUNT; currency++)
        for (int flags : {CASH_COARSE, CASH_FINE}) {
            set_currency(currency);
            CASH amount;
            for (int step = 0; step < 150; step++) {
                const int64_t before = amount.get_display_value(flags);
                amount.step_up(flags);
                ASSERT_GT(amount.get_display_value(flags), before) << "currency " << currency << ", flags " << flags;
            }
            for (int step = 0; amount > 0; step++) {
                const int32_t before = amount;
                ASSERT_LT(amount.step_down(flags), before) << "currency " << currency << ", flags " << flags;
                ASSERT_LT(step, 200);
            }
        }
}
