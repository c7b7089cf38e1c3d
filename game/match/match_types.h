// The constants of a match: sides, the clock, the grid, the actions of players, and the figures that are counted.
#pragma once

#include <cstdint>

class FBK_MATCH_ENGINE;
struct MATCH_PLAYER;

constexpr int HOME_SIDE = 0;
constexpr int AWAY_SIDE = 1;
constexpr int NO_SIDE = -1;
constexpr int other_side(int side) { return 1 - side; }

constexpr int PLAYERS_PER_TEAM = 11;
constexpr int PLAYERS_PER_SIDE = 20; ///< the team and the longest bench
constexpr int FEWEST_PLAYERS = 7;    ///< a side with fewer forfeits the match

/// The clock counts ticks of an eleventh of a minute. A period is identified by the tick at which it ends. The first two
/// values are not ticks: they mean that play is over, although a shoot-out may follow.
constexpr int TICKS_PER_MINUTE = 11;
enum PERIOD_END : int16_t {
    OVER_IN_NORMAL_TIME = 0,
    OVER_AFTER_EXTRA_TIME = 1,
    END_OF_FIRST_HALF = 495,
    END_OF_SECOND_HALF = 990,
    END_OF_FIRST_EXTRA_HALF = 1155,
    END_OF_EXTRA_TIME = 1320,
};

/// The pitch is a grid. The home side defends row 0, and column 0 is on its left.
constexpr int GRID_COLS = 9;
constexpr int GRID_ROWS = 12;
struct GRID_CELL {
    int col = 0;
    int row = 0;
    friend bool operator==(GRID_CELL, GRID_CELL) = default;
};

enum class RESTART : uint8_t {
    NONE = 0,      ///< the ball is in play
    DROP_BALL = 1, ///< respected, but no rule gives one
    THROW_IN = 2,
    CORNER = 3,
    GOAL_KICK = 4,
    PENALTY = 5,
    DIRECT_FREE_KICK = 6,
    INDIRECT_FREE_KICK = 7,
    KICK_OFF = 8,
};

/// The set piece from which the present attack came. While it is above OPEN_PLAY, players with orders for set pieces stay where
/// they are, and the others take their places in the formation.
enum class MOVE_ORIGIN : int8_t { DEEP_FREE_KICK = -1, OPEN_PLAY = 0, CORNER = 3, FREE_KICK_SHOT = 6, FREE_KICK_NEAR_GOAL = 7 };

/// The height of the ball. The rules calculate with these numbers.
namespace ball {
enum STATE : int8_t { IN_HANDS = -1, ON_GROUND = 0, BOUNCING = 1, KNEE_HIGH = 2, CHEST_HIGH = 3, HIGH = 4, SHOT = 5 };
}

/// The actions of a player. The codes below SKILLED_ACTIONS are indexes into `MATCH_PLAYER::action_values`.
namespace act {
enum CODE : int16_t {
    NONE = -1,
    KEEPER_CATCH = 1,
    HEADER = 3,
    OVERHEAD_KICK = 5,
    LOW_CROSS = 7,
    HIGH_CROSS = 8,
    CLEARANCE = 9,
    SHORT_PASS = 11,
    BRING_DOWN = 12, ///< brings a ball in the air under control, perhaps with a high foot
    TRAP = 13,
    TURN = 15,
    SHIELD = 16,
    DRIBBLE = 17,
    RUN_ON = 18,
    TACKLE_RUNNER = 19, ///< on an opponent who runs with the ball
    JUMP = 21,          ///< for a high ball
    LOW_SHOT = 22,
    RISING_SHOT = 23,
    VOLLEY = 24,
    HALF_VOLLEY = 25,
    CHIP = 26,
    LOB = 27,
    CURLED_SHOT = 28,
    POWER_SHOT = 29,
    LONG_PASS = 30,
    MEDIUM_PASS = 31,
    TACKLE = 33,
    SLIDING_TACKLE = 34,
    INTERCEPT = 36,
    HANDBALL = 37,
    LOW_SAVE = 39,
    HIGH_SAVE = 40,
    KEEPER_SMOTHER = 41,
    SHIRT_PULL = 42,
    OBSTRUCTION = 43,
    LUNGE = 44,
    LATE_TACKLE = 45,
    CLIMB = 46, ///< a foul: he climbs on his opponent to reach the ball
    ELBOW = 47,
    PUNCH = 48,
    HEAD_BUTT = 49,
    KICK_OUT = 50, ///< at an opponent, not at the ball
    PENALTY_KICK = 51,
    CORNER_KICK = 52,
    FREE_KICK_SHOT = 53,
    THROW_IN = 54,
    FREE_KICK_PASS = 55,
    DIVING_HEADER = 57,
    TAP_IN = 58,
    DIVE_AT_BALL = 59, ///< of an attacker who wants to head it in
    DIRECT_PASS = 60,  ///< longer than a medium pass and shorter than a long one
    HEADED_PASS = 61,
    KEEPER_PUNT = 62,
    SKILLED_ACTIONS = 63,

