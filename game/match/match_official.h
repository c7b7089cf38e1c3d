// The referee, who judges and counts. The files in play/ carry out the decisions.
//
// He knows three kinds of incident, each with its own functions:
// - a foul by one player on another: `judge_challenge`, then `punish_foul`;
// - a handball: `spot_offence`, then `punish_offence`;
// - misconduct, such as dissent: `judge_misconduct`, which also chooses the card.
// After he has seen a foul or a handball, he may let play go on before he punishes it (see the advantage in play/fouls.h).
#pragma once

#include "game/database/records.h"
#include "game/match/match_types.h"

/// The referee's verdict on an incident.
struct FOUL_CALL {
    enum FREE_KICK : uint8_t { NO_FOUL, DIRECT, INDIRECT };

    FREE_KICK kick = NO_FOUL;
    offence::CLASS reason = offence::NONE;
    int severity = 0;
    bool exaggerated = false; ///< the victim exaggerated, whether it was a foul or not

    explicit operator bool() const { return kick != NO_FOUL; }
};

enum class SANCTION : uint8_t { NONE, WARNING, BOOKING, SECOND_BOOKING, RED_CARD, RED_FOR_DENYING_CHANCE, RED_FOR_HANDBALL };
constexpr bool sends_off(SANCTION sanction) { return sanction >= SANCTION::SECOND_BOOKING; }

enum class MISCONDUCT : uint8_t { DISSENT, FOUL_LANGUAGE, ABUSE, PUSHING_REFEREE, ATTACKING_REFEREE, PLAY_ACTING };

class MATCH_OFFICIAL
{
public:
    void setup(FBK_MATCH_ENGINE *match, const OFFICIAL *appointed);

    /// Judges whether a challenge was a foul. `on_passer` means that the victim was about to play the ball.
    FOUL_CALL judge_challenge(MATCH_PLAYER &offender, MATCH_PLAYER &victim, act::CODE kind, bool on_passer = false);
    /// Judges a possible handball. Despite the name it looks for no other offence. `kind` is act::HANDBALL if the player used his
    /// hand; otherwise the action in which the ball may have touched it.
    FOUL_CALL spot_offence(const MATCH_PLAYER &offender, act::CODE kind);
    /// Counts a foul and chooses the card. `clear_chance`: it has denied the victim a chance of a goal.
    SANCTION punish_foul(MATCH_PLAYER &offender, MATCH_PLAYER &victim, const FOUL_CALL &call, bool clear_chance = false);
    /// The same for a handball.
    SANCTION punish_offence(MATCH_PLAYER &offender, const FOUL_CALL &call, bool stopped_goal);
    /// Chooses the card for misconduct, which is not counted as a foul.
    SANCTION judge_misconduct(MATCH_PLAYER &offender, MISCONDUCT misconduct);

    enum KICK { PASS_FORWARD, SHOT_AT_GOAL };
    /// Returns the attacker who is flagged for offside when the ball is played forward to `to_row`, or null. At a shot only an
    /// attacker who is in the goalkeeper's way counts.
    MATCH_PLAYER *check_offside(const MATCH_PLAYER &kicker, int to_row, KICK kick);

    const OFFICIAL *official = nullptr; ///< null if the fixture has no referee
    int match_mark = 5000; ///< the mark for the referee's own performance, in thousandths; 7750 at the kick-off at best

private:
    struct STRICTNESS;
    STRICTNESS strictness_against(const MATCH_PLAYER &offender, bool exaggerated);
    bool misses_it(act::CODE kind);
    int card_level() const;

    FBK_MATCH_ENGINE *engine = nullptr;
};
