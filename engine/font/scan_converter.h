// Turns a scaled outline into pixels, from its crossings with the lines through the pixels' centres.
#pragma once

#include "engine/font/outline.h"

constexpr int FULL_COVERAGE = 126;

struct GLYPH_BITMAP {
    int left = 0, top = 0; ///< of its edges, in pixels from the glyph's origin, y upward
    int width = 0, height = 0, row_bytes = 0;
    std::vector<uint8_t> pixels; ///< top row first; a byte of coverage each, or a bit, the highest leftmost
};

struct SCAN_OPTIONS {
    bool grey = true;
    bool dropout = false; ///< one-bit pixels only: a stroke that misses every centre still gets one
    bool box_only = false;
    int tolerance = 4; ///< how far a curve's lines may stray from it, 4 to 16 64ths of a pixel
};

/// Empty for an outline without points, and for one that reaches absurdly far.
GLYPH_BITMAP scan_convert(const OUTLINE &outline, const SCAN_OPTIONS &options = {});

/// Smears a grey bitmap sideways over five pixels.
void widen_filter(GLYPH_BITMAP &bitmap);
