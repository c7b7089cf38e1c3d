#include "game/match/commentary/match_stories.h"

#include "game/comp/comp_util.h"
#include "game/comp/leagues/league.h"
#include "game/comp/statistics/comp_stats.h"
#include "game/database/clubs.h"
#include "game/database/game_state.h"
#include "game/database/names.h"
#include "game/database/person_names.h"
#include "game/manager/manager_manager.h"
#include "game/match/play/pitch.h"
#include "game/media/media.h"

constexpr int WEEK = 7;
constexpr int MONTH_OF_DAYS = 30;

/// All stories from `first` to `last`, as PRESS_CODE numbers them.
struct CODE_RANGE {
    int first, last;
};
constexpr CODE_RANGE CRITICISM{PLAYER_CRITICISED, NO_PROBLEM_LEFT}, BAD_PRESS{PLAYER_CRITICISED, LEFT_OUT},
    PRAISE{NEAR_FIRST_CAP, STARRED_AT_TOURNAMENT};

static bool was_in_papers(const MATCH_PLAYER &p, CODE_RANGE codes, int days = WEEK)
{
    const DATE since = game_date.add_days(-days);
    for (int code = codes.first; code <= codes.last; code++)
        if (media->was_written_about(p.person, p.club, PRESS_CODE(code), since)) return true;
    return false;
}
static bool was_in_papers(const MATCH_PLAYER &p, PRESS_CODE code, int days = WEEK)
{
    return was_in_papers(p, CODE_RANGE{code, code}, days);
}

bool MATCH_PLAYER::event_applies(int event_id) const
{
    if (!ev::exists(event_id) || engine->event_marks[side][event_id - ev::FIRST] || generated) return false;
    const int minutes = engine->minute() - std::max<int>(entry_minute, 0);
    const bool quiet = done.goals == 0 && done.assists == 0 && consistency <= 8 && done.chances_created <= 2 &&
                       match_rating <= std::min(4000 + 33 * minutes, 6500);
    const auto plays_well = [&] { return match_rating >= 7000 + roll(2000); };
    const auto excels = [&] { return match_rating > 8000 + roll(1000); };
    const bool was_put_in = engine->completed_receiver == this && engine->completed_passer && done.shots > 0;

    switch (event_id) {
    case ev::QUIET_AFTER_PRESS: return quiet && was_in_papers(*this, BAD_PRESS);
    case ev::ANSWERS_CRITICS: return plays_well() && was_in_papers(*this, CRITICISM);
    case ev::ANSWERS_MANAGER:
        return game_date.days_between(person->club_joined) >= 90 && plays_well() && media->has_active_person_item(person);
    case ev::PLENTY_OF_CHANCES:
        return was_put_in && done.shots > 4 && shot_estimate > 250 && minutes / done.shots < roll(6) + 10 &&
               was_in_papers(*this, STARVED_OF_CHANCES);
    case ev::STARVED_OF_CHANCES:
        return was_put_in && done.shots <= 2 && minutes / done.shots > 30 && was_in_papers(*this, STARVED_OF_CHANCES);
    case ev::KEEPS_INTERNATIONAL_FORM: return excels() && was_in_papers(*this, STARRED_AT_TOURNAMENT);
    case ev::LOSES_INTERNATIONAL_FORM: return quiet && was_in_papers(*this, STARRED_AT_TOURNAMENT);
    case ev::TIPPED_BUT_QUIET: return quiet && was_in_papers(*this, TIPPED_FOR_TOURNAMENT, MONTH_OF_DAYS);
    case ev::TIPPED_AND_SHINES: return excels() && was_in_papers(*this, TIPPED_FOR_TOURNAMENT, MONTH_OF_DAYS);
    case ev::DESERVES_PRAISE: return plays_well() && was_in_papers(*this, PRAISE);
    case ev::FINE_DEBUT: return debut && !engine->event_marks[side][ev::FINE_DEBUT_AND_GOAL - ev::FIRST] && excels();
    case ev::FINE_DEBUT_AND_GOAL: return debut && done.goals == 1 && minutes > 65 && match_rating > 7250 + roll(2000);
    case ev::QUIET_DEBUT: return debut && quiet && minutes > 54;
    case ev::ROUGH_MATCH: // nobody asks for this line yet
        return match_rating < 6000 && roll(3) < done.fouls_committed && (get_role_flags() & ROLE_DEFENDER) &&
               roll(4) + 15 < player->defender && done.goals == 0 && consistency < roll(6) && roll(50) + 30 < minutes;
    default: return true;
    }
}

