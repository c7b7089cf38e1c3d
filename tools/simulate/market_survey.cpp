// Checks the accounts of the transfer market, and that it neither explodes nor dies.
#include "game/comp/comp.h"
#include "game/contract/contract_manager.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/key_nations.h"
#include "game/finance/finance.h"
#include "game/transfer/transfer_manager.h"
#include "tools/simulate/survey.h"

#include <algorithm>
#include <cstdio>
#include <numeric>

namespace {

bool is_league_club(const CLUB *club, const NATION *nation)
{
    return club && club->nation == nation && get_comp(club->current_division) && !is_reserve_side(club);
}

/// The players who joined the clubs of a division in a season.
struct ARRIVALS {
    std::vector<int32_t> fees;
    double free_moves = 0, loans = 0;

    /// Totals and single fees, in thousands.
    std::string describe(double clubs)
    {
        std::ranges::sort(fees);
        const double paid = std::accumulate(fees.begin(), fees.end(), 0.0);
        char text[200];
        std::snprintf(text, sizeof text, "paid=%.0f median=%d dearest=%d purchases_per_club=%.1f free_per_club=%.1f loans=%.0f",
                      paid / 1000, fees.empty() ? 0 : fees[fees.size() / 2] / 1000, fees.empty() ? 0 : fees.back() / 1000,
                      share(double(fees.size()), clubs), share(free_moves, clubs), loans);
        return text;
    }
};

/// The players who joined a nation's league clubs in a season.
struct DEALINGS {
    std::vector<int32_t> fees;
    std::map<int, ARRIVALS, std::greater<int>> divisions; ///< the highest division first
    double free_moves = 0, loans = 0, exchanges = 0, releases = 0, backroom = 0, from_abroad = 0, while_shut = 0;
    int most_borrowed = 0;
    double sold_beyond_the_leagues = 0; ///< fees that clubs whose league isn't played have paid for its players
    double without_club = 0;            ///< the share of the nation's players who have no club in the middle of July

    void add(const PAST_TRANSFER &move)
    {
        if (move.kind == PAST_TRANSFER::JOB_MOVE) {
            backroom++;
            return;
        }
        ARRIVALS &arrivals = divisions[move.to->current_division->comp_rank_value];
        if (move.kind == PAST_TRANSFER::LOAN) {
            loans++;
            arrivals.loans++;
            return;
        }
        if (move.fee > 0) {
            fees.push_back(move.fee);
            arrivals.fees.push_back(move.fee);
        } else {
            free_moves++;
            arrivals.free_moves++;
        }
        exchanges += move.kind == PAST_TRANSFER::WITH_EXCHANGE;
        from_abroad += move.from && move.from->nation != move.to->nation;
        // On the day after the window has shut, a move still counts as in time.
        while_shut += !rules_of(move.to).is_open(move.date) && !rules_of(move.to).is_open(move.date.subtract_days(1));
    }
};

double get_share_without_club(const std::vector<const NATION *> &nations)
{
    double players = 0, without_club = 0;
    for (const STAFF &person : computer_staff()) {
        if (!person.player || person.club_job != JOB_PLAYER || std::ranges::count(nations, person.nation) == 0) continue;
        players++;
        without_club += !person.club;
    }
    return share(without_club, players);
}

void report_dealings(REPORT &report, const SEASON &season, DEALINGS dealings)
{
    double clubs = 0;
    std::map<int, double> clubs_of_division;
    int smallest = CLUB::SQUAD_PLACES, largest = 0;
    for (const CLUB &club : ordinary_clubs()) {
        if (!is_league_club(&club, season.nation)) continue;
        clubs++;
        clubs_of_division[club.current_division->comp_rank_value]++;
        // A club that has just come up from below the leagues begins with few players.
        if (get_comp(club.previous_division)) smallest = std::min(smallest, count_club_squad_players(&club));
        largest = std::max(largest, count_club_squad_players(&club));
    }
    std::vector<int32_t> &fees = dealings.fees;
    std::ranges::sort(fees);
    report.add(season, "transfers_for_fee", share(double(fees.size()), clubs));
    report.add(season, "free_moves", share(dealings.free_moves, clubs));
    report.add(season, "loans", share(dealings.loans, clubs));
    report.add(season, "releases", share(dealings.releases, clubs));
    report.add(season, "backroom_moves", share(dealings.backroom, clubs));
    report.add(season, "moves_from_abroad", share(dealings.from_abroad, double(fees.size()) + dealings.free_moves));
    report.add(season, "sold_beyond_the_leagues_millions", dealings.sold_beyond_the_leagues / 1e6);
    report.add(season, "moves_with_exchange", dealings.exchanges);
    report.add(season, "moves_while_window_shut", dealings.while_shut);
    report.add(season, "median_fee_millions", fees.empty() ? 0 : fees[fees.size() / 2] / 1e6);
    report.add(season, "highest_fee_millions", fees.empty() ? 0 : fees.back() / 1e6);
    report.add(season, "most_players_borrowed", dealings.most_borrowed);
    report.add(season, "players_without_club", dealings.without_club);
    report.add(season, "smallest_squad", smallest);
    report.add(season, "largest_squad", largest);
    for (auto &[rank, arrivals] : dealings.divisions)
        report.add(season.name() + ".arrivals_of_rank_" + std::to_string(rank), arrivals.describe(clubs_of_division[rank]));
}

int count_borrowed(const CLUB &club)
{
    return int(std::ranges::count_if(club.squad, [&](const STAFF *player) {
        return contract_manager->get_second_staff_contract(player) && player->club == &club;
    }));
}

/// Follows the fees that all clubs pay and receive, also when they close their annual accounts.
class FEE_LEDGER
{
public:
    /// The fees paid minus the fees received since the last call.
    int64_t take_difference()
    {
        int64_t difference = 0;
        seen.resize(size_t(db_club_count));
        for (const CLUB &club : ordinary_clubs()) {
            if (is_reserve_side(&club)) continue;
            const CLUB_FINANCE &now = finance->get_club_finance(&club);
            CLUB_FINANCE &before = seen[size_t(club.id)];
            const KEY_NATION *calendar = club.nation ? &key_nations[size_t(club_is_in_key_nation(&club))] : nullptr;
            const bool closed = calendar && calendar->in_use() && calendar->rollover_day == game_date.day;
            difference += net(now.this_year) - net(before.this_year) + (closed ? net(now.last_year) : 0);
            before = now;
        }
        return difference;
    }

private:
    static int64_t net(const FINANCE_PERIOD &period) { return period.players_bought - period.players_sold; }
    std::vector<CLUB_FINANCE> seen;
};

class MARKET_SURVEY : public SURVEY
{
    void observe() override
    {
        if (game_time_of_day != EVENING) return;
        if (is_counting_day())
            figures.add("world." + std::to_string(game_date.year) + ".players_without_club",
                        get_share_without_club(running_nations()));
        const std::span<const PAST_TRANSFER> moves = transfer_manager->get_past_transfers();
        for (const NATION *nation : running_nations()) observe_nation(*nation, moves.subspan(moves_seen));
        moves_seen = moves.size();
        money_lost = ledger.take_difference();
    }

