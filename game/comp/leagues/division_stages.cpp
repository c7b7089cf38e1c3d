// The stages after a division's season: when they begin, and with which clubs.
#include "game/comp/comp_util.h"
#include "game/comp/cups/cup.h"
#include "game/comp/leagues/division.h"
#include "game/comp/statistics/comp_stats.h"

#include <algorithm>

using S = STAGE_RULES;

/// The seed is this number less the club's points, so that the better club has the lower seed.
constexpr int SEED_WITHOUT_POINTS = 120;

bool DIVISION::is_regular_season_over() const
{
    for (int index = 0; index < stage_count(); index++)
        if ((is_kind(index, S::GROUP) || is_kind(index, S::PERIOD)) && !table(index).season_finished) return false;
    return season_finished;
}

bool DIVISION::is_over(int source) const
{
    if (source == POOL) return true;
    if (source == ABOVE) return !above() || (above()->is_over(OWN) && !above()->decider_pending);
    if (source == OWN || is_kind(source, S::GROUP))
        return table(source).season_finished && (averages_settled || !rules().relegated_by_average);
    return stages[source] && stages[source]->is_played_out();
}

/// Returns the clubs in the order of their zones: promoted clubs first, those in a relegation play-off last. The table alone
/// does not give that order, because reserve sides that cannot be promoted, and winners of periods, may be anywhere in it.
static CLUB_LIST order_by_zones(const LEAGUE &table)
{
    const auto zone = [&](const CLUB *club) {
        const TEAM_STATUS status = table.find_table_row(club)->status;
        if (status == CHAMPIONS || status == PROMOTED || status == QUALIFIED) return 0;
        if (status == PROMOTION_PLAYOFF) return 1;
        return status == RELEGATION_PLAYOFF ? 3 : 2;
    };
    CLUB_LIST clubs = table.get_row_clubs();
    std::erase_if(clubs, [&](const CLUB *club) { return table.find_table_row(club)->status == RELEGATED; });
    std::ranges::stable_sort(clubs, {}, zone);
    return clubs;
}

/// Returns the clubs of a finished table, tree or pool in the order in which PLACES counts them. With `qualified`, first gives out
/// the last play-off places of the table, and returns only the clubs that have one.
CLUB_LIST DIVISION::settle_order(int source, bool qualified)
{
    if (source == POOL) return get_or_draw_pool();
    if (source == ABOVE) {
        if (!above()) return {};
        // By average the clubs that go down come last, so they change no other club's place.
        return above()->rules().relegated_by_average ? by_average(*above()) : order_by_zones(*above());
    }
    if (const CUP *cup = get_tree(source)) return cup->finishing_order();
    if (!qualified) return order_by_zones(table(source));

    fill_playoff_places(source);
    CLUB_LIST clubs;
    for (const TABLE_ROW &row : table(source).rows)
        if (row.status == PROMOTION_PLAYOFF) clubs.push_back(row.club);
    return clubs;
}

CLUB_LIST DIVISION::choose_clubs(const std::vector<PLACES> &places, bool qualified)
{
    CLUB_LIST clubs;
    for (const PLACES &wanted : places) {
        const CLUB_LIST order = settle_order(wanted.table, qualified);
        for (int place = wanted.first; place <= wanted.end() && place <= int(order.size()); place++)
            clubs.push_back(order[place - 1]);
    }
    return clubs;
}

/// Gives the play-off places that no winner of a period holds to the best placed clubs.
void DIVISION::fill_playoff_places(int source)
{
    int wanted = 0;
    for (const S &stage : rules().stages)
        for (const PLACES &places : stage.clubs)
            if (stage.qualified && places.table == source) wanted = std::max(wanted, places.end());

    LEAGUE &group = table(source);
    wanted -= int(std::ranges::count(group.rows, PROMOTION_PLAYOFF, &TABLE_ROW::status));
    for (TABLE_ROW &row : group.rows)
        if (row.status == UNSETTLED && wanted > 0) {
            wanted--;
            group.give_status(row, PROMOTION_PLAYOFF);
        }
}