bool tell_first_story(const MATCH_PLAYER &p, std::initializer_list<int> lines)
{
    for (int line : lines)
        if (p.event_applies(line)) {
            p.engine->add_event(line, p);
            return true;
        }
    return false;
}

void tell_quiet_game(const MATCH_PLAYER &p)
{
    tell_first_story(p, {ev::QUIET_AFTER_PRESS, ev::LOSES_INTERNATIONAL_FORM, ev::TIPPED_BUT_QUIET, ev::QUIET_DEBUT});
}

bool tell_good_game(const MATCH_PLAYER &p)
{
    return tell_first_story(p, {ev::ANSWERS_CRITICS, ev::ANSWERS_MANAGER, ev::KEEPS_INTERNATIONAL_FORM, ev::TIPPED_AND_SHINES,
                                ev::DESERVES_PRAISE, ev::FINE_DEBUT});
}

void tell_called_over(const MATCH_PLAYER &p, bool bad)
{
    // The game's rule: the nation of the opponents decides, not that of the player's club.
    if (bad && speaks_english(p.engine->club_of(other_side(p.side))->nation)) p.engine->add_side_event(ev::IN_TROUBLE, HOME_SIDE);
    p.engine->add_event(ev::CALLED_OVER, p);
}

enum WHO_COUNTS { THOSE_ON_THE_PITCH, ALL_WHO_PLAYED };
static double average_rating(FBK_MATCH_ENGINE &match, int side, WHO_COUNTS who)
{
    int sum = 0;
    int count = 0;
    for (const MATCH_PLAYER &p : match.side_players(side)) {
        if (who == ALL_WHO_PLAYED ? !p.took_part() : !p.on_pitch()) continue;
        sum += p.match_rating;
        count++;
    }
    return count ? double(sum) / count : 0;
}

/// The length of the club's run without losing or without winning, if it is long enough to be mentioned; else 0.
static int long_run(const COMP &comp, const CLUB *club, STREAK_KIND kind)
{
    const TEAM_STATS *row = comp.stats ? comp.stats->get_team_row(club) : nullptr;
    return row && roll(3) + 1 < row->played && roll(5) + 8 < row->streaks[kind].length ? row->streaks[kind].length : 0;
}

