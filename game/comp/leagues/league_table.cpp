// The rows of a table: how results enter them, and how they are sorted.
#include "engine/files/section.h"
#include "game/comp/leagues/league.h"

#include <algorithm>
#include <cstring>
#include <numeric>
#include <tuple>

void RESULT_BLOCK::add(const RESULT_BLOCK &more)
{
    played += more.played;
    won += more.won;
    drawn += more.drawn;
    lost += more.lost;
    goals_for += more.goals_for;
    goals_against += more.goals_against;
    points += more.points;
}

void TABLE_ROW::fields(SECTION &section)
{
    section(club, position, tier, total, home, away, status, reserve_side, best_position, worst_position);
    section(head_to_head, position_history);
    section.require(club && position >= 0 && total.played >= 0);
}

template <class ROWS> static auto *find_row(ROWS &table, const CLUB *club)
{
    const auto found = std::ranges::find_if(table, [club](const TABLE_ROW &row) { return row.club == club; });
    return found == table.end() ? nullptr : &*found;
}

TABLE_ROW *LEAGUE::find_table_row(const CLUB *club) { return find_row(rows, club); }
const TABLE_ROW *LEAGUE::find_table_row(const CLUB *club) const { return find_row(rows, club); }
bool LEAGUE::contains_team(const CLUB *club) const { return find_table_row(club) != nullptr; }
CLUB_LIST LEAGUE::get_team_list() const { return get_row_clubs(); }

CLUB_LIST LEAGUE::get_row_clubs() const
{
    CLUB_LIST clubs;
    for (const TABLE_ROW &row : rows) clubs.push_back(row.club);
    return clubs;
}

static TABLE_ROWS make_rows(const CLUB_LIST &clubs, const std::array<uint8_t, 4> &tie_break_rules)
{
    const bool mutual_results = std::ranges::count(tie_break_rules, LEAGUE::MUTUAL_RESULTS) > 0;
    TABLE_ROWS table;
    for (const CLUB *club : clubs) {
        TABLE_ROW &row = table.emplace_back();
        row.club = club;
        row.position = int8_t(table.size() - 1);
        row.worst_position = uint8_t(clubs.size());
        for (const CLUB *other : clubs)
            if (mutual_results && other != club) row.head_to_head.push_back({ref<CLUB>(other), {}});
    }
    return table;
}

void LEAGUE::set_teams(const CLUB_LIST &clubs)
{
    rows = make_rows(clubs, tie_break_rules);
    team_count = int16_t(rows.size());
    season_finished = rows.empty();
    new_results = false;
    // Every club in a league that is played pays wages, which amateur clubs do not.
    for (CLUB *club : clubs)
        if (club->professional_status == CLUB::AMATEUR) club->professional_status = CLUB::SEMI_PROFESSIONAL;
}

// Results

namespace {
/// A match from the point of view of one side.
struct SIDE_VIEW {
    int normal_for, normal_against;
    int final_for, final_against; ///< extra time included
    int shoot_out_lead;

    SIDE_VIEW(const FIXTURE &fixture, bool at_home)
        : normal_for(fixture.home_goals), normal_against(fixture.away_goals), final_for(fixture.home_final_goals()),
          final_against(fixture.away_final_goals()), shoot_out_lead(fixture.home_shoot_out - fixture.away_shoot_out)
    {
        if (at_home) return;
        std::swap(normal_for, normal_against);
        std::swap(final_for, final_against);
        shoot_out_lead = -shoot_out_lead;
    }
};
} // namespace

/// A shoot-out win counts as a draw, a shoot-out defeat as a defeat.
static RESULT_BLOCK count_result(int goals_for, int goals_against, int shoot_out_lead)
{
    RESULT_BLOCK block;
    block.played = 1;
    block.goals_for = int16_t(goals_for);
    block.goals_against = int16_t(goals_against);
    block.won = goals_for > goals_against;
    block.drawn = goals_for == goals_against && shoot_out_lead >= 0;
    block.lost = !block.won && !block.drawn;
    return block;
}

int LEAGUE::points_for_result(const CLUB *club, const FIXTURE &fixture) const
{
    const SIDE_VIEW side(fixture, fixture.home == club);
    const RESULT_BLOCK result = count_result(side.final_for, side.final_against, side.shoot_out_lead);
    return result.won * win_points + result.drawn * draw_points;
}

