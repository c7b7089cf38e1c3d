// Saves, goals, and balls that fly toward a goal without a shot.
#include "game/match/play/shots.h"

#include "engine/steps.h"
#include "game/match/commentary/match_stories.h"
#include "game/match/match_tuning.h"
#include "game/match/play/fouls.h"

/// The shot's share, in percent, of the sum of its own score and the goalkeeper's. Above these limits it is a goal, is parried,
/// or is turned behind the goal.
constexpr float GOAL_PERCENT = 71;
constexpr float PARRY_PERCENT = 61;
constexpr float CORNER_PERCENT = 51;

static SAVE_KIND kind_of_save(float percent)
{
    if (percent > GOAL_PERCENT) return SAVE_KIND::NO_SAVE;
    if (percent > PARRY_PERCENT) return SAVE_KIND::PARRY;
    return percent > CORNER_PERCENT ? SAVE_KIND::TURNED_BEHIND : SAVE_KIND::CATCH;
}

SAVE_KIND judge_save(const SAVE &save, int score)
{
    const PITCH_CONDITION pitch = save.keeper->engine->conditions;
    float percent = score * 100.0f / std::max(save.value + score, 1);
    // A wet ball is hard to hold, but that alone never makes a goal of a save.
    if (percent <= GOAL_PERCENT - 3 && (pitch == PITCH_DAMP || pitch == PITCH_WATER_LOGGED)) percent += 2;
    return kind_of_save(percent);
}

void credit_fine_save(const SAVE &save)
{
    MATCH_PLAYER &keeper = *save.keeper;
    if (save.is_good()) {
        keeper.match_rating += int(350 * tuning::WORTH_OF_FINE_SAVES);
        if (chance_1_in(keeper.consistency * 20 + 50)) keeper.adjust_temperament(roll(4));
    } else if (save.is_great()) {
        keeper.match_rating += int(600 * tuning::WORTH_OF_FINE_SAVES);
        if (chance_1_in(keeper.consistency * 20 + 20)) keeper.adjust_temperament(roll(7));
    }
}

void tell_save(const SAVE &save, SAVE_KIND kind)
{
    const bool held = kind == SAVE_KIND::CATCH;
    int line = kind == SAVE_KIND::PARRY ? ev::PARRIES : ev::TURNS_BEHIND;
    if (held) line = ev::SAVES;
    if (save.is_good()) line = held ? ev::GOOD_CATCH : ev::GOOD_SAVE;
    if (save.is_great()) line = held ? ev::GREAT_CATCH : ev::GREAT_SAVE;
    save.keeper->engine->add_event(line, *save.keeper);
    if (save.is_great()) tell_good_game(*save.keeper);
}

void tell_keeper_goes_across(const SAVE &save)
{
    if (!save.hampered && save.position == SAVE::IN_POSITION && chance_1_in(50))
        save.keeper->engine->add_event(ev::KEEPER_GOES_ACROSS, *save.keeper);
}

void tell_keeper_had_no_time(const SAVE &save)
{
    if (save.is_helpless()) save.keeper->engine->add_event(ev::KEEPER_HELPLESS, *save.keeper);
}

void follow_save(const SAVE &save, SAVE_KIND kind, bool unsettles)
{
    MATCH_PLAYER &keeper = *save.keeper;
    FBK_MATCH_ENGINE &match = *keeper.engine;
    match.last_passer = nullptr;
    if (kind == SAVE_KIND::CATCH) {
        keeper.action_delay += roll(3);
        if (!in_own_box(keeper)) keeper.place_in_cell(own_goal(keeper.side));
        match.side_has_ball[keeper.side] = false;
        keeper.take_ball();
    } else if (kind == SAVE_KIND::PARRY) {
        keeper.action_delay += roll(3) + 1;
        ball_runs_loose(match, own_goal(keeper.side),
                        {.spread = 0, .side = keeper.side, .stays_in = true, .unsettles = unsettles});
        match.rebound = true;
    } else {
        match.ball = {CENTRE_COL + (coin_toss() ? 2 : -2), row_at_depth(keeper.side, -1)};
        ball_out_of_play(match, keeper.side);
    }
}

void rebound_from_woodwork(const SAVE &save, int side, bool unsettles)
{
    MATCH_PLAYER &keeper = *save.keeper;
    FBK_MATCH_ENGINE &match = *keeper.engine;
    ball_runs_loose(match, own_goal(keeper.side), {.spread = 2, .side = side, .stays_in = true, .unsettles = unsettles});
    keeper.action_delay += roll(3);
    match.rebound = true;
}

