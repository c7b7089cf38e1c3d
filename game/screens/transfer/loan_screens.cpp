// Trials and loans: offering them, answering them, and ending a loan early.
#include "engine/report.h"
#include "game/contract/contract_manager.h"
#include "game/database/game_state.h"
#include "game/finance/finance.h"
#include "game/screens/openers.h"
#include "game/screens/transfer/bid_dialogs.h"

#include <algorithm>

namespace {

class TRIAL_SCREEN : public DEAL_SCREEN
{
public:
    using DEAL_SCREEN::DEAL_SCREEN;

private:
    static constexpr int MOST_WEEKS = 4;

    void build_page() override
    {
        add_club_title(club);
        add_linked_subtitle(said("Offer trial to <%s - Player Name>", name_of(person)));
        add_terms({110, 145, 780, 205},
                  {{.name = said("Trial Period"),
                    .value = weeks == 1 ? format_message("1 week") : format_message("<%d - Number(e.g.2)> weeks", weeks),
                    .less = on_click_if(weeks > 1, [this] { weeks--; }),
                    .more = on_click_if(weeks < MOST_WEEKS, [this] { weeks++; })}});
        add_answers({go_back(), {format_message("Offer"), [this] { return ask_to_offer(); }}});
    }

    CODE ask_to_offer() const
    {
        STAFF_CONTRACT trial;
        trial.make_trial_contract(person, club, weeks);
        ask({club, said("Confirm offer to <%s - Player Name>", name_of(person)),
             weeks == 1 ? said("Offer a 1 week trial to <%s - Player Name> ?", name_of(person))
                        : said("Offer a <%d - Number(e.g.2)> week trial to <%s - Player Name> ?", weeks, name_of(person)),
             no_or_yes([trial] { contract_manager->make_contract_offer(trial, JOB_PLAYER); }, CLOSE_ALL_POPUPS)});
        return REBUILD;
    }

    const CLUB *const club = get_own_club();
    int weeks = 2;
};

/// Ignores the day of the month, which isn't negotiated.
bool operator==(const LOAN_TERMS &a, const LOAN_TERMS &b)
{
    return month_number(a.end) == month_number(b.end) && a.percent == b.percent && a.cup_matches == b.cup_matches &&
           a.against_own_club == b.against_own_club;
}

int get_share(int64_t part, int32_t wage) { return wage > 0 ? int(std::clamp<int64_t>(part * 100 / wage, 0, 100)) : 0; }

/// The share is rounded to the nearest step of 10 %, because the wage in the contract is cut to whole pounds. One that a click on
/// a wage has set between two steps is rounded as well.
LOAN_TERMS read_loan_terms(const STAFF_CONTRACT &loan)
{
    const int share = get_share(loan.wage, contract_manager->get_staff_wage(loan.staff));
    return {loan.expiry, (share + 5) / 10 * 10, loan.loan_cup_matches != 0, loan.loan_own_club != 0};
}

class LOAN_SCREEN : public DEAL_SCREEN
{
public:
    /// `bid` is one that the manager's club has received, or one of its own that the lender has answered, or null.
    LOAN_SCREEN(STAFF *player, const CLUB *borrowing_club, const TRANSFER_OFFER *bid)
        : DEAL_SCREEN(player), borrower(borrowing_club), key(bid), wage(contract_manager->get_staff_wage(player)),
          limit(borrows() ? finance->compute_club_wage_offer(club, player) : wage),
          period(TRANSFER_MANAGER::get_loan_period_limits(borrower, player)), offered{same_day_in(period.first)}
    {
        if (const CONTRACT_OFFER *open = contract_manager->find_offer(player, borrower); open && open->terms.is_loan())
            offered = read_loan_terms(open->terms);
        if (const STAFF_CONTRACT *answer =
                bid && borrows() ? transfer_manager->find_negotiated_loan_contract(player, borrower) : nullptr)
            demanded = read_loan_terms(*answer);
        terms = demanded.value_or(offered);
    }

private:
    /// Several clubs may want to borrow the same player.
    bool is_same_popup(const SCREEN &other) const override
    {
        return POPUP_SCREEN::is_same_popup(other) && static_cast<const LOAN_SCREEN &>(other).key.index == key.index;
    }

    bool borrows() const { return borrower == club; }
    int32_t get_contribution() const { return int32_t(int64_t(wage) * terms.percent / 100); }
    /// In some currencies the whole amount is too long.
    std::string describe_contribution() const
    {
        constexpr size_t LONGEST = 12;
        const std::string wage_text = format_weekly_wage(get_contribution());
        return wage_text.size() > LONGEST ? format_weekly_wage(get_contribution(), SHORT_FIGURE) : wage_text;
    }
    bool can_end_then() const { return TRANSFER_MANAGER::loan_end_allowed(lender, person, nullptr, terms.end, AS_AGREED); }

