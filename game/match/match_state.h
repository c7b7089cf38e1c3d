// The state of a match. FBK_MATCH_ENGINE inherits all these structures: `match.ball_holder`, `match.clock`.
//
// match_engine.cpp prepares the match, and the match managers pick the teams. What happens on the grid is written by the files in
// play/. Most structures name the files with which to begin. match_engine.h has the functions.
#pragma once

#include "game/match/commentary/match_event_ids.h"
#include "game/match/manager/match_manager.h"
#include "game/match/match_official.h"
#include "game/match/match_player.h"
#include "game/match/play/incidents.h"
#include "game/match_day/weather.h"

#include <bitset>
#include <vector>

/// The fixture and its circumstances, which are set before the kick-off, and the events, which are added during the match.
struct MATCH_OCCASION {
    FIXTURE *fixture = nullptr; ///< not owned; the result is written to it
    bool quick_result = false;
    bool shown = false;
    bool ready = false;       ///< both teams are picked and set up
    bool cannot_play = false; ///< a side has too few players
    bool run_by_human[2] = {};
    MATCH_WEATHER weather;
    PITCH_CONDITION conditions = PITCH_NORMAL;
    int abandon_minute = -1;
    int attendance = 0;
    int32_t crowd[3] = {};           ///< all spectators, home supporters, away supporters
    int crowd_factor[2] = {};        ///< how hostile the crowd is to the side, 0 to 10
    int kit[2] = {1, 1};             ///< the number of the kit that the side wears, 1 to 3
    int16_t club_reputation[2] = {}; ///< at first the present one, after the match the new one
    MATCH_OFFICIAL referee;
    MATCH_EVENT_HANDLER *events = nullptr;
    std::bitset<ev::COUNT> event_marks[2]; ///< the lines of commentary that a side has had
    std::vector<MATCH_INCIDENT> incidents; ///< until the final whistle the possible ones; then those that happened
};

/// The players, their formations and their managers, indexed by side.
struct MATCH_SIDES {
    MATCH_PLAYER players[2 * PLAYERS_PER_SIDE];
    FORMATION formations[2];       ///< as of now
    FORMATION start_formations[2]; ///< as of the kick-off
    MATCH_MANAGER managers[2];
    MATCH_PLAYER *goalkeeper[2] = {};
    int players_on_pitch[2] = {PLAYERS_PER_TEAM, PLAYERS_PER_TEAM};
    int team_spirit[2] = {110, 110}; ///< changes how much the captain inspires the others; 100 is neutral
    int extra_attackers[2] = {};     ///< a measure of how many players join the attack through the middle
    APPROACH approach[2] = {APPROACH_UNDECIDED, APPROACH_UNDECIDED};
    float side_threat[2] = {-1000, -1000}; ///< how urgently the side's manager wants a goal; -1000 until he has decided
    /// The clock at the last change of tactics that was announced. No match reaches the first value, which counts as long ago.
    int last_instruction_change[2] = {10000, 10000};
    int last_change_clock[2] = {}; ///< the clock when the manager last thought about substitutions, made or not
    bool under_siege[2] = {};      ///< many opponents are in the side's own half; only noted for a side that plays on the counter
};

/// The clock. It also runs while the ball is dead (play/dead_ball.cpp).
struct MATCH_TIME {
    int clock = 0; ///< in ticks; in a quick result in minutes
    int stoppage = 0;
    int period_end = END_OF_FIRST_HALF;
    int next_kickoff_side = HOME_SIDE;
    bool kickoff_announced = false;
    bool golden_goal = false; ///< a golden goal has been scored
};

/// Counts for the statistics (match_statistics.cpp).
struct MATCH_FIGURES {
    SIDE_STATS side_stats[2];
    int steps[STRETCH_COUNT] = {};                  ///< steps with the ball in play; not counted for STRETCH_RECENT
    int third_steps[3][STRETCH_COUNT] = {};         ///< steps in which a side had the ball in rows 0 to 3, 4 to 7 and 8 to 11
    int possession_steps[2][3][STRETCH_COUNT] = {}; ///< the same, by the side that had the ball
    struct RECENT_STEP {
        int8_t side = NO_SIDE;
        int8_t third = 0;
    } recent_steps[5 * TICKS_PER_MINUTE];
    int recent_position = 0;
    float report_values[3] = {6, 6, 5}; ///< set after the match; unused
    int32_t player_of_match = -1;       ///< a person's id
};

