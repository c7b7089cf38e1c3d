// Cards, free kicks and penalties after a foul, and the advantage.
#include "game/match/play/fouls.h"

#include "game/match/commentary/match_stories.h"

#include <utility>

/// The number of a foul's line of commentary. The lines of a foul as it happens, and those of one to which the referee comes
/// back, have the same order.
static int foul_line_number(act::CODE kind)
{
    switch (kind) {
    case act::LATE_TACKLE: return ev::LATE_TACKLE - ev::FOUL;
    case act::SHIRT_PULL: return ev::SHIRT_PULL - ev::FOUL;
    case act::OBSTRUCTION: return ev::OBSTRUCTION - ev::FOUL;
    case act::LUNGE: return ev::LUNGE - ev::FOUL;
    case act::TACKLE_RUNNER:
    case act::TACKLE: return ev::MISTIMED_TACKLE - ev::FOUL;
    case act::KEEPER_SMOTHER: return ev::KEEPER_BRINGS_DOWN - ev::FOUL;
    case act::JUMP: return ev::JUMPS_INTO - ev::FOUL;
    case act::KEEPER_CATCH: return ev::KEEPER_FLATTENS - ev::FOUL;
    case act::SLIDING_TACKLE: return ev::SLIDING_FOUL - ev::FOUL;
    case act::CLIMB: return ev::CLIMBS - ev::FOUL;
    case act::BRING_DOWN: return ev::HIGH_FOOT - ev::FOUL;
    default: return 0;
    }
}

int foul_event(act::CODE kind) { return ev::FOUL + foul_line_number(kind); }

void show_card(MATCH_PLAYER &p, SANCTION sanction)
{
    static constexpr int LINES[] = {
        ev::WARNING, ev::BOOKING, ev::SECOND_BOOKING, ev::RED_CARD, ev::RED_FOR_DENYING_CHANCE, ev::RED_FOR_HANDBALL};
    if (sanction == SANCTION::NONE) return;
    p.engine->add_event(LINES[int(sanction) - int(SANCTION::WARNING)], p);
    if (sends_off(sanction)) p.engine->send_off(p);
}

float pressure_factor(const FOUL_CALL &call, SANCTION sanction)
{
    if (sanction == SANCTION::SECOND_BOOKING) return 3.5f;
    if (sends_off(sanction)) return 5;
    if (sanction == SANCTION::BOOKING) return 2;
    return call.kick == FOUL_CALL::INDIRECT ? 1.25f : 1.5f;
}

static void award_penalty(const FBK_MATCH_ENGINE::ADVANTAGE &foul, SANCTION sanction)
{
    MATCH_PLAYER &offender = *foul.offender;
    FBK_MATCH_ENGINE &match = *offender.engine;
    const int side = other_side(offender.side);
    if (sanction == SANCTION::NONE && coin_toss())
        match.add_side_event(coin_toss() ? ev::CLEAR_PENALTY : ev::DOUBTFUL_PENALTY, side);
    award_restart(match, RESTART::PENALTY, side, foul.cell);
    match.fouled_player = foul.victim;
    offender.match_rating -= 500;
    // `pressure` says how well the person copes with it, 1 to 20. The better he does, the less often his morale falls.
    if (chance_1_in(offender.person->pressure)) offender.adjust_temperament(-roll(10));
    match.add_side_event(ev::PENALTY, side);
}

void tell_protests(FBK_MATCH_ENGINE &match, int side)
{
    match.add_side_event(ev::PROTESTS, side);
    if (chance_1_in(3)) match.add_side_event(ev::PROTESTS_GO_ON, side);
}

