// Draws how good a shot is, and how good the goalkeeper's reaction.
//
// The score tells how well the player hits the ball; above ON_TARGET it goes at the goal. From close to the goal it is usually
// between 0 and 500, and from far away often thousands below 0. His `shot_estimate` tells how good the chance was. A tight angle
// or a long way lowers the score by a draw, and the estimate by a fixed part. A player who misses from a good chance loses more
// rating.
#include "game/match/play/shots.h"

#include <cmath>

/// True if the player sees that the goalkeeper is out of the way, or has much room close to the goal.
static bool is_open_goal(const MATCH_PLAYER &p, const MATCH_PLAYER &keeper)
{
    const bool past_him = depth_of(p) > depth_of(p.side, keeper.grid_y);
    if (!can_see_goal(p) || p.engine->ball_state >= ball::CHEST_HIGH || (p.creativity_roll <= roll(3) && !past_him)) return false;
    if (is_busy(keeper) && in_target_box(p)) return true;
    if (distance_to_cell(keeper, own_goal(keeper.side)) >= 2 && keeper.cell() != p.cell()) return true;
    return get_goal_distance(p) < 1.5f && outrolls(p.holder_bonus, 2000);
}

static act::CODE choose_shot(const MATCH_PLAYER &p, const MATCH_PLAYER &keeper)
{
    const int height = p.engine->ball_state;
    if (height == ball::IN_HANDS) return act::NONE;
    if (!can_see_goal(p)) return height >= ball::CHEST_HIGH ? act::OVERHEAD_KICK : act::NONE;
    if (height == ball::HIGH) return act::HEADER;

    // A chip or a lob is tempting if the goalkeeper is off his line and the player sees it.
    int invitation = (p.creativity_roll + 5) * (depth_of(keeper) > 0 ? 2 : -2);
    if (keeper.cell() == p.cell()) invitation -= p.creativity_roll;

    act::CODE best = act::NONE;
    int most = 0;
    const auto consider = [&](act::CODE type, int bonus = 0) {
        const int draw = roll(p.action_values[type] + bonus);
        if (best != act::NONE && draw <= most) return;
        best = type;
        most = draw;
    };
    if (height == ball::ON_GROUND) consider(act::CHIP, 20 * invitation);
    else consider(act::LOB, 22 * invitation);
    if (height >= ball::KNEE_HIGH) consider(act::VOLLEY);
    else {
        consider(act::LOW_SHOT);
        consider(act::POWER_SHOT, roll_minus(150, 500));
        consider(height == ball::BOUNCING ? act::HALF_VOLLEY : act::RISING_SHOT);
        if (height == ball::ON_GROUND && get_goal_distance(p) >= 1.5f) consider(act::CURLED_SHOT);
    }
    return best;
}

static int base_score(MATCH_PLAYER &p, act::CODE type)
{
    const int height = p.engine->ball_state;
    const int tiredness = roll(fatigue_of(p));
    if (type == act::TAP_IN) {
        p.shot_estimate = p.holder_bonus / 2 + roll_minus(p.control / 5, tiredness / 5) + 210;
        return p.action_values[type] + p.control / 5 - tiredness / 5 + p.holder_bonus + wobble(10);
    }

    p.shot_estimate = type == act::FREE_KICK_SHOT ? 0 : p.holder_bonus / 2 + p.control - tiredness;
    int strike = p.action_values[type] + roll_minus(p.control, tiredness);
    if (type == act::OVERHEAD_KICK) {
        p.shot_estimate -= height == ball::HIGH ? 300 : 250;
        strike += height == ball::HIGH ? p.flair_roll * 30 - 400 : (p.flair_roll - 15) * 20;
    } else {
        int mishit = 0;
        if (type == act::DIVING_HEADER) mishit = roll((200 - p.match_agility * 7.5f) * (3 - height));
        else if (height == ball::CHEST_HIGH) mishit = roll(400);
        strike -= mishit;
        p.shot_estimate -= mishit;
    }
    const int room = roll(p.holder_bonus);
    return room + roll(strike);
}

