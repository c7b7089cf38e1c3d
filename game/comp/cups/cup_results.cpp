// Decides ties by their matches: legs, replays, winners, prizes.
#include "game/comp/cups/cup.h"

#include "engine/report.h"
#include "game/comp/comp_util.h"
#include "game/comp/cups/cup_news.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/comp/friendly/friendly.h"
#include "game/comp/stadium_manager.h"
#include "game/comp/statistics/comp_stats.h"
#include "game/database/game_state.h"
#include "game/finance/finance.h"

namespace {

enum WINNER { HOME = 0, AWAY = 1, NOBODY = -1 };

/// The side that has won, and how.
struct VERDICT {
    WINNER winner = NOBODY;
    int outcome = FIXTURE::PLAIN;
};

constexpr int WINS_FOR_SERIES = 2, POINTS_FOR_WIN = 3, POINTS_FOR_DRAW = 1, POINTS_FOR_SERIES = 6;

WINNER higher(int home, int away)
{
    if (home == away) return NOBODY;
    return home > away ? HOME : AWAY;
}

VERDICT shoot_out_verdict(const FIXTURE &match)
{
    if (!(match.tie_rules & (PENALTIES | SHOOT_OUT))) return {};
    const int outcome = match.tie_rules & PENALTIES ? FIXTURE::WON_ON_PENALTIES : FIXTURE::WON_SHOOT_OUT;
    return {higher(match.home_shoot_out, match.away_shoot_out), outcome};
}

/// Judges this match alone.
VERDICT match_verdict(const FIXTURE &match)
{
    if (match.home_goals != match.away_goals) return {higher(match.home_goals, match.away_goals)};
    if (match.home_extra != match.away_extra) return {higher(match.home_extra, match.away_extra), FIXTURE::WON_IN_EXTRA_TIME};
    return shoot_out_verdict(match);
}

/// Judges a second leg by the goals of both legs.
VERDICT aggregate_verdict(const FIXTURE &leg)
{
    const WINNER on_aggregate = higher(leg.home_goals + leg.home_first_leg, leg.away_goals + leg.away_first_leg);
    if (on_aggregate != NOBODY) return {on_aggregate};
    if (leg.tie_rules & (HOME_SEED_WINS | AWAY_SEED_WINS))
        return {leg.tie_rules & HOME_SEED_WINS ? HOME : AWAY, FIXTURE::WON_AS_HIGHER_SEED};
    const WINNER in_extra_time = higher(leg.home_final_goals() - leg.home_goals, leg.away_final_goals() - leg.away_goals);
    if (in_extra_time != NOBODY) return {in_extra_time, FIXTURE::WON_IN_EXTRA_TIME};
    const bool late = leg.tie_rules & LATE_AWAY_GOALS;
    const WINNER on_away_goals = higher(leg.home_first_leg, late ? leg.away_final_goals() : leg.away_goals);
    const bool away_goals_count = late ? leg.home_extra >= 0 : !(leg.tie_rules & NO_AWAY_GOALS);
    if (away_goals_count && on_away_goals != NOBODY) return {on_away_goals, FIXTURE::WON_ON_AWAY_GOALS};
    return shoot_out_verdict(leg);
}

WINNER note_outcome(FIXTURE &match, VERDICT verdict)
{
    if (verdict.winner == HOME) match.home_outcome = int8_t(verdict.outcome);
    if (verdict.winner == AWAY) match.away_outcome = int8_t(verdict.outcome);
    return verdict.winner;
}

/// Counts a match in a series of up to three. Such a match always has a winner, because its rules include a shoot-out.
WINNER count_series_win(FIXTURE &match)
{
    const WINNER winner = match_verdict(match).winner == HOME ? HOME : AWAY;
    int8_t &wins = winner == HOME ? match.home_series : match.away_series;
    wins++;
    return wins >= WINS_FOR_SERIES ? winner : NOBODY;
}

WINNER count_series_points(FIXTURE &match, int match_number)
{
    const WINNER winner = match_verdict(match).winner;
    if (winner == HOME) match.home_series += POINTS_FOR_WIN;
    if (winner == AWAY) match.away_series += POINTS_FOR_WIN;
    if (winner == NOBODY) {
        match.home_series += POINTS_FOR_DRAW;
        match.away_series += POINTS_FOR_DRAW;
    }
    if (match_number == 2 && winner != NOBODY) return winner; // after three matches the points count only if the last is drawn
    const bool over = match_number == 2 || std::max(match.home_series, match.away_series) >= POINTS_FOR_SERIES;
    return over ? higher(match.home_series, match.away_series) : NOBODY;
}

/// Returns the side that has won the tie with this match, or NOBODY if the tie goes on. Notes in `match` how it was won, and
/// the state of a series. `match_number` counts from 0.
WINNER judge(FIXTURE &match, int legs, int match_number)
{
    if (legs == 2 && match.tie_rules & SERIES_BY_WINS) return count_series_win(match);
    if (legs == 2 && match.tie_rules & SERIES_BY_POINTS) return count_series_points(match, match_number);
    if (legs == 2 && match_number == 0) return NOBODY;
    return note_outcome(match, legs == 2 && match_number == 1 ? aggregate_verdict(match) : match_verdict(match));
}

} // namespace

