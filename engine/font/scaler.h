// A font at one size: scales its glyphs and has them turned into bitmaps.
#pragma once

#include "engine/font/auto_hinter.h"
#include "engine/font/glyph_programs.h"
#include "engine/font/scan_converter.h"

/// Vectors in pixels, 16 bits after the point; the caret is only a direction.
struct LINE_METRICS {
    FONT_POINT ascender, descender, line_gap, max_advance, caret, underline_position, underline_thickness;
};

enum RENDER_FLAG {
    RENDER_FITTED = 0x1, ///< stems and letter heights on whole pixels
    RENDER_BITMAP = 0x2,
    RENDER_OUTLINE = 0x4,    ///< hand out the scaled outline too
    RENDER_BY_INDEX = 0x8,   ///< the code is a glyph's index
    RENDER_SUB_PIXEL = 0x10, ///< moved by a fraction, and the advance not rounded
    RENDER_BOX_ONLY = 0x20,
    RENDER_CENTRED = 0x40,         ///< in the middle of its rounded advance
    RENDER_BY_PROGRAM = 0x80,      ///< as the font's own programs place the points; without them fitted
    RENDER_FILTERED = 0x100,       ///< centred, and smeared sideways
    RENDER_HEIGHTS_FITTED = 0x200, ///< only letter heights on whole pixels
    RENDER_ONE_BIT = 0x400,        ///< instead of shades of grey
};

struct RENDERED_GLYPH {
    int index = 0;
    GLYPH_BITMAP bitmap;
    OUTLINE outline;
    FONT_POINT vertical_origin; ///< from the origin, in 64ths of a pixel
    /// In pixels, 16 bits after the point: as the glyph is set, and as it was designed.
    FONT_POINT device_advance, device_advance_height, linear_advance, linear_advance_height;
};

class FONT_SCALER
{
public:
    /// The lengths of the matrix's columns are the sizes in points. A size that makes no sense gives empty glyphs.
    FONT_SCALER(const FONT_FILE &font, const TRANSFORM_MATRIX &size, int x_dots_per_inch = 96, int y_dots_per_inch = 96);
    FONT_SCALER(const FONT_FILE &file, int points) : FONT_SCALER(file, {points * FIXED_ONE, 0, 0, points * FIXED_ONE}) {}

    /// `fraction`, in 64ths of a pixel right and down, counts with `RENDER_SUB_PIXEL`.
    RENDERED_GLYPH render_glyph(int code, int flags = RENDER_BITMAP, FONT_POINT fraction = {});

    std::optional<LINE_METRICS> horizontal, vertical;
    FONT_POINT pixels_per_em;

private:
    struct SCALED_GLYPH : OUTLINE {
        int origin = 0, advance = 0;
    };
    /// Who moves the points of small glyphs onto whole pixels.
    struct HINTING {
        enum { BY_NOBODY, BY_PROGRAM, FITTED, HEIGHTS_FITTED } how = BY_NOBODY;
        bool is_figure = false, grey = true;
    };
    HINTING choose_hinting(int code, int flags);
    void hint(SCALED_GLYPH &glyph, const std::vector<FONT_POINT> &units, std::span<const uint8_t> program,
              const HINTING &hinting) const;
    std::vector<FONT_POINT> units_of_scaled(const SCALED_GLYPH &glyph) const;
    FONT_POINT to_pixels(FONT_POINT units) const;
    enum LINE_DIRECTION { RUNS_ACROSS, RUNS_DOWN };
    LINE_METRICS scale_line(const LINE_HEADER &header, LINE_DIRECTION direction) const;
    SCALED_GLYPH scale_glyph(const GLYPH_OUTLINE &glyph, int depth, int &components_left, const HINTING &hinting) const;
    void merge_component(SCALED_GLYPH &whole, SCALED_GLYPH part, const GLYPH_COMPONENT &component) const;

    const FONT_FILE &font;
    TRANSFORM_MATRIX matrix{0, 0, 0, 0};      ///< what remains when the size is taken out: slant and turn
    FONT_POINT scale;                         ///< pixels a font unit
    std::unique_ptr<GLYPH_PROGRAMS> programs; ///< made when they are first asked for
    std::unique_ptr<AUTO_HINTER> hinter;
};
