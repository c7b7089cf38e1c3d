// The editions of a tournament: how they begin, run, end and are saved.
#include "game/comp/tournament/tournament.h"

#include "engine/files/section.h"
#include "game/comp/comp_news.h"
#include "game/comp/comp_util.h"
#include "game/comp/host_country.h"
#include "game/comp/leagues/league.h"
#include "game/comp/seeding/uefa_seeding.h"
#include "game/comp/statistics/comp_stats.h"
#include "game/database/clubs.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/national/national_teams.h"
#include "game/records/club_history.h"
#include "game/ruling_body/discipline.h"

#include <utility>

TOURNAMENT *get_tournament(const COMP_RECORD *record) { return dynamic_cast<TOURNAMENT *>(get_comp(record)); }

TOURNAMENT::TOURNAMENT(const PLAN &its_plan) : plan(its_plan), phases(its_plan.phases)
{
    comp_record = ref<COMP_RECORD>(plan.comp);
    stage_code = phases[0].stage_code;
    ruling_body = plan.ruling_body;
    subs_named = plan.subs_named;
    subs_used = plan.subs_used;
    team_label_kind = plan.team_label_kind;
    importance_base = plan.importance_base;
    stats = std::make_unique<COMP_STATS>(*this);
}

TOURNAMENT::~TOURNAMENT() = default;

/// Skips editions whose first match day has passed.
void TOURNAMENT::start_first_season(int year)
{
    const DAY &opening = phases[0].is_groups() ? phases[0].tables.days[0] : phases[0].rounds[0].match;
    season_year = plan.first ? plan.first : year;
    while (season_year < year || opening.date(season_year) < game_date) season_year += plan.every;
    prepare_edition();
}

void TOURNAMENT::new_season()
{
    stats->archive_season();
    season_year += plan.every;
    prepare_edition();
    if (plan.renewed) plan.renewed();
}

void TOURNAMENT::prepare_edition()
{
    first_stage.reset();
    stages.clear();
    entrants.clear();
    finalists.clear();
    entered = season_completed = false;
    phases_over = phases_begun = 0;
    team_count = 0;
    prize_fund = plan.prize_fund;
    fit_phases();
    list_entrants();
}

/// Clubs that play abroad join in a later round. The rounds before it shrink, and as many other clubs as are needed to fill
/// them begin one round earlier.
static void join_late(std::vector<ROUND> &rounds, int late_code, int clubs)
{
    const int late = int(std::ranges::find(rounds, late_code, &ROUND::code) - rounds.begin());
    rounds[late].join += clubs;
    // Each club that joins saves one tie of the round before, two ties of the round before that, and so on, down to the round in
    // which these clubs would have joined.
    int fewer_ties = clubs, round = late - 1;
    while (!rounds[round].join) {
        rounds[round].ties -= fewer_ties;
        fewer_ties *= 2;
        round--;
    }
    rounds[round].ties -= fewer_ties;
    // That round loses more places than clubs, so some others must win their place in an earlier round.
    const int earlier = 2 * (2 * fewer_ties - clubs);
    rounds[round].join -= clubs + earlier;
    rounds[round - 1].ties += earlier / 2;
    rounds[round - 1].join += earlier;
}

void TOURNAMENT::fit_phases()
{
    phases = plan.phases;
    if (plan.late) join_late(phases[0].rounds, plan.late, line_count(int(plan.entrants.size()) - 1));
    if (plan.fit) plan.fit(*this, phases);
    build_ladders();
    list_fates();
}

void TOURNAMENT::fields(SECTION &section)
{
    COMP::fields(section);
    stage_fields(section, first_stage, -1);
    section(entered, entrants, arrivals, finalists, phases_over, phases_begun);
    if (!section.loading()) return;

    const auto has_nation = [](const CLUB *club) { return club && club->nation; };
    section.require(stats && std::ranges::all_of(arrivals, has_nation) && std::ranges::all_of(finalists, has_nation));
    // Two hosts and the holders.
    section.require(finalists.size() <= 3 && season_year >= 1900);
    for (size_t line = 0; line < plan.entrants.size(); line++)
        section.require(plan.entrants[line].places == REST || line_count(int(line)) <= plan.entrants[line].places);
    if (!section.sound()) return;

    fit_phases();
    section.require(phases_over >= 0 && phases_over <= phases_begun && phases_begun <= int(phases.size()));
    section.require(int(stages.size()) <= stage_count());
    for (const ENTRANT &entrant : entrants) {
        const bool kept = entrant.line >= 0 && entrant.line < int(plan.entrants.size());
        section.require(entrant.phase >= -1 && entrant.phase < phases_begun && (kept || (entrant.line == -1 && entrant.club)));
        section.require((entrant.prospect == WAITING) == (entrant.phase < 0));
    }
    if (!section.sound()) return;
    for (const COMP *stage : all_stages())
        section.require((get_table(stage->stage_index) != nullptr) == phases[phase_of(stage->stage_index)].is_groups());
}

