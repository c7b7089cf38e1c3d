// Measures the clubs' money and contracts, which should neither explode nor die.
#include "game/comp/comp.h"
#include "game/contract/contract_manager.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/finance/finance.h"
#include "tools/simulate/survey.h"

#include <algorithm>
#include <cstdio>

namespace {

using enum FINANCE_PERIOD::ITEM;

/// A club at the start of a season.
struct OPENING {
    const CLUB *club;
    int64_t balance;
    bool top_division;
    int division_rank;
};

struct BOOKS {
    double wages = 0, clubs = 0;
    double income = 0; ///< without transfer fees and the money of rescuers
    double items[ITEM_COUNT] = {}, bought = 0, sold = 0;

    void add(const FINANCE_PERIOD &year)
    {
        wages += year.items[WAGES];
        income += double(year.income() - year.players_sold - year.items[INVESTMENTS]);
        clubs++;
        for (int item = 0; item < ITEM_COUNT; item++) items[item] += year.items[item];
        bought += double(year.players_bought);
        sold += double(year.players_sold);
    }
    /// The income and expenses of an average club, in thousands.
    std::string describe() const
    {
        static constexpr std::pair<int, const char *> NAMES[] = {
            {GATE_RECEIPTS, "gates"},
            {SEASON_TICKETS, "season_tickets"},
            {TV_REVENUE, "television"},
            {PRIZE_MONEY, "prizes"},
            {MERCHANDISING, "merchandising"},
            {OTHER_INCOME, "other_income"},
            {INTEREST_RECEIVED, "interest"},
            {INVESTMENTS, "investments"},
            {WAGES, "wages"},
            {BONUSES, "bonuses"},
            {SIGNING_ON_FEES, "signing_on"},
            {GROUND_MAINTENANCE, "grounds"},
            {OTHER_EXPENDITURE, "other_costs"},
            {INTEREST_PAID, "interest_paid"},
            {DIVIDENDS, "dividends"},
        };
        std::string text;
        const auto add_line = [&](const char *name, double sum) {
            text += std::string(name) + "=" + std::to_string(int64_t(sum / clubs / 1000)) + " ";
        };
        for (const auto &[item, name] : NAMES) add_line(name, items[item]);
        add_line("sold", sold);
        add_line("bought", bought);
        return text;
    }
};

double find_median(std::vector<double> values)
{
    std::ranges::sort(values);
    return values.empty() ? 0 : values[values.size() / 2];
}

/// The balance when last season's accounts were closed. It has to be computed, because the new season's television money arrives
/// on the same evening.
int64_t closing_balance(const CLUB *club)
{
    const CLUB_FINANCE &account = finance->get_club_finance(club);
    return account.balance - account.this_year.income() + account.this_year.expenditure();
}

std::vector<OPENING> open_season(const NATION *nation)
{
    std::vector<OPENING> clubs;
    for (const CLUB &club : ordinary_clubs()) {
        const COMP *division = get_comp(club.current_division);
        if (club.nation == nation && division && FINANCE::keeps_full_accounts(&club) && !is_reserve_side(&club))
            clubs.push_back({&club, closing_balance(&club), !division->link_above, club.current_division->comp_rank_value});
    }
    return clubs;
}

void report_money(REPORT &report, const SEASON &season, const std::vector<OPENING> &clubs)
{
    BOOKS all, top;
    std::map<int, BOOKS, std::greater<int>> divisions; // the highest division first
    std::vector<double> balances;
    double before = 0, after = 0, broke = 0;
    for (const OPENING &opening : clubs) {
        const CLUB_FINANCE &account = finance->get_club_finance(opening.club);
        all.add(account.last_year);
        if (opening.top_division) top.add(account.last_year);
        divisions[opening.division_rank].add(account.last_year);
        before += double(opening.balance);
        after += double(closing_balance(opening.club));
        balances.push_back(double(closing_balance(opening.club)));
        broke += finance->get_club_financial_state(opening.club) == FINANCES_BROKE;
    }
    report.add(season, "wages_of_income", share(all.wages, all.income));
    std::string by_division;
    for (const auto &[rank, books] : divisions)
        by_division += (by_division.empty() ? "" : " ") + std::to_string(int(100 * share(books.wages, books.income)));
    report.add(season.name() + ".wages_of_income_by_division", by_division);
    report.add(season, "wages_of_income_top_division", share(top.wages, top.income));
    report.add(season, "income_top_division_millions", share(top.income, top.clubs) / 1e6);
    report.add(season, "balance_change", share(after, before));
    report.add(season, "balance_millions", share(after, all.clubs) / 1e6);
    report.add(season, "balance_median_millions", find_median(balances) / 1e6);
    report.add(season, "clubs_broke", share(broke, all.clubs));
    for (const auto &[rank, books] : divisions)
        report.add(season.name() + ".books_of_rank_" + std::to_string(rank), books.describe());
}

void report_contracts(REPORT &report, const SEASON &season, const std::vector<OPENING> &clubs)
{
    double players = 0, unhappy = 0, run_out = 0;
    int smallest_squad = CLUB::SQUAD_PLACES;
    for (const OPENING &opening : clubs) {
        int under_contract = 0;
        for (const STAFF *player : copy_club_squad(opening.club))
            if (const STAFF_CONTRACT *contract = contract_manager->get_staff_contract_for_club(player, opening.club)) {
                const bool has_run_out = !contract->is_rolling() && contract->get_days_to_expiry() < 0;
                players++;
                unhappy += contract->unhappiness_reasons != 0;
                run_out += has_run_out;
                under_contract += !has_run_out;
            }
        smallest_squad = std::min(smallest_squad, under_contract);
    }
    report.add(season, "players_unhappy", share(unhappy, players));
    report.add(season, "players_out_of_contract", share(run_out, players));
    report.add(season, "players_under_contract_per_club", share(players - run_out, double(clubs.size())));
    report.add(season, "fewest_players_under_contract", smallest_squad);
}

/// The value of an ordinary first-team player of a division, and the average wage of its players.
struct WORTH {
    std::vector<double> values;
    double players = 0, wages = 0, clubs = 0, overdrawn = 0, balance = 0;

