// Runs the programs of a font. glyph_programs.h says what they are for.
//
// PROGRAM_RUN runs one program. GLYPH_PROGRAMS, at the end of this file, keeps what is needed after that. `execute` takes one
// instruction after the other and passes it to five functions, until one of them returns true because it knows the instruction:
//
//     flow         conditions, calls, definitions, and numbers for the stack
//     vectors      `projection`, the direction in which distances are measured, and `freedom`, in which points move
//     arithmetic   the stack, sums and comparisons
//     setting      settings for the instructions that move points: references, zones, rounding, control values
//     points       measures and moves points
//
// An instruction names a point by its index in a zone. `zones` says which zone that is. Distances are measured from one of the
// three `references`. A program may contain errors: `cell`, `pop` and `push` end it when it asks for something that does not
// exist.
#include "engine/font/glyph_programs.h"

#include "engine/font/glyph_instructions.h"

#include <array>
#include <functional>
#include <utility>

using namespace instruction;

namespace {

constexpr int UNIT = 0x4000; ///< the length of a vector
constexpr FONT_POINT X_AXIS{UNIT, 0}, Y_AXIS{0, UNIT};
enum TOUCH { IN_X = 1, IN_Y = 2 };

int multiply_by_vector(int64_t a, int b) { return saturated((a * b + UNIT / 2) >> 14); }
int dot(FONT_POINT a, FONT_POINT vector)
{
    return saturated(int64_t(multiply_by_vector(a.x, vector.x)) + multiply_by_vector(a.y, vector.y));
}
FONT_POINT operator-(FONT_POINT a, FONT_POINT b) { return {saturated(int64_t(a.x) - b.x), saturated(int64_t(a.y) - b.y)}; }
int sum(int64_t a, int64_t b) { return saturated(a + b); }

/// Rounds a length in 64ths of a pixel, which is never negative here: `rounded` takes the sign off before and puts it back.
int round_magnitude(int value, const HINT_SETTINGS &settings)
{
    switch (settings.rounding) {
    case HINT_SETTINGS::TO_GRID: return (value + 32) & ~63;
    case HINT_SETTINGS::TO_HALF_GRID: return (value & ~63) + 32;
    case HINT_SETTINGS::TO_DOUBLE_GRID: return (value + 16) & ~31;
    case HINT_SETTINGS::DOWN_TO_GRID: return value & ~63;
    case HINT_SETTINGS::UP_TO_GRID: return (value + 63) & ~63;
    case HINT_SETTINGS::BY_PERIOD: {
        const int moved = value - settings.phase + settings.threshold;
        return std::max(moved - ((moved % settings.period) + settings.period) % settings.period + settings.phase, 0);
    }
    default: return value;
    }
}

} // namespace

/// Runs one program, and ends it when it asks for something that does not exist.
class PROGRAM_RUN
{
public:
    using RESULT = GLYPH_PROGRAMS::RESULT;
    enum KIND { FOR_FONT, FOR_SIZE, FOR_GLYPH };

    PROGRAM_RUN(GLYPH_PROGRAMS &programs, HINT_ZONE &glyph_zone, KIND what)
        : font(programs), settings(programs.settings), glyph(glyph_zone), kind(what)
    {
    }

    RESULT run(std::span<const uint8_t> program)
    {
        execute(program, 0);
        return result;
    }

private:
    static constexpr int MOST_STEPS = 1'000'000, DEEPEST_CALL = 64;

    // ---- Checked access. An index out of bounds gives a cell that nobody reads.

    template <class T> T &cell(std::vector<T> &cells, int64_t index)
    {
        if (index >= 0 && size_t(index) < cells.size()) return cells[size_t(index)];
        result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
        static thread_local T nowhere;
        nowhere = T();
        return nowhere;
    }
    int pop()
    {
        if (stack.empty()) {
            result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
            return 0;
        }
        const int value = stack.back();
        stack.pop_back();
        return value;
    }
    void push(int value)
    {
        if (stack.size() < font.stack_size) stack.push_back(value);
        else result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
    }
    FONT_POINT &now(HINT_ZONE &zone, int point) { return cell(zone.current, point); }
    FONT_POINT &before(HINT_ZONE &zone, int point) { return cell(zone.original, point); }
    bool is_twilight(const HINT_ZONE &zone) const { return &zone == &font.twilight; }

    // ---- Measuring and moving

