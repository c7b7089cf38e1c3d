// The accounts of the manager's own club, by month and by year.
#include "game/database/cash.h"
#include "game/finance/finance.h"
#include "game/screens/club/club_views.h"

namespace {

constexpr PIXEL GAIN_COLOUR = make_colour(0, 192, 0), LOSS_COLOUR = colour_red;
constexpr int PLAYERS_SOLD = -1, PLAYERS_BOUGHT = -2;

struct ITEM {
    const char *name;
    int index; ///< a FINANCE_PERIOD::ITEM, or one of the two constants above
};
constexpr ITEM INCOME_ITEMS[] = {
    {"Gate Receipts", FINANCE_PERIOD::GATE_RECEIPTS},
    {"Season Tickets", FINANCE_PERIOD::SEASON_TICKETS},
    {"TV Revenue", FINANCE_PERIOD::TV_REVENUE},
    {"Merchandising", FINANCE_PERIOD::MERCHANDISING},
    {"Players Sold", PLAYERS_SOLD},
    {"Prize Money", FINANCE_PERIOD::PRIZE_MONEY},
    {"Investments", FINANCE_PERIOD::INVESTMENTS},
    {"Interest<%s - COMMENT - cash>", FINANCE_PERIOD::INTEREST_RECEIVED},
    {"Other<%s - COMMENT - income>", FINANCE_PERIOD::OTHER_INCOME},
};
constexpr ITEM EXPENDITURE_ITEMS[] = {
    {"Wages", FINANCE_PERIOD::WAGES},
    {"Bonuses", FINANCE_PERIOD::BONUSES},
    {"Signing On Fees", FINANCE_PERIOD::SIGNING_ON_FEES},
    {"Dividends", FINANCE_PERIOD::DIVIDENDS},
    {"Players Bought", PLAYERS_BOUGHT},
    {"Ground Maintenance", FINANCE_PERIOD::GROUND_MAINTENANCE},
    {"League Fines", FINANCE_PERIOD::LEAGUE_FINES},
    {"Interest<%s - COMMENT - cash>", FINANCE_PERIOD::INTEREST_PAID},
    {"Other<%s - COMMENT - expenditure>", FINANCE_PERIOD::OTHER_EXPENDITURE},
};

CELL money_cell(const std::string &text, PIXEL colour)
{
    return in_small_print({text + "  ", {.format = TEXT_RIGHT, .colour = colour}});
}

/// In some currencies the largest sums are too long for a column. Then all sums are shortened, so that they can be compared.
int choose_style(const CLUB_FINANCE &books)
{
    constexpr size_t LONGEST = 17;
    int64_t largest = std::abs(books.balance);
    for (const FINANCE_PERIOD &period : {books.this_month, books.last_month, books.this_year, books.last_year})
        largest = std::max({largest, period.income(), period.expenditure()});
    return format_pounds(largest, CASH_FULL | CASH_EXACT).size() > LONGEST ? 0 : CASH_FULL;
}

struct ACCOUNTS {
    LISTING &list;
    const CLUB_FINANCE &books;
    int style = choose_style(books);

    /// Negative amounts are shown in brackets, as in bookkeeping.
    CELL amount_cell(int64_t pounds, PIXEL colour) const
    {
        const std::string text = format_pounds(std::abs(pounds), CASH_EXACT | style);
        return pounds < 0 ? money_cell("(" + text + ")", LOSS_COLOUR) : money_cell(text, colour);
    }

    void add_line(const std::string &name, const std::function<int64_t(const FINANCE_PERIOD &)> &amount,
                  PIXEL colour = colour_light_grey)
    {
        std::vector<CELL> cells{text_cell(name, colour == GAIN_COLOUR ? colour_light_grey : colour)};
        for (const FINANCE_PERIOD &period : {books.this_month, books.last_month, books.this_year, books.last_year})
            cells.push_back(amount_cell(amount(period), colour));
        list.add_row(cells);
    }

    void add_items(std::span<const ITEM> items, const std::string &total_name, int64_t (FINANCE_PERIOD::*total)() const)
    {
        for (const ITEM &item : items)
            add_line(translate(item.name), [&](const FINANCE_PERIOD &period) -> int64_t {
                if (item.index == PLAYERS_SOLD) return period.players_sold;
                return item.index == PLAYERS_BOUGHT ? period.players_bought : period.items[item.index];
            });
        list.add_row();
        add_line(total_name, total, colour_yellow);
    }

    void add_summary(int64_t transfer_funds)
    {
        add_line(format_message("Income"), &FINANCE_PERIOD::income);
        add_line(format_message("Expenditure"), &FINANCE_PERIOD::expenditure);
        list.add_row();
        add_line(
            format_message("Profit/(Loss)"), [](const FINANCE_PERIOD &period) { return period.income() - period.expenditure(); },
            GAIN_COLOUR);
        list.add_row();
        list.add_fact(format_message("Balance<%s - COMMENT - bank balance>"), amount_cell(books.balance, GAIN_COLOUR));
        list.add_fact(format_message("Transfer Funds"),
                      // `compute_transfer_budget` never returns less than 0, so there is always a sum.
                      transfer_funds < 0 ? money_cell(format_message("None available"), LOSS_COLOUR)
                                         : money_cell(format_pounds(transfer_funds, CASH_COARSE | style), GAIN_COLOUR));
    }
};

} // namespace

void add_finance_page(const CLUB *club, INFO_VIEW::PAGE page, const RECT &rect)
{
    LISTING list(rect, {2, 1, 1, 1, 1}, 3);
    std::vector<CELL> headings{text_cell(format_message("Item"), colour_grey)};
    for (const char *name : {"This Month", "Last Month", "This Year", "Last Year"})
        headings.push_back(money_cell(translate(name), colour_grey));
    list.add_row(headings);
    list.add_rule(colour_grey);
    list.add_row();
    ACCOUNTS accounts{list, finance->get_club_finance(club)};
    if (page == INFO_VIEW::INCOME)
        accounts.add_items(INCOME_ITEMS, format_message("Total<%s - COMMENT - income>"), &FINANCE_PERIOD::income);
    else if (page == INFO_VIEW::EXPENDITURE)
        accounts.add_items(EXPENDITURE_ITEMS, format_message("Total<%s - COMMENT - expenditure>"), &FINANCE_PERIOD::expenditure);
    else accounts.add_summary(finance->compute_transfer_budget(club));
}