    void build_page() override
    {
        add_club_title(club);
        add_linked_subtitle(borrows() ? said("Loan bid for <%s - Player Name>", name_of(person))
                                      : said("{}<%s - Club Name(e.g.Liverpool)>{} loan bid for <%s - Player Name>",
                                             brief(borrower), name_of(person)));
        const VIEW_FRAME row{.top = 130};
        if (key)
            add_button_or_dead(row.right_control(0), format_message("Reset"),
                               on_click_if(terms != offered, [this] { terms = offered; }));
        if (demanded)
            add_button_or_dead(row.right_control(1), format_message("Negotiated Bid"),
                               on_click_if(terms != *demanded, [this] { terms = *demanded; }));
        add_wages();
        add_terms({110, 210, 780, 380}, list_terms());
        add_answers(list_answers());
    }

    WORD offer_as_wage(int32_t amount)
    {
        return clickable(format_weekly_wage(amount), on_click([this, amount] {
                             // This may lie between the steps of 10 % that the buttons take.
                             terms.percent = get_share(wage_exceeds(amount, limit) ? limit : amount, wage);
                         }));
    }

    void add_wages()
    {
        COMP_TEXT text = said(
            "<%s - Player Name> is currently on a <%s - Wage string(e.g.£1,000 p/w)> contract with {}<%s - Club Name(e.g.Falkirk)>{}.",
            name_of(person), offer_as_wage(wage), brief(lender));
        if (borrows()) {
            text.append_text("\n");
            text.say("Your board will allow wages up to <%s - wage amount(e.g.£1,000 p/w)>.", offer_as_wage(limit));
        }
        add_remarks({110, 155, 780, 205}, text, borrows() ? 2 : 1);
    }

    std::vector<TERM> list_terms()
    {
        const int month = month_number(terms.end);
        return {{.name = said("Loan Expiry Date"),
                 .value = terms.end.format_day_month_year(),
                 .less = on_click_if(month > period.first, [this, month] { terms.end = same_day_in(month - 1); }),
                 .more = on_click_if(month < period.last, [this, month] { terms.end = same_day_in(month + 1); }),
                 .colour = can_end_then() ? colour_yellow : OFF_COLOUR},
                {.name = said("Wage Contribution"),
                 .value = std::to_string(terms.percent) + "%",
                 .less = on_click_if(terms.percent > 0, [this] { terms.percent = std::max(terms.percent - 10, 0); }),
                 .more = on_click_if(terms.percent < 100, [this] { terms.percent = std::min(terms.percent + 10, 100); }),
                 .colour = wage_exceeds(get_contribution(), limit) ? WARNING_COLOUR : colour_yellow,
                 .note = "(" + describe_contribution() + ")"},
                make_permission(said("Player can play in cup matches"), terms.cup_matches),
                make_permission(
                    said("Player can play in matches against {}<%s - Club Name(e.g.Juventus)>{}", unlinked(brief(lender))),
                    terms.against_own_club)};
    }

    static TERM make_permission(COMP_TEXT name, bool &given)
    {
        TERM term = make_switch_term(std::move(name), given, on_click([&given] { given = !given; }));
        term.is_off = !given;
        return term;
    }

    CODE ask_to_offer() const
    {
        const auto offer = [player = person, club = club, loan = terms] {
            transfer_manager->make_loan_offer(player, club, loan);
        };
        ask({club, said("Confirm loan offer for <%s - Player Name>", name_of(person)),
             said("Submit loan offer for <%s - Player Name> ?", name_of(person)), no_or_yes(offer, CLOSE_ALL_POPUPS)});
        return REBUILD;
    }

    CODE ask_to_negotiate() const
    {
        const auto negotiate = key.guard(BID_KEY::AWAITING_ANSWER, [loan = terms](TRANSFER_OFFER &bid) {
            transfer_manager->negotiate_loan_offer(bid, loan);
            return CLOSE_ALL_POPUPS;
        });
        ask({club,
             said("Negotiate loan offer for <%s - Player Name>", name_of(person)),
             said("Negotiate {}<%s - Club Name(e.g.Liverpool)>{} loan offer for <%s - Player Name> ?", brief(borrower),
                  name_of(person)),
             {closing_answer(format_message("No")), {format_message("Yes"), negotiate}}});
        return REBUILD;
    }

