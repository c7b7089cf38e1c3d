// The figures by which the match is balanced. The Long tests of tests/match show what they do; change them nowhere else.
#pragma once

namespace tuning {

// Ability. An edge is a lead in ability as a share of what the level of the match has over LEAST_ABILITY.

constexpr double LEAST_ABILITY = 70;
/// Of what lies above the ability of a top side, this share gives no edge: the title race stays open.
constexpr double TOP_ABILITY = 150;
constexpr double LEVELLING_AT_THE_TOP = 0.7;
/// How much of his edge a player has in every action on the grid.
constexpr double WEIGHT_OF_ABILITY = 0.28;
/// Routs: each point by which a team lies further than GULF from the mean of both adds to its edge, up to
/// WIDEST_GULF. Such gaps are those of early cup rounds and qualifying groups.
constexpr double GULF = 28;
constexpr double EDGE_PER_POINT_OF_GULF = 0.03;
constexpr double WIDEST_GULF = 1;
/// Marking and positioning on the day are scale x skill ^ steepness + 1. Steeper, and the best defences allow no chances.
constexpr double STEEPNESS_OF_DEFENDING = 1.2;
constexpr double SCALE_OF_DEFENDING = 0.5;

// The quick result.

/// How much of its edge a team has in attack and in defence.
constexpr double QUICK_WEIGHT_OF_ABILITY = 0.9;
/// And how much of a gulf, in all that it does.
constexpr double QUICK_WEIGHT_OF_GULF = 0.45;
/// How far the sums of the players' figures are drawn toward each other and toward the usual ones.
constexpr double QUICK_LEVELLING = 0.6;
/// Defending, creating, finishing and goalkeeping.
constexpr int QUICK_USUAL_STRENGTHS[] = {440, 330, 510, 270};
constexpr double QUICK_HOME_ADVANTAGE = 1.16;
/// How many times the defence counts against an attack in open play, and against a set piece.
constexpr double QUICK_DEFENCE = 3.2;
constexpr double QUICK_SET_PIECE_DEFENCE = 6.1;
/// The same before the first goal, as a share: up to the hour, and after it.
constexpr double QUICK_DEFENCE_WHEN_GOALLESS = 0.95;
constexpr double QUICK_DEFENCE_WHEN_GOALLESS_LATE = 0.9;
/// What a shot has to beat to be on target, and how many times the goalkeeper counts against it then.
constexpr int QUICK_OFF_TARGET = 418;
constexpr double QUICK_GOALKEEPER = 7;
/// One foul in so many is a penalty, and so many in a hundred are scored between equals.
constexpr int QUICK_PENALTY_ODDS = 80;
constexpr int QUICK_PENALTY_PERCENT = 76;
/// The higher, the fewer fouls are booked; and a booked man's share in those that follow.
constexpr int QUICK_BOOKING_BAR = 1250;
constexpr float QUICK_CARE_WHEN_BOOKED = 0.88f;
/// Offsides grow in proportion.
constexpr int QUICK_OFFSIDES = 2;

// Ratings, in thousandths.

constexpr int USUAL_RATING = 6800;
/// What an ordinary performance adds up to in a quick result, and what a point more is worth.
constexpr int QUICK_USUAL_RATING = 8350;
constexpr double QUICK_RATING_SPREAD = 0.6;
/// In a match played only for the statistics, how far an ordinary player stands above his club; that earns nothing.
constexpr int USUAL_STANDING = 2500;
constexpr int RATING_FOR_HEADER = 60;
/// For a duel that the last man wins.
constexpr int RATING_FOR_KEY_DUEL = 150;
/// What a pass costs until it arrives, and what more if it stays in his own half.
constexpr int COST_OF_PASS = 66;
constexpr int COST_OF_SAFE_PASS = 55;

// Morale after a match.

/// A change of reputation moves it as a share of the reputation, or of this if that is less.
constexpr int MORALE_LEAST_REPUTATION = 7000;

// Time.

/// A stoppage takes up to so many.
constexpr int TICKS_LOST_AT_STOPPAGE = 8;
/// For so long after a corner or free kick the players keep their places for it.
constexpr int TICKS_OF_SET_PIECE = 3;

// Instructions.

/// What each degree of a side's solidity adds to its challenges near its goal, and takes from the shots at it.
constexpr int COVER_IN_CHALLENGES = 40;
constexpr int COVER_AGAINST_SHOTS = 15;
/// The degrees of solidity that a side loses to opponents who play on the break: as it usually plays, and when it attacks.
constexpr int EXPOSURE_TO_BREAKS = 1;
constexpr int EXPOSURE_TO_BREAKS_WHEN_ATTACKING = 3;
/// What hard tackling adds to a challenge and easy tackling takes, for each degree.
constexpr int FORCE_OF_TACKLING = 15;
/// What an instruction adds to the worth of each kind of pass.
struct PASSING_STYLE {
    int short_ball = 0, direct_ball = 0, long_ball = 0;
};
constexpr PASSING_STYLE SHORT_PASSING = {700, -400, -1500};
constexpr PASSING_STYLE DIRECT_PASSING = {-750, 800, 500};
constexpr PASSING_STYLE LONG_PASSING = {-1000, 0, 2500};
/// A long ball is the better by so much when the whole side plays for it.
constexpr int LONG_BALL_EXPECTED = 250;

// Challenges and fouls.

/// The share of his readiness to tackle that a player keeps outside the last third.
constexpr float TACKLING_FAR_FROM_GOAL = 0.3f;
/// How much the distance from his goal takes from his keenness, and how much it makes him hold back.
constexpr float WEIGHT_OF_REMOTENESS = 0.6f;
constexpr float FEAR_OF_LEAVING_GAPS = 1.3f;
/// One honest challenge in so many is a foul: outside the box, and in it.
constexpr int MISTIMED_TACKLE_ODDS = 6;
constexpr int PENALTY_FOR_MISTIMING_ODDS = 120;
constexpr int FOUL_IN_AIR_ODDS = 11;
constexpr int PENALTY_IN_AIR_ODDS = 200;
constexpr int ACCIDENTAL_HANDBALL_ODDS = 300;
/// A card is shown for a severity above its bar; that for yellow is drawn from so many, and is higher for a booked man.
constexpr int SEVERITY_FOR_RED = 10;
constexpr int SEVERITY_FOR_YELLOW = 1;
constexpr int SEVERITIES_FOR_YELLOW = 10;
constexpr int MORE_FOR_SECOND_YELLOW = 2;

// Passes and runs.

/// In cells, for the strongest.
constexpr float LONGEST_PASS = 8;
constexpr int DOUBT_OF_LONG_PASSES = 1000;
/// Of a ball straight back to the man who gave it.
constexpr int DOUBT_OF_RETURN_PASSES = 1000;
/// One in so many is played high.
constexpr int HIGH_MEDIUM_PASS_ODDS = 8;
constexpr int HIGH_DIRECT_PASS_ODDS = 4;
/// A pass of less than about this quality strays; and it may go one cell less than LEAST_STRAY, however short it is.
constexpr int STRAY_PASSES = 15;
constexpr int LEAST_STRAY = 2;
/// One in so many clearances with an opponent at his back is put behind for a corner.
constexpr int PUT_BEHIND_ODDS = 7;
/// How good a cell must be for him to take the ball there.
constexpr float ROOM_FOR_DRIBBLE = 5;

// Shots.

/// What speaks for a shot from distance, and what against it.
constexpr int URGE_TO_SHOOT = 3000;
constexpr int DOUBT_OF_LONG_SHOTS = 40;
constexpr int NEED_OF_FLAIR = 1000;
/// With his back to the goal he tries one if his flair beats a draw below this.
constexpr int DOUBT_OF_OVERHEAD_KICKS = 45;
/// From so many cells he heads at goal.
constexpr float RANGE_OF_HEADERS = 1;
/// The higher, the nearer to the goal a free kick must be for a shot.
constexpr float DOUBT_OF_FREE_KICKS = 9;
/// Added to the range from which the score of a shot is drawn. In open play it grows from ordinary matches to the best.
constexpr int SHOT_STRENGTH = 15;
constexpr int SHOT_STRENGTH_AT_THE_TOP = 30;
constexpr double ORDINARY_ABILITY = 120;
constexpr int FREE_KICK_STRENGTH = -170;
constexpr int PENALTY_STRENGTH = 20;
/// The share of the handicap of distance that a shot bears; a free kick bears one part in EASE_OF_FREE_KICKS of it.
constexpr double COST_OF_SHOOTING_DISTANCE = 0.5;
constexpr double EASE_OF_FREE_KICKS = 15;
/// A shot is on target above this score; up to WOODWORK less it hits post or bar.
constexpr int ON_TARGET = 200;
constexpr int PENALTY_ON_TARGET = 120;
constexpr int WOODWORK = 14;
constexpr int HOPELESS_SHOT = 10;
/// The shot's share of its own and the goalkeeper's score above which it goes in, is parried, or is turned behind.
constexpr float GOAL_PERCENT = 71;
constexpr float PARRY_PERCENT = 61;
constexpr float CORNER_PERCENT = 51;
/// One in so many shots that a defender touches flies on toward the goal.
constexpr int DEFLECTION_FLIES_ON_ODDS = 2;

} // namespace tuning
