// The instructions that measure and move points. program_run.h explains the whole.
#include "engine/font/program_run.h"

#include "engine/font/glyph_instructions.h"

#include <utility>

using namespace instruction;

// ---- Measuring and moving

int PROGRAM_RUN::distance_in_units(HINT_ZONE &a, int point, HINT_ZONE &b, int reference)
{
    return project_original(cell(a.units, point) - cell(b.units, reference));
}

/// The distance in the design, scaled to this size. For a twilight point, which has no design, the distance at the start.
int PROGRAM_RUN::distance_before(HINT_ZONE &a, int point, HINT_ZONE &b, int reference)
{
    if (is_twilight(a) || is_twilight(b)) return project_original(before(a, point) - before(b, reference));
    return font.scaled(distance_in_units(a, point, b, reference));
}

/// Moves the point without marking it as touched, so that a later interpolation may still move it.
void PROGRAM_RUN::shift_unmarked(HINT_ZONE &zone, int point, FONT_POINT by)
{
    FONT_POINT &place = now(zone, point);
    place = {sum(place.x, by.x), sum(place.y, by.y)};
}

/// Moves the point and marks it as touched along the axes in which points move now.
void PROGRAM_RUN::shift(HINT_ZONE &zone, int point, FONT_POINT by)
{
    shift_unmarked(zone, point, by);
    cell(zone.touched, point) |= moving_axes();
}

/// The step along `freedom` that changes the distance along `projection` by `distance`.
FONT_POINT PROGRAM_RUN::way(int distance) const
{
    // Points usually move in the direction in which distances are measured.
    if (vectors_dot == UNIT) return {multiply_by_vector(distance, freedom.x), multiply_by_vector(distance, freedom.y)};
    return {fixed_multiply(distance, fixed_divide(freedom.x, vectors_dot)),
            fixed_multiply(distance, fixed_divide(freedom.y, vectors_dot))};
}

/// Gives a twilight point its first position, since it has no design.
void PROGRAM_RUN::place_twilight_point(HINT_ZONE &zone, int point, FONT_POINT from, int distance)
{
    if (!is_twilight(zone)) return;
    before(zone, point) = now(zone, point) = {sum(from.x, multiply_by_vector(distance, projection.x)),
                                              sum(from.y, multiply_by_vector(distance, projection.y))};
}

int PROGRAM_RUN::at_least_minimum(int distance, int original) const
{
    return original >= 0 ? std::max(distance, settings.minimum_distance) : std::min(distance, -settings.minimum_distance);
}

int PROGRAM_RUN::as_single_width(int distance) const
{
    if (std::abs(std::abs(distance) - settings.single_width) >= settings.single_width_cut_in) return distance;
    return distance < 0 ? -settings.single_width : settings.single_width;
}

// ---- The instructions

/// Calls `work` for each point that is popped. SET_LOOP has set their number.
void PROGRAM_RUN::each_popped(auto work)
{
    for (int left = std::exchange(loop, 1); left > 0 && result == GLYPH_PROGRAMS::FINISHED; left--) work(pop());
}

