// Money. Amounts are kept in pounds and converted only when they are shown or typed in.
#pragma once

#include <compare>
#include <cstdint>
#include <span>
#include <string>

/// How an amount is rounded and written. Without CASH_COARSE, CASH_FINE or CASH_EXACT it is rounded to thousands. Without
/// CASH_FULL it is shortened, as in "1.25M".
/// The bits that are missing are not used.
enum CASH_FLAG {
    CASH_FULL = 0x02,   ///< every digit
    CASH_COARSE = 0x04, ///< steps that suit transfer fees
    CASH_FINE = 0x08,   ///< steps that suit wages
    CASH_EXACT = 0x20,  ///< no rounding
};

struct [[gnu::packed]] CASH {
    int32_t value = 0; ///< in pounds

    CASH() = default;
    CASH(int32_t pounds) : value(pounds) {}
    operator int32_t() const { return value; }

    /// Returns the amount in the chosen currency.
    int64_t get_display_value(int flags) const;
    /// Returns the amount as text. It has '|' in place of blanks, so that no line breaks inside it.
    std::string format(int flags) const;

    // These change the amount and return it.
    int32_t set_display_value(int64_t amount);
    int32_t step_up(int flags);
    int32_t step_down(int flags); ///< the result may be negative
    /// Sets one of seven amounts from 100,000 to 10,000,000, as a round figure in the chosen currency.
    int32_t set_preset(int index);
    /// The same with a list of your own: sets its entry `index`.
    int32_t set_from_list(int index, std::span<const int32_t> pounds);
};

constexpr int CURRENCY_COUNT = 25;
constexpr int CASH_PRESET_COUNT = 7;

/// Chooses the currency in which money is shown. The first is 0, the pound. False if there is no such currency.
bool set_currency(int id);
std::string get_currency_name(int id);

/// These two take amounts in the chosen currency. Negative amounts are written as zero.
std::string format_cash_amount(int64_t amount, int flags);
int64_t get_rounding_step(int64_t amount, int flags);

// Part of the interface; unused.
int get_currency();