/// All stages that are ready choose their clubs before any of them starts, because a start can crown a champion, and that changes
/// the order from which the others choose.
void DIVISION::start_next_stage()
{
    std::vector<std::pair<int, CLUB_LIST>> ready;
    for (int index = 0; index < stage_count(); index++) {
        const S &row = stage_rules(index);
        if (stages[index] || !std::ranges::all_of(row.clubs, [this](const PLACES &places) { return is_over(places.table); }))
            continue;
        CLUB_LIST clubs = choose_clubs(row.clubs, row.qualified);
        ready.emplace_back(index, row.choose ? row.choose(*this, index, std::move(clubs)) : std::move(clubs));
    }
    for (const auto &[index, clubs] : ready) {
        if (is_kind(index, S::CUP)) start_knock_out(index, clubs);
        else start_table(index, clubs);
        if (stages[index]->team_count > 1)
            for (const CLUB *club : clubs) reopen_standing(club);
    }
    // The first matches are arranged at once, unless clubs are still to come or there is a draw to watch on the planned day.
    for (const auto &[index, clubs] : ready)
        if (CUP *cup = get_tree(index);
            cup && !cup->complete && !stage_rules(index).cup.empty && !cup->rounds[0].has_public_draw())
            cup->setup_round(0);
    for (int index = 0; decider_pending && index < stage_count(); index++)
        if (stage_rules(index).cup.decider && is_over(index)) decider_played();
}

void DIVISION::start_table(int index, const CLUB_LIST &clubs)
{
    const S &row = stage_rules(index);
    LEAGUE &stage = make_table(index);
    const int more_matches = row.kind == S::GROUP ? rules().more_matches : 0;
    stage.matches_per_team = int16_t(std::max(int(clubs.size()) - 1, 0) * row.table.meetings + more_matches);
    stage.start(clubs, clubs.empty() ? std::vector<LEAGUE_ROUND>() : read_calendar(row.table.calendar));
    stage.prize_fund = stage.prize_fund_total(row.table.prize_unit);
    stage.prize_mode = stage.prize_fund ? PRIZES_BY_PLACE : NO_PRIZES;

    for (size_t i = 0; i < clubs.size(); i++) {
        TABLE_ROW &entry = *stage.find_table_row(clubs[i]);
        if (const TABLE_ROW *earlier = row.table.carry_results ? find_row(clubs[i]) : nullptr) {
            entry.total = earlier->total;
            entry.home = earlier->home;
            entry.away = earlier->away;
            entry.total.played = entry.home.played = entry.away.played = 0;
        }
        if (const auto &points = row.table.start_points; i < points.size()) entry.total.points = entry.home.points = points[i];
    }
    stage.sort_table();
}

void DIVISION::start_knock_out(int index, CLUB_LIST clubs)
{
    const S &row = stage_rules(index);
    const STAGE_KNOCK_OUT &plan = row.cup;
    // A club that has won both parts of the season needs no final.
    if (clubs.size() == 2 && clubs[0] == clubs[1]) clubs.pop_back();

    const auto seed_of = [&](size_t entrant) {
        if (entrant < plan.seeds.size()) return int(plan.seeds[entrant]);
        const TABLE_ROW *own = find_row(clubs[entrant]);
        if (!own) return 0;
        return plan.seeds_by_points ? SEED_WITHOUT_POINTS - own->total.points : own->position + 1;
    };
    std::vector<CUP_TEAM> teams;
    for (size_t i = 0; i < clubs.size(); i++) teams.push_back({ref<CLUB>(clubs[i]), int8_t(seed_of(i))});
    if (!teams.empty()) teams.resize(teams.size() + plan.empty);

    std::vector<CUP_ROUND> rounds = date_rounds(plan.rounds, season_year);
    if (plan.decider && !teams.empty()) { // only now is it known how many clubs are level
        rounds[0].new_entrants = int16_t(teams.size());
        rounds[0].tie_count = int16_t(teams.size() / 2);
    }
    stages[index] = std::make_unique<CUP>(*this, std::move(rounds), std::move(teams),
                                          CUP_STAGE_RULES{.stage_index = index,
                                                          .stage_code = row.stage_code,
                                                          .importance_base = row.importance_base,
                                                          .in_list_order = !plan.draws_home_sides});
}

CLUB_LIST DIVISION::get_finishing_order(int index) const
{
    const CUP *cup = get_tree(index);
    return cup ? cup->finishing_order() : table(index).get_row_clubs();
}

/// Returns the club that was second to the champion in a period. If there are several, the one with the most points.
CLUB *DIVISION::best_period_runner_up(const CLUB *champion) const
{
    const TABLE_ROW *best = nullptr;
    for (int index = 0; index < stage_count(); index++) {
        if (!is_kind(index, S::PERIOD)) continue;
        const TABLE_ROWS &period = table(index).rows;
        if (period.size() > 1 && period[0].club == champion && (!best || period[1].total.points > best->total.points))
            best = &period[1];
    }
    return best ? best->club : ref<CLUB>();
}

/// If a season has two champions, both tables show which clubs go down.
void DIVISION::mark_relegated_in_halves() const
{
    for (int index = 0; index < stage_count(); index++)
        if (is_half(index))
            for (TABLE_ROW &row : table(index).rows)
                if (const TABLE_ROW *own = find_row(row.club); own && own->status == RELEGATED) row.status = RELEGATED;
}