bool PROGRAM_RUN::run_if_point(int opcode)
{
    HINT_ZONE &zone_0 = *zones[0], &zone_1 = *zones[1], &zone_2 = *zones[2];
    switch (opcode) {
    // Measuring
    case PUSH_ADVANCE: push_advance(); return true;
    case PUSH_PLACE: push(project(now(zone_2, pop()))); return true;
    case PUSH_PLACE_BEFORE: push(project_original(before(zone_2, pop()))); return true;
    case PUSH_DISTANCE:
    case PUSH_DISTANCE_BEFORE: push_distance(opcode); return true;

    // Moving
    case MOVE_TO_INTERSECTION: intersect(); return true;
    case ALIGN_HALFWAY: align_halfway(); return true;
    case ALIGN_TO_REFERENCE:
        each_popped([&](int point) { move(zone_1, point, -distance_now(zone_1, point, zone_0, references[0])); });
        return true;
    case SET_PLACE: set_place(); return true;
    case MOVE_TO_DISTANCE:
    case MOVE_TO_DISTANCE_AS_ORIGIN: move_to_distance(opcode); return true;
    case MOVE_TO_CONTROL_VALUE:
    case MOVE_TO_CONTROL_VALUE_ROUNDED: move_to_control_value(opcode == MOVE_TO_CONTROL_VALUE_ROUNDED); return true;
    case SHIFT_POINTS_BY_2:
    case SHIFT_POINTS_BY_1: shift_popped(shift_of_reference(opcode)); return true;
    case SHIFT_POINTS_BY_AMOUNT: {
        const int amount = pop();
        shift_popped({multiply_by_vector(amount, freedom.x), multiply_by_vector(amount, freedom.y)});
        return true;
    }
    case SHIFT_CONTOUR_BY_2:
    case SHIFT_CONTOUR_BY_1: shift_contour(pop(), opcode); return true;
    case SHIFT_ZONE_BY_2:
    case SHIFT_ZONE_BY_1: shift_zone(opcode); return true;
    case INTERPOLATE_POINTS: interpolate_points(); return true;
    case INTERPOLATE_UNTOUCHED_Y: interpolate_untouched(&FONT_POINT::y, IN_Y); return true;
    case INTERPOLATE_UNTOUCHED_X: interpolate_untouched(&FONT_POINT::x, IN_X); return true;

    // Corrections at single sizes
    case MOVE_AT_SIZES: change_at_sizes(POINTS, 0); return true;
    case MOVE_AT_SIZES_FROM_16: change_at_sizes(POINTS, 16); return true;
    case MOVE_AT_SIZES_FROM_32: change_at_sizes(POINTS, 32); return true;
    case CONTROL_VALUES_AT_SIZES: change_at_sizes(CONTROL_VALUES, 0); return true;
    case CONTROL_VALUES_AT_SIZES_FROM_16: change_at_sizes(CONTROL_VALUES, 16); return true;
    case CONTROL_VALUES_AT_SIZES_FROM_32: change_at_sizes(CONTROL_VALUES, 32); return true;

    // Marks
    case TOUCH_AS_IT_IS:
    case TOUCH_ROUNDED: touch(pop(), opcode == TOUCH_ROUNDED); return true;
    case UNTOUCH: cell(zone_0.touched, pop()) &= uint8_t(~moving_axes()); return true;
    case FLIP_POINTS: each_popped([&](int point) { cell(zone_0.on_curve, point) ^= 1; }); return true;
    case PUT_ON_CURVE:
    case PUT_OFF_CURVE: put_on_curve(opcode == PUT_ON_CURVE); return true;
    default:
        if (opcode < MOVE_BY_DESIGN) return false;
        if (opcode < MOVE_BY_CONTROL_VALUE) move_by_design(opcode);
        else move_by_control_value(opcode);
        return true;
    }
}

void PROGRAM_RUN::push_distance(int opcode)
{
    const int second = pop(), first = pop();
    push(opcode == PUSH_DISTANCE ? distance_now(*zones[0], first, *zones[1], second)
                                 : distance_before(*zones[0], first, *zones[1], second));
}

/// Pushes the distance from the first phantom point, the origin, to the second, the advance.
void PROGRAM_RUN::push_advance()
{
    const size_t count = glyph.original.size();
    if (count < PHANTOM_POINTS) result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
    else push((glyph.original[count - 3] - glyph.original[count - 4]).x);
}

void PROGRAM_RUN::align_halfway()
{
    const int second = pop(), first = pop();
    const int half = distance_now(*zones[0], second, *zones[1], first) / 2;
    move(*zones[1], first, half);
    move(*zones[0], second, -half);
}

void PROGRAM_RUN::set_place()
{
    HINT_ZONE &zone = *zones[2];
    const int value = pop(), point = pop();
    move(zone, point, sum(value, -int64_t(project(now(zone, point)))));
    if (is_twilight(zone)) before(zone, point) = now(zone, point);
}

void PROGRAM_RUN::move_to_distance(int opcode)
{
    const int distance = pop(), point = pop();
    place_twilight_point(*zones[1], point, before(*zones[0], references[0]), distance);
    move(*zones[1], point, sum(distance, -int64_t(distance_now(*zones[1], point, *zones[0], references[0]))));
    remember(point, opcode == MOVE_TO_DISTANCE_AS_ORIGIN);
}

void PROGRAM_RUN::shift_popped(FONT_POINT by)
{
    each_popped([&](int point) { shift(*zones[2], point, by); });
}

