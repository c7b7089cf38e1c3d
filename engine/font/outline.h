// The shape of a glyph, and the two codings in which font files hold it.
#pragma once

#include "engine/font/fixed.h"
#include "engine/font/stream.h"

#include <vector>

struct OUTLINE_POINT : FONT_POINT {
    bool on_curve = true; ///< else the control point of a quadratic curve
};

/// Behind a glyph's own points, while it is hinted, stand its origin and its advance, and the same two for lines that run down.
constexpr size_t PHANTOM_POINTS = 4;

/// Closed contours; the ink lies to the right of their way.
struct OUTLINE {
    std::vector<OUTLINE_POINT> points;
    std::vector<int> contour_ends; ///< one past each contour's last point, rising

    template <class VISIT> void each_contour(VISIT visit) const
    {
        int start = 0;
        for (const int end : contour_ends) {
            visit(start, end - start);
            start = end;
        }
    }
};

/// Another glyph as a part of this one.
struct GLYPH_COMPONENT {
    enum FLAG {
        WORD_ARGUMENTS = 0x1,
        OFFSETS = 0x2,
        ROUND_OFFSETS = 0x4,
        ONE_SCALE = 0x8,
        MORE = 0x20,
        TWO_SCALES = 0x40,
        FULL_MATRIX = 0x80,
        HAS_PROGRAM = 0x100, ///< one for the whole follows
        GIVES_METRICS = 0x200,
    };
    int flags = 0, glyph = 0;
    int argument_1 = 0, argument_2 = 0; ///< offsets, or the numbers of two points that shall meet
    TRANSFORM_MATRIX matrix;
};

/// A glyph in font units: an outline or a list of components, and its metrics.
struct GLYPH_OUTLINE : OUTLINE {
    std::vector<GLYPH_COMPONENT> components;
    std::span<const uint8_t> program; ///< lies in the font's bytes
    int x_min = 0, y_max = 0;
    int left_side_bearing = 0, advance_width = 0, top_side_bearing = 0, advance_height = 0;
};

/// Damaged data give an empty glyph.
GLYPH_OUTLINE read_truetype_glyph(FONT_STREAM data);
GLYPH_OUTLINE read_compact_glyph(FONT_STREAM data);
/// One step from point to point in the compact coding.
OUTLINE_POINT read_compact_step(FONT_STREAM &data);

/// Moves both sides of every upright stroke outward by `stroke` font units.
void embolden_outline(OUTLINE &outline, int stroke);