    static constexpr size_t REGULARS = 16;

    void add(const CLUB *club)
    {
        std::vector<const STAFF *> squad;
        for (const STAFF *player : copy_club_squad(club))
            if (player->player && contract_manager->get_staff_contract_for_club(player, club)) squad.push_back(player);
        for (const STAFF *player : squad) wages += player->wage;
        players += double(squad.size());
        std::ranges::sort(squad, std::greater(), [](const STAFF *player) { return int(player->player->current_ability); });
        squad.resize(std::min(squad.size(), REGULARS));
        for (const STAFF *player : squad) values.push_back(player->value);
        clubs++;
        balance += double(closing_balance(club));
        overdrawn += closing_balance(club) < 0;
    }
    /// Values and balances are in thousands, wages in pounds a week.
    std::string describe() const
    {
        char text[160];
        std::snprintf(text, sizeof text, "value=%.0f wage=%.0f squad=%.0f balance=%.0f overdrawn=%.2f",
                      find_median(values) / 1000, share(wages, players), share(players, clubs), share(balance, clubs) / 1000,
                      share(overdrawn, clubs));
        return text;
    }
};

/// Groups the clubs by the division in which they played.
void report_worth(REPORT &report, const SEASON &season, const std::vector<OPENING> &clubs)
{
    std::map<int, WORTH, std::greater<int>> divisions;
    for (const OPENING &opening : clubs) divisions[opening.division_rank].add(opening.club);
    for (const auto &[rank, worth] : divisions)
        report.add(season.name() + ".players_of_rank_" + std::to_string(rank), worth.describe());
}

class MONEY_SURVEY : public SURVEY
{
    void observe() override
    {
        if (game_time_of_day != EVENING) return;
        for (const NATION *nation : running_nations()) {
            const SEASON now = SEASON::of(nation), last{nation, now.year - 1};
            if (seasons.contains(now)) continue;
            // The weeks before the first roll-over are not a season.
            if (seasons.contains(last) && !seasons[last].empty()) {
                report_money(figures, last, seasons[last]);
                report_contracts(figures, last, seasons[last]);
                report_worth(figures, last, seasons[last]);
            }
            seasons[now] = game_date > game_start_date ? open_season(nation) : std::vector<OPENING>();
        }
    }
    void report(REPORT &report) const override { report.text += figures.text; }

    std::map<SEASON, std::vector<OPENING>> seasons;
    REPORT figures;
};

} // namespace

std::unique_ptr<SURVEY> make_money_survey() { return std::make_unique<MONEY_SURVEY>(); }