/// The rows to the goal line divided by the columns to the middle, and the result squared. A small value is a tight angle.
static float openness_of_angle(const MATCH_PLAYER &p)
{
    if (is_goal_column(p.grid_x)) return 100;
    const float slope = float(GRID_ROWS - depth_of(p)) / std::abs(p.grid_x - CENTRE_COL);
    return slope * slope;
}

/// Draws what a shot from beside the goal loses. On the goal line the limit is 1,000 to 3,000 divided by the player's technique,
/// nearly everywhere else 125 divided by it.
static int cost_of_angle(MATCH_PLAYER &p, act::CODE type)
{
    if (is_goal_column(p.grid_x)) return 0;
    const int narrowness = std::max(25, int(740 - 2160 * openness_of_angle(p))) / (type == act::TAP_IN ? 3 : 1);
    p.shot_estimate -= narrowness / 2;
    return roll(narrowness * 5 / std::max(1.0f, p.match_technique));
}

/// Draws what the distance costs. A plain shot loses up to 520 from two cells, 2,100 from three and 6,900 from four, a free kick a
/// seventh of that and a tap-in a tenth. A header loses up to 2,200 from one cell already.
static int cost_of_distance(MATCH_PLAYER &p, act::CODE type)
{
    const float distance = get_goal_distance(p);
    if ((type == act::HEADER || type == act::DIVING_HEADER) && !in_goal_mouth(p)) {
        const int handicap = int(std::min(15000.0, std::pow(distance + 2, 8) / 3));
        p.shot_estimate -= handicap / 2;
        return roll(handicap);
    }
    if (distance <= 1.5f) {
        int gift = distance == 1 ? 100 : 0;
        if (distance == 0) gift = 200;
        p.shot_estimate += gift;
        return -gift;
    }
    int ease = 2;
    if (type == act::FREE_KICK_SHOT) ease = 15;
    if (type == act::TAP_IN) ease = 20;
    const double handicap = std::min(30000.0, std::pow(0.6 * distance + 1.5, 7)) / ease;
    const double skill = type == act::FREE_KICK_SHOT ? 0.05 * p.match_set_pieces : 0.025 * (p.flair_roll + p.match_long_shots);
    p.shot_estimate -= int(handicap / 2);
    return roll(handicap * std::max(0.2, 1 - skill));
}

static int help_from_weather(const FBK_MATCH_ENGINE &match, act::CODE type)
{
    const int wind = match.weather.wind;
    if (type == act::LOW_SHOT) {
        if (match.conditions == PITCH_DAMP) return roll(4);
        return match.conditions == PITCH_SNOWY ? wobble(5) : 0;
    }
    const bool in_the_wind = type == act::RISING_SHOT || type == act::CHIP || type == act::LOB || type == act::POWER_SHOT;
    if (!in_the_wind || wind < MATCH_WEATHER::GUSTY) return 0;
    return wind == MATCH_WEATHER::GUSTY ? roll_minus(2, 5) : roll_minus(5 * wind - 10, 5 * wind - 5);
}

static int line_for_shot(act::CODE type, bool tight_angle, bool from_distance)
{
    // `place` is the position among the lines for shots from a distance and from a tight angle. There the lines for a chip and a
    // lob are each followed by one that names the goalkeeper. `tell_shot` (shots.cpp) chooses between the two.
    static constexpr struct {
        act::CODE type;
        int line, place;
    } LINES[] = {
        {act::LOW_SHOT, ev::LOW_SHOT, 0},
        {act::CHIP, ev::CHIP, 1},
        {act::LOB, ev::LOB, 3},
        {act::CURLED_SHOT, ev::CURLED_SHOT, 5},
        {act::POWER_SHOT, ev::POWER_SHOT, 6},
        {act::OVERHEAD_KICK, ev::OVERHEAD_KICK, 7},
        {act::HEADER, ev::HEADER, 8},
        {act::VOLLEY, ev::VOLLEY, 9},
        {act::HALF_VOLLEY, ev::HALF_VOLLEY, 10},
        {act::RISING_SHOT, ev::RISING_SHOT, 11},
        {act::DIVING_HEADER, ev::DIVING_HEADER, 12},
        {act::FREE_KICK_SHOT, ev::FREE_KICK_SHOT, 13},
    };
    for (const auto &row : LINES) {
        if (row.type != type) continue;
        if (tight_angle) return ev::SHOTS_FROM_ANGLE + row.place;
        return from_distance ? ev::SHOTS_FROM_DISTANCE + row.place : row.line;
    }
    return ev::TAP_IN;
}