static void disallow_goal(const GOAL &goal)
{
    MATCH_PLAYER &p = goal.forced_by ? *goal.forced_by : *goal.scorer;
    FBK_MATCH_ENGINE &match = *p.engine;
    const int lead = match.tie_state(goal.side).lead();
    match.add_event(goal.doubtful_line, *goal.scorer);
    match.add_side_event(ev::DISALLOWED, goal.side);
    call_pending_foul(match);
    if ((lead == 0 || lead == 1) && chance_1_in(40)) match.add_side_event(ev::FURIOUS, goal.side);
    if (p.side != goal.side) return;
    scale_pressure(p, 1.45f);
    check_misconduct(p);
}

static void credit_assist(MATCH_PLAYER &p)
{
    p.done.assists++;
    p.match_rating += 275;
}

/// The player's shot went in off a defender.
static void credit_forced_goal(MATCH_PLAYER &p)
{
    credit_assist(p);
    if (chance_1_in(p.consistency * 20 + 50)) p.adjust_temperament(roll(4));
    p.match_rating = std::max(p.match_rating, p.done.assists * 500 + 4500);
}

/// How much the scorer's morale may gain by the beauty of his goal. The game's rule: a GOAL_OF_THE_SEASON adds nothing here.
static int get_delight(int line)
{
    switch (line) {
    case ev::BRILLIANT_GOAL:
    case ev::FINE_MOVE_BRILLIANT_FINISH:
    case ev::SOLO_GOAL: return 8;
    case ev::GOOD_GOAL:
    case ev::WELL_TAKEN_GOAL: return 6;
    case ev::TEAM_GOAL: return 4;
    default: return 0;
    }
}

static void credit_scorer(const GOAL &goal)
{
    MATCH_PLAYER &p = *goal.scorer;
    FBK_MATCH_ENGINE &match = *p.engine;
    p.done.goals++;
    p.done.penalties_scored += goal.penalty;
    for (int &figure : p.career_figures) figure++; // unknown ones stay negative
    // Ratings are in thousandths: a scorer gets at least 6 for one goal and 7 for two. A ball that went in off him without a shot
    // counts for little.
    if (goal.shot) p.match_rating = std::max(p.match_rating + (goal.penalty ? 700 : 650), p.done.goals * 1000 + 5000);
    else p.match_rating += 137;
    if (goal.shot && chance_1_in(p.consistency * 20 + 20)) p.adjust_temperament(roll(8));
    if (const int delight = get_delight(goal.line)) p.adjust_temperament(roll(delight));

    if (goal.penalty) {
        if (match.fouled_player && match.fouled_player != &p && match.fouled_player->side == p.side)
            match.fouled_player->done.assists++;
    } else if (goal.shot && match.completed_passer && match.completed_receiver == &p) {
        credit_assist(*match.completed_passer);
        if (!goal.chance_credited) credit_chance(p, 225);
    }
}

static void blame_keeper(const GOAL &goal)
{
    MATCH_PLAYER &keeper = *goal.save.keeper;
    keeper.done.goals_conceded++;
    if (!goal.penalty) keeper.match_rating -= 500;
    // If he reacted too late, he is blamed for that as well, and the more the further away the scorer was.
    if (goal.save.hampered)
        keeper.match_rating -= goal.shot ? std::min(int((get_goal_distance(*goal.scorer) + 0.25f) * 300), 1000) : 600;
}

static void tell_landmark(const MATCH_PLAYER &p)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const auto [club, country, league, career, season] = p.career_figures;
    if (p.debut && p.done.goals == 1) {
        if (!tell_first_story(p, {ev::FINE_DEBUT_AND_GOAL})) match.add_event(ev::DEBUT_GOAL, p, 1);
        return;
    }
    const struct {
        bool reached;
        int line, figure;
    } landmarks[] = {
        {club == 1, ev::FIRST_FOR_CLUB, club},
        {country == 1 || country % 10 == 0, ev::INTERNATIONAL_LANDMARK, country},
        {career == 1, ev::FIRST_OF_CAREER, career},
        {club == 50 || club % 100 == 0, ev::CLUB_LANDMARK, club},
        {league != club && (league == 50 || league % 100 == 0), ev::LEAGUE_LANDMARK, league},
        {career != league && career % 100 == 0, ev::CAREER_LANDMARK, career},
        {season == 1 || season % 5 == 0, ev::SEASON_LANDMARK, season},
    };
    for (const auto &landmark : landmarks) // only the first one is told; an unknown figure is negative
        if (landmark.reached && landmark.figure > 0) return match.add_event(landmark.line, p, landmark.figure);
}

