// The shape of a glyph, and the two formats in which font files store it.
#pragma once

#include "engine/font/fixed.h"
#include "engine/font/stream.h"

#include <vector>

struct OUTLINE_POINT : FONT_POINT {
    bool on_curve = true; ///< false for the control point of a quadratic curve
};

/// While a glyph is adjusted to pixels, four more points follow its own: its origin and advance, and the same for vertical text.
constexpr size_t PHANTOM_POINTS = 4;

/// Closed contours. The ink is to the right of their direction.
struct OUTLINE {
    std::vector<OUTLINE_POINT> points;
    std::vector<int> contour_ends; ///< for each contour, the index after its last point

    /// Calls `visit(first, count)` for each contour: the index of its first point, and the number of its points.
    template <class VISIT> void each_contour(VISIT visit) const
    {
        int start = 0;
        for (const int end : contour_ends) {
            visit(start, end - start);
            start = end;
        }
    }
};

/// Another glyph that is a part of this one.
struct GLYPH_COMPONENT {
    /// The bits are those of the font file, where 0x10 has no meaning.
    enum FLAG {
        WORD_ARGUMENTS = 0x1, ///< the arguments have 16 bits, not 8
        OFFSETS = 0x2,        ///< the arguments are offsets, not points
        ROUND_OFFSETS = 0x4,  ///< to whole pixels
        ONE_SCALE = 0x8,      ///< for both axes
        MORE = 0x20,          ///< another component follows
        TWO_SCALES = 0x40,    ///< one for each axis
        FULL_MATRIX = 0x80,
        HAS_PROGRAM = 0x100, ///< a program for the whole glyph follows; not in the compact format, whose glyphs have no programs
        GIVES_METRICS = 0x200, ///< the whole glyph has the origin and advance of this component
    };
    int flags = 0, glyph = 0;
    int argument_1 = 0, argument_2 = 0; ///< offsets, or the indices of two points that must meet
    TRANSFORM_MATRIX matrix;
};

/// A glyph in font units: an outline or a list of components, and its metrics.
struct GLYPH_OUTLINE : OUTLINE {
    std::vector<GLYPH_COMPONENT> components;
    std::span<const uint8_t> program; ///< a part of the font's bytes
    int x_min = 0, y_max = 0;
    int left_side_bearing = 0, advance_width = 0, top_side_bearing = 0, advance_height = 0;
};

/// These return an empty glyph if the data are damaged.
GLYPH_OUTLINE read_truetype_glyph(FONT_STREAM data);
GLYPH_OUTLINE read_compact_glyph(FONT_STREAM data);
/// Reads the step from one point to the next in the compact format.
OUTLINE_POINT read_compact_step(FONT_STREAM &data);

/// Makes upright strokes wider by moving both sides outwards by `stroke` font units.
void embolden_outline(OUTLINE &outline, int stroke);