ATTEMPT get_shot_score(MATCH_PLAYER &p, act::CODE type)
{
    FBK_MATCH_ENGINE &match = *p.engine;
    if (type == act::PENALTY_KICK) return {type, roll(p.action_values[type] * 5) + 150, ev::PENALTY_KICK};
    const MATCH_PLAYER &keeper = *match.find_goalkeepers(other_side(p.side));
    if (type == act::NONE && p.last_action == act::DIVE_AT_BALL) type = act::DIVING_HEADER;
    if (type == act::NONE) type = is_open_goal(p, keeper) ? act::TAP_IN : choose_shot(p, keeper);
    if (type == act::NONE) return {act::LOW_SHOT, -1000, ev::HOPEFUL_SHOT};

    const bool from_distance = get_goal_distance(p) > 2.2f && !in_target_box(p);
    int score = base_score(p, type);
    score -= cost_of_angle(p, type);
    if (from_distance) score += help_from_weather(match, type);
    score -= cost_of_distance(p, type);
    return {type, score, line_for_shot(type, openness_of_angle(p) < 0.3f, from_distance)};
}

bool is_goal_side(const MATCH_PLAYER &keeper, GRID_CELL cell)
{
    const GRID_CELL goal = own_goal(keeper.side);
    if (keeper.cell() == cell) return true;
    return angle_gap(angle_between(cell, goal), angle_between(cell, keeper.cell())) < keeper.agility_roll + 10 &&
           grid_distance(cell, goal) >= distance_to_cell(keeper, cell);
}

/// A draw up to `limit`. A good goalkeeper seldom gets a very low one.
static int steady_roll(const MATCH_PLAYER &keeper, int limit)
{
    return outrolls(keeper.day_ability, 285) ? int(roll(0.7 * limit) + 0.3 * limit) : roll(limit);
}

SAVE get_save_score(MATCH_PLAYER &keeper, GRID_CELL from, bool high, act::CODE type)
{
    SAVE save = {&keeper};
    if (is_busy(keeper)) return save;
    const int skill = keeper.action_values[high ? act::HIGH_SAVE : act::LOW_SAVE];
    const int full_stretch = skill + 220;
    const float distance = distance_to_cell(keeper, from);
    const bool floated = type == act::CHIP || type == act::LOB;
    const int close = floated && distance < 1 ? 100 : 0;

    int reach = 0;
    if (type == act::PENALTY_KICK) reach = roll(full_stretch - roll(full_stretch));
    else if (depth_of(keeper.side, from.row) < depth_of(keeper)) save.position = SAVE::BEATEN;
    else if (!in_own_box(keeper)) save.position = SAVE::OUT_OF_AREA;
    else if (!is_goal_side(keeper, from)) {
        save.position = SAVE::WRONG_ANGLE;
        reach = steady_roll(keeper, full_stretch) - 200;
    } else if (depth_of(keeper) > 0) {
        if (floated) save.position = SAVE::OFF_HIS_LINE;
        const bool over_him = type == act::CHIP || type == act::HEADER || type == act::OVERHEAD_KICK;
        int limit = over_him ? skill + 70 : full_stretch;
        if (type == act::LOB) limit = skill + 20;
        reach = steady_roll(keeper, limit) + close;
    } else {
        reach = steady_roll(keeper, full_stretch) + close;
        if (type == act::CHIP) reach += 75; // on his line he has time for a floated ball
        if (type == act::LOB) reach += 125;
    }

    save.hampered = !outrolls(keeper.match_reflexes * 2 + 10, std::max(2 - distance, 0.0f) * keeper.engine->ball_speed * 10);
    if (save.hampered) reach = steady_roll(keeper, reach);
    save.value = std::max(skill / 6 + reach * 4 / 7 + 20, 0);
    return save;
}
