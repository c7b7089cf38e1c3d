// A font at one size. Scales its glyphs and makes bitmaps of them.
//
// The game's texts need only RENDER_BITMAP, RENDER_FITTED and the measures of horizontal lines (text_font.h). The rest is part
// of the interface.
#pragma once

#include "engine/font/auto_hinter.h"
#include "engine/font/glyph_programs.h"
#include "engine/font/scan_converter.h"

/// Vectors in pixels, with 16 bits after the binary point. The length of `caret` has no meaning.
struct LINE_METRICS {
    FONT_POINT ascender, descender, line_gap, max_advance, caret, underline_position, underline_thickness;
};

enum RENDER_FLAG {
    RENDER_FITTED = 0x1, ///< adjusts strokes and the heights of letters to whole pixels
    RENDER_BITMAP = 0x2,
    RENDER_OUTLINE = 0x4,          ///< also returns the scaled outline
    RENDER_BY_INDEX = 0x8,         ///< `code` is the index of a glyph, not a character
    RENDER_SUB_PIXEL = 0x10,       ///< moves the glyph by `fraction` and does not round the advance; fits nothing to whole pixels
    RENDER_BOX_ONLY = 0x20,        ///< computes the bitmap's place and size, but no pixels
    RENDER_CENTRED = 0x40,         ///< puts the glyph into the middle of its rounded advance
    RENDER_BY_PROGRAM = 0x80,      ///< moves the points by the font's own programs; in the compact format, the same as FITTED
    RENDER_FILTERED = 0x100,       ///< centred, and blurred sideways
    RENDER_HEIGHTS_FITTED = 0x200, ///< adjusts only the heights of letters to whole pixels
    RENDER_ONE_BIT = 0x400,        ///< one bit for each pixel instead of shades of grey
};

struct RENDERED_GLYPH {
    int index = 0;
    GLYPH_BITMAP bitmap;
    OUTLINE outline;
    FONT_POINT vertical_origin; ///< from the glyph's origin, in 64ths of a pixel
    /// In pixels, with 16 bits after the binary point. `device` values are rounded as the glyph is drawn, `linear` ones are not.
    FONT_POINT device_advance, device_advance_height, linear_advance, linear_advance_height;
};

class FONT_SCALER
{
public:
    /// The lengths of the matrix's columns are the sizes in points. With an impossible size, all glyphs are empty.
    FONT_SCALER(const FONT_FILE &font, const TRANSFORM_MATRIX &size, int x_dots_per_inch = 96, int y_dots_per_inch = 96);
    FONT_SCALER(const FONT_FILE &file, int points) : FONT_SCALER(file, {points * FIXED_ONE, 0, 0, points * FIXED_ONE}) {}

    /// `fraction` is used with RENDER_SUB_PIXEL. It is in 64ths of a pixel, to the right and down.
    RENDERED_GLYPH render_glyph(int code, int flags = RENDER_BITMAP, FONT_POINT fraction = {});

    std::optional<LINE_METRICS> horizontal, vertical;
    FONT_POINT pixels_per_em;

private:
    struct SCALED_GLYPH : OUTLINE {
        int origin = 0, advance = 0;
    };
    /// How the points of a glyph are moved to whole pixels.
    struct HINTING {
        enum { UNHINTED, BY_PROGRAM, FITTED, HEIGHTS_FITTED } how = UNHINTED;
        bool is_figure = false, grey = true;
    };
    HINTING choose_hinting(int code, int flags);
    void hint(SCALED_GLYPH &glyph, const std::vector<FONT_POINT> &units, std::span<const uint8_t> program,
              const HINTING &hinting) const;
    std::vector<FONT_POINT> units_of_scaled(const SCALED_GLYPH &glyph) const;
    FONT_POINT to_64ths(FONT_POINT units) const;
    enum LINE_DIRECTION { RUNS_ACROSS, RUNS_DOWN };
    LINE_METRICS scale_line(const LINE_HEADER &header, LINE_DIRECTION direction) const;
    SCALED_GLYPH scale_glyph(const GLYPH_OUTLINE &glyph, int depth, int &components_left, const HINTING &hinting) const;
    void merge_component(SCALED_GLYPH &whole, SCALED_GLYPH part, const GLYPH_COMPONENT &component) const;

    const FONT_FILE &font;
    TRANSFORM_MATRIX matrix{0, 0, 0, 0};      ///< the slant and rotation that remain without the size
    FONT_POINT scale;                         ///< pixels for each font unit, with 16 bits after the binary point
    std::unique_ptr<GLYPH_PROGRAMS> programs; ///< made when first needed
    std::unique_ptr<AUTO_HINTER> hinter;
};
