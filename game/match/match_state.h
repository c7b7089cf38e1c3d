// What a match is made of. An engine has all of it: `match.ball_holder`, `match.clock`.
//
// The sides' teams are picked by their managers; all that happens on the grid is written by play/, each group by the files that it
// names. `match_engine.h` has what one does with a match.
#pragma once

#include "game/match/commentary/match_event_ids.h"
#include "game/match/manager/match_manager.h"
#include "game/match/match_official.h"
#include "game/match/match_player.h"
#include "game/match/play/incidents.h"
#include "game/match_day/weather.h"

#include <bitset>
#include <vector>

/// Where, before whom and for what they play. Set before the kick-off; the events come as the match goes on.
struct MATCH_OCCASION {
    FIXTURE *fixture = nullptr; ///< borrowed; the result is written to it
    bool quick_result = false;
    bool shown = false;
    bool ready = false;       ///< both sides are picked and set up
    bool cannot_play = false; ///< a side has too few players
    bool run_by_human[2] = {};
    MATCH_WEATHER weather;
    PITCH_CONDITION conditions = PITCH_NORMAL;
    int abandon_minute = -1;
    int attendance = 0;
    int32_t crowd[3] = {};    ///< everybody, home supporters, away supporters
    int crowd_factor[2] = {}; ///< how much the crowd is against the side, 0..10
    int kit[2] = {1, 1};
    int16_t club_reputation[2] = {}; ///< as the match leaves it
    MATCH_OFFICIAL referee;
    MATCH_EVENT_HANDLER *events = nullptr;
    std::bitset<ev::COUNT> event_marks[2]; ///< the lines that a side has had
    std::vector<MATCH_INCIDENT> incidents; ///< until the final whistle those that may come; then those that came
};

/// Who plays, and how. By side.
struct MATCH_SIDES {
    MATCH_PLAYER players[2 * PLAYERS_PER_SIDE];
    FORMATION formations[2];       ///< both sides' as they are now
    FORMATION start_formations[2]; ///< and as they kicked off
    MATCH_MANAGER managers[2];
    MATCH_PLAYER *goalkeeper[2] = {};
    int players_on_pitch[2] = {PLAYERS_PER_TEAM, PLAYERS_PER_TEAM};
    int team_spirit[2] = {110, 110};
    int extra_attackers[2] = {}; ///< weighs the players who join the attack through the middle
    APPROACH approach[2] = {APPROACH_UNDECIDED, APPROACH_UNDECIDED};
    float side_threat[2] = {-1000, -1000};           ///< how urgently its manager wants a goal
    int last_instruction_change[2] = {10000, 10000}; ///< clock of the last change of tactics that was announced
    int last_change_clock[2] = {};                   ///< clock of the last change of players
    bool under_siege[2] = {};
};

/// The clock runs on while the ball is dead (play/dead_ball.cpp).
struct MATCH_TIME {
    int clock = 0; ///< ticks; whole minutes in a quick result
    int stoppage = 0;
    int period_end = END_OF_FIRST_HALF;
    int next_kickoff_side = HOME_SIDE;
    bool kickoff_announced = false;
    bool golden_goal = false; ///< one has been scored
};

/// What is counted (match_statistics.cpp).
struct MATCH_FIGURES {
    SIDE_STATS side_stats[2];
    int steps[STRETCH_COUNT] = {};                  ///< steps of open play
    int third_steps[3][STRETCH_COUNT] = {};         ///< with the ball in rows 0..3, 4..7 and 8..11
    int possession_steps[2][3][STRETCH_COUNT] = {}; ///< the same by the side that had it
    struct RECENT_STEP {
        int8_t side = NO_SIDE;
        int8_t third = 0;
    } recent_steps[5 * TICKS_PER_MINUTE];
    int recent_position = 0;
    float report_values[3] = {6, 6, 5};
    int32_t player_of_match = -1; ///< a person's id
};

/// Who has the ball, where it goes and what has become of the move (play/ball.cpp, play/passes.cpp).
struct BALL_IN_PLAY {
    GRID_CELL ball = {4, 5}; ///< may lie off the grid until the restart
    int ball_state = ball::ON_GROUND;
    int ball_speed = 0;
    int ball_angle = 180;
    MATCH_PLAYER *ball_holder = nullptr;
    int possession_side = NO_SIDE; ///< while the ball is dead: who restarts
    int last_touch_side = NO_SIDE;
    RESTART restart = RESTART::NONE;
    MOVE_ORIGIN move_origin = MOVE_ORIGIN::OPEN_PLAY;
    MATCH_PLAYER *fouled_player = nullptr; ///< who won the penalty that is to be taken

    // The pass on its way.
    int flight_steps = 0; ///< players' turns until it arrives
    GRID_CELL flight_origin;
    int incoming_quality = 0;
    MATCH_PLAYER *last_passer = nullptr;
    MATCH_PLAYER *pass_target = nullptr;
    MATCH_PLAYER *run_receiver = nullptr; ///< the same man, when he has to run onto it

    // The move.
    MATCH_PLAYER *completed_passer = nullptr; ///< the last pass that arrived
    MATCH_PLAYER *completed_receiver = nullptr;
    int pass_chain[2] = {};      ///< grows while a side keeps the ball
    bool side_has_ball[2] = {};  ///< it played the ball with the foot, so its goalkeeper may not pick it up
    int attack_momentum = 0;     ///< how fine the side's move is
    int possession_momentum = 0; ///< how fine the holder's own work is
    bool holder_settled = false;
    bool keeper_beaten = false;
    bool rebound = false;
};

/// Who stands where, and what follows from it; written anew at every step (play/pitch.cpp).
struct PLAYERS_ON_GRID {
    struct OCCUPANTS {
        int count = 0;
        MATCH_PLAYER *list[PLAYERS_PER_SIDE] = {};
        MATCH_PLAYER *const *begin() const { return list; }
        MATCH_PLAYER *const *end() const { return list + count; }
    } cells[GRID_COLS][GRID_ROWS][2];
    OCCUPANTS outfield[2];          ///< each side's men on the pitch but the goalkeeper, as of this step
    int line_row[2] = {7, 4};       ///< the first row in which the side's attackers are offside
    MATCH_PLAYER *deepest[2] = {};  ///< the outfield player nearest to his own goal
    MATCH_PLAYER *furthest[2] = {}; ///< and the one nearest to the other
    MATCH_PLAYER *nearest_to_ball[2] = {};
    bool keeper_nearest[2] = {};
};

/// What waits for the referee (play/fouls.cpp, play/leaving.cpp).
struct REFEREES_BOOK {
    /// An offence on which he lets play go on.
    struct ADVANTAGE {
        MATCH_PLAYER *offender = nullptr; ///< none: nothing is pending
        MATCH_PLAYER *victim = nullptr;   ///< none for a handball or an offside
        act::CODE foul = act::NONE;       ///< none for an offside
        FOUL_CALL call;
        GRID_CELL cell;
    } advantage;
    bool leaving_pending = false; ///< somebody is hurt
};

/// Penalties, or runs at the goalkeeper, after a tie that nobody has won (play/shootout.cpp).
struct MATCH_SHOOTOUT {
    enum class SHOOTOUT : uint8_t { NONE, TO_BEGIN, KICKING, DECIDED };
    SHOOTOUT shootout = SHOOTOUT::NONE;
    bool run_in_shootout = false; ///< the takers run at the goalkeeper from 35 yards
    bool sudden_death = false;
    int kicking_side = HOME_SIDE;
    int kicks_taken[2] = {};
    int kicks_left[2] = {};
    int penalty_takers[2][PLAYERS_PER_TEAM] = {};
};