bool FBK_MATCH_ENGINE::context_event_fits(int side, int event_id, int &value)
{
    const COMP *comp = get_comp(fixture->comp);
    if (!ev::exists(event_id) || event_marks[side][event_id - ev::FIRST] || !comp) return false;
    const CLUB *club = club_of(side);
    const bool league = fixture->comp == club->current_division;
    const bool cup = fixture->comp.number() == club->continental_comp;
    const int lead = tie_state(side).lead();
    const bool settled = minute() > 30;
    const double rating = average_rating(*this, side, THOSE_ON_THE_PITCH);

    const auto winning = [&] { return lead > roll(3) && comp->has_stake_for_team(club); };
    const auto flopping = [&] { return lead < -roll(3) && rating < 6700 && comp->has_stake_for_team(club); };
    const auto story = [&](PRESS_CODE code) { return media->story_exists(nullptr, club, CLUB_STORY_TYPE, code, game_date); };
    const auto on_run = [&](STREAK_KIND kind) { return league && settled && (value = long_run(*comp, club, kind)) > 0; };

    switch (event_id) {
    case ev::LOOK_LIKE_CHAMPIONS:
        return league && winning() &&
               ((rating > 8000 && story(TITLE_FOR_AN_OUTSIDER)) || (rating > 7750 && story(TITLE_FOR_THE_LEADERS)) ||
                (rating > 7500 && story(TITLE_FOR_A_CHALLENGER)));
    case ev::LOOK_LIKE_CUP_WINNERS: return cup && winning() && rating > 7500 && story(CONTINENT_WITHIN_REACH);
    case ev::LOOK_LIKE_GOING_UP: return league && winning() && rating > 7500 && story(TIPPED_FOR_PROMOTION);
    case ev::LOOK_LIKE_GOING_DOWN: return league && settled && flopping() && story(TIPPED_FOR_THE_DROP);
    case ev::TITLE_HOPES_HURT:
        return league && settled && flopping() &&
               (story(TITLE_FOR_AN_OUTSIDER) || story(TITLE_FOR_THE_LEADERS) || story(TITLE_WRITTEN_OFF) ||
                story(TITLE_FOR_A_CHALLENGER));
    case ev::CUP_HOPES_HURT: return cup && flopping() && story(CONTINENT_WITHIN_REACH);
    case ev::PROMOTION_HOPES_HURT:
        return league && settled && flopping() && (story(TIPPED_FOR_PROMOTION) || story(PROMOTION_WRITTEN_OFF));
    case ev::FIGHT_TO_STAY_UP:
        return league && settled && winning() && rating > 7000 && (story(TIPPED_FOR_THE_DROP) || story(TIPPED_TO_ESCAPE));
    case ev::UNBEATEN_RUN_GOES_ON: return lead > roll(2) + 1 && on_run(WITHOUT_LOSING);
    case ev::WINLESS_RUN_GOES_ON: return lead < -1 - roll(2) && on_run(WITHOUT_WINNING);
    case ev::WINLESS_RUN_ENDING: return lead > roll(3) + 1 && on_run(WITHOUT_WINNING);
    case ev::UNBEATEN_RUN_IN_DANGER: return lead < -roll(3) && (minute() <= 75 || lead >= -1) && on_run(WITHOUT_LOSING);
    case ev::UNBEATEN_RUN_ENDING:
        return ((lead == -1 && minute() > 80) || (lead == -2 && minute() > 70 + roll(10))) && on_run(WITHOUT_LOSING);
    default: return true;
    }
}

void tell_club_story(FBK_MATCH_ENGINE &match, int scoring_side)
{
    // The numbers of these events have no gaps (match_event_ids.h). The first three are good news for the side.
    for (int line = ev::LOOK_LIKE_CHAMPIONS; line <= ev::UNBEATEN_RUN_ENDING; line++) {
        const bool good_news = line <= ev::LOOK_LIKE_GOING_UP || line == ev::FIGHT_TO_STAY_UP ||
                               line == ev::UNBEATEN_RUN_GOES_ON || line == ev::WINLESS_RUN_ENDING;
        const int side = good_news ? scoring_side : other_side(scoring_side);
        int value = 0;
        if (match.context_event_fits(side, line, value)) return match.add_side_event(line, side, value);
    }
}

static int song_of(const CLUB *club)
{
    static constexpr struct {
        NAME club;
        int song;
    } OWN_SONGS[] = {{key::LIVERPOOL, ev::SONG_1},        {key::MANCHESTER_UNITED, ev::SONG_2}, {key::GLASGOW_CELTIC, ev::SONG_3},
                     {key::GLASGOW_RANGERS, ev::SONG_4},  {key::ARSENAL, ev::SONG_5},           {key::CHELSEA, ev::SONG_6},
                     {key::TOTTENHAM_HOTSPUR, ev::SONG_7}};
    if (speaks_english(club->nation) && manager_manager->is_club_in_crisis(club)) return ev::CROWD_AGAINST_BOARD;
    for (const auto &own : OWN_SONGS)
        if (ref<CLUB>(club) == own.club && coin_toss()) return own.song;
    switch (club->nation ? club->nation->character : 0) {
    case NATION::CENTRAL_AMERICAN:
    case NATION::SOUTH_AMERICAN: return coin_toss() ? ev::CROWD_BOUNCES : ev::CARNIVAL;
    case NATION::SOUTHERN_EUROPEAN: return coin_toss() ? ev::CROWD_BOUNCES : ev::DRUMS;
    case NATION::BRITISH: return ev::CROWD_IN_VOICE;
    default: return 0;
    }
}

