// The preview of a coming match: its time and place, its rules, and who will miss it.
#include "game/comp/comp.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/comp/friendly/friendly.h"
#include "game/comp/leagues/league.h"
#include "game/comp/round_names.h"
#include "game/contract/contract_manager.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/person_names.h"
#include "game/injury/injury.h"
#include "game/injury/injury_types.h"
#include "game/match_day/weather.h"
#include "game/national/national_teams.h"
#include "game/news/words.h"
#include "game/people/player_stats.h"
#include "game/people/ratings.h"
#include "game/ruling_body/discipline.h"
#include "game/screens/club/club_views.h"
#include "game/screens/fixture_cells.h"
#include "game/screens/openers.h"
#include "game/transfer/transfer_manager.h"

#include <algorithm>

namespace {

constexpr int FORECAST_DAYS = 14;

WORD describe_date(DATE date)
{
    const int days = date.days_between(game_date);
    if (days == 0) return phrase("<%s - date> (today)", date.format_long_no_year());
    if (days == 1) return phrase("<%s - date> (tomorrow)", date.format_long_no_year());
    return phrase("<%s - date> (<%d - days> days)", date.format_long_no_year(), days);
}

/// Tells how a tie of two legs or a series by wins stands before this match. Empty for the first of two legs, and for all other
/// matches.
WORD describe_aggregate(const FIXTURE &match)
{
    const int home = match.home_first_leg, away = match.away_first_leg;
    const WORD leader = brief(home > away ? match.home : match.away);
    if (match.tie_rules & SERIES_BY_WINS) {
        const bool home_won = match.home_series > 0, away_won = match.away_series > 0;
        if (home_won == away_won)
            return home_won ? phrase("1-1 in best of three games") : phrase("Best of three games to be played");
        return phrase("{}<%s - team>{} lead 1-0 in best of three games", brief(home_won ? match.home : match.away));
    }
    if (home < 0) return {};
    if (home == away) return phrase("<%d - home score>-<%d - away score> on aggregate", home, away);
    return phrase("{}<%s - team>{} lead <%d - score>-<%d - opposition score> on aggregate", leader, std::max(home, away),
                  std::min(home, away));
}

WORD describe_quota(const FIXTURE &match)
{
    const PLAYER_QUOTA quota = TRANSFER_MANAGER::get_selection_rule(match);
    switch (quota.kind) {
    case PLAYER_QUOTA::FOREIGNERS: return phrase("Max <%d - limit> foreign players in the match squad", quota.allowed);
    case PLAYER_QUOTA::NON_EU_FOREIGNERS: return phrase("Max <%d - limit> non-EU players in the match squad", quota.allowed);
    case PLAYER_QUOTA::OVER_AGE:
        return phrase("Max <%d - limit> players over <%d - age> yrs in the match squad", quota.allowed, quota.age_limit);
    default: return phrase("No player restrictions");
    }
}

/// Lists the limit for some players, the ways to decide a level match in the order in which they are tried, and the number of
/// substitutes. `still` is true once a way to decide the match has been listed.
std::vector<WORD> describe_rules(const FIXTURE &match)
{
    const int rules = match.tie_rules;
    // True once the first leg has been played: the second one gets its own rules only then. Away goals never count in a series.
    const bool second_leg = match.home_first_leg >= 0;
    std::vector<WORD> lines{describe_quota(match)};
    if (second_leg && !(rules & (NO_AWAY_GOALS | LATE_AWAY_GOALS)))
        lines.push_back(phrase("Away goals used if scores are level after ninety minutes"));
    if (rules & EXTRA_TIME)
        lines.push_back(
            phrase("[Extra|Golden goal extra] time played if scores are level after ninety minutes", (rules & GOLDEN_GOAL) != 0));
    if (second_leg && rules & LATE_AWAY_GOALS && rules & EXTRA_TIME)
        lines.push_back(phrase("Away goals used if scores are level after extra time"));
    const auto still = [&] { return lines.size() > 1; };
    if (rules & PENALTIES)
        lines.push_back(phrase("Penalty shoot-out if scores are [level after ninety minutes|still level]", still()));
    if (rules & SHOOT_OUT)
        lines.push_back(phrase("US-style shoot-out if scores are [level after ninety minutes|still level]", still()));
    if (match.match_flags & FIXTURE::REPLAY_IF_LEVEL)
        lines.push_back(phrase("Match replayed if scores are [level after ninety minutes|still level]", still()));
    if (rules & (HOME_SEED_WINS | AWAY_SEED_WINS))
        lines.push_back(
            phrase("{}<%s - team>{} win if scores are [level after ninety minutes|still level], due to higher seeding",
                   brief(rules & HOME_SEED_WINS ? match.home : match.away), still()));
    lines.push_back(phrase("<%d - subs named> subs named, maximum <%d - subs used> used", match.subs_named(), match.subs_used()));
    return lines;
}

WORD describe_last_meeting(const FIXTURE &match)
{
    const FIXTURE_FILTER meetings{
        .club = match.home, .opponent = match.away, .team = match.home_team, .played = FIXTURE_FILTER::PLAYED};
    const FIXTURE *last = fixture_manager->find_first_fixture(game_date, EVENING, FIX_MAN::BACKWARD, meetings);
    if (!last) return {"-"};
    const HOT_SPOT report = match_link(*last), comp = link_to(last->comp);
    const WORD result{.text = std::to_string(last->home_final_goals()) + "-" + std::to_string(last->away_final_goals()),
                      .link = report.command,
                      .target = int32_t(report.data)};
    const WORD title{.text = format_fixture_title(*last, NARROW_TITLE), .link = comp.command, .target = int32_t(comp.data)};
    return phrase("{}<%s - home club>{} <%s - result> {}<%s - away club>{}, <%s - fixture> {}<%s - date>", brief(last->home),
                  result, brief(last->away), title, last->date().format_short());
}

WORD describe_referee(const OFFICIAL &referee)
{
    const std::string name = format_official_name(&referee); // his `harshness` is 1 to 20
    if (referee.harshness == 20) return phrase("<%s - referee> (Harsh)", name);
    if (referee.harshness > 14) return phrase("<%s - referee> (Strict)", name);
    return referee.harshness < 6 ? phrase("<%s - referee> (Lenient)", name) : WORD{name};
}

/// Collects the news about one of the sides.
struct TEAM_NEWS {
    const CLUB *club;
    const FIXTURE &match;
    std::vector<FIXTURE> until_then; ///< the side's unplayed matches up to this one, which is included

