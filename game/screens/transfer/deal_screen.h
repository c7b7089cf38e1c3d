// What the screens for bids, loans and contracts are made of. They are popups that change nothing until a question is answered.
#pragma once

#include "game/news/words.h"
#include "game/screens/browsing.h"

#include <span>

constexpr int FEE_FORM = CASH_FULL | CASH_COARSE, WAGE_FORM = CASH_FULL | CASH_FINE;
constexpr PIXEL WARNING_COLOUR = colour_orange, OFF_COLOUR = make_colour(150, 150, 150);

inline WORD name_of(const STAFF *person) { return full(PERSON(person)); }
/// An amount in a sentence that can be clicked.
WORD clickable(std::string text, HOT_SPOT hot_spot);
/// A sentence whose names are links.
template <class... ARGS> COMP_TEXT said(SOURCE_TEXT<std::type_identity_t<ARGS>...> english, const ARGS &...args)
{
    COMP_TEXT text;
    text.add(english.english, {ARGUMENT(args)...});
    return text;
}
/// As the manager reads the two amounts.
bool exceeds(int32_t amount, int32_t limit, int form);
/// Of the manager at the screen; may be none.
CLUB *get_own_club();

/// A button of the bottom band. Without work it is dead.
struct ANSWER {
    std::string text;
    std::function<SCREEN::CODE()> work;
};
/// One that only closes its popup.
ANSWER leave(std::string text);
ANSWER go_back();

class DEAL_SCREEN : public BROWSING_SCREEN
{
public:
    /// One popup of a class can be open for each person.
    explicit DEAL_SCREEN(STAFF *about);
    bool is_same_popup(const SCREEN &other) const override;

protected:
    static void add_club_title(const CLUB *club);
    static void add_linked_subtitle(const COMP_TEXT &text);
    /// A shaded box with a few lines, each in the middle.
    static void add_remarks(const RECT &rect, const COMP_TEXT &text, int rows);
    /// Escape presses the first.
    void add_answers(const std::vector<ANSWER> &answers);

    STAFF *const person;

private:
    void add_history_buttons() final {}
};

struct QUESTION {
    const CLUB *club = nullptr; ///< for the title bar
    COMP_TEXT heading, text;
    std::vector<ANSWER> answers = {go_back()};
    std::string title = {}; ///< instead of the club's name
};
void ask(QUESTION question);
/// "No" and "Yes". After the work the question closes, and with CLOSE_ALL_POPUPS the screen that asked it too.
std::vector<ANSWER> no_or_yes(std::function<void()> work, SCREEN::CODE closing = SCREEN::CLOSE_POPUP);

/// A line of an offer: its name, and its value between "-" and "+". What has no command is dead.
struct TERM {
    struct CHOICE {
        std::string text;
        HOT_SPOT hot_spot;
    };

    COMP_TEXT name;
    std::string value;
    HOT_SPOT less = {}, more = {};
    HOT_SPOT on_name = {}, on_value = {};
    std::vector<CHOICE> choices = {}; ///< drop down from the value
    PIXEL colour = colour_yellow;     ///< of the value
    bool is_off = false;
    bool has_steps = true;
    CHOICE extra = {}; ///< a button behind "+"
    bool extra_is_lit = false;
    std::string note = {}; ///< or a remark there
};
/// The steps go from `least` to `most`; the presets are pounds, made round figures of the currency.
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
/// None unless it is possible.
HOT_SPOT on_click_if(bool possible, std::function<void()> work);
/// The rows share the height.
void add_terms(const RECT &rect, const std::vector<TERM> &terms);
/// One line of several, of which the chosen ones are lit. One that is neither chosen nor can be clicked is grey.
void add_option(const RECT &rect, const std::string &text, bool chosen, HOT_SPOT hot_spot);
