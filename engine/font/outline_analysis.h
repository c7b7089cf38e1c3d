// Finds in an outline which edges are upright or level, which edges are the two sides of a stroke, and which points are tops,
// feet and corners. All measures are in font units.
//
// At small sizes a letter looks even only if its tops, feet and strokes begin and end at whole pixels. glyph_fitting.cpp moves
// them there, first along x and then along y. It needs to know which points matter in a direction (HINTED_IN_...), and which two
// points are the sides of one stroke (STEM), so that equal strokes remain equally thick.
#pragma once

#include "engine/font/outline.h"

#include <vector>

struct ANALYSED_POINT {
    /// Names that end in `_IN` are about the edge that leads to the point, names that end in `_OUT` about the edge that leaves
    /// it. `IN_X` and `IN_Y` mean a direction.
    enum FLAG {
        HINTED_IN_X = 0x1, ///< may be adjusted to whole pixels in this direction
        HINTED_IN_Y = 0x2,
        X_EXTREMUM = 0x4,
        Y_EXTREMUM = 0x8,
        INFLECTION = 0x80,
        CORNER = 0x100,
        ROUND_IN_X = 0x200, ///< an extremum on a curve
        ROUND_IN_Y = 0x400,
        LEVEL_OUT = 0x800,
        UPRIGHT_OUT = 0x1000,
        LEVEL_IN = 0x2000,
        UPRIGHT_IN = 0x4000,
        HIGHEST = 0x8000, ///< together with Y_EXTREMUM: a top; Y_EXTREMUM alone is a foot
    };
    int flags = 0;
    int next = 0, previous = 0;
    FONT_POINT in, out;                    ///< directions as vectors with the length DIRECTION
    FONT_POINT place;                      ///< the point itself; for a control point, the middle of its curve
    int partner_in = -1, partner_out = -1; ///< the index of the point on the other side of the stroke, or -1

    static constexpr int DIRECTION = 0x4000;
};

/// The two sides of a stroke.
struct STEM {
    /// The direction in which the width is measured. An upright stroke has WIDTH_IN_X.
    enum AXIS { WIDTH_IN_X = 1, WIDTH_IN_Y = 2, SLANTING = 255 };
    int axis, point, partner;
};

struct OUTLINE_ANALYSIS {
    std::vector<ANALYSED_POINT> points;
    std::vector<STEM> stems;
};
OUTLINE_ANALYSIS analyse_outline(const OUTLINE &outline, int units_per_em);

struct STEM_WIDTHS {
    std::vector<int> upright, level;
};
STEM_WIDTHS collect_stem_widths(const OUTLINE &outline, int units_per_em);
