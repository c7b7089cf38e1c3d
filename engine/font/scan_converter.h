// Turns a scaled outline into pixels. It does so by finding where the outline crosses the centre lines of rows and columns.
#pragma once

#include "engine/font/outline.h"

/// The value of a pixel that is all ink, in a bitmap with shades of grey: twice 63, the last of the 64 positions within a pixel.
constexpr int FULL_COVERAGE = 126;

struct GLYPH_BITMAP {
    int left = 0, top = 0; ///< places of the left and top edges, in pixels from the glyph's origin; y goes up
    int width = 0, height = 0, row_bytes = 0;
    /// Row by row from the top; a byte of coverage for each pixel, or a bit, with the highest bit on the left.
    std::vector<uint8_t> pixels;
};

struct SCAN_OPTIONS {
    bool grey = true;
    /// Only for one-bit pixels: true if a thin stroke that contains no pixel's centre gets a pixel all the same.
    bool dropout = false;
    bool box_only = false; ///< true if only the bitmap's place and size are wanted, without pixels
    int tolerance = 4;     ///< how far the lines that replace a curve may be away from it: 4 to 16, in 64ths of a pixel
};

/// Empty if the outline has no points or is much too large.
GLYPH_BITMAP scan_convert(const OUTLINE &outline, const SCAN_OPTIONS &options = {});

/// Blurs a grey bitmap sideways over five pixels.
void widen_filter(GLYPH_BITMAP &bitmap);
