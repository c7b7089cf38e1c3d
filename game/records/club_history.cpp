#include "game/records/club_history.h"

#include "engine/files/saved_game.h"
#include "game/comp/comp_util.h"
#include "game/comp/cups/cup.h"
#include "game/comp/friendly/friendly.h"
#include "game/comp/match_kind.h"
#include "game/comp/rounds.h"
#include "game/database/database.h"

CLUB_HISTORY::CLUB_HISTORY(SAVED_GAME *save) : clubs(size_t(db_club_count))
{
    if (save) save->load("club history.dat", *this);
}

void CLUB_HISTORY::save_to_disk(SAVED_GAME &save) { save.store("club history.dat", *this); }

void CLUB_HISTORY::fields(SECTION &section)
{
    section(clubs, leagues, cups);
    section.require(clubs.size() == size_t(db_club_count));
}

void CLUB_HISTORY::record_division(const LEAGUE &division)
{
    for (const COMP *stage : division.all_stages()) {
        const LEAGUE *table = division.get_table(stage->stage_index);
        if (!table) return;                                           // a knock-out; in no division does a league follow one
        if (std::ssize(table->matchdays) < SHORTEST_LEAGUE) continue; // a play-off, or a period, which has no match days
        for (const TABLE_ROW &row : table->rows)
            if (row.club)
                leagues.add_node(clubs[size_t(row.club.number())].leagues,
                                 {division.comp_record, division.season_year, row.position, row.total});
    }
}

/// The club's result in a table. If no further stage follows, the table decides the cup and its first three places count like
/// those of a final.
static FINISH get_finish(const COMP &comp, const TABLE_ROW &row)
{
    return comp.last_stage_index() < 0 && row.position < 3 ? FINISH(FINISHED_FIRST + row.position) : finish_of(row.status);
}

/// The match for third place may be a stage of its own. Its winner has not won the cup.
static FINISH get_finish(const CUP_TEAM &team, const CUP_ROUND &last_round)
{
    const FINISH finish = finish_of(team.status);
    return last_round.round_code == PLACE_3_MATCH && finish != TOOK_PART ? FINISH(finish + 2) : finish;
}

/// Lists each club once, with the last stage and round that it reached.
static std::vector<std::pair<ref<CLUB>, CLUB_CUP_SEASON>> list_cup_seasons(const COMP &comp)
{
    std::vector<std::pair<ref<CLUB>, CLUB_CUP_SEASON>> seasons;
    std::vector<bool> seen(all_clubs().size());
    const auto add = [&](ref<CLUB> club, FINISH finish, int stage_code, int round_code) {
        if (!club || seen[size_t(club.number())]) return;
        seen[size_t(club.number())] = true;
        seasons.push_back({club, {comp.comp_record, comp.season_year, finish, int16_t(stage_code), int16_t(round_code)}});
    };
    const auto add_table = [&](const LEAGUE &table) {
        for (const TABLE_ROW &row : table.rows) add(row.club, get_finish(comp, row), table.stage_code, 0);
    };
    const auto add_round = [&](const CUP &tree, size_t index) {
        const CUP_ROUND &round = tree.rounds[index];
        for (const CUP_TIE &tie : tree.ties[index])
            for (const CUP_TIE::SIDE &side : tie.sides) {
                if (side.team < 0) continue;
                const CUP_TEAM &team = tree.teams[size_t(side.team)];
                add(team.club, get_finish(team, round), tree.stage_code, round.round_code);
            }
    };
    for (int stage = comp.last_stage_index(); stage >= -1; stage--) {
        if (const LEAGUE *table = comp.get_table(stage)) add_table(*table);
        if (const CUP *tree = comp.get_tree(stage))
            for (size_t round = tree->rounds.size(); round-- > 0;) add_round(*tree, round);
    }
    return seasons;
}

void CLUB_HISTORY::record_positions(const COMP &comp)
{
    if (friendly->is_friendly_comp(comp.comp_record)) return;
    const LEAGUE *division = is_club_league_comp(comp.comp_record) ? comp.get_table(-1) : nullptr;
    if (division) return record_division(*division);
    for (const auto &[club, season] : list_cup_seasons(comp)) cups.add_node(clubs[size_t(club.number())].cups, season);
}

/// True if the table has come to its eighth match day.
static bool is_well_under_way(const LEAGUE &table)
{
    return std::ssize(table.matchdays) >= SHORTEST_LEAGUE &&
           table.matchdays[SHORTEST_LEAGUE - 1].date(table.season_year) <= game_date;
}

std::vector<CLUB_LEAGUE_SEASON> CLUB_HISTORY::get_league_history(const CLUB *club) const
{
    std::vector<CLUB_LEAGUE_SEASON> seasons = leagues.get_nodes(clubs[size_t(club->id)].leagues);
    const COMP *division = get_comp(club->current_division);
    for (int stage = division && !division->season_completed ? division->last_stage_index() : -2; stage >= -1; stage--) {
        const LEAGUE *table = division->get_table(stage);
        const TABLE_ROW *row = table ? table->find_table_row(club) : nullptr;
        if (!row || !is_well_under_way(*table) || (stage >= 0 && !row->total.played)) continue;
        seasons.push_back({division->comp_record, table->season_year, row->position, row->total});
        break;
    }
    std::ranges::reverse(seasons);
    return seasons;
}

std::vector<CLUB_CUP_SEASON> CLUB_HISTORY::get_cup_history(const CLUB *club) const
{
    std::vector<CLUB_CUP_SEASON> seasons;
    for (const COMP *comp : comp_table) {
        if (!comp || comp->season_completed || is_club_league_comp(comp->comp_record) ||
            kind_of(comp->comp_record) != MATCH_KIND::COMPETITIVE)
            continue;
        // `has_team` would leave out guests from other continents.
        if (std::ranges::none_of(comp->all_stages(), [club](const COMP *stage) { return stage->contains_team(club); })) continue;
        const COMP::EXIT exit = comp->get_team_exit(club);
        seasons.push_back({comp->comp_record, comp->season_year, exit.finish, exit.stage, exit.round});
    }
    const std::vector<CLUB_CUP_SEASON> past = cups.get_nodes(clubs[size_t(club->id)].cups);
    seasons.insert(seasons.end(), past.rbegin(), past.rend());
    return seasons;
}