    std::function<CODE()> decide(BID_DECISION decision) const
    {
        return key.guard(BID_KEY::AWAITING_ANSWER, [this, decision](TRANSFER_OFFER &bid) {
            if (decision == DECIDE_NEGOTIATE) return ask_to_negotiate();
            ask_to_decide(decision, bid, bid);
            return REBUILD;
        });
    }

    std::vector<ANSWER> list_answers() const
    {
        std::vector<ANSWER> answers{go_back()};
        if (!borrows()) {
            answers.push_back({format_message("Reject"), decide(DECIDE_REJECT)});
            answers.push_back({format_message("[Negotiate|Accept]", terms == offered),
                               decide(terms == offered ? DECIDE_ACCEPT : DECIDE_NEGOTIATE)});
        } else {
            if (key)
                answers.push_back({format_message("Cancel"), key.guard(BID_KEY::STILL_STANDING, [](TRANSFER_OFFER &bid) {
                                       open_withdraw_bid_screen(bid);
                                       return REBUILD;
                                   })});
            answers.push_back({format_message("Offer"), [this] { return ask_to_offer(); }});
        }
        // With terms that are not allowed, the last button can't be clicked.
        if (!can_end_then() || wage_exceeds(get_contribution(), limit)) answers.back().task = {};
        return answers;
    }

    const CLUB *const club = get_own_club(), *const borrower, *const lender = get_contract_club(person);
    const BID_KEY key;
    const int32_t wage, limit;
    const LOAN_PERIOD period;
    LOAN_TERMS offered, terms;          ///< the last offer of the borrower, and the terms on the screen
    std::optional<LOAN_TERMS> demanded; ///< what the lender has asked for instead
};

/// Returns false, after a message, if the manager's club can't borrow the player.
bool open_own_loan_offer(STAFF *player, const TRANSFER_OFFER *bid)
{
    const CLUB *club = get_own_club();
    std::string refusal = format_message("This loan deal cannot go ahead at the current time.");
    if (!transfer_manager->check_loan_possible(club, player, &refusal)) {
        show_notice(format_message("Loan offer for <%s - Player Name>", name_of(player)), refusal, club);
        return false;
    }
    screen_manager.open<LOAN_SCREEN>(player, club, bid);
    return true;
}

} // namespace

void open_trial_offer_screen(STAFF *player)
{
    if (!get_own_club()) return report_error("a manager without a club offers a trial");
    screen_manager.open<TRIAL_SCREEN>(player);
}

void open_loan_offer_screen(STAFF *player) { open_own_loan_offer(player, nullptr); }

void open_loan_negotiation_screen(TRANSFER_OFFER &offer)
{
    if (!open_own_loan_offer(offer.player, &offer)) transfer_manager->withdraw_bid(offer, NO_REASON_GIVEN);
}

void open_received_loan_screen(TRANSFER_OFFER &offer)
{
    screen_manager.open<LOAN_SCREEN>(offer.player, offer.buying_club, &offer);
}

void open_end_loan_screen(STAFF *player)
{
    const CLUB *club = get_own_club(), *lender = get_contract_club(player);
    // The lender has his main contract, the borrower only the second one.
    const bool recalls =
        contract_manager->get_staff_contract_for_club(player, club) == contract_manager->get_staff_contract(player);
    const WORD name = name_of(player), borrower = brief(player->club);
    if (std::string refusal; !TRANSFER_MANAGER::loan_end_allowed(club, player, &refusal, game_date, BEFORE_ITS_TIME))
        return show_notice(recalls ? format_message("Cannot recall <%s - Player Name>", name)
                                   : format_message("Cannot terminate <%s - Player Name> loan", name),
                           refusal, club);

    const auto end_it = [=] {
        contract_manager->end_loan(player, club);
        ask({club,
             recalls ? said("<%s - Player Name> recalled from loan", name) : said("<%s - Player Name>{s} loan terminated", name),
             said("<%s - Player Name> will return to {}<%s - Club Name(e.g.Falkirk)>{} tomorrow.", name, brief(lender)),
             {closing_answer(format_message("Ok"))}});
        return SCREEN::REBUILD;
    };
    ask({club,
         recalls ? said("Recall <%s - Player Name> from loan", name) : said("Terminate <%s - Player Name>{s} loan ", name),
         recalls ? said("Recall <%s - Player Name> from loan at {}<%s - Club Name(e.g.Chelsea)>{} ?", name, borrower)
                 : said("Terminate <%s - Player Name>{s} loan contract at {}<%s - Club Name(e.g.Chelsea)>{} ?", name, borrower),
         {closing_answer(format_message("No")), {format_message("Yes"), [end_it] { return close_popup_then(end_it); }}}});
}