    /// True for a recent signing with a role in the first team, if this is the club's next match and he has never played for it.
    bool makes_debut(const STAFF *person) const
    {
        constexpr int NEWCOMER_DAYS = 99;
        const STAFF_CONTRACT *contract = contract_manager->get_staff_contract_for_club(person, club);
        return contract && contract->squad_status >= STATUS_KEY && contract->squad_status <= STATUS_ROTATION &&
               until_then.size() == 1 && !friendly->is_friendly_comp(match.comp) &&
               game_date.days_between(person->club_joined) <= NEWCOMER_DAYS &&
               player_stats->get_appearances_for_club(person, club) == 0;
    }

    /// Counts the matches under the same ruling body as this one, because its bans are served there. A nation's league and its
    /// cup may have different bodies.
    int count_under_same_body() const
    {
        const auto body_of = [](const FIXTURE &fixture) {
            const COMP *comp = get_comp(fixture.comp);
            return comp ? comp->ruling_body : -1;
        };
        const auto is_under_it = [&](const FIXTURE &other) {
            return other.comp == match.comp || (body_of(match) >= 0 && body_of(other) == body_of(match));
        };
        return int(std::ranges::count_if(until_then, is_under_it));
    }

    /// The most serious reason why the player may miss the match, and how serious it is. Lower numbers are more serious.
    std::pair<int, WORD> report_on(const STAFF *person) const
    {
        const WORD name = full(PERSON(person));
        if (const CLUB *duty = national_teams->get_international_duty(person, match.date(), club))
            return {1, phrase("<%s - Staff Name eg Arno Dunmoor> away on international duty with {}<%s Nation Name eg Ireland>{}",
                              name, brief(duty))};
        // `check_match_eligibility` returns the reason why he may not play, or ELIGIBLE, which is 0.
        if (transfer_manager->check_match_eligibility(person, match))
            return {2, phrase("<%s - Staff Name eg Arno Dunmoor> ineligible", name)};
        if (discipline->is_player_banned(person, match.comp, count_under_same_body(), &match))
            return {3, phrase("<%s - Staff Name eg Arno Dunmoor> suspended", name)};
        if (const INJURY_RECORD *hurt = injury->get_current_injury(person)) {
            const int days = match.date().days_between(game_date);
            const std::string what = get_injury_type_name(hurt->type);
            if (days < hurt->to_go_light)
                return {4, phrase("<%s - Staff Name eg Arno Dunmoor> out (<%s - Injury type eg broken leg>)", name, what)};
            // He trains again by then, but will not be fully fit within three days of the match.
            if (days + 3 < hurt->to_go_full)
                return {5, phrase("<%s - Staff Name eg Arno Dunmoor> doubtful (<%s - Injury type eg broken leg>)", name, what)};
        }
        return {6, makes_debut(person) ? phrase("<%s - Staff Name eg Arno Dunmoor> set for debut", name) : WORD()};
    }

