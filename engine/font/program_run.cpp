// The order of execution, and all instructions that move no points. program_run.h explains the whole.
#include "engine/font/program_run.h"

#include "engine/font/glyph_instructions.h"

#include <functional>
#include <utility>

using namespace instruction;

namespace {

/// A program that needs more than this would never end.
constexpr int MOST_STEPS = 1'000'000, DEEPEST_CALL = 64;

/// Rounds a length in 64ths of a pixel. `value` must not be negative.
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

int PROGRAM_RUN::pop()
{
    if (stack.empty()) {
        result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
        return 0;
    }
    const int value = stack.back();
    stack.pop_back();
    return value;
}

void PROGRAM_RUN::push(int value)
{
    if (stack.size() < font.stack_size) stack.push_back(value);
    else result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
}

void PROGRAM_RUN::execute(std::span<const uint8_t> code, int depth)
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
        if (!run_if_flow(code, instruction, opcode, depth) && !run_if_vector(opcode) && !run_if_arithmetic(opcode) &&
            !run_if_setting(opcode) && !run_if_point(opcode))
            run_defined_instruction(opcode, depth);
    }
    at = caller;
}

void PROGRAM_RUN::run_defined_instruction(int opcode, int depth)
{
    const auto defined = std::ranges::find(font.instructions, opcode, &GLYPH_PROGRAMS::FUNCTION::opcode);
    if (defined == font.instructions.end()) result = GLYPH_PROGRAMS::UNKNOWN_INSTRUCTION;
    else execute(defined->body, depth + 1);
}

// ---- Conditions, calls, definitions, and numbers for the stack

bool PROGRAM_RUN::run_if_flow(std::span<const uint8_t> code, size_t instruction, int opcode, int depth)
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

size_t PROGRAM_RUN::length_of_instruction(std::span<const uint8_t> code, size_t at)
{
    const int opcode = code[at];
    const size_t count = at + 1 < code.size() ? code[at + 1] : 0;
    if (opcode == PUSH_COUNTED_BYTES) return 2 + count;
    if (opcode == PUSH_COUNTED_WORDS) return 2 + 2 * count;
    if (opcode >= PUSH_BYTES && opcode < PUSH_WORDS) return 2 + size_t(opcode - PUSH_BYTES);
    return opcode >= PUSH_WORDS && opcode <= PUSH_EIGHT_WORDS ? 3 + 2 * size_t(opcode - PUSH_WORDS) : 1;
}

/// Skips the part of a condition that is not run: up to its ELSE, or up to its end.
void PROGRAM_RUN::skip(std::span<const uint8_t> code, SKIPPED part)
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

void PROGRAM_RUN::jump(size_t instruction, int offset)
{
    const int64_t target = int64_t(instruction) + offset;
    if (target < 0 || offset == 0) result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
    else at = size_t(target);
}

std::span<const uint8_t> PROGRAM_RUN::take_definition(std::span<const uint8_t> code)
{
    const size_t start = at;
    while (at < code.size() && code[at] != END_OF_DEFINITION) at += length_of_instruction(code, at);
    const size_t end = std::min(at, code.size());
    at = end + 1;
    return code.subspan(std::min(start, end), end - std::min(start, end));
}

void PROGRAM_RUN::call(int function, int times, int depth)
{
    const std::span<const uint8_t> body = cell(font.functions, function).body;
    for (int i = 0; i < times && result == GLYPH_PROGRAMS::FINISHED; i++) execute(body, depth + 1);
}

void PROGRAM_RUN::define_instruction(std::span<const uint8_t> code)
{
    const int opcode = pop();
    const std::span<const uint8_t> body = take_definition(code);
    const auto known = std::ranges::find(font.instructions, opcode, &GLYPH_PROGRAMS::FUNCTION::opcode);
    if (known != font.instructions.end()) known->body = body;
    else if (font.instructions.size() < font.most_instructions) font.instructions.push_back({body, opcode});
    else result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
}

void PROGRAM_RUN::push_data(std::span<const uint8_t> code, size_t instruction, DATA data)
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

// ---- Directions