/// If the matches of the first edition were arranged before the game began, its entrants are known from the first day.
static bool is_time_to_enter(const PLAN &plan, int season_year, DATE date)
{
    const bool is_arranged = season_year == plan.first && !plan.phases[0].tables.given.empty();
    return is_arranged || !plan.entry.given() || date >= plan.entry.date(season_year);
}

void TOURNAMENT::update(DATE date, PHASE_OF_DAY phase)
{
    // A season that ends late in the day is renewed on the next morning.
    const bool may_renew = season_completed && game_time_of_day == MORNING && plan.renew.given();
    if (may_renew && date >= plan.renew.date(season_year + plan.every)) {
        new_season();
        discipline->start_comp_season(*this);
    }
    stats->announce_new_records();
    if (season_completed) return;
    if (!entered && is_time_to_enter(plan, season_year, date)) choose_entrants();
    if (!entered) return;
    if (plan.evening && phase == EVENING_PASS) plan.evening(*this);

    bool all_over = true;
    for (int index = first_stage_of(phases_over); index < first_stage_of(phases_begun); index++)
        if (COMP *stage = get_stage(index)) {
            stage->update(date, phase);
            all_over = all_over && stage->is_played_out();
        }
    const DAY &first_draw = phases[0].tables.draw;
    if (all_over && (phases_begun > 0 || !first_draw.given() || date >= first_draw.date(season_year))) begin_next_phases();
    if (is_complete()) finish_season();
}

void TOURNAMENT::finish_season()
{
    club_history->record_positions(*this);
    complete_season();
    stats->update_records();
    season_completed = true;
}

/// Returns the first four clubs of a phase that has one table or tree. Places that nobody has reached are null.
CLUB_LIST TOURNAMENT::first_four_of(int phase) const
{
    const LEAGUE *table = get_table(first_stage_of(phase));
    const CUP *tree = get_tree(first_stage_of(phase));
    CLUB_LIST order;
    if (table) order = table->get_row_clubs();
    else if (tree) order = tree->finishing_order();
    order.resize(4);
    return order;
}

const CLUB *TOURNAMENT::find_third() const
{
    if (plan.third == A_BEATEN_SEMI_FINALIST) {
        for (const TEAM_STATS &row : stats->team_rows())
            if (row.standing.position == 3) return row.club; // the first of the two clubs that share this place
        return nullptr;
    }
    const int last = int(phases.size()) - 1;
    if (last > 0 && is_trophy_phase(last - 1)) return first_four_of(last - 1)[0]; // the winner of the match beside the final
    const CUP *tree = get_tree(first_stage_of(last));
    return !tree || tree->has_third_place_match() ? first_four_of(last)[2] : nullptr;
}

void TOURNAMENT::complete_season()
{
    if (plan.judges_managers()) national_teams->clear_competition(comp_record);
    const int last = int(phases.size()) - 1;
    if (!is_trophy_phase(last) || stages_of(last).empty()) return;

    const CLUB_LIST order = first_four_of(last);
    if (!order[0]) return;
    const CUP *tree = get_tree(first_stage_of(last));
    // A final that ends level may have two winners: see `CUP::share_trophy`.
    const bool shared = tree && order[1] && tree->teams[tree->find_team(order[1])].status == CUP_WINNER;
    const auto stronger = [](const CLUB *a, const CLUB *b) { return a->nation->reputation > b->nation->reputation; };
    // The last argument of `record_comp_winners` is the host here: the history keeps it in `fourth`.
    const CLUB_LIST hosts = has_host_nation() ? host_sides() : CLUB_LIST();
    record_comp_winners(*this, order[0], shared ? nullptr : order[1], find_third(),
                        hosts.empty() ? nullptr : std::ranges::min(hosts, stronger));

    // The beaten semi-finalists of a national cup may later play for a place in Europe.
    const KEY_NATION *entry = comp_record->nation ? find_key_nation(comp_record->nation) : nullptr;
    if (entry && entry->national_cup == comp_record) uefa_seeding->record_cup_pair(comp_record, order[2], order[3]);
}