    int project(FONT_POINT distance) const { return dot(distance, projection); }
    int project_original(FONT_POINT distance) const { return dot(distance, dual_projection); }
    int distance_now(HINT_ZONE &a, int point, HINT_ZONE &b, int reference) { return project(now(a, point) - now(b, reference)); }
    int distance_in_units(HINT_ZONE &a, int point, HINT_ZONE &b, int reference)
    {
        return project_original(cell(a.units, point) - cell(b.units, reference));
    }
    /// The distance in the design, scaled to this size. For a twilight point, which has no design, the distance at the start.
    int distance_before(HINT_ZONE &a, int point, HINT_ZONE &b, int reference)
    {
        if (is_twilight(a) || is_twilight(b)) return project_original(before(a, point) - before(b, reference));
        return font.scaled(distance_in_units(a, point, b, reference));
    }

    /// The axes along which points move now.
    uint8_t moving_axes() const { return uint8_t((freedom.x ? IN_X : 0) | (freedom.y ? IN_Y : 0)); }
    /// Moves the point without marking it as touched, so that a later interpolation may still move it.
    void shift_unmarked(HINT_ZONE &zone, int point, FONT_POINT by)
    {
        FONT_POINT &place = now(zone, point);
        place = {sum(place.x, by.x), sum(place.y, by.y)};
    }
    /// Moves the point and marks it as touched along the axes in which points move now.
    void shift(HINT_ZONE &zone, int point, FONT_POINT by)
    {
        shift_unmarked(zone, point, by);
        cell(zone.touched, point) |= moving_axes();
    }
    /// The step along `freedom` that changes the distance along `projection` by `distance`.
    FONT_POINT way(int distance) const
    {
        if (vectors_dot == UNIT) return {multiply_by_vector(distance, freedom.x), multiply_by_vector(distance, freedom.y)};
        return {fixed_multiply(distance, fixed_divide(freedom.x, vectors_dot)),
                fixed_multiply(distance, fixed_divide(freedom.y, vectors_dot))};
    }
    void move(HINT_ZONE &zone, int point, int distance) { shift(zone, point, way(distance)); }
    /// Gives a twilight point its first position, since it has no design.
    void place_twilight_point(HINT_ZONE &zone, int point, FONT_POINT from, int distance)
    {
        if (!is_twilight(zone)) return;
        before(zone, point) = now(zone, point) = {sum(from.x, multiply_by_vector(distance, projection.x)),
                                                  sum(from.y, multiply_by_vector(distance, projection.y))};
    }

    int rounded(int value) const
    {
        const int magnitude = round_magnitude(std::abs(value), settings);
        return value < 0 ? -magnitude : magnitude;
    }
    int at_least_minimum(int distance, int original) const
    {
        return original >= 0 ? std::max(distance, settings.minimum_distance) : std::min(distance, -settings.minimum_distance);
    }
    int as_single_width(int distance) const
    {
        if (std::abs(std::abs(distance) - settings.single_width) >= settings.single_width_cut_in) return distance;
        return distance < 0 ? -settings.single_width : settings.single_width;
    }

    /// The size of a pixel along `projection`, in relation to that on the longer axis.
    FIXED ratio_along_projection() const
    {
        const auto part = [](FIXED ratio, int component) {
            return multiply_by_vector(multiply_by_vector(ratio, component), component);
        };
        return part(font.ratio.x, projection.x) + part(font.ratio.y, projection.y);
    }
    bool is_square() const { return font.ratio.x == font.ratio.y; }
    int read_control_value(int index)
    {
        const int value = cell(font.control_values, index);
        return is_square() ? value : fixed_multiply(value, ratio_along_projection());
    }
    void write_control_value(int index, int value)
    {
        cell(font.control_values, index) = is_square() ? value : fixed_divide(value, ratio_along_projection());
    }
    int pixels_per_em() const
    {
        return is_square() ? font.pixels_per_em : round_fixed(font.pixels_per_em * ratio_along_projection());
    }