static void tell_of_scorer(const GOAL &goal)
{
    const MATCH_PLAYER &p = *goal.scorer;
    FBK_MATCH_ENGINE &match = *p.engine;
    if (p.done.goals == 3) match.add_event(p.debut ? ev::DEBUT_HAT_TRICK : ev::HAT_TRICK, p);
    if (goal.yards >= 20)
        match.add_event(by_steps<int>(goal.yards, {{40, ev::FROM_VERY_FAR}, {25, ev::FROM_FAR}}, ev::FROM_DISTANCE), p,
                        goal.yards);
    tell_landmark(p);
    if (goal.shot)
        tell_first_story(p, {ev::ANSWERS_CRITICS, ev::ANSWERS_MANAGER, ev::PLENTY_OF_CHANCES, ev::KEEPS_INTERNATIONAL_FORM,
                             ev::TIPPED_AND_SHINES, ev::DESERVES_PRAISE, ev::FINE_DEBUT});
}

/// Tells what the goal means for the match, which makes the other side angrier. If there is nothing to tell, only a goal without
/// a shot does so. The goal has already been counted. The game's rule: of late equalisers in a second leg only those without a
/// shot are told.
static void tell_what_it_means(FBK_MATCH_ENGINE &match, int side, bool after_shot)
{
    const TIE_STATE tie = match.tie_state(side);
    const int lead = tie.own - tie.opponent; // `tie.lead()` is also 1 if the side leads only on away goals
    const int minute = match.minute();
    const bool normal_time = match.period_end == END_OF_SECOND_HALF;
    const auto from = [&](int in_normal_time, int in_extra_time) {
        return normal_time ? minute >= in_normal_time : minute >= in_extra_time;
    };
    const auto tell = [&](int line, float blow, int value = 0) {
        match.add_side_event(line, side, value);
        scale_side_pressure(match, other_side(side), blow);
    };
    const auto annoy = [&] {
        if (!after_shot) scale_side_pressure(match, other_side(side), 1.25f);
    };
    const bool last_minutes = from(85, 115);
    const int worth_telling_from = lead == -1 ? 70 : 60; // the first minute for a remark if the side is still behind
    if (match.golden_goal) return match.add_side_event(ev::GOLDEN_GOAL, side);

    if (tie.first_leg) annoy();
    else if (lead == 2 && from(70, 106)) tell(ev::SETTLES_IT, 1.55f);
    else if (tie.lead() == 1 && from(80, 110)) tell(ev::LATE_WINNER, 1.45f);
    else if (tie.away_goals_win && minute < 80) tell(ev::AHEAD_ON_AWAY_GOALS, 1.45f);
    else if (lead == 0 && !tie.away_goals_win && from(70, 90) && !(after_shot && tie.second_leg)) {
        const int men = match.count_players_on_pitch(side);
        if (men >= match.count_players_on_pitch(other_side(side)))
            tell(last_minutes ? ev::LAST_GASP_EQUALISER : ev::LATE_EQUALISER, last_minutes ? 1.45f : 1.35f);
        else
            tell(last_minutes ? ev::LAST_GASP_EQUALISER_SHORT_HANDED : ev::LATE_EQUALISER_SHORT_HANDED,
                 last_minutes ? 1.65f : 1.4f, men);
    } else if ((lead == -1 || lead == -2) && from(tie.own > 1 ? 80 : worth_telling_from, 90))
        tell(last_minutes ? ev::TOO_LATE : ev::STILL_A_CHANCE, 1);
    else annoy();
}

/// Tells that the match has become a rout, or that a close match has the crowd on edge. The game's rules: after a shot this is
/// the opponents' crowd, otherwise that of the side that has scored, and only in English-speaking nations.
static void tell_crowd_after_goal(FBK_MATCH_ENGINE &match, int side, bool after_shot)
{
    const TIE_STATE tie = match.tie_state(side);
    const int crowd = after_shot ? other_side(side) : side, lead = tie.own - tie.opponent;
    const bool close = lead == 0 || lead == (after_shot ? -1 : 1) || tie.away_goals_win;
    if (!speaks_english(match.club_of(crowd)->nation)) return;
    if (lead > roll(5) + 2 && chance_1_in(after_shot ? 2 : 7)) match.add_side_event(ev::ROUT, crowd);
    else if (close && outrolls(match.minute(), after_shot ? 50 : 120)) match.add_side_event(ev::CROWD_ON_EDGE, crowd);
}