    /// Leaves out players on loan, also those who are lent to the club, the reserves, and players without a work permit.
    std::vector<WORD> list_reports() const
    {
        std::vector<std::pair<int, WORD>> reports;
        for (const STAFF *person : club->squad) {
            if (!is_real_person(person) || !person->player) continue;
            if (!contract_manager->get_second_staff_contract(person) && !(person->flags & STAFF::RESERVE_SQUAD) &&
                !transfer_manager->work_permit_required(person, club))
                reports.push_back(report_on(person));
        }
        std::ranges::stable_sort(reports, {}, &std::pair<int, WORD>::first);
        std::vector<WORD> lines;
        for (const auto &report : reports)
            if (!report.second.text.empty()) lines.push_back(report.second);
        return lines;
    }
};

std::vector<FIXTURE> list_unplayed(std::vector<FIXTURE> fixtures)
{
    std::erase_if(fixtures, [](const FIXTURE &fixture) { return !fixture.unplayed(); });
    return fixtures;
}

void add_preview(LISTING &list, const FIXTURE &match)
{
    const auto add = [&](const std::string &name, const std::vector<WORD> &lines, HOT_SPOT link = {}) {
        if (lines.empty() || lines.front().text.empty()) return;
        list.put(0, text_cell(name, colour_light_grey, link));
        for (const WORD &line : lines) list.add_text(1, line);
    };
    const int days = match.date().days_between(game_date);
    const MATCH_WEATHER conditions = weather->set_match_weather(&match);
    list.add_heading(format_fixture_title(match, SHORT_TITLE), stage_link(match), colour_orange);
    add(format_message("Date"), {describe_date(match.date())});
    add(format_message("Venue"), {match.stadium ? venue(match.stadium) : phrase("Unknown<%s - COMMENT - venue>")});
    add(format_message("Aggregate"), {describe_aggregate(match)});
    add(format_message("Match Rules"), describe_rules(match));
    add(format_message("Last Meeting"), {describe_last_meeting(match)});
    add(format_message("Weather[ Forecast|]", days == 0),
        {days < FORECAST_DAYS ? WORD{weather->get_weather_text(conditions)} : phrase("Unknown<%s - COMMENT - conditions>")});
    if (days == 0)
        add(format_message("Pitch Condition"), {{weather->get_pitch_text(weather->get_pitch_condition(conditions, match))}});
    if (match.referee >= 0 && match.referee < std::ssize(all<OFFICIAL>()))
        add(format_message("Referee"), {describe_referee(all<OFFICIAL>()[size_t(match.referee)])});
    for (const CLUB *club : {match.home, match.away}) {
        if (match.team_of(club) != FIXTURE::FIRST_TEAM) continue;
        const TEAM_NEWS news{club, match, list_unplayed(SHOWN_TEAM{club}.get_fixtures(game_date, match.date()))};
        add(format_message("{}<%s - Team Name eg Arsenal>{} News", brief(club)), news.list_reports(), link_to(club));
    }
}

std::string describe_opponent(const CLUB *club, const FIXTURE &match)
{
    const CLUB *opponent = match.opponent_of(club);
    const std::string name = format_club_name(opponent, match.team_of(opponent) == FIXTURE::RESERVE_TEAM, LONG_CLUB_NAME);
    const FIXTURE_SIDE side = get_fixture_side(club, match);
    return side == NEUTRAL_GROUND ? name : format_message("{}<%s - club>{} ([Home|Away])", name, side == AWAY_GROUND);
}

} // namespace

