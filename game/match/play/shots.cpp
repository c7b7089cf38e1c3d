// Plays a shot, from the decision to shoot until the ball is dead, held, loose or in the net.
//
// `shoot`, at the end, lists the steps.
#include "game/match/play/shots.h"

#include "game/match/commentary/match_stories.h"
#include "game/match/match_tuning.h"
#include "game/match/play/fouls.h"
#include "game/match/play/passes.h"

#include <utility>

namespace {
/// A move or a run with more momentum than this is worth a special line of commentary. A completed pass brings 240.
constexpr int GREAT_MOMENTUM = 1680, FINE_MOMENTUM = 1080;
/// A shot with a lower score misses the goal by a long way.
constexpr int HOPELESS_SHOT = 10;

struct SHOT {
    FBK_MATCH_ENGINE &match;
    MATCH_PLAYER &p;
    ATTEMPT attempt;
    PRESSING pressing;
    SAVE save;
    bool high = false; ///< toward the crossbar, not the post
    bool shootout = false;
    bool counts = true; ///< for his rating: false in a shoot-out, and while an offence of his side is pending
    bool after_great_run = false;
    bool chance_credited = false;
    int room = 0;     ///< his `holder_bonus` when he shot
    int own_work = 0; ///< the momentum of his run
    int yards = 0;
    MATCH_PLAYER *deflected_by = nullptr;
    bool stopped_on_line = false;

    bool is(act::CODE type) const { return attempt.type == type; }
    bool is_penalty() const { return is(act::PENALTY_KICK); }
    bool is_dead_ball() const { return is_penalty() || is(act::FREE_KICK_SHOT); }
    bool is_header() const { return is(act::HEADER) || is(act::DIVING_HEADER); }
    /// A shot with a higher score is on target.
    int limit() const { return is_penalty() ? 120 : ON_TARGET; }
};
} // namespace

static bool goes_high(act::CODE type)
{
    switch (type) {
    case act::LOW_SHOT:
    case act::DIVING_HEADER: return false;
    case act::RISING_SHOT:
    case act::CHIP:
    case act::LOB: return true;
    case act::VOLLEY:
    case act::HALF_VOLLEY:
    case act::CURLED_SHOT: return !chance_1_in(3);
    case act::TAP_IN: return chance_1_in(4);
    default: return coin_toss();
    }
}

bool credit_chance(const MATCH_PLAYER &p, int gain)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    MATCH_PLAYER *passer = match.completed_passer;
    if (!passer || match.completed_receiver != &p) return false;
    // The taker of a corner or a free kick gets no credit for the chance.
    if (passer->last_action == act::CORNER_KICK || passer->last_action == act::FREE_KICK_PASS) return true;
    passer->done.chances_created++;
    passer->match_rating += p.holder_bonus / 3 + gain;
    match.attack_momentum += 275;
    return true;
}

/// Carries out the challenge. True if it prevents the shot, or if the referee stops play.
static bool lose_shot_to(const SHOT &shot, const CHALLENGE &challenge)
{
    MATCH_PLAYER &p = shot.p;
    const bool gets_it_away = shot.attempt.score > challenge.score;
    DUEL_VERDICT verdict;
    if (challenge.score >= p.control) verdict = judge_duel(challenge, p, 50);
    if (verdict.whistle) return true;
    count_challenge(challenge);
    if (gets_it_away) {
        challenge.by->action_delay += challenge.own_delay;
        return false;
    }
    if (win_ball(challenge, p, challenge.score - shot.attempt.score, verdict.appeal) && in_target_box(p))
        challenge.by->done.blocks_in_area++;
    return true;
}

static void set_the_scene(const SHOT &shot)
{
    const MATCH_PLAYER &p = shot.p;
    const act::CODE touch = p.last_action;
    const bool just_received =
        touch == act::BRING_DOWN || touch == act::TRAP || touch == act::JUMP || touch == act::CLIMB || touch == act::HANDBALL;
    if (in_target_box(p) && shot.pressing.count == 0 && just_received) shot.match.add_event(ev::ALONE_IN_BOX, p);
    else if (!in_target_box(p) && is_goal_column(p.grid_x) && shot.yards >= 20 && shot.yards <= 35 && chance_1_in(10))
        shot.match.add_event(ev::FORWARD_IN_MIDDLE, p, shot.yards);
}

