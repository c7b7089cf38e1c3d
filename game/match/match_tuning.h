// The figures by which the match is balanced. The Long tests of tests/match show what they do; change them nowhere else.
#pragma once

namespace tuning {
// The quick result.

/// A side's attack and defence count by the ratio of the two teams' abilities, raised to this power.
constexpr double QUICK_WEIGHT_OF_ABILITY = 0;
/// How many times the defence counts against an attack in open play, and against a set piece.
constexpr double QUICK_DEFENCE = 4.8;
constexpr double QUICK_SET_PIECE_DEFENCE = 6.1;
/// The same before the first goal: up to the hour, and after it.
constexpr double QUICK_DEFENCE_WHEN_GOALLESS = 0.75;
constexpr double QUICK_DEFENCE_WHEN_GOALLESS_LATE = 0.65;
constexpr double QUICK_GOALKEEPER = 7;
constexpr double QUICK_GOALKEEPER_AT_PENALTY = 4;
constexpr double QUICK_HOME_ADVANTAGE = 1;

// Time.

constexpr double SHARE_OF_TIME_ADDED = 0.8;

// Challenges and fouls.

constexpr float TACKLING_FAR_FROM_GOAL = 0.05f;
constexpr float WEIGHT_OF_REMOTENESS = 1;
constexpr float FEAR_OF_LEAVING_GAPS = 2;
constexpr float COMMITMENT = 1;
constexpr int MISTIMED_TACKLE_ODDS = 75;
constexpr int FOUL_IN_AIR_ODDS = 150;
constexpr int SEVERITY_FOR_RED = 7;
constexpr int SEVERITY_FOR_YELLOW = 0;
constexpr int SEVERITIES_FOR_YELLOW = 6;

// Injuries.

constexpr double ACCIDENTS = 1;
constexpr double KNOCKS = 1;

// Offside.

constexpr int OFFSIDE_LOOKS_SHORT_OF_LINE = 0;
constexpr int OFFSIDE_WHEN_LEVEL_ODDS = 25;
constexpr int TRAP_SPRUNG_SHORT_OF_LINE = 0;

// Passes.

/// What an instruction adds to the worth of each kind of pass.
struct PASSING_STYLE {
    int short_ball = 0, direct_ball = 0, long_ball = 0;
};
constexpr PASSING_STYLE SHORT_PASSING = {250, 0, -250};
constexpr PASSING_STYLE DIRECT_PASSING = {-750, 0, 500};
constexpr PASSING_STYLE LONG_PASSING = {-1000, 0, 1000};
constexpr float LONGEST_PASS = 8;
constexpr double PASS_INTO_SPACE = 3.8;
constexpr int FEAR_OF_OFFSIDE = 1;
constexpr int STRAY_PASSES = 10;
constexpr int LEAST_STRAY = 0;
constexpr int INTERCEPTION_BAR = 150;
constexpr int COST_OF_SAFE_PASS = 100;

// Shots.

constexpr int URGE_TO_SHOOT = 0;
constexpr int URGE_TO_RUN = 0;
constexpr int RISK_OF_POOR_CONTROL = 100;
constexpr float RANGE_OF_HEADERS = 0;
constexpr int DOUBT_OF_LONG_SHOTS = 200;
constexpr int SHOT_STRENGTH = 0;
constexpr double REACH_OF_HEADERS = 3;
constexpr double COST_OF_SHOOTING_DISTANCE = 1;
constexpr int PENALTY_ON_TARGET = 120;
constexpr int WOODWORK = 14;
constexpr int HOPELESS_SHOT = 10;
constexpr int BLOCK_BAR = 0;
constexpr int CLEAN_BLOCK = 400;
constexpr float PARRY_PERCENT = 61;
constexpr float CORNER_PERCENT = 51;
constexpr int SPREAD_OF_PARRIES = 0;

/// A shot is on target above this score, and beats the goalkeeper above this share of both their scores.
constexpr int ON_TARGET = 240;
constexpr float GOAL_PERCENT = 71;
/// One in so many shots that a defender touches flies on toward the goal.
constexpr int DEFLECTION_FLIES_ON_ODDS = 2;
} // namespace tuning