void LEAGUE::apply_result(const FIXTURE &fixture, TABLE_ROWS &table) const
{
    const auto *division = dynamic_cast<const LEAGUE *>(owner);
    for (const bool at_home : {true, false}) {
        const CLUB *club = at_home ? fixture.home : fixture.away;
        TABLE_ROW *row = find_row(table, club);
        if (!row) continue;

        const SIDE_VIEW side(fixture, at_home);
        RESULT_BLOCK result = count_result(side.final_for, side.final_against, side.shoot_out_lead);
        result.points = int16_t((division ? division : this)->points_for_result(club, fixture));
        if (at_home) row->home.add(result);
        else row->away.add(result);
        row->total.add(result);

        RESULT_BLOCK mutual = count_result(side.normal_for, side.normal_against, 0);
        mutual.points = int16_t(mutual.won * win_points + mutual.drawn * draw_points);
        for (HEAD_TO_HEAD &record : row->head_to_head)
            if (record.opponent == (at_home ? fixture.away : fixture.home)) record.results.add(mutual);
    }
}

void LEAGUE::enter_result(const FIXTURE &fixture)
{
    apply_result(fixture, rows);
    new_results = true;
}

bool LEAGUE::all_matches_played() const
{
    return std::ranges::all_of(rows, [this](const TABLE_ROW &row) { return row.total.played >= matches_per_team; });
}

// Order

static RESULT_BLOCK get_mutual_record(const TABLE_ROW &row, ref<CLUB> opponent)
{
    for (const HEAD_TO_HEAD &record : row.head_to_head)
        if (record.opponent == opponent) return record.results;
    return {};
}

namespace {
/// Compares rows of a table by their indexes. Each row has a list of numbers, and the row with the greater list comes first.
/// With the rules {GOAL_DIFFERENCE, MUTUAL_RESULTS}, two clubs on 40 points may have the lists
///     40 | +12 | 4 points and +1 goal from their own matches | lots
///     40 | +12 | 1 point and -1 goal from them               | lots
/// The first club comes first.
class TABLE_ORDER
{
public:
    TABLE_ORDER(const LEAGUE &league, const TABLE_ROWS &table, LEAGUE::BLOCK block) : rules(league.tie_break_rules), rows(table)
    {
        const auto finished = [&](const TABLE_ROW &row) {
            return row.total.played == league.matches_per_team && row.club->stadium;
        };
        const bool grounds_decide = block == LEAGUE::ALL_MATCHES && std::ranges::all_of(table, finished);
        for (const TABLE_ROW &row : table) {
            const RESULT_BLOCK &results = results_in(row, block);
            KEYS &key = keys.emplace_back();
            key.points = {block == LEAGUE::ALL_MATCHES ? -row.tier : 0, results.points};
            key.mutual = make_mutual_key(row);
            for (size_t i = 0; i < rules.size() && rules[i] != LEAGUE::NO_MORE; i++) {
                if (rules[i] == LEAGUE::MUTUAL_RESULTS) key.tie_breaks[i] = key.mutual;
                else key.tie_breaks[i][0] = value(rules[i], results, row.away.goals_for);
            }
            // In place of lots, the numbers of the clubs decide, and after the last match those of their grounds. That is as random,
            // but the result is always the same.
            key.lots = {grounds_decide ? row.club->stadium.number() : 0, -row.club.number()};
        }
    }

    bool by_all_rules(size_t a, size_t b) const
    {
        return std::tie(keys[a].points, keys[a].tie_breaks, keys[a].lots) >
               std::tie(keys[b].points, keys[b].tie_breaks, keys[b].lots);
    }

    /// For tables in which the mutual results decide first. Leaves the other rules to `settle_level_neighbours`.
    bool by_mutual_results(size_t a, size_t b) const
    {
        const auto first = std::tie(keys[a].points, keys[a].mutual), second = std::tie(keys[b].points, keys[b].mutual);
        return first != second ? first > second : std::strcmp(rows[a].club->name, rows[b].club->name) < 0;
    }

    /// Level neighbours whose own matches do not separate them are ordered by the other rules.
    void settle_level_neighbours(std::vector<size_t> &order) const
    {
        for (bool changed = true; changed;) {
            changed = false;
            for (size_t i = 0; i + 1 < order.size(); i++) {
                const size_t upper = order[i], lower = order[i + 1];
                const RESULT_BLOCK mutual = get_mutual_record(rows[upper], rows[lower].club);
                if (keys[upper].points != keys[lower].points || mutual.won != mutual.lost || mutual.goal_difference()) continue;
                if (!by_all_rules(lower, upper)) continue;
                std::swap(order[i], order[i + 1]);
                changed = true;
            }
        }
    }

private:
    using MUTUAL_KEY = std::array<int, 5>;
    struct KEYS {
        std::array<int, 2> points = {}, lots = {};
        MUTUAL_KEY mutual = {};
        std::array<MUTUAL_KEY, 4> tie_breaks = {};
    };

    static const RESULT_BLOCK &results_in(const TABLE_ROW &row, LEAGUE::BLOCK block)
    {
        if (block == LEAGUE::ALL_MATCHES) return row.total;
        return block == LEAGUE::HOME_MATCHES ? row.home : row.away;
    }

