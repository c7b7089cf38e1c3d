// Runs one program of a font, for glyph_programs.cpp. glyph_programs.h says what these programs are for.
//
// `execute` takes one instruction after the other and offers it to the five `run_if_...` functions, until one of them returns
// true because the instruction is of its kind. program_points.cpp has the instructions that measure and move points,
// program_run.cpp all others.
//
// An instruction names a point by its index in a zone. A program may contain errors: `cell`, `pop` and `push` end it when it asks
// for something that does not exist.
#pragma once

#include "engine/font/glyph_programs.h"

#include <array>

// Vectors have 14 bits after the binary point. Lengths are in 64ths of a pixel. Products are rounded towards zero.
inline int multiply_by_vector(int64_t a, int b) { return saturated(a * b / (1 << 14)); }
inline int dot(FONT_POINT a, FONT_POINT vector)
{
    return saturated(int64_t(multiply_by_vector(a.x, vector.x)) + multiply_by_vector(a.y, vector.y));
}
inline FONT_POINT operator-(FONT_POINT a, FONT_POINT b) { return {saturated(int64_t(a.x) - b.x), saturated(int64_t(a.y) - b.y)}; }
inline int sum(int64_t a, int64_t b) { return saturated(a + b); }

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
    static constexpr int UNIT = 0x4000; ///< the length of a direction
    static constexpr FONT_POINT X_AXIS{UNIT, 0}, Y_AXIS{0, UNIT};
    enum TOUCH { IN_X = 1, IN_Y = 2 }; ///< the bits of HINT_ZONE::touched

    // ---- What a program works with

    GLYPH_PROGRAMS &font;
    HINT_SETTINGS &settings;
    HINT_ZONE &glyph;
    KIND kind;
    RESULT result = GLYPH_PROGRAMS::FINISHED;
    size_t at = 0; ///< the position of the next instruction
    int steps = 0;
    std::vector<int> stack;
    int loop = 1; ///< how many points the next instruction takes, if it can take several

    /// Each instruction uses certain of these: the zones to which its points belong, and the points from which it measures.
    std::array<HINT_ZONE *, 3> zones{&glyph, &glyph, &glyph};
    std::array<int, 3> references{};
    FONT_POINT projection = X_AXIS;      ///< the direction in which distances are measured
    FONT_POINT dual_projection = X_AXIS; ///< the same for distances in the design
    FONT_POINT freedom = X_AXIS;         ///< the direction in which points move
    int vectors_dot = UNIT;              ///< how much a step along `freedom` changes a distance along `projection`

    // ---- Checked access

    /// An index out of bounds ends the program after this instruction. Until then it gives an empty cell, whose changes are lost.
    template <class T> T &cell(std::vector<T> &cells, int64_t index)
    {
        if (index >= 0 && size_t(index) < cells.size()) return cells[size_t(index)];
        result = GLYPH_PROGRAMS::OUT_OF_BOUNDS;
        static thread_local T nowhere;
        nowhere = T();
        return nowhere;
    }
    int pop();
    void push(int value);

    // ---- Instructions that move no points

    void execute(std::span<const uint8_t> code, int depth);
    bool run_if_flow(std::span<const uint8_t> code, size_t instruction, int opcode, int depth);
    bool run_if_vector(int opcode);
    bool run_if_arithmetic(int opcode);
    bool run_if_setting(int opcode);
    void run_defined_instruction(int opcode, int depth);

    static size_t length_of_instruction(std::span<const uint8_t> code, size_t at);
    enum SKIPPED { TO_ELSE, TO_END_IF };
    void skip(std::span<const uint8_t> code, SKIPPED part);
    void jump(size_t instruction, int offset);
    std::span<const uint8_t> take_definition(std::span<const uint8_t> code);
    void call(int function, int times, int depth);
    void define_instruction(std::span<const uint8_t> code);
    enum DATA { BYTES, WORDS };
    void push_data(std::span<const uint8_t> code, size_t instruction, DATA data);

    void set_projection(FONT_POINT vector);
    void set_freedom(FONT_POINT vector);
    void compare_vectors();
    static FONT_POINT direction(FONT_POINT along, bool turned);
    FONT_POINT pop_line(int opcode);
    FONT_POINT pop_vector();
    void push_vector(FONT_POINT vector);
    void binary(auto operation);
    void roll(int depth);
    HINT_ZONE *pop_zone();
    void set_control(int bit, int value);
    void set_period(std::array<int, 3> periods);

    int rounded(int value) const;
    FIXED ratio_along_projection() const;
    bool is_square() const { return font.ratio.x == font.ratio.y; }
    int read_control_value(int index);
    void write_control_value(int index, int value);
    int pixels_per_em() const;

    // ---- Instructions that measure and move points

    bool run_if_point(int opcode);

    FONT_POINT &now(HINT_ZONE &zone, int point) { return cell(zone.current, point); }
    FONT_POINT &before(HINT_ZONE &zone, int point) { return cell(zone.original, point); }
    bool is_twilight(const HINT_ZONE &zone) const { return &zone == &font.twilight; }
    int project(FONT_POINT distance) const { return dot(distance, projection); }
    int project_original(FONT_POINT distance) const { return dot(distance, dual_projection); }
    int distance_now(HINT_ZONE &a, int point, HINT_ZONE &b, int reference) { return project(now(a, point) - now(b, reference)); }
    int distance_in_units(HINT_ZONE &a, int point, HINT_ZONE &b, int reference);
    int distance_before(HINT_ZONE &a, int point, HINT_ZONE &b, int reference);

    /// The axes along which points move now, as TOUCH bits.
    uint8_t moving_axes() const { return uint8_t((freedom.x ? IN_X : 0) | (freedom.y ? IN_Y : 0)); }
    void shift_unmarked(HINT_ZONE &zone, int point, FONT_POINT by);
    void shift(HINT_ZONE &zone, int point, FONT_POINT by);
    FONT_POINT way(int distance) const;
    void move(HINT_ZONE &zone, int point, int distance) { shift(zone, point, way(distance)); }
    void place_twilight_point(HINT_ZONE &zone, int point, FONT_POINT from, int distance);
    int at_least_minimum(int distance, int original) const;
    int as_single_width(int distance) const;

    void each_popped(auto work);
    void push_distance(int opcode);
    void push_advance();
    void align_halfway();
    void set_place();
    void move_to_distance(int opcode);
    void shift_popped(FONT_POINT by);
    void put_on_curve(bool on_curve);
    void remember(int point, bool as_origin);
    void intersect();
    void touch(int point, bool rounds);
    void move_to_control_value(bool rounds);
    void set_distance(int opcode, int point, int distance, int original);
    void move_by_design(int opcode);
    void move_by_control_value(int opcode);
    FONT_POINT shift_of_reference(int opcode);
    bool is_reference(int opcode, const HINT_ZONE &zone, int point) const;
    void shift_contour(int contour, int opcode);
    void shift_zone(int opcode);
    void interpolate_points();
    void interpolate_untouched(int32_t FONT_POINT::*axis, int touched);
    void follow(int point, int from, int to, int32_t FONT_POINT::*axis);
    enum MENDED { POINTS, CONTROL_VALUES };
    void change_at_sizes(MENDED what, int first_size);
};