void pay_prize(const CLUB *club, int32_t amount)
{
    if (club && amount > 0 && game_date >= game_start_date) finance->add_receipts(club, amount);
}

bool CUP::process_fixture(FIXTURE &fixture, const MATCH_STATS_RECORD *match)
{
    if (fixture.stage_index != stage_index || fixture.season_year != season_year) return false;
    const int round = fixture.round_index, index = find_tie(fixture);
    if (index < 0 || ties[round][index].winner >= 0) {
        report_error("A cup match belongs to no open tie");
        return false;
    }
    if (whole().stats) whole().stats->add_fixture(fixture, match);
    const CUP_ROUND &rules = rounds[round];
    pay_prize(fixture.home, rules.appearance_money);
    pay_prize(fixture.away, rules.appearance_money);

    CUP_TIE &tie = ties[round][index];
    const int match_number = std::min(2, tie.replays + tie.first_leg_played);
    const int home_side = club_of(tie.sides[0]) == fixture.home ? 0 : 1;
    if (rules.legs == 2 && fixture.tie_rules & (SERIES_BY_WINS | SERIES_BY_POINTS)) {
        fixture.home_series = tie.sides[home_side].series;
        fixture.away_series = tie.sides[1 - home_side].series;
    }
    int winner = judge(fixture, rules.legs, match_number);
    if (winner == NOBODY && match_number == 2 && fixture.tie_rules & SERIES_BY_POINTS) winner = judge_level_series(fixture);
    tie.sides[home_side].series = fixture.home_series;
    tie.sides[1 - home_side].series = fixture.away_series;

    if (winner != NOBODY) settle_tie(round, index, winner == HOME ? home_side : 1 - home_side, &fixture, match);
    else if (rules.legs == 2 && !tie.first_leg_played) {
        tie.first_leg_played = true;
        prepare_second_leg(fixture);
    } else if (round_count() == 1 && rules.legs == 1 && tie.replays >= rules.max_replays) share_trophy(tie);
    else play_again(tie, fixture);
    return true;
}

/// A series that is level after its last match goes to the better seed, which has the lower number.
int CUP::judge_level_series(const FIXTURE &fixture) const
{
    return teams[find_team(fixture.home)].seed < teams[find_team(fixture.away)].seed ? HOME : AWAY;
}

/// Gives the second leg the score of the first one and the rules that decide the tie. If its fixture is
/// missing, it is made again.
void CUP::prepare_second_leg(const FIXTURE &first_leg)
{
    const int round = first_leg.round_index;
    FIXTURE *stored = nullptr;
    for (const FIXTURE &match : matches_between(round, first_leg.home, first_leg.away))
        if (match.unplayed() && match.home == first_leg.away) stored = fixture_manager->find_fixture(match);
    FIXTURE made_again = stored ? FIXTURE() : make_second_leg(round, first_leg);
    FIXTURE &leg = stored ? *stored : made_again;

    if (leg.tie_rules & (SERIES_BY_WINS | SERIES_BY_POINTS)) {
        leg.home_series = first_leg.away_series;
        leg.away_series = first_leg.home_series;
    } else {
        leg.home_first_leg = first_leg.away_goals;
        leg.away_first_leg = first_leg.home_goals;
        leg.tie_rules |= rounds[round].second_match_rules;
    }
    // In the rules of a round, HOME_SEED_WINS means the better seed, whichever side that is. Equal seeds need penalties.
    if (leg.tie_rules & HOME_SEED_WINS) {
        const int home_seed = teams[find_team(leg.home)].seed, away_seed = teams[find_team(leg.away)].seed;
        if (away_seed <= home_seed)
            leg.tie_rules = (leg.tie_rules & ~HOME_SEED_WINS) | (away_seed < home_seed ? AWAY_SEED_WINS : PENALTIES);
    }
    leg.round_code = rounds[round].round_code + SECOND_LEG;
    if (!stored) fixture_manager->add_fixture(leg);
}