    void set_projection(FONT_POINT vector)
    {
        projection = dual_projection = vector;
        compare_vectors();
    }
    void set_freedom(FONT_POINT vector)
    {
        freedom = vector;
        compare_vectors();
    }
    void compare_vectors()
    {
        // If the two directions are nearly at right angles, a point would have to move very far. It then moves as if they were one.
        constexpr int TOO_STEEP = UNIT / 16;
        vectors_dot = dot(projection, freedom);
        if (std::abs(vectors_dot) < TOO_STEEP) vectors_dot = vectors_dot < 0 ? -UNIT : UNIT;
    }
    static FONT_POINT direction(FONT_POINT along, bool turned)
    {
        constexpr int PRECISION = 1024;
        along = {saturated(int64_t(along.x) * PRECISION), saturated(int64_t(along.y) * PRECISION)};
        const FIXED length = fixed_length(along.x, along.y);
        if (length == 0) return X_AXIS;
        const FONT_POINT unit{fixed_divide(along.x, length) >> 2, fixed_divide(along.y, length) >> 2};
        return turned ? FONT_POINT{-unit.y, unit.x} : unit;
    }

    // ---- The order of execution

    static size_t length_of_instruction(std::span<const uint8_t> code, size_t at)
    {
        const int opcode = code[at];
        const size_t count = at + 1 < code.size() ? code[at + 1] : 0;
        if (opcode == PUSH_COUNTED_BYTES) return 2 + count;
        if (opcode == PUSH_COUNTED_WORDS) return 2 + 2 * count;
        if (opcode >= PUSH_BYTES && opcode < PUSH_WORDS) return 2 + size_t(opcode - PUSH_BYTES);
        return opcode >= PUSH_WORDS && opcode <= PUSH_EIGHT_WORDS ? 3 + 2 * size_t(opcode - PUSH_WORDS) : 1;
    }
    enum SKIPPED { TO_ELSE, TO_END_IF };
    /// Skips the part of a condition that is not run: up to its ELSE, or up to its end.
    void skip(std::span<const uint8_t> code, SKIPPED part)
    {
        for (int open = 1; at < code.size(); at += length_of_instruction(code, at)) {
            if (code[at] == IF) open++;
            if (code[at] == END_IF) open--;
            if (open == 0 || (open == 1 && part == TO_ELSE && code[at] == ELSE)) {
                at++;
                return;
            }
        }
    }
    void jump(size_t instruction, int offset)
    {
        const int64_t target = int64_t(instruction) + offset;
        if (target < 0 || offset == 0) result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
        else at = size_t(target);
    }
    std::span<const uint8_t> take_definition(std::span<const uint8_t> code)
    {
        const size_t start = at;
        while (at < code.size() && code[at] != END_OF_DEFINITION) at += length_of_instruction(code, at);
        const size_t end = std::min(at, code.size());
        at = end + 1;
        return code.subspan(std::min(start, end), end - std::min(start, end));
    }
    void call(int function, int times, int depth)
    {
        const std::span<const uint8_t> body = cell(font.functions, function).body;
        for (int i = 0; i < times && result == GLYPH_PROGRAMS::FINISHED; i++) execute(body, depth + 1);
    }
    void define_instruction(std::span<const uint8_t> code)
    {
        const int opcode = pop();
        const std::span<const uint8_t> body = take_definition(code);
        const auto known = std::ranges::find(font.instructions, opcode, &GLYPH_PROGRAMS::FUNCTION::opcode);
        if (known != font.instructions.end()) known->body = body;
        else if (font.instructions.size() < font.most_instructions) font.instructions.push_back({body, opcode});
        else result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
    }

    void execute(std::span<const uint8_t> code, int depth)
    {
        if (depth > DEEPEST_CALL || ++steps > MOST_STEPS) {
            result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
            return;
        }
        const size_t caller = std::exchange(at, 0);
        while (at < code.size() && result == GLYPH_PROGRAMS::FINISHED) {
            if (++steps > MOST_STEPS) result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
            const size_t instruction = at;
            const int opcode = code[at++];
            if (!flow(code, instruction, opcode, depth) && !vectors(opcode) && !arithmetic(opcode) && !setting(opcode) &&
                !points(opcode))
                run_defined_instruction(opcode, depth);
        }
        at = caller;
    }
    void run_defined_instruction(int opcode, int depth)
    {
        const auto defined = std::ranges::find(font.instructions, opcode, &GLYPH_PROGRAMS::FUNCTION::opcode);
        if (defined == font.instructions.end()) result = GLYPH_PROGRAMS::UNKNOWN_INSTRUCTION;
        else execute(defined->body, depth + 1);
    }