static void count_goal(FBK_MATCH_ENGINE &match, int side)
{
    SIDE_STATS &stats = match.side_stats[side];
    stats.goals++;
    if (match.move_origin == MOVE_ORIGIN::CORNER) stats.goals_from_corners++;
    else if (match.move_origin == MOVE_ORIGIN::FREE_KICK_SHOT) stats.goals_from_direct_free_kicks++;
    else if (match.move_origin != MOVE_ORIGIN::OPEN_PLAY) stats.goals_from_indirect_free_kicks++;
    match.add_side_rating(side, 150);
    match.add_side_rating(other_side(side), -135);
    match.golden_goal = match.golden_goal_on();
}

void score_goal(const GOAL &goal)
{
    MATCH_PLAYER &p = *goal.scorer;
    FBK_MATCH_ENGINE &match = *p.engine;
    const MATCH_PLAYER &keeper = *goal.save.keeper;
    const bool own_goal = p.side != goal.side, after_shot = goal.shot || goal.forced_by;
    match.events->add_event(ev::IN_THE_NET, match, own_goal ? -1 : p.squad_no, goal.side, -1, 0, 0);
    if (advantage_pending(match)) {
        if (match.advantage.offender->side == goal.side) return disallow_goal(goal);
        clear_advantage(match); // the goal was a better advantage than a free kick
    }

    count_goal(match, goal.side);
    blame_keeper(goal);
    if (!own_goal) credit_scorer(goal);
    if (goal.forced_by) credit_forced_goal(*goal.forced_by);
    const float relief = goal.shot ? 0.02f : 0.1f; // a scorer forgets nearly all his anger
    scale_pressure(p, own_goal ? 1.7f : relief);

    match.add_event(goal.line, p);
    if (!own_goal) tell_of_scorer(goal);
    if (!match.keeper_beaten && goal.save.position != SAVE::IN_POSITION)
        match.add_event(ev::KEEPER_OUT_OF_POSITION, keeper, goal.save.position);
    tell_what_it_means(match, goal.side, after_shot);
    tell_keeper_had_no_time(goal.save);
    tell_club_story(match, goal.side);
    tell_crowd_after_goal(match, goal.side, after_shot);

    award_restart(match, RESTART::KICK_OFF, other_side(goal.side), match.ball);
    match.kickoff_announced = false;
}

void deflect_at_goal(MATCH_PLAYER &p, float weakness)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const int side = match.ball == target_net(HOME_SIDE) ? HOME_SIDE : AWAY_SIDE;
    const bool own_goal = side != p.side;
    // Each line for a ball beside the goal is followed by the one for a ball over it.
    const bool high = match.ball_state >= ball::HIGH;
    const int strength = int(roll_minus(1000, 2000) * (match.ball_speed + 1) / std::max(weakness, 1.0f));
    const int short_by = ON_TARGET - strength;
    MATCH_PLAYER &keeper = *match.find_goalkeepers(other_side(side));
    const SAVE save = &keeper == &p ? SAVE{&keeper} : get_save_score(keeper, p.cell(), high, act::NONE);
    const int near_thing = own_goal ? ev::NEARLY_OWN_GOAL : ev::NEARLY_FLUKE;
    if (!own_goal && !advantage_pending(match)) p.done.count_shot(short_by < 0);

    if (short_by > 6) {
        if (!own_goal && short_by <= 50) match.add_event((short_by > 10 ? ev::PAST_POST : ev::JUST_WIDE) + high, p);
    } else if (short_by >= 0) {
        match.add_event(ev::HITS_POST + high, p);
        tell_keeper_had_no_time(save);
        match.add_event(near_thing, p);
        rebound_from_woodwork(save, p.side);
    } else if (const SAVE_KIND kind = kind_of_save(100 * strength / (save.value + strength)); kind != SAVE_KIND::NO_SAVE) {
        credit_fine_save(save);
        if (kind != SAVE_KIND::TURNED_BEHIND) keeper.match_rating += kind == SAVE_KIND::CATCH ? 200 : 140;
        tell_save(save, kind);
        match.add_event(near_thing, p);
        follow_save(save, kind);
    } else {
        if (&keeper != &p) tell_keeper_goes_across(save);
        if (own_goal) score_goal({side, &p, save, ev::OWN_GOAL, ev::DOUBTFUL_OWN_GOAL});
        else score_goal({side, &p, save, ev::FLUKE_GOAL, ev::DOUBTFUL_FLUKE});
    }
}