/// The third match after two legs is usually played at the other club's ground. In a series by points the ground stays the same.
static void carry_series_on(FIXTURE &decider, const FIXTURE &level_match)
{
    const bool same_ground = level_match.tie_rules & SERIES_BY_POINTS;
    if (same_ground) std::swap(decider.home, decider.away);
    if (!(level_match.tie_rules & (SERIES_BY_WINS | SERIES_BY_POINTS))) return;
    decider.home_series = same_ground ? level_match.home_series : level_match.away_series;
    decider.away_series = same_ground ? level_match.away_series : level_match.home_series;
}

static int days_to_decider(const FIXTURE &level_match) { return level_match.tie_rules & SERIES_BY_POINTS ? 4 : 7; }

/// Arranges a replay, or the decider after two legs. The third match of a tie is its last one, so it is decided on penalties if
/// its rules name no other way.
void CUP::play_again(CUP_TIE &tie, const FIXTURE &level_match)
{
    const CUP_ROUND &rules = rounds[level_match.round_index];
    const bool decider = rules.legs == 2;
    tie.replays = std::min(2, tie.replays + 1);
    const bool last = decider || tie.replays == 2;
    int match_number = MATCH_NUMBER(tie.replays);
    // After two legs `max_replays` only says what the third match is called. It is the last one in any case.
    if (decider) match_number = rules.max_replays > 0 ? REPLAY : DECIDER;

    FIXTURE again = make_fixture(level_match.round_index, level_match.away, level_match.home, match_number);
    if (decider) carry_series_on(again, level_match);
    again.tie_rules = last ? rules.third_match_rules : rules.second_match_rules;
    again.tie_rules |= level_match.tie_rules & (SERIES_BY_WINS | SERIES_BY_POINTS);
    if (last && !(again.tie_rules & (SHOOT_OUT | SERIES_BY_POINTS))) again.tie_rules |= PENALTIES;
    if (last || rules.max_replays < 2) again.match_flags &= ~FIXTURE::REPLAY_IF_LEVEL;

    // For a replay this date is only a start: `reschedule_fixture` looks for a free day in the two weeks after it.
    // The game's rule: `days_between_legs` counts for the first replay only.
    const int days_to_replay = last ? 0 : rules.days_between_legs;
    set_match_day(again, level_match.date().add_days(decider ? days_to_decider(level_match) : days_to_replay));
    if (!decider) {
        fixture_manager->reschedule_fixture(again);
        set_match_day(again, again.date()); // a nation's own times of day are not for replays
    }
    if (level_match.neutral_venue) {
        again.stadium = level_match.stadium;
        again.neutral_venue = true;
    } else stadium_manager->choose_venue(again, OWN_GROUND);
    fixture_manager->add_fixture(again);
}

/// A cup that is a single match has two winners if it ends level and its rules have no way to decide it, as in the Charity Shield
/// of Northern Ireland. The competition's history names only the one that comes first in `teams`.
void CUP::share_trophy(CUP_TIE &tie)
{
    tie.winner = std::min(tie.sides[0].team, tie.sides[1].team);
    for (const CUP_TIE::SIDE &side : tie.sides) {
        teams[side.team].status = CUP_WINNER;
        update_team_standing(side.team, 0);
    }
    complete = std::ranges::none_of(teams, [](const CUP_TEAM &team) { return team.status == STILL_IN; });
}

/// True for the semi-finals if there is a match for third place.
static bool losers_play_on(const CUP &cup, int round)
{
    return cup.has_third_place_match() && round == cup.main_round_count() - 2;
}