    enum DATA { BYTES, WORDS };
    void push_data(std::span<const uint8_t> code, size_t instruction, DATA data)
    {
        const size_t end = instruction + length_of_instruction(code, instruction);
        if (end > code.size()) {
            result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
            return;
        }
        const bool counted = code[instruction] < PUSH_BYTES;
        for (size_t byte = instruction + (counted ? 2 : 1); byte < end; byte += data == WORDS ? 2 : 1)
            push(data == WORDS ? int16_t(code[byte] << 8 | code[byte + 1]) : code[byte]);
        at = end;
    }

    bool flow(std::span<const uint8_t> code, size_t instruction, int opcode, int depth)
    {
        switch (opcode) {
        case ELSE: skip(code, TO_END_IF); return true; // the part before ELSE was run
        case JUMP: jump(instruction, pop()); return true;
        case CALL_SEVERAL_TIMES: {
            const int function = pop();
            call(function, pop(), depth);
            return true;
        }
        case CALL: call(pop(), 1, depth); return true;
        case DEFINE_FUNCTION: {
            const int function = pop();
            cell(font.functions, function).body = take_definition(code);
            return true;
        }
        case PUSH_COUNTED_BYTES: push_data(code, instruction, BYTES); return true;
        case PUSH_COUNTED_WORDS: push_data(code, instruction, WORDS); return true;
        case IF:
            if (!pop()) skip(code, TO_ELSE);
            return true;
        case END_IF: return true;
        case JUMP_IF:
        case JUMP_UNLESS: {
            const bool holds = pop() != 0;
            const int offset = pop();
            if (holds == (opcode == JUMP_IF)) jump(instruction, offset);
            return true;
        }
        case DEFINE_INSTRUCTION: define_instruction(code); return true;
        default:
            if (opcode < PUSH_BYTES || opcode > PUSH_EIGHT_WORDS) return false;
            push_data(code, instruction, opcode >= PUSH_WORDS ? WORDS : BYTES);
            return true;
        }
    }

    bool vectors(int opcode)
    {
        const FONT_POINT axis = is_second_of_pair(opcode) ? X_AXIS : Y_AXIS;
        switch (opcode) {
        case BOTH_TO_Y:
        case BOTH_TO_X:
            set_projection(axis);
            set_freedom(axis);
            return true;
        case PROJECTION_TO_Y:
        case PROJECTION_TO_X: set_projection(axis); return true;
        case FREEDOM_TO_Y:
        case FREEDOM_TO_X: set_freedom(axis); return true;
        case PROJECTION_ALONG_LINE:
        case PROJECTION_ACROSS_LINE: set_projection(popped_line(opcode)); return true;
        case FREEDOM_ALONG_LINE:
        case FREEDOM_ACROSS_LINE: set_freedom(popped_line(opcode)); return true;
        case SET_PROJECTION: set_projection(popped_vector()); return true;
        case SET_FREEDOM: set_freedom(popped_vector()); return true;
        case PUSH_PROJECTION: push_vector(projection); return true;
        case PUSH_FREEDOM: push_vector(freedom); return true;
        case FREEDOM_TO_PROJECTION: set_freedom(projection); return true;
        case DUAL_PROJECTION_ALONG_LINE:
        case DUAL_PROJECTION_ACROSS_LINE: {
            const int to = pop(), from = pop();
            set_projection(direction(now(*zones[1], from) - now(*zones[2], to), is_second_of_pair(opcode)));
            dual_projection = direction(before(*zones[1], from) - before(*zones[2], to), is_second_of_pair(opcode));
            return true;
        }
        default: return false;
        }
    }
    FONT_POINT popped_line(int opcode)
    {
        const int to = pop(), from = pop();
        return direction(now(*zones[1], from) - now(*zones[2], to), is_second_of_pair(opcode));
    }
    FONT_POINT popped_vector()
    {
        const int y = int16_t(pop());
        return {int16_t(pop()), y};
    }
    void push_vector(FONT_POINT vector)
    {
        push(vector.x);
        push(vector.y);
    }