void PROGRAM_RUN::put_on_curve(bool on_curve)
{
    const int last = pop();
    for (int point = pop(); point <= last && result == GLYPH_PROGRAMS::FINISHED; point++)
        cell(zones[0]->on_curve, point) = on_curve;
}

/// Notes from which points the next instructions measure: from the one that was used now, and from `point`, which was moved. With
/// `as_origin` distances now begin at `point`.
void PROGRAM_RUN::remember(int point, bool as_origin)
{
    references[1] = references[0];
    references[2] = point;
    if (as_origin) references[0] = point;
}

void PROGRAM_RUN::intersect()
{
    const int b1 = pop(), b0 = pop(), a1 = pop(), a0 = pop(), point = pop();
    const FONT_POINT a = now(*zones[1], a0), b = now(*zones[0], b0), a_end = now(*zones[1], a1), b_end = now(*zones[0], b1);
    const FONT_POINT along_a = a_end - a, along_b = b_end - b, between = b - a;
    const double cross = double(along_a.x) * along_b.y - double(along_a.y) * along_b.x;
    FONT_POINT &meeting = now(*zones[2], point);
    if (cross == 0) {
        meeting = {int((int64_t(a.x) + a_end.x + b.x + b_end.x) / 4), int((int64_t(a.y) + a_end.y + b.y + b_end.y) / 4)};
    } else {
        const double share = (double(between.x) * along_b.y - double(between.y) * along_b.x) / cross;
        meeting = {saturated(a.x + int64_t(std::clamp(share * along_a.x, -1e9, 1e9))),
                   saturated(a.y + int64_t(std::clamp(share * along_a.y, -1e9, 1e9)))};
    }
    cell(zones[2]->touched, point) |= IN_X | IN_Y;
}

void PROGRAM_RUN::touch(int point, bool rounds)
{
    const int place = project(now(*zones[0], point));
    move(*zones[0], point, rounds ? rounded(place) - place : 0);
    references[0] = references[1] = point;
}

void PROGRAM_RUN::move_to_control_value(bool rounds)
{
    const int index = pop(), point = pop();
    HINT_ZONE &zone = *zones[0];
    int wanted = read_control_value(index);
    place_twilight_point(zone, point, {}, wanted);
    const int place = project(now(zone, point));
    if (rounds) wanted = rounded(std::abs(int64_t(wanted) - place) > settings.cut_in ? place : wanted);
    move(zone, point, sum(wanted, -int64_t(place)));
    references[0] = references[1] = point;
}

void PROGRAM_RUN::set_distance(int opcode, int point, int distance, int original)
{
    if (opcode & KEEPS_MINIMUM) distance = at_least_minimum(distance, original);
    move(*zones[1], point, sum(distance, -int64_t(distance_now(*zones[1], point, *zones[0], references[0]))));
    remember(point, opcode & BECOMES_ORIGIN);
}

void PROGRAM_RUN::move_by_design(int opcode)
{
    const int point = pop();
    const int original = as_single_width(distance_before(*zones[1], point, *zones[0], references[0]));
    set_distance(opcode, point, opcode & ROUNDS ? rounded(original) : original, original);
}

void PROGRAM_RUN::move_by_control_value(int opcode)
{
    const int index = pop(), point = pop();
    int wanted = as_single_width(read_control_value(index));
    place_twilight_point(*zones[1], point, before(*zones[0], references[0]), wanted);
    const int original = project_original(before(*zones[1], point) - before(*zones[0], references[0]));
    if (settings.auto_flip && (original < 0) != (wanted < 0)) wanted = -wanted;
    if (opcode & ROUNDS) {
        if (zones[0] == zones[1] && std::abs(int64_t(wanted) - original) > settings.cut_in) wanted = original;
        wanted = rounded(wanted);
    }
    set_distance(opcode, point, wanted, original);
}

/// The shift of reference 1 in zone 0, or that of reference 2 in zone 1.
FONT_POINT PROGRAM_RUN::shift_of_reference(int opcode)
{
    HINT_ZONE &zone = is_second_of_pair(opcode) ? *zones[0] : *zones[1];
    const int reference = references[is_second_of_pair(opcode) ? 1 : 2];
    return way(project(now(zone, reference) - before(zone, reference)));
}

bool PROGRAM_RUN::is_reference(int opcode, const HINT_ZONE &zone, int point) const
{
    if (is_second_of_pair(opcode)) return &zone == zones[0] && point == references[1];
    return &zone == zones[1] && point == references[2];
}