/// Records the winner of a tie, and everything that follows from it. Without a fixture it is a walk-over.
void CUP::settle_tie(int round, int tie, int winning_side, const FIXTURE *fixture, const MATCH_STATS_RECORD *match)
{
    CUP_TIE &which = ties[round][tie];
    const int winner = which.sides[winning_side].team, loser = which.sides[1 - winning_side].team;
    which.winner = int16_t(winner);
    const bool last = round >= main_round_count() - 1, for_third = round == main_round_count();
    const CUP_STATUS loser_of_last = for_third ? CUP_FOURTH : CUP_RUNNER_UP;
    if (last && teams[winner].club) teams[winner].status = for_third ? CUP_THIRD : CUP_WINNER;
    if (teams[loser].club && !losers_play_on(*this, round)) teams[loser].status = last ? loser_of_last : KNOCKED_OUT;

    if (fixture) {
        team_progress(teams[winner].club, teams[winner].status, stage_index, fixture, match);
        team_progress(teams[loser].club, last ? teams[loser].status : KNOCKED_OUT, stage_index, fixture, match);
        pay_tie_prizes(teams[winner], teams[loser], *fixture);
    }
    update_team_standing(winner, round);
    update_team_standing(loser, round);
    move_on(round, tie, winner, loser);
    complete = std::ranges::none_of(teams, [](const CUP_TEAM &team) { return team.status == STILL_IN; });
}

/// Fills the places that waited for this tie. If the later round has its fixtures already, those of the new tie are made at once.
void CUP::move_on(int round, int tie, int winner, int loser)
{
    for (int later = round + 1; later < round_count(); later++)
        for (size_t index = 0; index < ties[later].size(); index++)
            for (CUP_TIE::SIDE &side : ties[later][index].sides) {
                if (side.from_round != round || side.from_tie != tie || side.team >= 0) continue;
                side.team = int16_t(later < main_round_count() ? winner : loser);
                CUP_TIE &next = ties[later][index];
                if (!next.teams_known() || next.draw_state == CUP_TIE::NOT_DRAWN) break;
                apply_home_rule(later, next);
                if (next.draw_state == CUP_TIE::ARRANGED) start_tie(later, int(index), AFTER_ITS_ROUND);
                break;
            }
}

void CUP::update_team_standing(int team, int round)
{
    const CUP_TEAM &entry = teams[team];
    if (!entry.club) return;
    int place = entry.status; // from CUP_WINNER on, the status is the place
    if (entry.status == KNOCKED_OUT || entry.status == CUP_RUNNER_UP) place = rounds[round].loser_position;
    // The game's rule: if there is a match for third place, the finalists too are shown as fourth until they have played.
    if (entry.status == STILL_IN) place = losers_play_on(*this, round) ? int(CUP_FOURTH) : rounds[round + 1].loser_position;
    const uint8_t worst = uint8_t(place), best = entry.status == STILL_IN ? uint8_t(1) : worst;
    whole().set_team_standing(entry.club, stage_index, {worst, best, worst});
}

void CUP::pay_tie_prizes(const CUP_TEAM &winner, const CUP_TEAM &loser, const FIXTURE &fixture) const
{
    const CUP_ROUND &rules = rounds[fixture.round_index];
    const FINISH finish = rules.round_code == PLACE_3_MATCH ? FINISHED_THIRD : finish_of(winner.status);
    if (rules.winner_prize > 0)
        whole().prize_money_news(winner.club, rules.winner_prize,
                                 {.round_code = next_round_code(fixture.round_index), .finish = finish, .match = &fixture});
    pay_prize(winner.club, rules.winner_prize);
    pay_prize(loser.club, rules.loser_prize);
}

void CUP::team_progress(const CLUB *club, int progress, int stage, const FIXTURE *fixture, const MATCH_STATS_RECORD *match)
{
    if (friendly->is_friendly_comp(comp_record)) return;
    int readers = USUAL_READERS;
    const int detail = whole().record_team_progress(club, progress, stage, readers, fixture, match);
    if (detail != NO_NEWS && fixture)
        send_cup_news(club, progress, detail, *fixture, next_round_code(fixture->round_index), readers);
}

std::optional<STANDING> CUP::reset_team_standing(const CLUB *club) const
{
    if (!contains_team(club)) return std::nullopt;
    return whole().overall_standing(club, stage_index, {1, 1, uint8_t(team_count)});
}

int CUP::fixture_importance(const FIXTURE &fixture, int side, int *margin) const
{
    if (margin) {
        const int behind = (fixture.away_first_leg - fixture.home_first_leg) * (side == 0 ? 1 : -1);
        *margin = fixture.home_first_leg < 0 || behind < 0 ? NO_MARGIN : behind + 1;
    }
    return std::max(1, fixture.round_index + importance_base - round_count());
}