    void binary(auto operation)
    {
        const int64_t right = pop(), left = pop();
        push(saturated(int64_t(operation(left, right))));
    }
    bool arithmetic(int opcode)
    {
        switch (opcode) {
        case DUPLICATE: {
            const int value = pop();
            push(value);
            push(value);
            return true;
        }
        case DROP: pop(); return true;
        case CLEAR_STACK: stack.clear(); return true;
        case SWAP: roll(2); return true;
        case PUSH_STACK_SIZE: push(int(stack.size())); return true;
        case COPY_FROM_DEPTH: {
            const int depth = pop();
            push(cell(stack, int64_t(stack.size()) - depth));
            return true;
        }
        case TAKE_FROM_DEPTH: roll(pop()); return true;
        case TAKE_THIRD: roll(3); return true;
        case WRITE_STORAGE: {
            const int value = pop();
            cell(font.storage, pop()) = value;
            return true;
        }
        case READ_STORAGE: push(cell(font.storage, pop())); return true;
        case LESS: binary(std::less<>()); return true;
        case LESS_OR_EQUAL: binary(std::less_equal<>()); return true;
        case GREATER: binary(std::greater<>()); return true;
        case GREATER_OR_EQUAL: binary(std::greater_equal<>()); return true;
        case EQUAL: binary(std::equal_to<>()); return true;
        case NOT_EQUAL: binary(std::not_equal_to<>()); return true;
        case IS_ODD:
        case IS_EVEN: push(((round_to_pixel(pop()) & ONE_PIXEL) != 0) == (opcode == IS_ODD)); return true;
        case AND: binary([](int64_t a, int64_t b) { return a && b; }); return true;
        case OR: binary([](int64_t a, int64_t b) { return a || b; }); return true;
        case NOT: push(!pop()); return true;
        case ADD: binary(std::plus<>()); return true;
        case SUBTRACT: binary(std::minus<>()); return true;
        case DIVIDE: binary([](int64_t a, int64_t b) { return b ? a * ONE_PIXEL / b : 0; }); return true;
        case MULTIPLY: binary([](int64_t a, int64_t b) { return (a * b + ONE_PIXEL / 2) >> 6; }); return true;
        case ABSOLUTE: push(saturated(std::abs(int64_t(pop())))); return true;
        case NEGATE: push(saturated(-int64_t(pop()))); return true;
        case FLOOR: push(pop() & -ONE_PIXEL); return true;
        case CEILING: push(sum(pop(), ONE_PIXEL - 1) & -ONE_PIXEL); return true;
        case MAXIMUM: binary([](int64_t a, int64_t b) { return std::max(a, b); }); return true;
        case MINIMUM: binary([](int64_t a, int64_t b) { return std::min(a, b); }); return true;
        default:
            if (opcode >= ROUND && opcode <= LAST_ROUND) push(rounded(pop()));
            return opcode >= ROUND && opcode <= LAST_KEEP_AS_IT_IS;
        }
    }
    /// Moves the value at this depth to the top of the stack.
    void roll(int depth)
    {
        if (depth < 1 || size_t(depth) > stack.size()) result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
        else std::rotate(stack.end() - depth, stack.end() - depth + 1, stack.end());
    }

