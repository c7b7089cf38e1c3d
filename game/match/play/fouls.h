// Challenges, fouls, tempers and injuries. For the files of the match engine.
#pragma once

#include "game/match/play/pitch.h"

// Challenges.

/// An opponent's attempt to get the ball.
struct CHALLENGE {
    MATCH_PLAYER *by = nullptr; ///< none: nobody goes in
    act::CODE kind = act::NONE;
    int score = 0;
    int attacker_delay = 0;    ///< how long it takes the attacker out of the play if it wins
    int own_delay = 0;         ///< and the challenger if it fails
    bool clear_chance = false; ///< a foul would deny the attacker a chance of a goal

    explicit operator bool() const { return by; }
};

/// The best challenge that the opponents in the ball's cell make against what the attacker does. Either may be hurt in it.
/// `forced`: the goalkeeper is out of position, so that there is no choice but to go in.
CHALLENGE get_opposition_challenge(MATCH_PLAYER &attacker, act::CODE attack, bool forced = false);
/// A high ball comes down that is meant for nobody.
void contest_high_ball(FBK_MATCH_ENGINE &match);
/// A challenge that goes for the man or uses the hand.
bool is_contact_challenge(act::CODE kind);
/// Counts a challenge on the ground, whether it wins or not.
void count_challenge(const CHALLENGE &challenge);
/// Tells and counts a duel in the air.
void win_header(MATCH_PLAYER &winner, MATCH_PLAYER &loser);

/// The challenge beats the holder by `margin`. `appeal`: he went down as if fouled. False when a goalkeeper got there and let it go.
bool win_ball(const CHALLENGE &challenge, MATCH_PLAYER &holder, int margin, bool appeal);
/// For a duel that the last man wins.
constexpr int RATING_FOR_KEY_DUEL = 300;
/// A goalkeeper reaches the ball; false when it gets away from him.
bool try_control(MATCH_PLAYER &keeper, int strength);
/// The ball comes off his gloves.
void spill_ball(MATCH_PLAYER &keeper, int spread);
/// Whether a player who goes for a ball in flight uses his hand.
bool handles_ball(const MATCH_PLAYER &p);
/// How he tries to stop a ball that passes him at this height (a ball::STATE, or more if it is far overhead).
act::CODE choose_stop(const MATCH_PLAYER &p, int height);

// Fouls.

struct DUEL_VERDICT {
    bool whistle = false; ///< the play has stopped
    bool foul = false;    ///< a foul was seen, given or not
    bool appeal = false;  ///< no foul, but the victim wants one
};
enum DUEL_MOMENT { ANY_MOMENT, AS_HE_PASSES };
/// The referee looks at a challenge. He gives a foul, or once in `advantage_odds` (0: never) lets play go on.
DUEL_VERDICT judge_duel(const CHALLENGE &challenge, MATCH_PLAYER &victim, int advantage_odds, DUEL_MOMENT moment = ANY_MOMENT);
/// The same for a challenge on the man with the ball. One that fails is seldom looked at, and only then is there an advantage.
DUEL_VERDICT judge_contest(const CHALLENGE &challenge, MATCH_PLAYER &holder, bool beaten);
/// The same for a hand on the ball. True when the play has stopped.
bool judge_handball(MATCH_PLAYER &p, act::CODE kind, int advantage_odds, bool stopped_goal = false);
/// After a challenge in the box, before the referee's verdict: mostly they shout for a penalty.
void tell_penalty_appeal(const MATCH_PLAYER &accused);
/// What a challenge of this kind looked like.
int foul_event(act::CODE kind);
void give_offside(MATCH_PLAYER &p, GRID_CELL cell, int event);
/// The flag is up, and the referee has not looked yet.
void play_on_after_offside(MATCH_PLAYER &p);

inline bool advantage_pending(const FBK_MATCH_ENGINE &match) { return match.advantage.offender; }
inline void clear_advantage(FBK_MATCH_ENGINE &match) { match.advantage = {}; }
/// An offence is pending and has brought the other side nothing yet. One that has is forgotten.
bool advantage_running(FBK_MATCH_ENGINE &match);
/// The referee goes back to the pending offence.
void call_pending_foul(FBK_MATCH_ENGINE &match);

// Tempers.

enum class OUTBURST { ANNOYANCE, ANGER, BLOW, ASSAULT, MADNESS };
/// Whether his temper carries him so far now.
bool offence_roll(const MATCH_PLAYER &p, OUTBURST outburst, const MATCH_PLAYER *opponent = nullptr);
/// His temper by the factor, that of his team-mates by less.
void scale_pressure(MATCH_PLAYER &p, float factor);
void scale_side_pressure(FBK_MATCH_ENGINE &match, int side, float factor);
/// A player whom the other side's supporters dislike hears it when he has the ball.
void hear_the_crowd(MATCH_PLAYER &holder);
/// After a decision against him he may argue.
void check_misconduct(MATCH_PLAYER &p);
/// He went down for a foul that was none.
void respond_to_offence(MATCH_PLAYER &p);
/// At a stoppage somebody may start trouble with an opponent.
void check_off_ball_incident(FBK_MATCH_ENGINE &match);
/// Tells a sanction; a red card takes him off the pitch.
void show_card(MATCH_PLAYER &p, SANCTION sanction);

// Injuries.

void check_accident(MATCH_PLAYER &p);
void check_challenge_injuries(MATCH_PLAYER &p, act::CODE action, const CHALLENGE &challenge);
/// `part` is a BODY_PART; a severity above 50 ends his match.
void injure_player(MATCH_PLAYER &p, int part, int severity, MATCH_PLAYER *cause = nullptr);
/// At a stoppage those who are hurt are looked at, and go off if they must.
void players_leave(FBK_MATCH_ENGINE &match);