bool PROGRAM_RUN::run_if_vector(int opcode)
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
    case PROJECTION_ACROSS_LINE: set_projection(pop_line(opcode)); return true;
    case FREEDOM_ALONG_LINE:
    case FREEDOM_ACROSS_LINE: set_freedom(pop_line(opcode)); return true;
    case SET_PROJECTION: set_projection(pop_vector()); return true;
    case SET_FREEDOM: set_freedom(pop_vector()); return true;
    case PUSH_PROJECTION: push_vector(projection); return true;
    case PUSH_FREEDOM: push_vector(freedom); return true;
    case FREEDOM_TO_PROJECTION: set_freedom(projection); return true;
    case DUAL_PROJECTION_ALONG_LINE:
    case DUAL_PROJECTION_ACROSS_LINE: {
        const int from = pop(), to = pop();
        set_projection(direction(now(*zones[1], to) - now(*zones[2], from), is_second_of_pair(opcode)));
        dual_projection = direction(before(*zones[1], to) - before(*zones[2], from), is_second_of_pair(opcode));
        return true;
    }
    default: return false;
    }
}

void PROGRAM_RUN::set_projection(FONT_POINT vector)
{
    projection = dual_projection = vector;
    compare_vectors();
}

void PROGRAM_RUN::set_freedom(FONT_POINT vector)
{
    freedom = vector;
    compare_vectors();
}

void PROGRAM_RUN::compare_vectors()
{
    // If the two directions are nearly at right angles, a point would have to move very far. It then moves as if they were one.
    constexpr int TOO_STEEP = UNIT / 16;
    vectors_dot = dot(projection, freedom);
    if (std::abs(vectors_dot) < TOO_STEEP) vectors_dot = vectors_dot < 0 ? -UNIT : UNIT;
}

/// Returns the direction of a line, with the length UNIT, or the direction at right angles to it.
FONT_POINT PROGRAM_RUN::direction(FONT_POINT along, bool turned)
{
    constexpr int PRECISION = 1024;
    along = {saturated(int64_t(along.x) * PRECISION), saturated(int64_t(along.y) * PRECISION)};
    const FIXED length = fixed_length(along.x, along.y);
    if (length == 0) return X_AXIS;
    const FONT_POINT unit{fixed_divide(along.x, length) >> 2, fixed_divide(along.y, length) >> 2};
    return turned ? FONT_POINT{-unit.y, unit.x} : unit;
}

FONT_POINT PROGRAM_RUN::pop_line(int opcode)
{
    const int from = pop(), to = pop();
    return direction(now(*zones[1], to) - now(*zones[2], from), is_second_of_pair(opcode));
}

FONT_POINT PROGRAM_RUN::pop_vector()
{
    const int y = int16_t(pop());
    return {int16_t(pop()), y};
}

void PROGRAM_RUN::push_vector(FONT_POINT vector)
{
    push(vector.x);
    push(vector.y);
}

// ---- The stack, sums and comparisons

void PROGRAM_RUN::binary(auto operation)
{
    const int64_t right = pop(), left = pop();
    push(saturated(int64_t(operation(left, right))));
}

bool PROGRAM_RUN::run_if_arithmetic(int opcode)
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
    case MULTIPLY: binary([](int64_t a, int64_t b) { return a * b / ONE_PIXEL; }); return true;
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
void PROGRAM_RUN::roll(int depth)
{
    if (depth < 1 || size_t(depth) > stack.size()) result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
    else std::rotate(stack.end() - depth, stack.end() - depth + 1, stack.end());
}

int PROGRAM_RUN::rounded(int value) const
{
    const int magnitude = round_magnitude(std::abs(value), settings);
    return value < 0 ? -magnitude : magnitude;
}

// ---- Settings for the instructions that move points