    bool setting(int opcode)
    {
        switch (opcode) {
        case SET_REFERENCE_0:
        case SET_REFERENCE_1:
        case SET_REFERENCE_2: references[opcode - SET_REFERENCE_0] = pop(); return true;
        case SET_ZONE_0:
        case SET_ZONE_1:
        case SET_ZONE_2: zones[opcode - SET_ZONE_0] = popped_zone(); return true;
        case SET_ALL_ZONES: zones[0] = zones[1] = zones[2] = popped_zone(); return true;
        case SET_LOOP: loop = pop(); return true;
        case ROUND_TO_GRID: settings.rounding = HINT_SETTINGS::TO_GRID; return true;
        case ROUND_TO_HALF_GRID: settings.rounding = HINT_SETTINGS::TO_HALF_GRID; return true;
        case ROUND_TO_DOUBLE_GRID: settings.rounding = HINT_SETTINGS::TO_DOUBLE_GRID; return true;
        case ROUND_NOT_AT_ALL: settings.rounding = HINT_SETTINGS::NOT_AT_ALL; return true;
        case ROUND_UP: settings.rounding = HINT_SETTINGS::UP_TO_GRID; return true;
        case ROUND_DOWN: settings.rounding = HINT_SETTINGS::DOWN_TO_GRID; return true;
        case ROUND_BY_PERIOD: set_period({32, 64, 128, 999}); return true;
        case ROUND_BY_DIAGONAL_PERIOD: set_period({23, 45, 91, 999}); return true; // the same on a diagonal
        case SET_MINIMUM_DISTANCE: settings.minimum_distance = pop(); return true;
        case SET_CUT_IN: settings.cut_in = pop(); return true;
        case SET_SINGLE_WIDTH_CUT_IN: settings.single_width_cut_in = pop(); return true;
        case SET_SINGLE_WIDTH:
            settings.single_width_units = int16_t(pop());
            settings.single_width = font.scaled(settings.single_width_units);
            return true;
        case WRITE_CONTROL_VALUE: {
            const int value = pop();
            write_control_value(pop(), value);
            return true;
        }
        case READ_CONTROL_VALUE: push(read_control_value(pop())); return true;
        case WRITE_CONTROL_VALUE_IN_UNITS: {
            const int units = pop();
            cell(font.control_values, pop()) = font.scaled(units);
            return true;
        }
        case PUSH_PIXELS_PER_EM:
        case PUSH_POINT_SIZE: push(opcode == PUSH_PIXELS_PER_EM ? pixels_per_em() : font.pixels_per_em); return true;
        case AUTO_FLIP_ON:
        case AUTO_FLIP_OFF: settings.auto_flip = opcode == AUTO_FLIP_ON; return true;
        case BREAK_POINT:
        case ADJUST_ANGLE: pop(); return true;
        case SET_DELTA_BASE: settings.delta_base = pop(); return true;
        case SET_DELTA_SHIFT: settings.delta_shift = std::clamp(pop(), 0, 6); return true;
        case SET_ANGLE_WEIGHT: settings.angle_weight = pop(); return true;
        case SET_SCAN_CONTROL: settings.scan_control = uint16_t(pop()); return true;
        case SET_SCAN_TYPE:
            if (const int type = pop(); type >= 0 && type <= 2) settings.scan_type = type;
            return true;
        case PUSH_VERSION: push(pop() & 1); return true; // version 1; the glyph is neither rotated nor stretched
        case SET_CONTROL: {
            const int selector = pop(), value = pop();
            if (kind == FOR_SIZE && (selector == 1 || selector == 2))
                settings.control = (settings.control & ~selector) | (value & selector);
            return true;
        }
        default: return false;
        }
    }
    HINT_ZONE *popped_zone()
    {
        const int zone = pop();
        if (zone != 0 && zone != 1) result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
        return zone == 0 ? &font.twilight : &glyph;
    }
    /// Makes lengths round to `phase`, or to a multiple of `period` away from it. The popped number contains, from its highest bits,
    /// the index of the period, the phase in quarters of it, and the threshold in eighths. The format does not use the last period.
    void set_period(std::array<int, 4> periods)
    {
        const int bits = pop(), period = periods[size_t(bits >> 6 & 3)], threshold = bits & 15;
        settings.rounding = HINT_SETTINGS::BY_PERIOD;
        settings.period = period;
        settings.phase = ((bits >> 4 & 3) * period + 2) / 4;
        settings.threshold = threshold ? (period * (threshold - 4) + 4) >> 3 : period - 1;
    }

    // ---- Points

    /// Calls `work` for each point that is popped. SET_LOOP has set their number.
    void each_popped(auto work)
    {
        for (int left = std::exchange(loop, 1); left > 0 && result == GLYPH_PROGRAMS::FINISHED; left--) work(pop());
    }

    bool points(int opcode)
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
    void push_distance(int opcode)
    {
        const int second = pop(), first = pop();
        push(opcode == PUSH_DISTANCE ? distance_now(*zones[0], first, *zones[1], second)
                                     : distance_before(*zones[0], first, *zones[1], second));
    }
    void align_halfway()
    {
        const int second = pop(), first = pop();
        const int half = distance_now(*zones[0], second, *zones[1], first) / 2;
        move(*zones[1], first, half);
        move(*zones[0], second, -half);
    }
    void set_place()
    {
        HINT_ZONE &zone = *zones[2];
        const int value = pop(), point = pop();
        move(zone, point, sum(value, -int64_t(project(now(zone, point)))));
        if (is_twilight(zone)) before(zone, point) = now(zone, point);
    }
    void move_to_distance(int opcode)
    {
        const int distance = pop(), point = pop();
        place_twilight_point(*zones[1], point, before(*zones[0], references[0]), distance);
        move(*zones[1], point, sum(distance, -int64_t(distance_now(*zones[1], point, *zones[0], references[0]))));
        remember(point, opcode == MOVE_TO_DISTANCE_AS_ORIGIN);
    }
    void shift_popped(FONT_POINT by)
    {
        each_popped([&](int point) { shift(*zones[2], point, by); });
    }
    void put_on_curve(bool on_curve)
    {
        const int last = pop();
        for (int point = pop(); point <= last && result == GLYPH_PROGRAMS::FINISHED; point++)
            cell(zones[0]->on_curve, point) = on_curve;
    }
    void remember(int point, bool as_origin)
    {
        references[1] = references[0];
        references[2] = point;
        if (as_origin) references[0] = point;
    }