static void tell_shot(SHOT &shot, MATCH_PLAYER::FOOT foot)
{
    const MATCH_PLAYER &p = shot.p;
    const MATCH_PLAYER &keeper = *shot.save.keeper;
    int line = shot.attempt.line;
    if (shot.is(act::CHIP) || shot.is(act::LOB)) {
        const bool spotted = shot.save.position == SAVE::OFF_HIS_LINE && distance_to_cell(p, keeper.cell()) > 1.5f;
        if (spotted) shot.match.add_event(ev::SEES_KEEPER_OFF_LINE, p, keeper);
        shot.match.add_event(line + !spotted, p, keeper); // the line after it names the goalkeeper
        // The game's rule: only a chip or a lob spares him `catch_keeper_out`. `get_save_score` counts his place for all shots.
        shot.save.position = SAVE::IN_POSITION;
        return;
    }
    const bool has_foot_lines = line == ev::LOW_SHOT || line == ev::POWER_SHOT || line == ev::VOLLEY || line == ev::HALF_VOLLEY ||
                                line == ev::RISING_SHOT;
    if (has_foot_lines && foot != MATCH_PLAYER::NO_FOOT && (foot != p.stronger_foot || chance_1_in(10))) line += 1 + foot;
    shot.match.add_event(line, p);
}

/// Checks for offside. True if play has stopped. After an offside it usually goes on, but `score_goal` then disallows
/// a goal.
static bool call_offside(SHOT &shot)
{
    MATCH_PLAYER *flagged = shot.match.referee.check_offside(shot.p, target_goal(shot.p.side).row, MATCH_OFFICIAL::SHOT_AT_GOAL);
    if (!flagged) return false;
    if (chance_1_in(500)) give_offside(*flagged, flagged->cell(), ev::OFFSIDE);
    else play_on_after_offside(*flagged);
    shot.counts = false;
    return ball_is_dead(shot.match);
}

enum class BLOCK { NONE, STOPPED, DEFLECTED };

static int line_for_touch(const MATCH_PLAYER &p, const SHOT &shot, bool cleared_off_line)
{
    if (is_goalkeeper(p)) return ev::KEEPER_TOUCHES;
    if (cleared_off_line) return ev::HIT_ON_LINE;
    return shot.is_header() ? ev::TOUCHES_HEADER : ev::TOUCHES_SHOT;
}

static BLOCK try_block(MATCH_PLAYER &p, const SHOT &shot)
{
    // Indexed by the height of the ball. The difficulty of reaching it is drawn below this number.
    static constexpr int OUT_OF_REACH[] = {300, 400, 500, 1000, 1800};
    constexpr int CLEAR_SAVE = 200;
    FBK_MATCH_ENGINE &match = shot.match;
    const bool on_line = p.cell() == own_goal(p.side);
    if (&p == &shot.p || is_busy(p) || (is_goalkeeper(p) && depth_of(p) == 0))
        return BLOCK::NONE; // on his line he tries a save instead
    const int height = std::clamp<int>(match.ball_state, ball::ON_GROUND, ball::HIGH);
    const int difficulty = int(roll(OUT_OF_REACH[height]) / (distance_to_cell(shot.p, p.cell()) + 1));
    if (p.side == shot.p.side) {
        if (!chance_1_in(difficulty + 100)) return BLOCK::NONE;
        match.add_event(ev::HITS_TEAM_MATE, p);
        match.attack_momentum -= 300;
        ball_runs_loose(match, p.cell(), {.spread = 1, .side = p.side});
        return BLOCK::STOPPED;
    }
    if (p.work_rate_roll == 0) return BLOCK::NONE;

    const act::CODE action = choose_stop(p, height);
    const int strength = std::max(shot.attempt.score, 0);
    const int margin = roll(p.action_values[action] * (action == act::HANDBALL ? 2 : 1)) - strength / 3 - difficulty;
    if (margin < -100) p.action_delay += roll(2);
    if (margin < 0) return BLOCK::NONE;

    const bool goal_bound = roll(150) + 200 < strength;
    if (judge_handball(p, action, goal_bound ? 0 : 5, goal_bound && on_line)) return BLOCK::STOPPED;
    p.done.blocks++;
    p.last_action = action;
    const bool saves_goal = on_line && shot.attempt.score > shot.limit();
    if (margin >= 400) {
        p.match_rating += 30;
        p.action_delay++;
        const int block = shot.is_header() ? ev::BLOCKS_HEADER : ev::BLOCKS_SHOT;
        match.add_event(saves_goal ? ev::STOPS_ON_LINE : block, p);
        p.take_ball();
        return BLOCK::STOPPED;
    }
    p.match_rating += 20;
    p.action_delay += 1 + roll(2);
    match.attack_momentum -= 300;
    if (!saves_goal && chance_1_in(tuning::DEFLECTION_FLIES_ON_ODDS)) return BLOCK::DEFLECTED;
    match.add_event(line_for_touch(p, shot, saves_goal && margin > CLEAR_SAVE), p);
    ball_runs_loose(match, p.cell(), {.spread = roll(3), .side = p.side, .off = saves_goal ? nullptr : &p});
    return BLOCK::STOPPED;
}