    /// On this day the contracts that end with the season have expired, and the summer's first players have been signed.
    static bool is_counting_day() { return game_date.get_month() == JULY && game_date.get_day_of_month() == 15; }

    void observe_nation(const NATION &nation, std::span<const PAST_TRANSFER> new_moves)
    {
        DEALINGS &dealings = dealings_of_season(nation);
        if (is_counting_day()) dealings.without_club = get_share_without_club({&nation});
        for (const PAST_TRANSFER &move : new_moves) {
            if (is_league_club(move.to, &nation)) dealings.add(move);
            if (!is_league_club(move.from, &nation)) continue;
            if (move.fee > 0 && !get_comp(move.to->current_division)) dealings.sold_beyond_the_leagues += move.fee;
            dealings.releases += move.kind == PAST_TRANSFER::RELEASED;
        }
        for (const CLUB &club : ordinary_clubs())
            if (is_league_club(&club, &nation)) dealings.most_borrowed = std::max(dealings.most_borrowed, count_borrowed(club));
    }

    /// Returns the figures of the current season. When a new season has begun, reports the last one. Most nations begin the game
    /// in their season of 1999, whose last months are counted with the season of 2000.
    DEALINGS &dealings_of_season(const NATION &nation)
    {
        const SEASON now = SEASON::of(&nation), last{&nation, now.year - 1};
        if (!seasons.contains(now) && seasons.contains(last)) {
            if (last.year >= get_initial_game_date().year) report_dealings(figures, last, seasons[last]);
            else seasons[now] = seasons[last];
        }
        return seasons[now];
    }

    std::vector<std::string> check() const override
    {
        std::vector<std::string> faults = check_market();
        if (money_lost) faults.push_back("fees paid and fees received differ by " + std::to_string(money_lost));
        return faults;
    }

    void report(REPORT &report) const override
    {
        report.text += figures.text;
        report.add("moves_in_the_world", double(moves_seen));
    }

    std::map<SEASON, DEALINGS> seasons;
    size_t moves_seen = 0;
    FEE_LEDGER ledger;
    int64_t money_lost = 0;
    REPORT figures;
};

} // namespace

std::unique_ptr<SURVEY> make_market_survey() { return std::make_unique<MARKET_SURVEY>(); }
