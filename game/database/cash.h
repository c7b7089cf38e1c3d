// Money. Every amount is kept in pounds and converted only when it is shown or typed.
#pragma once

#include <compare>
#include <cstdint>
#include <span>
#include <string>

/// How an amount is rounded and written. Without a rounding flag the step is 1,000; without CASH_FULL it reads "1.25M".
enum CASH_FLAG {
    CASH_FULL = 0x02,   ///< every digit
    CASH_COARSE = 0x04, ///< steps for fees
    CASH_FINE = 0x08,   ///< steps for wages
    CASH_EXACT = 0x20,  ///< no rounding
};

struct [[gnu::packed]] CASH {
    int32_t value = 0; ///< pounds

    CASH() = default;
    CASH(int32_t pounds) : value(pounds) {}
    operator int32_t() const { return value; }

    /// The amount in the chosen currency.
    int64_t get_display_value(int flags) const;
    /// As the player reads it; blanks are '|', so that a line does not break inside it.
    std::string format(int flags) const;

    // These change the amount and return it.
    int32_t set_display_value(int64_t amount);
    int32_t step_up(int flags);
    int32_t step_down(int flags); ///< may go below zero
    /// One of seven amounts from 100,000 to 10,000,000, made a round figure of the chosen currency.
    int32_t set_preset(int index);
    int32_t set_from_list(int index, std::span<const int32_t> pounds);
};

constexpr int CURRENCY_COUNT = 25;
constexpr int CASH_PRESET_COUNT = 7;

/// Chooses the currency in which money is shown; 0, the pound, until then.
bool set_currency(int id);
std::string get_currency_name(int id);

/// For amounts in the chosen currency. Zero and less are written as zero.
std::string format_cash_amount(int64_t amount, int flags);
int64_t get_rounding_step(int64_t amount, int flags);

// Nothing in the game asks for it yet.
int get_currency();