/// True if the shot has been stopped on its way.
static bool walk_shot_path(SHOT &shot)
{
    const GRID_CELL goal = target_goal(shot.p.side);
    if (shot.p.cell() == goal) return false;
    for (GRID_CELL cell : GRID_LINE(shot.p.cell(), goal)) {
        const int first = roll(2);
        for (int side : {first, other_side(first)})
            for (MATCH_PLAYER *in_way : occupants(shot.match, cell, side)) {
                const BLOCK block = try_block(*in_way, shot);
                if (block == BLOCK::NONE) continue;
                if (block == BLOCK::DEFLECTED) shot.deflected_by = in_way;
                else shot.stopped_on_line = cell == goal;
                return block == BLOCK::STOPPED;
            }
    }
    return false;
}

static void deflect(SHOT &shot)
{
    MATCH_PLAYER &p = *shot.deflected_by;
    const int deflection = shot.is_header() ? ev::HEADER_DEFLECTED : ev::SHOT_DEFLECTED;
    shot.match.add_event(is_goalkeeper(p) ? ev::KEEPER_TOUCHES : deflection, p);
    set_last_touch_side(shot.match, p.side);
    shot.attempt.score += roll_minus(1000, 2000);
    shot.p.shot_estimate = 0;
    if (is_goalkeeper(p)) shot.save.value = 0;
}

static void count_shot(const SHOT &shot, bool on_target)
{
    if (shot.shootout) return;
    if (shot.counts || !advantage_pending(shot.match)) shot.p.done.count_shot(on_target);
    else shot.match.unjudged_shots.push_back({&shot.p, on_target});
}

/// A miss costs the player more if the chance was good, and perhaps his morale, too.
static void regret_miss(const SHOT &shot)
{
    MATCH_PLAYER &p = shot.p;
    const int waste = std::clamp(p.shot_estimate - shot.attempt.score + 240, 0, 200);
    p.match_rating -= waste;
    if (chance_1_in(p.person->pressure)) p.adjust_temperament(-waste / 50);
}

static void rate_shot(const SHOT &shot, bool on_target)
{
    MATCH_PLAYER &p = shot.p;
    p.done.penalties_taken += shot.is_penalty();
    // A goal makes up for this (`credit_scorer`).
    p.match_rating -= shot.is_penalty() ? 1000 : 150;
    if (on_target) {
        const int clean_strike = roll(shot.attempt.score) < 10 ? 1 : 2;
        p.match_rating += clean_strike * (shot.is_penalty() ? 200 : 110);
    } else regret_miss(shot);
}

