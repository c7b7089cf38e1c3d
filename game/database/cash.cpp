#include "game/database/cash.h"

#include "engine/language/characters.h"
#include "engine/report.h"

#include <algorithm>
#include <cmath>

namespace {

struct CURRENCY {
    const char *name;
    double rate;           ///< units of this currency for a pound
    int64_t rounding_unit; ///< the steps of CASH_COARSE and CASH_FINE are multiplied by this
    double preset_factor;  ///< the rate as a round number
    const char *symbol;    ///< written before the number
    const char *suffix;    ///< written after the number, unless it ends with one of `units`
    char thousands_separator, decimal_separator;
    bool four_digits_ungrouped;
    const char *units[4]; ///< thousand, million, billion and trillion; if the third is empty, billions are written in millions
};

/// The game's rule: some currencies have the same separator twice, and the Swedish krona has the same unit for thousands and trillions.
const CURRENCY CURRENCIES[CURRENCY_COUNT] = {
    {"£"_w, 1, 1, 1, "£"_w, "", ',', '.', false, {"K", "M", "B", "T"}},
    {"Peso", 1.49, 1, 1.5, "$", "", '.', '.', false, {"K", "M", "B", "T"}},
    {"Aus$", 2.49, 1, 2.5, "$", "", ',', '.', false, {"K", "M", "B", "T"}},
    {"BFr", 64.26, 100, 50, "", " BF", '.', '.', false, {" K BF", " M BF", " B BF", " T BF"}},
    {"Real", 2.73, 1, 3, "R$", ",00", '.', ',', false, {"K", "M", "B", "T"}},
    {"Kuna", 12.11, 10, 10, "", " Kn", '.', ',', true, {" K", " mil.", " B", " T"}},
    {"DKr", 11.88, 10, 10, "", "DKr", '.', ',', false, {"K Dkr", "M Dkr", "B Dkr", "T Dkr"}},
    {"Euro", 1.55, 1, 1.5, "E", "", ',', '.', false, {"K", "M", "B", "T"}},
    {"Markka", 9.47, 10, 10, "", " mk", ',', '.', true, {"K", "M", "B", "T"}},
    {"FFr", 10.45, 10, 10, "", " FF", '.', ',', true, {" KF", " MF", " BF", " TF"}},
    {"DM", 3.11, 1, 3, "", " DM", '.', ',', true, {" T DM", " M DM", " B DM", " Tr DM"}},
    {"DFl", 3.51, 1, 3, "f ", ",-", '.', '.', false, {"K", "M", "B", "T"}},
    {"Drachma", 534.88, 100, 550, "", "Dr", ',', ',', false, {"Xil.", "Ek.", "B", "T"}},
    {"IR£"_w, 1.25, 1, 1, "IR £"_w, "", ',', '.', false, {"K.", "M", "B", "T"}},
    {"Lira", 3083.93, 1000, 3000, "Lit. ", "", '.', ',', false, {"K", "m", "M", "T"}},
    {"¥"_w, 157.94, 100, 150, "¥"_w, "", ',', '.', false, {"K", "M", "B", "T"}},
    {"NKr", 13.08, 10, 15, "Kr ", "", ',', ',', false, {" K", " M", " B", " T"}},
    {"Zloty", 6.59, 10, 5, "", " zl", '.', '.', false, {" tys", " mln", " B", " T"}},
    // Counted in contos of 1,000 escudos.
    {"Escudo", 0.31839, 1, 0.25, "", " c", '.', ',', false, {" mc", " Mc", " Bc", " Tc"}},
    {"Ruble", 41.71, 10, 50, "", " R", ',', '.', false, {" ths", " million", " B", " T"}},
    {"Pta", 264.53, 100, 250, "", " Ptas.", '.', ',', false, {"K Ptas.", "M Ptas.", "", "T Ptas."}},
    {"SKr", 13.43, 10, 15, "", " :-", ' ', ',', false, {" TKr", " MKr", " BKr", " TKr"}},
    {"SwF", 2.46, 1, 2.5, "", " SwF", ',', '.', true, {" K", " Mio.", " B", " T"}},
    {"TLira", 932755.62, 1000000, 1000000, "", " TL", '.', '.', false, {" K", " Milyon", " Milyar", " Trilyon"}},
    {"$", 1.62, 1, 1.5, "$", "", ',', '.', false, {"K", "M", "B", "T"}},
};

struct STEP {
    int64_t up_to, step; ///< in rounding units
};
const STEP COARSE_STEPS[] = {{10'000, 1'000},     {30'000, 2'000},      {100'000, 5'000},      {250'000, 10'000},
                             {1'000'000, 25'000}, {5'000'000, 100'000}, {20'000'000, 250'000}, {50'000'000, 500'000}};
/// For greater amounts, COARSE_STEPS are used.
const STEP FINE_STEPS[] = {{10, 1}, {100, 5}, {250, 10}, {1'000, 25}, {5'000, 100}, {20'000, 250}, {50'000, 500}};
constexpr int64_t LARGEST_STEP = 1'000'000, PLAIN_STEP = 1'000;

const int32_t CASH_PRESETS[CASH_PRESET_COUNT] = {100'000, 250'000, 500'000, 1'000'000, 2'000'000, 5'000'000, 10'000'000};

const CURRENCY *currency = CURRENCIES;

bool is_currency(int id)
{
    if (id < 0 || id >= CURRENCY_COUNT) report_error("unknown currency");
    return id >= 0 && id < CURRENCY_COUNT;
}

int32_t to_pounds(double pounds) { return int32_t(std::clamp<double>(pounds, INT32_MIN, INT32_MAX)); }

std::string group_digits(std::string digits)
{
    for (int at = int(digits.size()) - 3; at > 0; at -= 3) digits.insert(at, 1, currency->thousands_separator);
    return digits;
}

/// Only for numbers with at least four digits. The fraction is cut off, not rounded.
std::string abbreviate(const std::string &digits)
{
    const size_t groups = std::min((digits.size() - 1) / 3, std::size(currency->units));
    if (!*currency->units[groups - 1]) return group_digits(digits.substr(0, digits.size() - 6)) + currency->units[1];

    const size_t whole = digits.size() - 3 * groups;
    std::string fraction = digits.substr(whole, 2);
    fraction.erase(fraction.find_last_not_of('0') + 1);
    return digits.substr(0, whole) + (fraction.empty() ? "" : currency->decimal_separator + fraction) +
           currency->units[groups - 1];
}

} // namespace

bool set_currency(int id)
{
    if (!is_currency(id)) return false;
    currency = &CURRENCIES[id];
    return true;
}

int get_currency() { return int(currency - CURRENCIES); }

std::string get_currency_name(int id) { return is_currency(id) ? CURRENCIES[id].name : ""; }

int64_t get_rounding_step(int64_t amount, int flags)
{
    if (!(flags & (CASH_COARSE | CASH_FINE))) return PLAIN_STEP;
    const int64_t unit = currency->rounding_unit;
    for (const STEP &row : FINE_STEPS)
        if (!(flags & CASH_COARSE) && amount <= row.up_to * unit) return row.step * unit;
    for (const STEP &row : COARSE_STEPS)
        if (amount <= row.up_to * unit) return row.step * unit;
    return LARGEST_STEP * unit;
}

std::string format_cash_amount(int64_t amount, int flags)
{
    const std::string digits = std::to_string(std::max<int64_t>(amount, 0));
    std::string text = currency->symbol;
    if (digits.size() > 3 && !(flags & CASH_FULL)) text += abbreviate(digits);
    else text += (digits.size() == 4 && currency->four_digits_ungrouped ? digits : group_digits(digits)) + currency->suffix;
    std::replace(text.begin(), text.end(), ' ', '|');
    return text;
}

int64_t CASH::get_display_value(int flags) const
{
    const int64_t amount = int64_t(value * currency->rate);
    if (flags & CASH_EXACT) return amount;
    const int64_t step = get_rounding_step(amount, flags);
    return (amount + step / 2) / step * step;
}

std::string CASH::format(int flags) const { return format_cash_amount(get_display_value(flags), flags); }

int32_t CASH::set_display_value(int64_t amount) { return value = to_pounds(double(amount) / currency->rate); }

int32_t CASH::step_up(int flags)
{
    // At a limit between two steps the larger one is used, so that stepping up and down gives the same amounts. The pounds are
    // rounded up: if a step is worth less than a pound, the amount would otherwise not change.
    const int64_t shown = get_display_value(flags);
    return value = to_pounds(std::ceil(double(shown + get_rounding_step(shown + 1, flags)) / currency->rate));
}

int32_t CASH::step_down(int flags)
{
    const int64_t shown = get_display_value(flags);
    return set_display_value(shown - get_rounding_step(shown, flags));
}

int32_t CASH::set_preset(int index) { return set_from_list(index, CASH_PRESETS); }

int32_t CASH::set_from_list(int index, std::span<const int32_t> pounds)
{
    if (index >= 0 && index < int(pounds.size())) return set_display_value(int64_t(pounds[index] * currency->preset_factor));
    report_error("no such amount");
    return value;
}