/// The offender's side protests. Call it only for a foul that was meant as a fair challenge.
static void protest(const FBK_MATCH_ENGINE::ADVANTAGE &foul, SANCTION sanction, bool penalty)
{
    MATCH_PLAYER &offender = *foul.offender;
    FBK_MATCH_ENGINE &match = *offender.engine;
    const bool play_acting = foul.call.exaggerated && foul.victim && foul.victim->on_pitch();
    if (play_acting || chance_1_in(9)) {
        if (play_acting) match.add_event(ev::PLAY_ACTING, *foul.victim);
        else tell_protests(match, offender.side);
        if ((penalty || sends_off(sanction)) && coin_toss()) match.add_side_event(ev::FURIOUS, offender.side);
    }
    scale_pressure(offender, pressure_factor(foul.call, sanction));
    check_misconduct(offender);
}

/// The referee stops play: card, free kick or penalty, and the protests. The foul itself has already been told.
static void award_foul(const FBK_MATCH_ENGINE::ADVANTAGE &foul, bool denied_chance = false)
{
    MATCH_PLAYER &offender = *foul.offender;
    FBK_MATCH_ENGINE &match = *offender.engine;
    const int side = other_side(offender.side);
    // In some shoot-outs the takers run at the goalkeeper. A foul then leads to a penalty, and nobody gets a card.
    if (match.shootout != FBK_MATCH_ENGINE::SHOOTOUT::NONE) {
        award_restart(match, RESTART::PENALTY, side, foul.cell);
        match.add_side_event(ev::PENALTY, side);
        return;
    }

    SANCTION sanction = foul.victim ? match.referee.punish_foul(offender, *foul.victim, foul.call, denied_chance)
                                    : match.referee.punish_offence(offender, foul.call, denied_chance);
    // Most fouls have a severity below 7, a punch about 20.
    if (sanction == SANCTION::NONE && offender.on_pitch() && roll(7) + 2 < foul.call.severity) sanction = SANCTION::WARNING;

    const bool direct = foul.call.kick == FOUL_CALL::DIRECT;
    const bool penalty = direct && in_own_box(offender.side, foul.cell);
    if (penalty) award_penalty(foul, sanction);
    else award_restart(match, direct ? RESTART::DIRECT_FREE_KICK : RESTART::INDIRECT_FREE_KICK, side, foul.cell);

    if (sanction != SANCTION::NONE && chance_1_in(4)) tell_called_over(offender, outrolls(foul.call.severity, 20));
    show_card(offender, sanction);
    if (!penalty) match.add_side_event(ev::FREE_KICK, side);
    if (!is_contact_challenge(foul.foul)) protest(foul, sanction, penalty);
    offender.match_rating -= 25;
}

static void set_advantage(FBK_MATCH_ENGINE &match, const FBK_MATCH_ENGINE::ADVANTAGE &foul)
{
    if (!advantage_pending(match)) match.advantage = foul;
}

static bool lets_play_go_on(const FBK_MATCH_ENGINE &match, int odds)
{
    return odds > 0 && match.shootout == FBK_MATCH_ENGINE::SHOOTOUT::NONE && chance_1_in(odds);
}

/// The attackers want a penalty if a challenge in the box was aimed at the opponent, if he went down, or if they dislike the
/// challenger. Two times in three they then appeal. The decision, or simply play, follows. The game's rule for a high ball: only
/// the player who wins it is accused, and if he jumped at the ball, they appeal whenever they want a penalty.
static void tell_penalty_appeal(const MATCH_PLAYER &accused, act::CODE kind, bool exaggerated, DUEL_MOMENT moment)
{
    if (!accused.engine->shown || !in_own_box(accused) || moment == WITH_LOST_HEADER) return;
    const bool contact = is_contact_challenge(kind), certain = moment == WITH_WON_HEADER && !contact;
    const bool suspicious = contact || exaggerated || roll(accused.opposition_feeling) < -10;
    if (suspicious && (certain || !chance_1_in(3))) accused.engine->add_event(ev::PENALTY_APPEAL, accused);
}