bool TOURNAMENT::process_fixture(FIXTURE &fixture, const MATCH_STATS_RECORD *match)
{
    const bool ours = fixture.season_year == season_year && fixture.stage_index >= -1 && fixture.stage_index < stage_count();
    COMP *stage = ours ? get_stage(fixture.stage_index) : nullptr;
    if (!stage || !stage->process_fixture(fixture, match)) return false;
    reward_match(fixture);
    return true;
}

/// Pays the money for a group match, and gives points to the clubs' nations: two for a win, one for a draw.
void TOURNAMENT::reward_match(const FIXTURE &fixture)
{
    const TABLES &money = phases[phase_of(fixture.stage_index)].tables;
    const int lead = fixture.home_final_goals() - fixture.away_final_goals();
    for (const auto &[club, ahead] : {std::pair(fixture.home, lead), std::pair(fixture.away, -lead)}) {
        if (ahead < 0) continue;
        if (plan.coefficient) uefa_seeding->add_nation_points(club, ahead ? 2 : 1);
        reward(club, ahead ? money.win : money.level, 0, &fixture);
    }
}

void TOURNAMENT::reward(const CLUB *club, int amount, int round_code, const FIXTURE *fixture) const
{
    pay_prize(club, amount);
    if (amount > 0) prize_money_news(club, amount, {.round_code = round_code, .match = fixture});
}

bool TOURNAMENT::can_move_fixture(const FIXTURE &fixture, const FIXTURE &other) const
{
    return !plan.keeps_its_dates() && COMP::can_move_fixture(fixture, other);
}

CLUB_LIST TOURNAMENT::host_sides() const
{
    const bool qualifying = plan.finals != NONE;
    const HOST_NATIONS hosts =
        host_country->find_host(qualifying ? ref<COMP_RECORD>(plan.finals) : comp_record, season_year + (qualifying ? 2 : 0));
    CLUB_LIST sides;
    for (const NATION *nation : {hosts.host, hosts.co_host})
        if (nation) sides.push_back(get_nation_main_team(nation));
    return sides;
}

bool TOURNAMENT::has_host_nation() const
{
    return team_label_kind == NATIONAL_SIDES && !host_sides().empty() && plan.finals == NONE;
}

int TOURNAMENT::history_places() const
{
    const std::vector<ROUND> &rounds = phases.back().rounds;
    return !rounds.empty() && rounds.back().code == THIRD_PLACE ? 3 : 2;
}

const TOURNAMENT::ENTRANT *TOURNAMENT::find_entrant(const CLUB *club) const
{
    const auto found = std::ranges::find_if(entrants, [&](const ENTRANT &entrant) { return entrant.club == club; });
    return !club || found == entrants.end() ? nullptr : &*found;
}

TOURNAMENT::ENTRANT *TOURNAMENT::find_entrant(const CLUB *club)
{
    return const_cast<ENTRANT *>(std::as_const(*this).find_entrant(club));
}

CLUB_LIST TOURNAMENT::collect_teams(REGISTRATION_PHASE phase) const
{
    // In a cup that has only one phase, a club plays already if its tie has been drawn.
    const auto plays_already = [&](const ENTRANT &entrant) {
        const CUP *tree = get_tree(-1);
        const int team = tree ? tree->find_team(entrant.club) : -1;
        return entrant.phase > 0 || (team >= 0 && (tree->last_round_of(team) < tree->next_draw_round || phases.size() > 1));
    };
    CLUB_LIST clubs;
    for (const ENTRANT &entrant : entrants) {
        const bool still_in = entrant.prospect != OUT && entrant.prospect != NEXT;
        if (entrant.club && (phase == ANY_PHASE || (still_in && (phase != FOR_QUALIFYING || plays_already(entrant)))))
            clubs.push_back(entrant.club);
    }
    return clubs;
}
