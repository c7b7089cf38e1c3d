#include "game/match/play/pitch.h"

#include <array>
#include <cmath>

// Close to the true distances but not always equal to them. The rules are balanced with these numbers.
const float distance_table[GRID_ROWS][GRID_COLS] = {
    {0, 1, 2, 3, 4, 5, 6, 7, 8},
    {1, 1.41f, 2.23f, 3.16f, 4.12f, 5.09f, 6.08f, 7.07f, 8.06f},
    {2, 2.23f, 2.82f, 3.6f, 4.47f, 5.38f, 6.32f, 7.28f, 8.24f},
    {3, 3.16f, 3.6f, 4.24f, 5, 5.56f, 6.7f, 7.61f, 8.3f},
    {4, 4.12f, 4.47f, 5, 5.65f, 6.4f, 6.9f, 8.06f, 8.94f},
    {5, 5.09f, 5.38f, 5.56f, 6.4f, 7.07f, 7.81f, 8.54f, 9.4f},
    {6, 6.08f, 6.32f, 6.7f, 6.9f, 7.81f, 8.48f, 9.21f, 10},
    {7, 7.07f, 7.28f, 7.61f, 8.06f, 8.54f, 9.21f, 9.89f, 10.6f},
    {8, 8.06f, 8.24f, 8.3f, 8.94f, 9.4f, 10, 10.6f, 11.3f},
    {9, 9.05f, 9.21f, 9.48f, 9.84f, 10.2f, 10.7f, 11.4f, 12.1f},
    {10, 10.04f, 10.1f, 10.4f, 10.7f, 11.1f, 11.6f, 12.2f, 12.8f},
    {11, 11.04f, 11.1f, 11.4f, 11.7f, 12, 12.5f, 13, 13.6f},
};

static int direction_of(int cols, int rows)
{
    constexpr double DEGREES_PER_RADIAN = 57.29577951471995; // slightly too high, so that 45 degrees are not cut to 44
    if (cols == 0) return rows >= 0 ? 0 : 180;
    if (rows == 0) return cols > 0 ? 90 : 270;
    int quadrant;
    if (cols > 0) quadrant = rows > 0 ? 0 : 1;
    else quadrant = rows < 0 ? 2 : 3;
    const double slope = quadrant % 2 == 0 ? double(cols) / rows : double(rows) / cols;
    return quadrant * 90 + int(std::atan(std::abs(slope)) * DEGREES_PER_RADIAN);
}

static const auto angle_table = [] {
    std::array<std::array<int16_t, 2 * LAST_ROW + 1>, 2 * LAST_COL + 1> table{};
    for (int cols = -LAST_COL; cols <= LAST_COL; cols++)
        for (int rows = -LAST_ROW; rows <= LAST_ROW; rows++)
            table[cols + LAST_COL][rows + LAST_ROW] = int16_t(direction_of(cols, rows));
    return table;
}();

int angle_between(GRID_CELL from, GRID_CELL to)
{
    const int cols = std::clamp(to.col - from.col, -LAST_COL, LAST_COL);
    const int rows = std::clamp(to.row - from.row, -LAST_ROW, LAST_ROW);
    return angle_table[cols + LAST_COL][rows + LAST_ROW];
}

GRID_LINE::GRID_LINE(GRID_CELL from, GRID_CELL to)
{
    const int cols = to.col - from.col;
    const int rows = to.row - from.row;
    const int length = std::max({std::abs(cols), std::abs(rows), 1});
    const auto share = [length](int whole, int step) {
        return (2 * whole * step + (whole < 0 ? -length : length)) / (2 * length);
    };
    for (int step = 0; count < GRID_ROWS; step++) {
        const GRID_CELL cell = {from.col + share(cols, step), from.row + share(rows, step)};
        if (!on_grid(cell)) break;
        cells[count++] = cell;
        if (cell == to) break;
    }
}

GRID_CELL formation_cell(const MATCH_PLAYER &p, BALL_PHASE phase, GRID_CELL ball)
{
    const FORMATION &formation = p.engine->formations[p.side];
    const auto &grid = p.side == HOME_SIDE ? formation.zone_grid : formation.mirrored_zone_grid;
    ball = onto_grid(ball);
    const int packed = grid[p.position * 2 + phase][ball.col][ball.row]; // the column in the low four bits, the row above them
    return onto_grid({packed & 15, packed >> 4});
}