    static int value(int rule, const RESULT_BLOCK &results, int away_goals)
    {
        switch (rule) {
        case LEAGUE::GOAL_DIFFERENCE: return results.goal_difference();
        case LEAGUE::GOALS_SCORED: return results.goals_for;
        case LEAGUE::WINS: return results.won;
        case LEAGUE::AWAY_GOALS: return away_goals;
        default: return 0;
        }
    }

    /// Returns the sum of a team's matches against the teams with as many points.
    RESULT_BLOCK get_mini_table_row(const TABLE_ROW &row) const
    {
        RESULT_BLOCK sum;
        if (row.head_to_head.empty()) return sum;
        for (const TABLE_ROW &other : rows)
            if (other.total.points == row.total.points) sum.add(get_mutual_record(row, other.club));
        return sum;
    }

    /// Returns the points from those matches, then their value for each tie-break rule. Away goals count only in the whole table.
    MUTUAL_KEY make_mutual_key(const TABLE_ROW &row) const
    {
        const RESULT_BLOCK mutual = get_mini_table_row(row);
        MUTUAL_KEY key{mutual.points};
        for (size_t i = 0; i < rules.size() && rules[i] != LEAGUE::NO_MORE; i++) key[i + 1] = value(rules[i], mutual, 0);
        return key;
    }

    const std::array<uint8_t, 4> &rules;
    const TABLE_ROWS &rows;
    std::vector<KEYS> keys;
};
} // namespace

static std::vector<size_t> present_order(const TABLE_ROWS &table)
{
    std::vector<size_t> order(table.size());
    std::iota(order.begin(), order.end(), size_t(0));
    return order;
}

static void put_in_order(TABLE_ROWS &table, const std::vector<size_t> &order)
{
    TABLE_ROWS sorted;
    sorted.reserve(table.size());
    for (const size_t index : order) sorted.push_back(std::move(table[index]));
    std::ranges::move(sorted, table.begin());
}

static void number_places(TABLE_ROWS &table)
{
    for (size_t place = 0; place < table.size(); place++) {
        TABLE_ROW &row = table[place];
        row.position = int8_t(place);
        if (row.total.played <= 0) continue;
        row.position_history.resize(size_t(row.total.played), uint8_t(place));
        row.position_history.back() = uint8_t(place);
    }
}

void LEAGUE::sort_table() { sort_table(rows); }

void LEAGUE::sort_table(TABLE_ROWS &table, BLOCK block) const
{
    if (block != ALL_MATCHES || tie_break_rules[0] != KEEP_ORDER) {
        const TABLE_ORDER rule(*this, table, block);
        std::vector<size_t> order = present_order(table);
        const bool begun = std::ranges::any_of(table, [](const TABLE_ROW &row) { return row.total.played > 0; });
        if (tie_break_rules[0] == MUTUAL_RESULTS && begun) {
            std::ranges::stable_sort(order, [&](size_t a, size_t b) { return rule.by_mutual_results(a, b); });
            rule.settle_level_neighbours(order);
        } else std::ranges::stable_sort(order, [&](size_t a, size_t b) { return rule.by_all_rules(a, b); });
        put_in_order(table, order);
    }
    if (block == ALL_MATCHES) number_places(table);
}

void LEAGUE::order_by_mutual_results(size_t first, size_t end)
{
    const TABLE_ORDER rule(*this, rows, ALL_MATCHES);
    std::vector<size_t> order = present_order(rows);
    std::ranges::stable_sort(std::span(order).subspan(first, end - first),
                             [&](size_t a, size_t b) { return rule.by_mutual_results(a, b); });
    put_in_order(rows, order);
    number_places(rows);
}

void LEAGUE::freeze_order()
{
    for (size_t place = 0; place < rows.size(); place++) rows[place].tier = uint8_t(place);
    number_places(rows);
}

TABLE_ROWS LEAGUE::provisional_table(BLOCK block, std::span<const FIXTURE> in_play) const
{
    TABLE_ROWS table = rows;
    for (const FIXTURE &fixture : in_play)
        if (fixture.played()) apply_result(fixture, table);
    sort_table(table, block);
    return table;
}

TABLE_ROWS make_sub_league(const LEAGUE &model, const CLUB_LIST &clubs, std::span<const FIXTURE> fixtures)
{
    TABLE_ROWS table = make_rows(clubs, model.tie_break_rules);
    for (const FIXTURE &fixture : fixtures)
        if (fixture.played() && find_row(table, fixture.home) && find_row(table, fixture.away))
            model.apply_result(fixture, table);
    model.sort_table(table);
    return table;
}