/// Returns the manager's own club or national side if its meetings with `team` can be shown, too. Else null.
static const CLUB *find_own_rival(SHOWN_TEAM team)
{
    const STAFF *human = current_human();
    if (!human) return nullptr;
    if (team.is_national()) {
        const CLUB *side = human->national_side;
        return side && side->nation != team.club->nation && !is_nation_second_team(team.club) ? side : nullptr;
    }
    // `get_parent_club` also returns the reserve side of a senior club, so it doesn't matter which of the two he looks at.
    return human->club == team.club || human->club == get_parent_club(team.club) ? nullptr : human->club.get();
}

/// If the manager looks at another club, the button is a menu: that club's meetings with `opponent`, or with his own club.
static void add_past_meetings_button(const RECT &rect, SHOWN_TEAM team, const CLUB *opponent)
{
    const std::string text = format_message("Past Meetings");
    const auto meetings_with = [team](const CLUB *other) {
        return on_click([team, other] { open_past_meetings_screen(team.club, other, team.reserves); });
    };
    const CLUB *own = find_own_rival(team);
    if (!own) {
        add_button(rect, text, meetings_with(opponent));
        return;
    }
    const int menu = add_menu(rect, text);
    for (const CLUB *other : {opponent, own})
        if (other == opponent || own != opponent)
            add_entry(menu, format_message("Against {}<%s - Club Name>{}", brief(other)), meetings_with(other));
}

void NEXT_MATCH_VIEW::build(SHOWN_TEAM team, VIEW_FRAME frame)
{
    const std::vector<FIXTURE> matches = list_unplayed(team.get_fixtures(game_date, game_date.add_weeks(52)));
    if (matches.empty())
        return add_message(
            frame.whole(),
            format_message("There are no forthcoming [|reserve |'B' international ]matches to be played.", team.kind()));
    matches_ahead = std::min(matches_ahead, int(matches.size()) - 1);
    const auto step_to = [&](int index) {
        return index >= 0 && index < std::ssize(matches) ? on_click([this, index] { *this = {.matches_ahead = index}; })
                                                         : HOT_SPOT();
    };
    const FIXTURE &match = matches[size_t(matches_ahead)];
    frame.add_steps(format_message("Date"), step_to(matches_ahead - 1), format_message("Date"), step_to(matches_ahead + 1));
    // Friendlies and minor competitions have no screen on which their progress could be shown.
    const COMP *comp = link_to(match.comp).command ? get_comp(match.comp) : nullptr;
    const LEAGUE *table = comp ? comp->get_table(match.stage_index) : nullptr;
    if (table && table->find_table_row(match.home) && table->find_table_row(match.away))
        add_button_or_dead(frame.right_control(1), format_message("Progress"), progress_link(*table, match.home, match.away));
    add_past_meetings_button(frame.right_control(), team, match.opponent_of(team.club));
    frame.add_title(describe_opponent(team.club, match), link_to(match.opponent_of(team.club)));
    LISTING list = LISTING::of_facts(frame.content(), {3, 5}, 3, &top_row);
    add_preview(list, match);
}