    void intersect()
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
    /// Pushes the distance from the first phantom point, the origin, to the second, the advance.
    void push_advance()
    {
        const size_t count = glyph.original.size();
        if (count < PHANTOM_POINTS) result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
        else push((glyph.original[count - 3] - glyph.original[count - 4]).x);
    }

    void touch(int point, bool rounds)
    {
        const int place = project(now(*zones[0], point));
        move(*zones[0], point, rounds ? rounded(place) - place : 0);
        references[0] = references[1] = point;
    }
    void move_to_control_value(bool rounds)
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

    /// The lowest bits of MOVE_BY_DESIGN and MOVE_BY_CONTROL_VALUE.
    enum DISTANCE_BIT { ROUNDS = 0x4, KEEPS_MINIMUM = 0x8, BECOMES_ORIGIN = 0x10 };

    void set_distance(int opcode, int point, int distance, int original)
    {
        if (opcode & KEEPS_MINIMUM) distance = at_least_minimum(distance, original);
        move(*zones[1], point, sum(distance, -int64_t(distance_now(*zones[1], point, *zones[0], references[0]))));
        remember(point, opcode & BECOMES_ORIGIN);
    }
    void move_by_design(int opcode)
    {
        const int point = pop();
        const int original = as_single_width(distance_before(*zones[1], point, *zones[0], references[0]));
        set_distance(opcode, point, opcode & ROUNDS ? rounded(original) : original, original);
    }
    void move_by_control_value(int opcode)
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
    FONT_POINT shift_of_reference(int opcode)
    {
        HINT_ZONE &zone = is_second_of_pair(opcode) ? *zones[0] : *zones[1];
        const int reference = references[is_second_of_pair(opcode) ? 1 : 2];
        return way(project(now(zone, reference) - before(zone, reference)));
    }
    bool is_reference(int opcode, const HINT_ZONE &zone, int point) const
    {
        if (is_second_of_pair(opcode)) return &zone == zones[0] && point == references[1];
        return &zone == zones[1] && point == references[2];
    }
    void shift_contour(int contour, int opcode)
    {
        HINT_ZONE &zone = *zones[2];
        const FONT_POINT by = shift_of_reference(opcode);
        const int end = cell(zone.contour_ends, contour), start = contour > 0 ? cell(zone.contour_ends, contour - 1) : 0;
        for (int point = start; point < end; point++)
            if (!is_reference(opcode, zone, point)) shift(zone, point, by);
    }
    void shift_zone(int opcode)
    {
        const HINT_ZONE *popped = popped_zone();
        HINT_ZONE &zone = popped == &glyph ? glyph : font.twilight;
        const FONT_POINT by = shift_of_reference(opcode);
        for (int point = 0; point < int(zone.current.size()); point++)
            if (!is_reference(opcode, zone, point)) shift_unmarked(zone, point, by);
    }

    void interpolate_points()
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

    void interpolate_untouched(int32_t FONT_POINT::*axis, int touched)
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
    void follow(int point, int from, int to, int32_t FONT_POINT::*axis)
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

    enum MENDED { POINTS, CONTROL_VALUES };
    /// Corrects points or control values that are slightly wrong at single sizes. Each correction is a byte. Its upper half is
    /// the size, counted from `first_size`. Its lower half is the distance: -8 to -1, and then 1 to 8 steps.
    void change_at_sizes(MENDED what, int first_size)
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

    GLYPH_PROGRAMS &font;
    HINT_SETTINGS &settings;
    HINT_ZONE &glyph;
    KIND kind;
    RESULT result = GLYPH_PROGRAMS::FINISHED;
    size_t at = 0; ///< the position of the next instruction
    int steps = 0, loop = 1;
    std::vector<int> stack;
    std::array<HINT_ZONE *, 3> zones{&glyph, &glyph, &glyph};
    std::array<int, 3> references{};
    FONT_POINT projection = X_AXIS, freedom = X_AXIS;
    FONT_POINT dual_projection = X_AXIS; ///< the direction in which distances in the design are measured
    int vectors_dot = UNIT;
};