void leave_cell(MATCH_PLAYER &p)
{
    if (p.cell_index < 0) return;
    FBK_MATCH_ENGINE::OCCUPANTS &there = p.engine->cells[p.grid_x][p.grid_y][p.side];
    MATCH_PLAYER *last = there.list[--there.count];
    there.list[p.cell_index] = last;
    last->cell_index = p.cell_index;
    p.cell_index = -1;
}

void MATCH_PLAYER::place_in_cell(GRID_CELL to)
{
    to = onto_grid(to);
    if (cell_index >= 0 && to == cell()) return;
    leave_cell(*this);
    FBK_MATCH_ENGINE::OCCUPANTS &there = engine->cells[to.col][to.row][side];
    cell_index = there.count;
    there.list[there.count++] = this;
    grid_x = to.col;
    grid_y = to.row;
    if (is_ball_holder(*this)) engine->ball = to;
}

void update_line_rows(FBK_MATCH_ENGINE &match)
{
    for (int side : {HOME_SIDE, AWAY_SIDE}) {
        int last_defender = GRID_ROWS / 2; // so nobody is offside in his own half or in the first row beyond it
        for (const MATCH_PLAYER *p : match.outfield[other_side(side)])
            last_defender = std::max(last_defender, depth_of(side, p->grid_y));
        match.line_row[side] = row_at_depth(side, last_defender + 1);
    }
}

void find_extreme_players(FBK_MATCH_ENGINE &match)
{
    for (int side : {HOME_SIDE, AWAY_SIDE}) {
        match.find_goalkeepers(side); // first, because it may put an outfield player in goal
        FBK_MATCH_ENGINE::OCCUPANTS &outfield = match.outfield[side];
        outfield.count = 0;
        MATCH_PLAYER *deepest = nullptr;
        MATCH_PLAYER *furthest = nullptr;
        for (MATCH_PLAYER &p : match.side_players(side)) {
            if (!is_outfield(p)) continue;
            outfield.list[outfield.count++] = &p;
            if (!deepest || depth_of(p) < depth_of(*deepest)) deepest = &p;
            if (!furthest || depth_of(p) > depth_of(*furthest)) furthest = &p;
        }
        match.deepest[side] = deepest;
        match.furthest[side] = furthest;
    }
}

static MATCH_PLAYER *nearest_outfield_player(FBK_MATCH_ENGINE &match, int side, GRID_CELL cell, bool include_busy)
{
    MATCH_PLAYER *nearest = nullptr;
    float least = 5000;
    for (MATCH_PLAYER *p : match.outfield[side]) {
        const float distance = distance_to_cell(*p, cell);
        if (distance >= least || (is_busy(*p) && !include_busy)) continue;
        least = distance;
        nearest = p;
    }
    return nearest;
}

/// True if no team-mate who is free to move is as near to the cell as the goalkeeper.
static bool is_keeper_nearest(const MATCH_PLAYER &keeper, GRID_CELL cell)
{
    const float distance = distance_to_cell(keeper, cell);
    for (const MATCH_PLAYER *p : keeper.engine->outfield[keeper.side])
        if (p->action_delay == 0 && distance_to_cell(*p, cell) <= distance) return false;
    return true;
}

void find_nearest_to_ball(FBK_MATCH_ENGINE &match)
{
    for (int side : {HOME_SIDE, AWAY_SIDE}) {
        // In its own box a side needs somebody who can act at once.
        match.nearest_to_ball[side] = nearest_outfield_player(match, side, match.ball, !in_own_box(side, match.ball));
        match.keeper_nearest[side] = is_keeper_nearest(*match.find_goalkeepers(side), match.ball);
    }
}

float nearest_distance(FBK_MATCH_ENGINE &match, int side, GRID_CELL cell)
{
    float least = 5000;
    for (const MATCH_PLAYER *p : match.outfield[side]) least = std::min(least, distance_to_cell(*p, cell));
    return least;
}

int crowding(FBK_MATCH_ENGINE &match, int side, GRID_CELL cell)
{
    int crowd = 0;
    for (const MATCH_PLAYER *p : match.outfield[side]) {
        const int steps = std::max(std::abs(p->grid_x - cell.col), std::abs(p->grid_y - cell.row));
        crowd += (steps <= 1) + 2 * (steps == 0);
    }
    return crowd;
}

