// The instruction programs that a font brings: they move the points of small glyphs onto whole pixels.
//
// Nobody has to read this in order to use fonts: text_font.h is the way in, and `SCALER` alone calls these programs. The language
// is that of the TrueType format, whose published description explains every instruction by its number. In short:
// - The font program runs once and defines functions. The size program runs for each size and sets up `control_values`, the
//   common heights and widths of the typeface (HINT_SETTINGS says how they are used). Then each glyph has a program of its own.
// - An instruction takes its arguments from a stack. Most move a point along a direction, to a distance from another point that
//   is rounded to whole pixels; one lets all points that were left untouched follow their neighbours.
// - Points live in zones: the glyph's, and `twilight`, which holds points that exist only to measure from.
//
//     GLYPH_PROGRAMS programs(font);
//     programs.set_size({12, 12});
//     programs.run(glyph_program, zone);     // whatever it answers, the points of the zone can be drawn
#pragma once

#include "engine/font/font_file.h"

/// Heights and widths in 64ths of a pixel; vectors have 14 bits after the point.
struct HINT_ZONE {
    std::vector<FONT_POINT> current, original, units; ///< `units`: in font units
    std::vector<uint8_t> on_curve, touched;           ///< `touched`: bit 0 in x, bit 1 in y
    std::vector<int> contour_ends;                    ///< one past the last point

    explicit HINT_ZONE(size_t points = 0) : current(points), original(points), units(points), on_curve(points), touched(points) {}
};

/// What the programs of a size set up for those of its glyphs.
struct HINT_SETTINGS {
    enum ROUNDING { TO_GRID, TO_HALF_GRID, TO_DOUBLE_GRID, DOWN_TO_GRID, UP_TO_GRID, NOT_AT_ALL, BY_PERIOD };
    enum CONTROL { NO_GLYPH_PROGRAMS = 1, FIRST_DEFAULTS = 2 };

    int cut_in = 68, minimum_distance = 64;
    int single_width = 0, single_width_units = 0, single_width_cut_in = 0;
    int delta_base = 9, delta_shift = 3, angle_weight = 128;
    int scan_control = 0, scan_type = 0, control = 0;
    ROUNDING rounding = TO_GRID;
    int period = 64, phase = 0, threshold = 0; ///< BY_PERIOD
    bool auto_flip = true;
};

/// The state in which the programs of one font run at one size. They are checked at every step: a breach ends a program, and the
/// points stay where it left them.
class GLYPH_PROGRAMS
{
public:
    /// Why a program ended.
    enum RESULT { FINISHED = 0, UNKNOWN_INSTRUCTION = 4353, OUT_OF_BOUNDS = 4355 };

    /// Runs the font's own program.
    explicit GLYPH_PROGRAMS(const FONT_FILE &font);
    /// Runs the size's program, unless it is that of the last call.
    RESULT set_size(FONT_POINT pixels_per_em);
    /// `zone` holds the glyph scaled to this size, with its four phantom points at the end.
    RESULT run(std::span<const uint8_t> program, HINT_ZONE &zone);
    bool has_programs() const { return !font_program.empty() || !size_program.empty(); }

private:
    friend class PROGRAM_RUN;
    struct FUNCTION {
        std::span<const uint8_t> body;
        int opcode = -1; ///< of an instruction that a program defines
    };
    /// From font units to 64ths of a pixel on the longer axis.
    int scaled(int units) const;

    std::span<const uint8_t> font_program, size_program;
    std::vector<int16_t> control_units;
    std::vector<int32_t> control_values, storage;
    std::vector<FUNCTION> functions, instructions;
    size_t most_instructions = 0, stack_size = 0;
    HINT_ZONE twilight;
    HINT_SETTINGS first_settings, settings;
    FONT_POINT size{-1, -1};
    FONT_POINT ratio{FIXED_ONE, FIXED_ONE}; ///< of each axis to the longer one
    int units_per_em, pixels_per_em = 0;
};
