// The programs in a font file that move the points of small glyphs to whole pixels.
//
// To use fonts you need not read this: start with text_font.h. FONT_SCALER runs these programs only with RENDER_BY_PROGRAM, which
// the game's own fonts (FONT_TABLE) don't use.
//
// Why there are programs: at 12 pixels the upright stroke of an "l" may begin 1.08 pixels from the left and end at 2.11. Drawn
// there, it is blurred over two columns. A program moves its sides to 1 and 2, and the stroke is one black column.
//
// The machine. The programs are written for a machine that the TrueType format describes. Its instructions are bytes, which take
// numbers from a stack; glyph_instructions.h lists them. There are three kinds of program:
// - the font program runs once and defines functions for the others;
// - the size program runs for each size. It adjusts the control values, and the settings with which each glyph begins;
// - each glyph has a program of its own.
//
// Units. The design is in font units. An em, which is about the height of a line, usually has 2,048 of them. Programs work in
// 64ths of a pixel: at a size of 12 pixels, 2,048 units are 12 * 64.
//
// Points. An instruction names a point by its index. Each point has a place in the design, the same place scaled to this size,
// and its place now. A point that was moved is called touched. Nearly every program ends with an instruction that pulls the
// untouched points along with their touched neighbours, so it places only the few points that matter. Points are in two zones:
// the glyph, and `twilight`, whose points belong to no outline and exist only for measuring.
//
// Directions. Distances are measured along the projection, and points move along the freedom. Both are usually the x axis first
// and the y axis afterwards. They differ only for slanting strokes.
//
// References. Most instructions place a point at a distance from another one, which was named or moved before: reference 0. The
// distance is that of the design, or a control value: a length that many glyphs have in common, such as the width of an upright
// stroke or the height of small letters. If the design differs from the control value by more than the cut-in, the design
// counts. So strokes that are nearly equal become equal at small sizes, and keep their differences at large ones.
//
// The stroke above, with its left side at point 0 and its right side at point 1 (hinting_test.cpp runs this and more):
//
//     BOTH_TO_X
//     PUSH_BYTES 0   TOUCH_ROUNDED                                   left side from 69 to 64; it is now reference 0
//     PUSH_BYTES 1   MOVE_BY_DESIGN + ROUNDS + KEEPS_MINIMUM         66 wide in the design, so right side to 64 + 64
//     INTERPOLATE_UNTOUCHED_X                                        points 2 and 3, the upper corners, follow
//
// How to use it:
//
//     GLYPH_PROGRAMS programs(font);
//     programs.set_size({12, 12});
//     programs.run(glyph_program, zone);     // the points of the zone can be drawn even after an error
#pragma once

#include "engine/font/font_file.h"

/// A group of points. Positions are in 64ths of a pixel; directions have 14 bits after the binary point.
struct HINT_ZONE {
    std::vector<FONT_POINT> current, original, units; ///< `units` are in font units
    std::vector<uint8_t> on_curve, touched;           ///< `touched`: bit 0 if the point was moved in x, bit 1 in y
    std::vector<int> contour_ends;                    ///< for each contour, the index after its last point

    explicit HINT_ZONE(size_t points = 0) : current(points), original(points), units(points), on_curve(points), touched(points) {}
};

/// The settings that the program of a size makes for the programs of its glyphs. Lengths are in 64ths of a pixel, except
/// `single_width_units`. The values here are those with which the format begins.
struct HINT_SETTINGS {
    enum ROUNDING { TO_GRID, TO_HALF_GRID, TO_DOUBLE_GRID, DOWN_TO_GRID, UP_TO_GRID, NOT_AT_ALL, BY_PERIOD };
    /// With FIRST_DEFAULTS, each glyph begins with the values below, whatever the size program has set.
    enum CONTROL { NO_GLYPH_PROGRAMS = 1, FIRST_DEFAULTS = 2 };

    int cut_in = 68; ///< a control value that differs from the outline by more than this is not used
    int minimum_distance = 64;
    /// A distance that differs from `single_width` by less than the cut-in becomes equal to it.
    int single_width = 0, single_width_units = 0, single_width_cut_in = 0;
    int delta_base = 9, delta_shift = 3; ///< for corrections at single sizes: the first size, and how fine the steps are
    int angle_weight = 128, scan_control = 0, scan_type = 0; ///< part of the format; they move no points
    int control = 0;                                         ///< CONTROL bits
    ROUNDING rounding = TO_GRID;
    int period = 64, phase = 0, threshold = 0; ///< for BY_PERIOD
    bool auto_flip = true;                     ///< a control value takes the sign of the distance in the design
};

/// The state of a font's programs at one size. Each step is checked: an error ends the program, and the points
/// stay where they are then.
class GLYPH_PROGRAMS
{
public:
    /// The reason why a program has ended.
    enum RESULT { FINISHED, UNKNOWN_INSTRUCTION, OUT_OF_BOUNDS };

    /// Runs the font program.
    explicit GLYPH_PROGRAMS(const FONT_FILE &font);
    /// Runs the size program, unless the size is the same as before.
    RESULT set_size(FONT_POINT pixels_per_em);
    /// `zone` contains the glyph, scaled to this size. Behind its own points it has four phantom points: the glyph's origin, its
    /// advance (where the next glyph begins) and two that are not used. The caller fills in `current`, `units`, `on_curve`
    /// and `contour_ends`.
    RESULT run(std::span<const uint8_t> program, HINT_ZONE &zone);

private:
    friend class PROGRAM_RUN;
    struct FUNCTION {
        std::span<const uint8_t> body;
        int opcode = -1; ///< for an instruction that a program has defined
    };
    /// Converts font units to 64ths of a pixel on the longer axis.
    int scaled(int units) const;

    std::span<const uint8_t> font_program, size_program;
    std::vector<int16_t> control_units;
    std::vector<int32_t> control_values, storage;
    std::vector<FUNCTION> functions, instructions;
    size_t most_instructions = 0, stack_size = 0;
    HINT_ZONE twilight;
    HINT_SETTINGS first_settings; ///< those that the size program has made, with which each glyph begins
    HINT_SETTINGS settings;       ///< those of the program that runs now
    FONT_POINT size{-1, -1};
    FONT_POINT ratio{FIXED_ONE, FIXED_ONE}; ///< the size of each axis in relation to the longer one
    int units_per_em, pixels_per_em = 0;
};