int count_beyond_row(FBK_MATCH_ENGINE &match, int side, int row, bool without_holder)
{
    int count = 0;
    const MATCH_PLAYER *left_out = without_holder ? match.ball_holder : nullptr;
    for (const MATCH_PLAYER *p : match.outfield[side]) {
        const bool beyond = (p->grid_y - row) * forward_of(side) > 0;
        if (beyond && p != left_out) count++;
    }
    return count;
}

int count_opponents_on_line(const MATCH_PLAYER &p, GRID_CELL to, bool with_last_cell)
{
    int count = 0;
    for (GRID_CELL cell : GRID_LINE(p.cell(), to)) {
        if (cell == to && !with_last_cell) break;
        for (const MATCH_PLAYER *opponent : opponents_in_cell(p, cell)) count += !is_busy(*opponent);
    }
    return count;
}

bool column_clear_for(const MATCH_PLAYER &p, COLUMN_PART part)
{
    if (part == FROM_HIS_CELL && opponents_in_cell(p).count > 0) return false;
    for (const MATCH_PLAYER *opponent : p.engine->outfield[other_side(p.side)])
        if (opponent->grid_x == p.grid_x && depth_of(p.side, opponent->grid_y) > depth_of(p)) return false;
    return true;
}

bool has_free_cell_ahead(const MATCH_PLAYER &p)
{
    for (int col = p.grid_x - 1; col <= p.grid_x + 1; col++) {
        const GRID_CELL cell = {col, p.grid_y + forward_of(p.side)};
        if (on_grid(cell) && opponents_in_cell(p, cell).count == 0) return true;
    }
    return false;
}

bool is_clear_on_goal(const MATCH_PLAYER &p)
{
    if (in_own_half(p) || opponents_in_cell(p).count > 0) return false;
    const float head_start_needed = can_see_goal(p) ? 0.5f : 1.5f;
    return space_around(p, target_goal(p.side)) > get_goal_distance(p) + head_start_needed;
}

bool is_behind_last_defender(const MATCH_PLAYER &p)
{
    const MATCH_PLAYER *deepest = p.engine->deepest[p.side];
    return !deepest || depth_of(p) <= depth_of(*deepest);
}

bool is_last_line(const MATCH_PLAYER &p) { return distance_to_cell(p, own_goal(p.side)) <= 1 || is_behind_last_defender(p); }

bool is_nearest_to_ball(const MATCH_PLAYER &p)
{
    return is_goalkeeper(p) ? p.engine->keeper_nearest[p.side] : p.engine->nearest_to_ball[p.side] == &p;
}

bool cross_option(const MATCH_PLAYER &p, GRID_CELL to)
{
    if (!in_target_box(p.side, to) || !in_attacking_third(p) || p.grid_x == CENTRE_COL) return false;
    if (is_goal_column(p.grid_x) && depth_of(p.side, to.row) < depth_of(p)) return false;
    return is_goal_column(to.col) && std::abs(to.col - p.grid_x) >= 2;
}

void MATCH_PLAYER::face_towards(GRID_CELL from, GRID_CELL to)
{
    if (from != to) facing = angle_between(from, to);
    else if (to == target_goal(HOME_SIDE)) facing = 0;
    else if (to == target_goal(AWAY_SIDE)) facing = 180;
    else facing = roll(360);
    if (agility_roll * anticipation_roll < roll(120)) facing += wobble(30);
    facing += 2 * (player->right_foot - player->left_foot); // he turns a little toward the side of his better foot
    facing = (facing + 720) % 360;
}

bool can_see_cell(const MATCH_PLAYER &p, GRID_CELL cell, int half_width)
{
    return cell == p.cell() || angle_gap(p.facing, angle_between(p.cell(), cell)) < half_width;
}

bool can_turn_to(const MATCH_PLAYER &p, GRID_CELL cell)
{
    return cell != p.cell() && can_see_cell(p, cell, int(p.agility_roll * 2.25f + 45));
}

void face_up_the_pitch(MATCH_PLAYER &p) { p.face_towards(p.cell(), onto_grid({CENTRE_COL, p.grid_y + 3 * forward_of(p.side)})); }
