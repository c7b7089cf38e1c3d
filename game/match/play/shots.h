// Shots, saves and goals. For the files of the match engine.
#pragma once

#include "game/match/play/turns.h"

/// An attempt as it leaves the boot.
struct ATTEMPT {
    act::CODE type = act::NONE;
    int score = 0;
    int line = ev::HOPEFUL_SHOT;
};
/// Chooses the kind of shot unless it is given, and draws how good it is. Sets his `shot_estimate`.
ATTEMPT get_shot_score(MATCH_PLAYER &p, act::CODE type = act::NONE);

/// Above this score a shot is on target.
constexpr int ON_TARGET = 240;

/// What the goalkeeper has to set against a ball.
struct SAVE {
    enum POSITION { IN_POSITION, BEATEN, WRONG_ANGLE, OUT_OF_AREA, OFF_HIS_LINE };

    MATCH_PLAYER *keeper = nullptr;
    int value = 0;
    POSITION position = IN_POSITION;
    bool hampered = false; ///< he has no time to react

    bool is_great() const { return !hampered && value > 375; }
    bool is_good() const { return !hampered && value > 260 && value <= 375; }
    bool is_helpless() const { return hampered && position == IN_POSITION; }
};
SAVE get_save_score(MATCH_PLAYER &keeper, GRID_CELL from, bool high, act::CODE type);
/// He stands between that cell and his goal.
bool is_goal_side(const MATCH_PLAYER &keeper, GRID_CELL cell);

/// Plays a shot out until the ball is dead, held, loose or in the net.
void shoot(MATCH_PLAYER &p, ATTEMPT attempt, const PRESSING &pressing = {});

constexpr bool is_in_a_net(GRID_CELL cell) { return cell == target_net(HOME_SIDE) || cell == target_net(AWAY_SIDE); }
/// The ball is on its way into a goal, his own or the other, off a player who did not shoot. The greater `weakness`, the
/// slower it is. If it goes wide, it is left beyond the line.
void deflect_at_goal(MATCH_PLAYER &p, float weakness);

enum class SAVE_KIND { NO_SAVE, PARRY, TURNED_BEHIND, CATCH };
/// What becomes of a ball on target that has this score.
SAVE_KIND judge_save(const SAVE &save, int score);
/// Tells the save and credits the goalkeeper.
void tell_save(const SAVE &save, SAVE_KIND kind);
/// Now and then it is told that he has moved across; a goal or a near miss follows.
void tell_keeper_goes_across(const SAVE &save);
/// Where the ball goes after it.
void follow_save(const SAVE &save, SAVE_KIND kind, bool unsettles = true);
/// The ball comes back off post or bar; `side` touched it last.
void rebound_from_woodwork(const SAVE &save, int side, bool unsettles = true);

struct GOAL {
    int side = HOME_SIDE;           ///< for whom it counts
    MATCH_PLAYER *scorer = nullptr; ///< of the other side for an own goal
    SAVE save;
    int line = ev::GOAL;
    int doubtful_line = ev::DOUBTFUL_GOAL; ///< instead, while the referee has an earlier offence in mind
    int yards = 0;                         ///< of a shot
    bool penalty = false;
    bool shot = false;
    bool chance_credited = false;
    MATCH_PLAYER *forced_by = nullptr; ///< whose shot went in off the scorer
};
/// The ball is in the net. The goal is credited and told, or taken back for a pending offence.
void score_goal(const GOAL &goal);
