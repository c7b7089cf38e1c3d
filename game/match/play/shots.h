// Shots, saves and goals. For the files of the match engine only.
#pragma once

#include "game/match/play/turns.h"

/// A shot as the player hits it. `line` is its line of commentary.
struct ATTEMPT {
    act::CODE type = act::NONE;
    int score = 0;
    int line = ev::HOPEFUL_SHOT;
};
/// Chooses the kind of shot unless `type` gives it, and draws how good it is. Despite the name, also sets the player's
/// `shot_estimate`, but not for a penalty or if no kind of shot is possible.
ATTEMPT get_shot_score(MATCH_PLAYER &p, act::CODE type = act::NONE);

/// A shot with a higher score is on target.
constexpr int ON_TARGET = 240;

/// How well the goalkeeper can deal with a shot.
struct SAVE {
    enum POSITION { IN_POSITION, BEATEN, WRONG_ANGLE, OUT_OF_AREA, OFF_HIS_LINE };

    MATCH_PLAYER *keeper = nullptr;
    int value = 0;
    POSITION position = IN_POSITION;
    bool hampered = false; ///< he has too little time to react

    bool is_great() const { return !hampered && value > 375; }
    bool is_good() const { return !hampered && value > 260 && value <= 375; }
    bool is_helpless() const { return hampered && position == IN_POSITION; }
};
/// Draws how well the goalkeeper can deal with a shot from the cell `from`. `high` means toward the crossbar, not
/// the post. `type` is NONE for a ball that nobody has shot.
SAVE get_save_score(MATCH_PLAYER &keeper, GRID_CELL from, bool high, act::CODE type);
/// True if the goalkeeper is between `cell` and his goal.
bool is_goal_side(const MATCH_PLAYER &keeper, GRID_CELL cell);

/// Plays a shot until the ball is dead, held, loose or in the net.
void shoot(MATCH_PLAYER &p, ATTEMPT attempt, const PRESSING &pressing = {});

constexpr bool is_in_a_net(GRID_CELL cell) { return cell == target_net(HOME_SIDE) || cell == target_net(AWAY_SIDE); }
/// The ball flies toward either goal off a player who did not shoot. The greater `weakness`, the more likely it misses or is
/// saved. If it misses the goal, it stays beyond the line.
void deflect_at_goal(MATCH_PLAYER &p, float weakness);

enum class SAVE_KIND { NO_SAVE, PARRY, TURNED_BEHIND, CATCH };
/// Returns what the goalkeeper does with a ball on target that has this score.
SAVE_KIND judge_save(const SAVE &save, int score);
/// Raises the goalkeeper's rating, and perhaps his morale, if the save is a good or a great one.
void credit_fine_save(const SAVE &save);
void tell_save(const SAVE &save, SAVE_KIND kind);
/// Now and then tells that the goalkeeper has moved across. Call it before a goal or a near miss.
void tell_keeper_goes_across(const SAVE &save);
/// Tells that the goalkeeper had no time to react, if that was so.
void tell_keeper_had_no_time(const SAVE &save);
/// Moves the ball after the save.
void follow_save(const SAVE &save, SAVE_KIND kind, bool unsettles = true);
/// The ball comes back off the post or the bar. `side` touched it last.
void rebound_from_woodwork(const SAVE &save, int side, bool unsettles = true);

struct GOAL {
    int side = HOME_SIDE;           ///< the side for which it counts
    MATCH_PLAYER *scorer = nullptr; ///< for an own goal, a player of the other side
    SAVE save;
    int line = ev::GOAL;
    int doubtful_line = ev::DOUBTFUL_GOAL; ///< used instead of `line` if the goal is disallowed
    int yards = 0;                         ///< the distance of a shot
    bool penalty = false;
    bool shot = false;
    bool chance_credited = false;
    MATCH_PLAYER *forced_by = nullptr; ///< the player whose shot went in off the scorer
};
/// The ball is in the net. Counts and tells the goal, or disallows it for a pending offence.
void score_goal(const GOAL &goal);