/// A shot from a distance gives the other players time to act.
static void let_ball_fly(const SHOT &shot)
{
    FBK_MATCH_ENGINE &match = shot.match;
    match.ball = target_goal(shot.p.side);
    if (shot.shootout || roll(15) + 25 >= shot.yards) return;
    const int height = std::exchange(match.ball_state, ball::SHOT); // so that nobody picks up the ball
    for (MATCH_PLAYER &p : match.players)
        if (p.on_pitch() && &p != &shot.p && p.action_delay == 0) player_turn(p);
    match.ball_state = height;
}

/// A goalkeeper who is out of position loses rating for any shot, and is easier to beat.
static void catch_keeper_out(SHOT &shot, bool on_target)
{
    MATCH_PLAYER &keeper = *shot.save.keeper;
    if (shot.counts) {
        keeper.match_rating -= 800;
        if (chance_1_in(keeper.person->pressure * 20 + 10)) keeper.adjust_temperament(-roll(3));
    }
    if (!on_target) return;
    const int side = shot.p.side;
    // The game's rule: from the right of the goalkeeper, as the attackers see it, a shot gains up to 400 more.
    shot.attempt.score += 190 + (lane_of(side, shot.p.grid_x) > lane_of(side, keeper.grid_x) ? roll(400) : 0);
}

/// How much the shot itself adds to the scorer's own work. A good shot from a poor chance against a good goalkeeper adds the
/// most.
static int brilliance_of(const SHOT &shot)
{
    float weight = 1;
    switch (shot.attempt.type) {
    case act::OVERHEAD_KICK: weight = 5.5f; break;
    case act::FREE_KICK_SHOT: weight = 3; break;
    case act::VOLLEY: weight = 2.5f; break;
    case act::CHIP:
    case act::DIVING_HEADER: weight = 2.25f; break;
    case act::LOB: weight = 2; break;
    case act::HALF_VOLLEY: weight = 1.75f; break;
    case act::RISING_SHOT:
    case act::CURLED_SHOT: weight = 1.5f; break;
    case act::TAP_IN: weight = 0.5f; break;
    default: break;
    }
    const int value = shot.save.value + shot.attempt.score - shot.p.shot_estimate - (shot.save.hampered ? 200 : 100);
    return int(value >= 0 ? value * weight : value / weight);
}

/// After a poor shot under pressure, mostly tells which defenders disturbed the player.
static void tell_pressing(const SHOT &shot, int rarity_of_silence)
{
    FBK_MATCH_ENGINE &match = shot.match;
    const auto [first, second] = shot.pressing.strongest;
    const int count = bool(first) + bool(second);
    if (shot.room >= -135 || shot.is(act::TAP_IN) || chance_1_in(count * count + rarity_of_silence)) return;
    if (count == 0 || (count == 2 && coin_toss())) return match.add_event(ev::HAD_NO_ROOM, shot.p);
    if (count == 1) match.add_event(ev::PUT_OFF_BY_ONE, shot.p, *first);
    else match.add_event(ev::PUT_OFF_BY_TWO, *first, *second);
    if (!tell_good_game(*first) && second) tell_good_game(*second);
}

static void tell_chances_story(const MATCH_PLAYER &p) { tell_first_story(p, {ev::PLENTY_OF_CHANCES, ev::STARVED_OF_CHANCES}); }

static void tell_waste(const SHOT &shot, bool hopeless)
{
    const MATCH_PLAYER &p = shot.p;
    const bool near_tap_in = shot.is(act::TAP_IN) && !hopeless;
    const bool sitter = p.shot_estimate > (near_tap_in ? 175 : 350);
    if (shot.after_great_run) {
        shot.match.add_event(ev::SPOILS_FINE_RUN, p);
        if (!hopeless) tell_pressing(shot, 4);
    } else if (shot.match.attack_momentum > GREAT_MOMENTUM) tell_pressing(shot, 4);
    else if (p.shot_estimate <= 250 && !near_tap_in) {
        if (shot.limit() - shot.attempt.score <= 60) tell_keeper_had_no_time(shot.save);
        tell_pressing(shot, 4);
    } else {
        const int miss = hopeless ? ev::POOR_FINISH : ev::SHOULD_HAVE_SCORED;
        const bool third_goal = sitter && p.done.goals == 2 && (!hopeless || shot.match.minute() > 50);
        shot.match.add_event(third_goal ? ev::MISSES_HAT_TRICK : miss, p, p.done.goals);
        if (!third_goal || !hopeless) tell_quiet_game(p);
    }
}