void DIVISION::complete_season()
{
    CLUB_LIST clubs;
    for (const PLACES &places : rules().honours) {
        const CLUB_LIST order = get_finishing_order(places.table);
        for (int place = places.first; place <= places.end() && place <= int(order.size()); place++)
            clubs.push_back(order[place - 1]);
    }
    if (clubs.size() == 1) clubs.push_back(best_period_runner_up(clubs[0])); // no final was needed
    if (!is_in_halves()) record_winners(clubs);

    for (int index = 0; index < stage_count(); index++)
        if (is_half(index)) table(index).complete_season();
    mark_relegated_in_halves();
    for (const CLUB *club : get_team_list()) {
        STANDING &standing = stats->add_team_row(club).standing;
        standing.best = standing.worst = standing.position;
    }
}

// Places in the whole division

/// With several groups, the winners share the first place, the runners-up the next place that is free, and so on.
static uint8_t place_among_groups(int place, size_t groups) { return uint8_t(place ? int(groups) * (place - 1) + 1 : 0); }

/// The game's rule: money and players count only where all clubs of the division are in one list, not within its groups.
void DIVISION::rank_teams()
{
    const std::vector<LEAGUE *> tables = groups();
    const std::vector<uint8_t> &strengths = rules().strengths;
    if (tables.size() > 1 && strengths.empty()) {
        for (const LEAGUE *group : tables) {
            CLUB_LIST clubs = group->get_row_clubs();
            std::ranges::stable_sort(clubs, compare_club_by_reputation);
            for (size_t i = 0; i < clubs.size(); i++)
                stats->set_team_flag(clubs[i], place_among_groups(int(i + 1), tables.size()));
        }
        return;
    }
    CLUB_LIST clubs = get_team_list();
    sort_team_array(clubs);
    for (size_t i = 0; i < clubs.size(); i++) {
        const int rank = int(i + 1);
        // `strengths` begins with 1, so there is always one that is as good as the rank or better.
        stats->set_team_flag(clubs[i], strengths.empty() ? rank : *std::prev(std::ranges::upper_bound(strengths, rank)));
    }
}

static STANDING keep_open(STANDING places, const std::vector<OPEN_PLACES> &rules)
{
    STANDING standing = places;
    for (const OPEN_PLACES &open : rules) {
        const auto within = [&](int place) { return place >= open.first && place <= open.last; };
        if (within(places.position) && open.position) standing.position = open.position;
        if (within(places.best)) standing.best = open.best;
        if (within(places.worst)) standing.worst = open.worst;
    }
    return standing;
}

static STANDING map_standing(STANDING standing, const std::vector<uint8_t> &places)
{
    const auto map = [&](uint8_t place) {
        return place && !places.empty() ? places[std::min<size_t>(place, places.size()) - 1] : place;
    };
    return {map(standing.position), map(standing.best), map(standing.worst)};
}

STANDING DIVISION::overall_standing(const CLUB *club, int stage, STANDING standing) const
{
    if (is_kind(stage, S::TABLE) || is_kind(stage, S::CUP)) {
        const S &row = stage_rules(stage);
        return keep_open(map_standing(standing, contains_team(club) ? row.places : row.places_above), row.open);
    }
    const size_t count = groups().size();
    standing = keep_open({place_among_groups(standing.position, count), place_among_groups(standing.best, count),
                          place_among_groups(standing.worst, count)},
                         rules().open);
    // The winner of a period can be promoted from any place. The first row of `open` must be that of the promotion play-offs.
    const TABLE_ROW *row = find_row(club);
    if (row && row->status == PROMOTION_PLAYOFF && !rules().open.empty())
        standing.best = std::min(standing.best, rules().open[0].best);
    return standing;
}

void DIVISION::set_team_standing(const CLUB *club, int stage, STANDING standing)
{
    COMP_STATS *figures = stats.get();
    if (is_kind(stage, S::PERIOD)) return;
    if (is_kind(stage, S::TABLE) || is_kind(stage, S::CUP)) {
        // A stage without `places` leaves the standings of the table as they are, unless it is played for the title.
        const S &row = stage_rules(stage);
        if (contains_team(club)) {
            if (row.places.empty() && !is_title_stage(stage)) return;
        } else if (above() && above()->contains_team(club) && !row.places_above.empty()) figures = above()->stats.get();
        else return;
    }
    figures->add_team_row(club).standing = overall_standing(club, stage, standing);
}

/// A club that plays on has something to play for, even if its table was settled.
void DIVISION::reopen_standing(const CLUB *club)
{
    TEAM_STATS *row = stats->get_team_row(club);
    if (row && row->standing.settled()) row->standing.worst++;
}