    GOAL_KICK = 90,
    HEADED_CLEARANCE = 91,
    FLICK_ON = 92,      ///< a clearing header in the opponents' half
    HOPEFUL_BALL = 93,  ///< a clearing kick in the opponents' half
    HOPEFUL_CROSS = 94, ///< the same from the wing, into the middle before the goal
    ANGRY_WORDS = 95,
    SHOVE = 96,
    SPIT = 97,
    WAIT = 101,
    STAND = 103,
    TO_POSITION = 104,
    RUN_INTO_SPACE = 106,
    STEP_ONSIDE = 107,
    PASS = 108,
    SHOOT = 109,
    TURN_ROUND = 111,
    KEEPER_POSITION = 113,
    HOLD_POSITION = 118,
    COVER_GOAL = 120,
    STEP_UP = 122, ///< the last defender moves up to leave a forward offside
    WON_HEADER = 123,

    // In the actions from here on, the player is after the ball or an opponent.
    GO_FOR_BALL = 256,
    KEEPER_CLAIM = 259,
    STAND_GROUND = 260,
    MARK = 261,
};
}

/// The reason for a card. The ruling bodies use these numbers.
namespace offence {
enum CLASS : uint8_t {
    NONE = 0,
    ABUSE = 1,
    FOUL = 4,
    UNSPORTING = 5,
    BAD_TACKLE = 7,
    FOUL_LANGUAGE = 8,
    DENIED_CHANCE = 9,
    SERIOUS_FOUL = 10,
    VIOLENCE = 11,
    ASSAULT_ON_REFEREE = 12,
};
}

/// The stretches of a match for which possession is counted. STRETCH_RECENT is the last five minutes without stoppages.
enum MATCH_STRETCH { STRETCH_FIRST_HALF, STRETCH_SECOND_HALF, STRETCH_EXTRA_TIME, STRETCH_MATCH, STRETCH_RECENT, STRETCH_COUNT };

/// The figures that are counted for a side.
struct SIDE_STATS {
    static constexpr int ABANDONED = -3; ///< the goals of both sides of an abandoned match

    int shootout_goals = 0;
    int goals = 0;
    int shots = 0;
    int shots_on_target = 0;
    int penalties_taken = 0;
    int penalties_scored = 0;
    int goals_conceded = 0;
    int goals_from_corners = 0;
    int goals_from_direct_free_kicks = 0;
    int goals_from_indirect_free_kicks = 0;
    int free_kicks = 0;
    int corners = 0;
    int throw_ins = 0;
    int fouls = 0;
    int offsides = 0;
    int dismissals = 0;
    int bookings = 0;
    int captain = -1;                           ///< the captain's `squad_no` at the kick-off, or -1
    uint8_t possession[STRETCH_COUNT] = {};     ///< percent
    uint8_t third_share[3][STRETCH_COUNT] = {}; ///< the side's share of the ball in rows 0 to 3, 4 to 7 and 8 to 11, in percent
    int passes_tried = 0;
    int passes_completed = 0;
    int tackles_tried = 0;
    int tackles_won = 0;
    int headers_tried = 0;
    int headers_won = 0;
    int key_headers = 0; ///< won by a last defender, or against one
    int blocks = 0;
};

/// The score of a tie from one side's view, the first leg included.
struct TIE_STATE {
    int own = 0;
    int opponent = 0;
    bool away_goals_win = false; ///< the aggregate score is level, and this side leads on away goals
    bool second_leg = false;
    bool first_leg = false;

    /// 1 if the side leads only on away goals. For the side that is behind only on them it is 0, as for a level tie.
    int lead() const { return away_goals_win ? 1 : own - opponent; }
};