static void tell_near_thing(const SHOT &shot)
{
    if (shot.is_penalty() || shot.deflected_by) return;
    if (shot.after_great_run) shot.match.add_event(ev::NEARLY_GREAT_GOAL, shot.p);
    else if (shot.yards >= 25 && shot.p.shot_estimate < 50) shot.match.add_event(ev::CLOSE_FROM_DISTANCE, shot.p, shot.yards);
}

/// Tells that a penalty has failed. The next line tells how.
static void tell_failure(const SHOT &shot)
{
    if (shot.shootout) {
        shot.match.add_event(ev::SHOOTOUT_MISS, shot.p);
        if (shot.match.run_in_shootout) shot.match.add_event(ev::RUN_IN_FAILED, shot.p);
    } else if (shot.is_penalty()) shot.match.add_event(ev::PENALTY_MISSED, shot.p);
}

static bool hits_woodwork(const SHOT &shot) { return shot.limit() - shot.attempt.score <= 14; }

static int line_for_miss(const SHOT &shot)
{
    const int short_by = shot.limit() - shot.attempt.score;
    const int high = shot.high; // each line for a ball beside the goal is followed by the one for a ball over it
    if (shot.is_penalty() && short_by <= 25) return ev::PENALTY_JUST_WIDE + high;
    if (shot.is_penalty()) return high ? ev::PENALTY_OVER : ev::PENALTY_WIDE;
    if (hits_woodwork(shot)) return ev::HITS_POST + high;
    if (short_by <= 60) return (short_by <= 25 ? ev::JUST_WIDE : ev::PAST_POST) + high;
    const bool wide_too = high && chance_1_in(4);
    if (shot.attempt.score >= HOPELESS_SHOT) return wide_too ? ev::HIGH_AND_WIDE : ev::WIDE + high;
    if (wide_too) return ev::WELL_HIGH_AND_WIDE;
    if (!high) return ev::WELL_WIDE;
    return shot.is_header() ? ev::HEADER_WELL_OVER : ev::WELL_OVER;
}

static void miss(const SHOT &shot)
{
    FBK_MATCH_ENGINE &match = shot.match;
    MATCH_PLAYER &p = shot.p;
    const bool close = shot.limit() - shot.attempt.score <= 60;
    tell_failure(shot);
    if (close && !shot.deflected_by && !shot.is_penalty() && !shot.is(act::TAP_IN)) tell_keeper_goes_across(shot.save);
    if (shot.deflected_by) match.add_event(shot.is_header() ? ev::HEADER_DEFLECTED_BEHIND : ev::SHOT_DEFLECTED_BEHIND, p);
    else match.add_event(line_for_miss(shot), p);
    const bool hopeless = shot.attempt.score < HOPELESS_SHOT;
    const bool poor_penalty = shot.is_penalty() && shot.limit() - shot.attempt.score > 25;
    if (!shot.deflected_by && (hopeless || poor_penalty)) tell_quiet_game(p);
    if (shot.shootout) return;

    if (!shot.deflected_by && hits_woodwork(shot)) {
        tell_near_thing(shot);
        tell_keeper_had_no_time(shot.save);
        return rebound_from_woodwork(shot.save, p.side, !shot.is_penalty());
    }
    if (!shot.deflected_by) {
        if (!shot.is_penalty()) tell_waste(shot, hopeless);
        if (hopeless) tell_chances_story(p);
    }
    match.ball = {CENTRE_COL + (coin_toss() ? 2 : -2), target_net(p.side).row};
    ball_out_of_play(match, match.last_touch_side);
}