bool PROGRAM_RUN::run_if_setting(int opcode)
{
    switch (opcode) {
    case SET_REFERENCE_0:
    case SET_REFERENCE_1:
    case SET_REFERENCE_2: references[opcode - SET_REFERENCE_0] = pop(); return true;
    case SET_ZONE_0:
    case SET_ZONE_1:
    case SET_ZONE_2: zones[opcode - SET_ZONE_0] = pop_zone(); return true;
    case SET_ALL_ZONES: zones[0] = zones[1] = zones[2] = pop_zone(); return true;
    case SET_LOOP: loop = pop(); return true;
    case ROUND_TO_GRID: settings.rounding = HINT_SETTINGS::TO_GRID; return true;
    case ROUND_TO_HALF_GRID: settings.rounding = HINT_SETTINGS::TO_HALF_GRID; return true;
    case ROUND_TO_DOUBLE_GRID: settings.rounding = HINT_SETTINGS::TO_DOUBLE_GRID; return true;
    case ROUND_NOT_AT_ALL: settings.rounding = HINT_SETTINGS::NOT_AT_ALL; return true;
    case ROUND_UP: settings.rounding = HINT_SETTINGS::UP_TO_GRID; return true;
    case ROUND_DOWN: settings.rounding = HINT_SETTINGS::DOWN_TO_GRID; return true;
    // Half a pixel, one and two. On a diagonal they are divided by the square root of two.
    case ROUND_BY_PERIOD: set_period({32, 64, 128}); return true;
    case ROUND_BY_DIAGONAL_PERIOD: set_period({23, 45, 91}); return true;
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
    // Bit 0 asks for the version, which is 1. The others ask, for example, whether the glyph is rotated or stretched. The answer
    // is always no: it is rotated only after its program, and `read_control_value` and `pixels_per_em` allow for stretching.
    case PUSH_VERSION: push(pop() & 1); return true;
    case SET_CONTROL: {
        const int selector = pop();
        set_control(selector, pop());
        return true;
    }
    default: return false;
    }
}

/// Sets or clears one of the HINT_SETTINGS::CONTROL bits. Only the size program may do so.
void PROGRAM_RUN::set_control(int bit, int value)
{
    const bool is_known = bit == HINT_SETTINGS::NO_GLYPH_PROGRAMS || bit == HINT_SETTINGS::FIRST_DEFAULTS;
    if (kind == FOR_SIZE && is_known) settings.control = (settings.control & ~bit) | (value & bit);
}

HINT_ZONE *PROGRAM_RUN::pop_zone()
{
    const int zone = pop();
    if (zone != 0 && zone != 1) result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
    return zone == 0 ? &font.twilight : &glyph;
}

/// Makes lengths round to `phase`, or to a multiple of `period` away from it. The popped number contains, from its highest bits,
/// the index of the period, the phase in quarters of it, and the threshold in eighths plus 4. A threshold of 0 means almost
/// a whole period, so that lengths are rounded up.
void PROGRAM_RUN::set_period(std::array<int, 3> periods)
{
    constexpr int UNKNOWN_PERIOD = 999; // the format has only three; 0 would be a division by zero
    const int bits = pop(), index = bits >> 6 & 3, threshold = bits & 15;
    const int period = index < 3 ? periods[size_t(index)] : UNKNOWN_PERIOD;
    settings.rounding = HINT_SETTINGS::BY_PERIOD;
    settings.period = period;
    settings.phase = ((bits >> 4 & 3) * period + 2) / 4;
    settings.threshold = threshold ? (period * (threshold - 4) + 4) >> 3 : period - 1;
}

/// The number of pixels per em along `projection`, in relation to that on the longer axis.
FIXED PROGRAM_RUN::ratio_along_projection() const
{
    const auto part = [](FIXED ratio, int component) {
        return multiply_by_vector(multiply_by_vector(ratio, component), component);
    };
    return part(font.ratio.x, projection.x) + part(font.ratio.y, projection.y);
}

int PROGRAM_RUN::read_control_value(int index)
{
    const int value = cell(font.control_values, index);
    return is_square() ? value : fixed_multiply(value, ratio_along_projection());
}

void PROGRAM_RUN::write_control_value(int index, int value)
{
    cell(font.control_values, index) = is_square() ? value : fixed_divide(value, ratio_along_projection());
}

int PROGRAM_RUN::pixels_per_em() const
{
    return is_square() ? font.pixels_per_em : round_fixed(font.pixels_per_em * ratio_along_projection());
}