void PROGRAM_RUN::shift_contour(int contour, int opcode)
{
    HINT_ZONE &zone = *zones[2];
    const FONT_POINT by = shift_of_reference(opcode);
    const int end = cell(zone.contour_ends, contour), start = contour > 0 ? cell(zone.contour_ends, contour - 1) : 0;
    for (int point = start; point < end; point++)
        if (!is_reference(opcode, zone, point)) shift(zone, point, by);
}

void PROGRAM_RUN::shift_zone(int opcode)
{
    const HINT_ZONE *popped = pop_zone();
    HINT_ZONE &zone = popped == &glyph ? glyph : font.twilight;
    const FONT_POINT by = shift_of_reference(opcode);
    for (int point = 0; point < int(zone.current.size()); point++)
        if (!is_reference(opcode, zone, point)) shift_unmarked(zone, point, by);
}

void PROGRAM_RUN::interpolate_points()
{
    HINT_ZONE &zone_0 = *zones[0], &zone_1 = *zones[1], &zone_2 = *zones[2];
    const int first = references[1], second = references[2];
    const bool designed = !is_twilight(zone_0) && !is_twilight(zone_1) && !is_twilight(zone_2);
    const auto distance = designed ? &PROGRAM_RUN::distance_in_units : &PROGRAM_RUN::distance_before;
    const int64_t old_range = (this->*distance)(zone_1, second, zone_0, first);
    const int64_t new_range = distance_now(zone_1, second, zone_0, first);
    each_popped([&](int point) {
        const int64_t old_distance = (this->*distance)(zone_2, point, zone_0, first);
        const int64_t wanted = old_range ? old_distance * new_range / old_range : old_distance;
        move(zone_2, point, saturated(wanted - distance_now(zone_2, point, zone_0, first)));
    });
}

void PROGRAM_RUN::interpolate_untouched(int32_t FONT_POINT::*axis, int touched)
{
    int start = 0;
    for (const int end : glyph.contour_ends) {
        std::vector<int> held;
        for (int point = start; point < end; point++)
            if (glyph.touched[size_t(point)] & touched) held.push_back(point);
        for (size_t i = 0; i < held.size(); i++) {
            const int from = held[i], to = held[(i + 1) % held.size()];
            const auto after = [&](int point) { return point + 1 == end ? start : point + 1; };
            for (int point = after(from); point != to; point = after(point)) follow(point, from, to, axis);
        }
        start = end;
    }
}

/// Moves a point that lies between two placed ones in proportion. A point outside them moves as far as the nearer one.
void PROGRAM_RUN::follow(int point, int from, int to, int32_t FONT_POINT::*axis)
{
    const auto units = [&](int index) { return int64_t(glyph.units[size_t(index)].*axis); };
    const auto old = [&](int index) { return int64_t(glyph.original[size_t(index)].*axis); };
    const auto placed = [&](int index) { return int64_t(glyph.current[size_t(index)].*axis); };
    if (units(from) > units(to)) std::swap(from, to);
    int64_t place;
    if (units(point) <= units(from)) place = old(point) + placed(from) - old(from);
    else if (units(point) >= units(to)) place = old(point) + placed(to) - old(to);
    else place = placed(from) + (units(point) - units(from)) * (placed(to) - placed(from)) / (units(to) - units(from));
    glyph.current[size_t(point)].*axis = saturated(place);
}

/// Corrects points or control values that are slightly wrong at single sizes. Each correction is a byte. Its upper half is
/// the size, counted from `delta_base` + `first_size`. Its lower half is the distance: -8 to -1, and then 1 to 8 steps. A pixel
/// has 2 to the power of `delta_shift` steps.
void PROGRAM_RUN::change_at_sizes(MENDED what, int first_size)
{
    for (int left = pop(); left > 0 && result == GLYPH_PROGRAMS::FINISHED; left--) {
        const int target = pop(), change = pop();
        if (pixels_per_em() != settings.delta_base + first_size + (change >> 4 & 15)) continue;
        const int steps_away = (change & 15) - ((change & 15) < 8 ? 8 : 7);
        const int amount = steps_away * ONE_PIXEL / (1 << settings.delta_shift);
        if (what == CONTROL_VALUES) write_control_value(target, sum(read_control_value(target), amount));
        else move(*zones[0], target, amount);
    }
}
