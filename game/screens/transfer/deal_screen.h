// The base and the parts of the screens for bids, loans and contracts. They are popups, and nothing changes until the manager has
// confirmed his answer.
#pragma once

#include "game/screens/popups.h"

#include <span>

constexpr int FEE_FORM = CASH_FULL | CASH_COARSE, WAGE_FORM = CASH_FULL | CASH_FINE;
constexpr PIXEL WARNING_COLOUR = colour_orange, OFF_COLOUR = make_colour(150, 150, 150);

inline WORD name_of(const STAFF *person) { return full(PERSON(person)); }
/// An amount in a sentence, as a link.
WORD clickable(std::string text, HOT_SPOT hot_spot);
/// True if `amount` is above `limit` and also looks so. Rounded amounts can look equal.
bool exceeds(int32_t amount, int32_t limit, int form);
/// The same for weekly wages, which may be shown by the week, month or year.
bool wage_exceeds(int32_t wage, int32_t limit);
/// The club of the current human, or null.
CLUB *get_own_club();

class DEAL_SCREEN : public POPUP_SCREEN
{
public:
    /// It keeps the picture of the screen below.
    explicit DEAL_SCREEN(STAFF *about) : POPUP_SCREEN(about), person(about) { background = screen_manager.get_screen_name(); }

protected:
    STAFF *const person;
};

/// A line of an offer: its name, and its value between "-" and "+". What has no command can't be clicked.
struct TERM {
    struct CHOICE {
        std::string text;
        HOT_SPOT hot_spot;
    };

    COMP_TEXT name;
    std::string value;
    HOT_SPOT less = {}, more = {};
    HOT_SPOT on_name = {}, on_value = {};
    std::vector<CHOICE> choices = {}; ///< a list that drops down from the value
    PIXEL colour = colour_yellow;     ///< of the value
    bool is_off = false;              ///< name and value are grey
    bool has_steps = true;
    CHOICE extra = {}; ///< a button to the right of "+"
    bool extra_is_lit = false;
    std::string note = {}; ///< a text in the same place
};
/// "-" and "+" go from `least` to `most`. The presets are in pounds and are rounded in the chosen currency.
struct AMOUNT_RANGE {
    int32_t least, most;
    int form;
    std::span<const int32_t> presets;
};
constexpr int32_t FEE_PRESETS[] = {0,         100'000,   250'000,    500'000,    1'000'000,
                                   2'500'000, 5'000'000, 10'000'000, 15'000'000, 20'000'000};
constexpr AMOUNT_RANGE FEE_RANGE{0, 50'000'000, FEE_FORM, FEE_PRESETS};
TERM make_amount_term(COMP_TEXT name, int32_t amount, const AMOUNT_RANGE &range, const std::function<void(int32_t)> &set);
TERM make_switch_term(COMP_TEXT name, bool is_on, HOT_SPOT toggle);
/// Spreads the terms evenly over the height.
void add_terms(const RECT &rect, const std::vector<TERM> &terms);
/// Adds one of several options. The chosen ones are lit. An option without a command is grey.
void add_option(const RECT &rect, const std::string &text, bool chosen, HOT_SPOT hot_spot);