void tell_crowd(FBK_MATCH_ENGINE &match)
{
    // The crowd does not sing before a corner, a penalty or a direct free kick near the goal.
    if (match.restart == RESTART::CORNER || match.restart == RESTART::PENALTY) return;
    if (match.restart == RESTART::DIRECT_FREE_KICK && grid_distance(match.ball, target_goal(match.possession_side)) < 5) return;

    // Nobody in the world has the name below, but a human can give it to his manager.
    const STAFF *manager = match.club_of(HOME_SIDE)->manager;
    if (match.tie_state(HOME_SIDE).lead() <= 0 && chance_1_in(10) && manager && format_staff_name(manager) == "Joost Halvard")
        return match.add_side_event(ev::CROWD_AGAINST_MANAGER, HOME_SIDE);
    for (int side : {HOME_SIDE, AWAY_SIDE}) {
        // The supporters of a side that is behind sing the most.
        const int lead = match.tie_state(side).lead();
        const bool sings = (lead < 0 && !chance_1_in(1 - lead)) || chance_1_in(5 + lead);
        if (!sings) continue;
        if (const int song = song_of(match.club_of(side))) match.add_side_event(song, side);
        return;
    }
}

/// The line for a side that has won something with this match, else 0.
static int triumph_of(const FBK_MATCH_ENGINE &match, int side)
{
    const FIXTURE &fixture = *match.fixture;
    const TIE_STATE tie = match.tie_state(side);
    const bool through = tie.lead() > 0 && !tie.first_leg && !(fixture.tie_rules & (SERIES_BY_WINS | SERIES_BY_POINTS));
    if (!fixture.comp) return 0;
    if (is_club_league_comp(fixture.comp)) {
        const LEAGUE *league = dynamic_cast<const LEAGUE *>(get_comp(fixture.comp));
        return league && league->title_decided(match.club_of(side), fixture) ? ev::CHAMPIONS : 0;
    }
    if (!through || fixture.stage_code != 0) return 0;
    // A second leg has another code. Nothing is announced after it, since many of them only end a part of a competition.
    if (fixture.round_code == FINAL) return ev::CHAMPIONS;
    return fixture.round_code == SEMI_FINAL ? ev::IN_THE_FINAL : 0;
}

/// The worse the side has played, the better the opponent may have been. With an average rating of 6 it disappoints against a club of
/// lower reputation, with 5 against one of less than twice its own. Away, its own reputation counts a fifth less.
static bool has_disappointed(FBK_MATCH_ENGINE &match, int side)
{
    const double rating = average_rating(match, side, ALL_WHO_PLAYED) / 1000;
    const double expected = match.club_of(side)->reputation * (side == HOME_SIDE ? 1 : 0.8);
    return rating < (side == HOME_SIDE ? 7 : 6.67) && (rating / 2 - 2) * match.club_of(other_side(side))->reputation < expected;
}

void announce_full_time(FBK_MATCH_ENGINE &match)
{
    const int triumphs[] = {triumph_of(match, HOME_SIDE), triumph_of(match, AWAY_SIDE)};
    for (int side : {HOME_SIDE, AWAY_SIDE}) {
        if (triumphs[side]) match.add_side_event(triumphs[side], side);
        else if (match.shown && match.tie_state(side).lead() > 0) match.add_side_event(ev::HAVE_WON, side);
        else if (match.shown && has_disappointed(match, side)) match.add_side_event(ev::HAVE_DISAPPOINTED, side);
    }
    if (!match.golden_goal && triumphs[HOME_SIDE] == 0 && triumphs[AWAY_SIDE] == 0)
        match.add_side_event(ev::FULL_TIME, HOME_SIDE);
}