static std::span<const uint8_t> whole_table(const FONT_FILE &font, std::string_view tag)
{
    FONT_STREAM table = font.open_table(tag);
    return table.read_bytes(table.length());
}

GLYPH_PROGRAMS::GLYPH_PROGRAMS(const FONT_FILE &font)
    : font_program(whole_table(font, "fpgm")), size_program(whole_table(font, "prep")), units_per_em(font.units_per_em)
{
    FONT_STREAM values = font.open_table("cvt "), maxima = font.open_table("maxp");
    control_units.resize(values.length() / 2);
    for (int16_t &value : control_units) value = int16_t(values.read_i16());
    control_values.resize(control_units.size());
    twilight = HINT_ZONE(size_t(maxima.seek(16).read_u16()));
    storage.resize(size_t(maxima.read_u16()));
    functions.resize(size_t(maxima.read_u16()));
    most_instructions = size_t(maxima.read_u16());
    stack_size = size_t(maxima.read_u16());
    HINT_ZONE nothing;
    PROGRAM_RUN(*this, nothing, PROGRAM_RUN::FOR_FONT).run(font_program);
}

int GLYPH_PROGRAMS::scaled(int units) const
{
    const int64_t product = int64_t(units) * pixels_per_em * ONE_PIXEL, half = units_per_em / 2;
    return saturated(product >= 0 ? (product + half) / units_per_em : -((half - product) / units_per_em));
}

GLYPH_PROGRAMS::RESULT GLYPH_PROGRAMS::set_size(FONT_POINT new_size)
{
    if (new_size.x == size.x && new_size.y == size.y) return FINISHED;
    size = new_size;
    pixels_per_em = std::max(size.x, size.y);
    ratio = {fixed_divide(size.x, pixels_per_em), fixed_divide(size.y, pixels_per_em)};
    for (size_t i = 0; i < control_values.size(); i++) control_values[i] = scaled(control_units[i]);
    twilight = HINT_ZONE(twilight.current.size());
    twilight.contour_ends = {int(twilight.current.size())};
    instructions.clear();
    first_settings = settings = HINT_SETTINGS();
    if (std::min(size.x, size.y) <= 1) return FINISHED;
    HINT_ZONE nothing;
    const RESULT result = PROGRAM_RUN(*this, nothing, PROGRAM_RUN::FOR_SIZE).run(size_program);
    first_settings = settings;
    return result;
}

/// Moves the first phantom point of each pair to a whole pixel, and the second one to the designed distance
/// from it, in whole pixels.
static void round_phantom_points(HINT_ZONE &zone)
{
    const size_t first = zone.current.size() - PHANTOM_POINTS;
    const auto settle = [&](size_t point, int32_t FONT_POINT::*axis) {
        const int distance = zone.original[point + 1].*axis - zone.original[point].*axis;
        zone.current[point].*axis = round_to_pixel(zone.current[point].*axis);
        zone.current[point + 1].*axis = zone.current[point].*axis + round_to_pixel(distance);
    };
    settle(first, &FONT_POINT::x);
    settle(first + 2, &FONT_POINT::y);
}

GLYPH_PROGRAMS::RESULT GLYPH_PROGRAMS::run(std::span<const uint8_t> program, HINT_ZONE &zone)
{
    if (program.empty() || std::min(size.x, size.y) <= 1 || first_settings.control & HINT_SETTINGS::NO_GLYPH_PROGRAMS)
        return FINISHED;
    zone.original = zone.current;
    if (ratio.x != ratio.y)
        for (FONT_POINT &point : zone.units) point = {fixed_multiply(point.x, ratio.x), fixed_multiply(point.y, ratio.y)};
    round_phantom_points(zone);
    settings = first_settings.control & HINT_SETTINGS::FIRST_DEFAULTS ? HINT_SETTINGS() : first_settings;
    if (settings.single_width_units) settings.single_width = scaled(settings.single_width_units);
    return PROGRAM_RUN(*this, zone, PROGRAM_RUN::FOR_GLYPH).run(program);
}