/// The ball: its holder, its flight and the present move (play/ball.cpp, play/passes.cpp).
struct BALL_IN_PLAY {
    GRID_CELL ball = {4, 5}; ///< off the grid when it has left the pitch, until the restart
    int ball_state = ball::ON_GROUND;
    int ball_speed = 0;   ///< how fast a pass comes, and how many cells a loose ball can still roll
    int ball_angle = 180; ///< the direction in which the ball moves, in degrees like `MATCH_PLAYER::facing`
    MATCH_PLAYER *ball_holder = nullptr;
    int possession_side = NO_SIDE; ///< while the ball is dead, the side that restarts; NO_SIDE for a loose ball
    int last_touch_side = NO_SIDE;
    RESTART restart = RESTART::NONE;
    MOVE_ORIGIN move_origin = MOVE_ORIGIN::OPEN_PLAY;
    MATCH_PLAYER *fouled_player = nullptr; ///< the victim of the foul for the penalty that is to be taken

    // The pass that is on its way.
    int flight_steps = 0; ///< turns of players until the ball arrives
    GRID_CELL flight_origin;
    int incoming_quality = 0; ///< how well the pass was played
    MATCH_PLAYER *last_passer = nullptr;
    MATCH_PLAYER *pass_target = nullptr;
    MATCH_PLAYER *run_receiver = nullptr; ///< the player for whom the ball is played into space, or null

    // The move.
    MATCH_PLAYER *completed_passer = nullptr; ///< who played the last pass that arrived
    MATCH_PLAYER *completed_receiver = nullptr;
    int pass_chain[2] = {};      ///< rises with every touch of the side, falls with those of the opponent
    bool side_has_ball[2] = {};  ///< the side played the ball by foot, so its goalkeeper may not pick it up
    int attack_momentum = 0;     ///< how good the side's present move is
    int possession_momentum = 0; ///< how good the holder's own part in it is
    bool holder_settled = false; ///< the holder has controlled a pass and can play on at once
    bool keeper_beaten = false;  ///< the holder has gone past the goalkeeper
    bool rebound = false;        ///< the ball is loose after a shot
};

/// The players in each cell, and what follows from their places. Updated at every step (play/pitch.cpp).
struct PLAYERS_ON_GRID {
    struct OCCUPANTS {
        int count = 0;
        MATCH_PLAYER *list[PLAYERS_PER_SIDE] = {};
        MATCH_PLAYER *const *begin() const { return list; }
        MATCH_PLAYER *const *end() const { return list + count; }
    } cells[GRID_COLS][GRID_ROWS][2];
    OCCUPANTS outfield[2];          ///< each side's players on the pitch without the goalkeeper, as of this step
    int line_row[2] = {7, 4};       ///< the first row in which a player of this side is offside
    MATCH_PLAYER *deepest[2] = {};  ///< the outfield player nearest to his own goal line
    MATCH_PLAYER *furthest[2] = {}; ///< the outfield player nearest to the other goal line
    MATCH_PLAYER *nearest_to_ball[2] = {};
    bool keeper_nearest[2] = {};
};

/// Matters that the referee has yet to deal with (play/fouls.cpp, play/leaving.cpp).
struct REFEREES_BOOK {
    /// An offence for which the referee has played advantage.
    struct ADVANTAGE {
        MATCH_PLAYER *offender = nullptr; ///< null: no offence is pending
        MATCH_PLAYER *victim = nullptr;   ///< null for a handball or an offside
        act::CODE foul = act::NONE;       ///< NONE for an offside
        FOUL_CALL call;
        GRID_CELL cell;
    } advantage;
    struct UNJUDGED_SHOT {
        MATCH_PLAYER *by;
        bool on_target;
    };
    /// Shots by the offender's side since then. They count only if the offence is never punished.
    std::vector<UNJUDGED_SHOT> unjudged_shots;
    bool leaving_pending = false; ///< a player is hurt and has to be looked at
};

/// The shoot-out after an undecided tie: penalties, or runs at the goalkeeper (play/shootout.cpp).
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