DUEL_VERDICT judge_duel(const CHALLENGE &challenge, MATCH_PLAYER &victim, int advantage_odds, DUEL_MOMENT moment)
{
    MATCH_PLAYER &offender = *challenge.by;
    FBK_MATCH_ENGINE &match = *offender.engine;
    const FOUL_CALL call = match.referee.judge_challenge(offender, victim, challenge.kind, moment == AS_HE_PASSES);
    const FBK_MATCH_ENGINE::ADVANTAGE foul = {&offender, &victim, challenge.kind, call, victim.cell()};
    const bool whistle = call && (challenge.clear_chance || !lets_play_go_on(match, advantage_odds));

    tell_penalty_appeal(offender, challenge.kind, call.exaggerated, moment);
    if (whistle) {
        match.add_event(foul_event(challenge.kind), offender, victim);
        award_foul(foul, challenge.clear_chance);
    } else if (call) set_advantage(match, foul);
    return {whistle, bool(call), !call && call.exaggerated};
}

DUEL_VERDICT judge_contest(const CHALLENGE &challenge, MATCH_PLAYER &holder, bool beaten)
{
    return beaten || chance_1_in(5) ? judge_duel(challenge, holder, 30) : DUEL_VERDICT();
}

bool judge_handball(MATCH_PLAYER &p, act::CODE kind, int advantage_odds, bool stopped_goal)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const FBK_MATCH_ENGINE::ADVANTAGE foul = {&p, nullptr, kind, match.referee.spot_offence(p, kind), p.cell()};
    if (!foul.call) return false;
    if (lets_play_go_on(match, advantage_odds)) {
        set_advantage(match, foul);
        return false;
    }
    match.add_event(ev::HANDBALL, p);
    award_foul(foul, stopped_goal);
    return true;
}

void give_offside(MATCH_PLAYER &p, GRID_CELL cell, int event)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    match.add_event(event, p);
    match.side_stats[p.side].offsides++;
    p.done.offsides++;
    award_restart(match, RESTART::INDIRECT_FREE_KICK, other_side(p.side), cell);
}

void play_on_after_offside(MATCH_PLAYER &p) { set_advantage(*p.engine, {.offender = &p, .cell = p.cell()}); }

void clear_advantage(FBK_MATCH_ENGINE &match)
{
    match.advantage = {};
    for (const auto &[player, on_target] : std::exchange(match.unjudged_shots, {})) player->done.count_shot(on_target);
}

bool update_advantage(FBK_MATCH_ENGINE &match)
{
    if (!advantage_pending(match)) return false;
    const int side = other_side(match.advantage.offender->side);
    const bool has_ball = match.ball_holder && match.ball_holder->side == side;
    if (has_ball && depth_of(side, match.ball.row) > depth_of(side, match.advantage.cell.row)) clear_advantage(match);
    return advantage_pending(match);
}

void use_advantage_to_shoot(const MATCH_PLAYER &p)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    const FBK_MATCH_ENGINE::ADVANTAGE &foul = match.advantage;
    if (!advantage_pending(match) || foul.offender->side == p.side) return;
    const bool worth_a_penalty = foul.foul != act::NONE && in_target_box(p.side, foul.cell);
    if (!worth_a_penalty && !chance_1_in(200)) clear_advantage(match);
}

void call_pending_foul(FBK_MATCH_ENGINE &match)
{
    const FBK_MATCH_ENGINE::ADVANTAGE foul = match.advantage;
    match.unjudged_shots.clear();
    clear_advantage(match);
    MATCH_PLAYER &offender = *foul.offender;
    match.add_side_event(ev::BACK_FOR_OFFENCE, other_side(offender.side));
    if (foul.foul == act::NONE) return give_offside(offender, foul.cell, ev::WAS_OFFSIDE);
    if (foul.victim) match.add_event(ev::EARLIER_FOUL + foul_line_number(foul.foul), offender, *foul.victim);
    else match.add_event(ev::EARLIER_HANDBALL, offender);
    award_foul(foul);
}
