// Fixed-point arithmetic for fonts. Results are rounded towards zero and limited to 32 bits.
#pragma once

#include <algorithm>
#include <cstdint>
#include <cstdlib>

/// A number with 16 bits after the binary point.
using FIXED = int32_t;
constexpr FIXED FIXED_ONE = 0x10000;
/// Outlines that have been scaled are measured in 64ths of a pixel.
constexpr int ONE_PIXEL = 64;

constexpr int32_t saturated(int64_t value) { return int32_t(std::clamp<int64_t>(value, -INT32_MAX, INT32_MAX)); }
constexpr int32_t fixed_multiply(int32_t a, FIXED b) { return saturated(int64_t(a) * b / FIXED_ONE); }
/// Returns 0 if `b` is 0.
constexpr FIXED fixed_divide(int32_t a, int32_t b) { return b ? saturated(int64_t(a) * FIXED_ONE / b) : 0; }
constexpr int round_to_pixel(int value) { return (value + ONE_PIXEL / 2) & -ONE_PIXEL; }
constexpr int round_fixed(FIXED value) { return int((int64_t(value) + FIXED_ONE / 2) >> 16); }

/// The length of the vector (`a`, `b`), by three steps of Newton's method.
inline FIXED fixed_length(FIXED a, FIXED b)
{
    a = saturated(std::abs(int64_t(a)));
    b = saturated(std::abs(int64_t(b)));
    if (a == 0 || b == 0) return a + b;
    FIXED length = saturated(int64_t(std::max(a, b)) + std::min(a, b) / 2);
    for (int step = 0; step < 3; step++) {
        const int64_t quotient = int64_t(fixed_multiply(a, fixed_divide(a, length))) + fixed_multiply(b, fixed_divide(b, length));
        length = saturated((length + quotient + 1) >> 1);
    }
    return length;
}

struct FONT_POINT {
    int32_t x = 0, y = 0;
};

/// Maps (x, y) to (xx * x + xy * y, yx * x + yy * y).
struct TRANSFORM_MATRIX {
    FIXED xx = FIXED_ONE, xy = 0, yx = 0, yy = FIXED_ONE;

    FONT_POINT operator()(FONT_POINT p) const
    {
        return {saturated(int64_t(fixed_multiply(p.x, xx)) + fixed_multiply(p.y, xy)),
                saturated(int64_t(fixed_multiply(p.x, yx)) + fixed_multiply(p.y, yy))};
    }
};