/// Returns what the goalkeeper's rating gains. While an offence of the other side is pending, only a catch counts.
static int worth_of_save(const SHOT &shot, SAVE_KIND kind)
{
    if (kind == SAVE_KIND::CATCH) return shot.is_penalty() ? 1300 : 200;
    if (!shot.counts && !shot.shootout) return 0;
    if (shot.is_penalty()) return 1000;
    return kind == SAVE_KIND::PARRY ? 140 : 120;
}

static void be_saved(const SHOT &shot, SAVE_KIND kind)
{
    FBK_MATCH_ENGINE &match = shot.match;
    MATCH_PLAYER &p = shot.p;
    credit_fine_save(shot.save);
    shot.save.keeper->match_rating += worth_of_save(shot, kind);
    tell_failure(shot);
    if (shot.is_penalty()) match.add_event(ev::SAVES_PENALTY, *shot.save.keeper);
    else {
        tell_save(shot.save, kind);
        if (kind == SAVE_KIND::CATCH && !shot.save.is_good() && !shot.save.is_great()) tell_quiet_game(p);
    }
    if (shot.shootout) return;

    if (shot.is(act::FREE_KICK_SHOT) && kind == SAVE_KIND::PARRY && !shot.deflected_by) {
        if (match.attack_momentum > GREAT_MOMENTUM) match.add_event(ev::NEARLY_GREAT_GOAL, p);
        else if (shot.yards >= 25) match.add_event(ev::CLOSE_FROM_DISTANCE, p, shot.yards);
    }
    if (!shot.is_penalty() && kind != SAVE_KIND::PARRY) {
        int easy_chance = shot.save.is_good() ? 500 : 300;
        if (shot.save.is_great()) easy_chance = 700;
        tell_chances_story(p);
        const bool great_run = shot.after_great_run && !shot.deflected_by;
        if (great_run || match.attack_momentum > GREAT_MOMENTUM) match.add_event(ev::NEARLY_GREAT_GOAL, p);
        else if (kind == SAVE_KIND::CATCH && (p.shot_estimate > easy_chance || shot.is(act::TAP_IN))) {
            match.add_event(ev::SHOULD_HAVE_SCORED, p, p.done.goals);
            tell_quiet_game(p);
        } else if (kind == SAVE_KIND::CATCH) tell_pressing(shot, 3);
    }
    follow_save(shot.save, kind, !shot.is_penalty());
}

/// The line for a goal. It depends on the scorer's own work and on his side's move before it.
static int line_for_goal(const SHOT &shot)
{
    const int own_work = shot.own_work + brilliance_of(shot);
    const int move = shot.match.attack_momentum - own_work;
    if (shot.is_penalty()) return ev::PENALTY_GOAL;
    if (shot.deflected_by) return ev::GOAL;
    if (shot.after_great_run) return ev::GOAL_OF_THE_SEASON;
    if (own_work > 1400) {
        if (move > GREAT_MOMENTUM) return ev::BRILLIANT_GOAL;
        return move > FINE_MOMENTUM ? ev::FINE_MOVE_BRILLIANT_FINISH : ev::SOLO_GOAL;
    }
    if (own_work > 900) return move > FINE_MOMENTUM ? ev::GOOD_GOAL : ev::WELL_TAKEN_GOAL;
    return move > GREAT_MOMENTUM ? ev::TEAM_GOAL : ev::GOAL;
}

static void find_the_net(const SHOT &shot, bool was_going_in)
{
    FBK_MATCH_ENGINE &match = shot.match;
    MATCH_PLAYER &p = shot.p;
    if (shot.shootout) {
        match.side_stats[p.side].shootout_goals++;
        match.add_event(ev::SHOOTOUT_GOAL, p);
        if (shot.is_penalty()) match.add_event(ev::PERFECT_PENALTY, p);
        scale_side_pressure(match, other_side(p.side), 1.25f);
        return tell_keeper_had_no_time(shot.save);
    }
    if (!shot.is_penalty() && !shot.is(act::TAP_IN)) tell_keeper_goes_across(shot.save);
    GOAL goal = {p.side,
                 &p,
                 shot.save,
                 line_for_goal(shot),
                 shot.is_penalty() ? ev::DOUBTFUL_PENALTY_GOAL : ev::DOUBTFUL_GOAL,
                 shot.deflected_by ? 0 : shot.yards,
                 shot.is_penalty(),
                 true,
                 shot.chance_credited};
    if (!was_going_in && !is_goalkeeper(*shot.deflected_by)) {
        if (shot.after_great_run) match.add_event(ev::BRILLIANT_BUT_DEFLECTED, p);
        goal = {p.side, shot.deflected_by, shot.save, ev::OWN_GOAL, ev::DOUBTFUL_OWN_GOAL};
        goal.forced_by = &p;
    }
    score_goal(goal);
}

/// Lets the player shoot. False if a challenge or an offside prevents it.
static bool strike(SHOT &shot)
{
    FBK_MATCH_ENGINE &match = shot.match;
    MATCH_PLAYER &p = shot.p;
    const KICKING_FOOT foot = get_shot_deviation(p, shot.attempt.type, target_goal(p.side), get_goal_distance(p) + 1);
    p.shot_estimate -= foot.deviation / 2;
    shot.attempt.score -= roll(foot.deviation);

    shot.counts = !shot.shootout && !(advantage_pending(match) && match.advantage.offender->side == p.side);
    const bool ran_with_it = p.last_action == act::DRIBBLE || p.last_action == act::RUN_ON;
    if (shot.counts && !ran_with_it && (p.holder_bonus > -100 || shot.attempt.score > 100))
        shot.chance_credited = credit_chance(p, 225);

    CHALLENGE challenge;
    if (match.ball_state != ball::HIGH && !shot.shootout && !shot.is_dead_ball())
        challenge = get_opposition_challenge(p, act::SHOOT, shot.save.position != SAVE::IN_POSITION);
    if (challenge && lose_shot_to(shot, challenge)) return false;

    if (!challenge && !shot.is_header() && !shot.is_dead_ball() && !shot.shootout) set_the_scene(shot);
    tell_shot(shot, foot.foot);
    p.last_action = act::SHOOT;
    if (shot.counts && !shot.is_dead_ball() && call_offside(shot)) return false;
    p.release_ball();
    return true;
}

void shoot(MATCH_PLAYER &p, ATTEMPT attempt, const PRESSING &pressing)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    SHOT shot = {match, p, attempt, pressing};
    shot.high = goes_high(attempt.type);
    shot.save = get_save_score(*match.find_goalkeepers(other_side(p.side)), p.cell(), shot.high, attempt.type);
    shot.shootout = match.shootout != FBK_MATCH_ENGINE::SHOOTOUT::NONE;
    shot.room = p.holder_bonus;
    shot.own_work = match.possession_momentum;
    shot.after_great_run = shot.own_work >= GREAT_MOMENTUM;
    shot.yards = distance_in_yards(get_goal_distance(p));
    if (!strike(shot)) return;

    const bool was_going_in = shot.attempt.score > shot.limit();
    if (!shot.is_penalty() && !shot.shootout && walk_shot_path(shot)) {
        match.rebound = !match.ball_holder;
        count_shot(shot, was_going_in && shot.stopped_on_line);
        if (shot.counts && shot.stopped_on_line) rate_shot(shot, was_going_in);
        else if (shot.counts && !was_going_in) regret_miss(shot);
        return;
    }
    if (shot.deflected_by) deflect(shot);
    const bool on_target = shot.attempt.score > shot.limit();
    count_shot(shot, on_target);
    if (shot.counts) rate_shot(shot, on_target);
    let_ball_fly(shot);
    if (shot.is(act::DIVING_HEADER)) p.action_delay += 2;
    if (shot.save.position != SAVE::IN_POSITION) catch_keeper_out(shot, on_target);
    if (!on_target) return miss(shot);
    const SAVE_KIND kind = judge_save(shot.save, shot.attempt.score);
    if (kind != SAVE_KIND::NO_SAVE) be_saved(shot, kind);
    else find_the_net(shot, was_going_in || !shot.deflected_by);
}
