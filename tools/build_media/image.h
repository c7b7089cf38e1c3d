// Pictures that store the amount of light for each pixel, and effects for them: blur, glare, rain and snow.
#pragma once

#include "engine/graphics/picture.h"

#include <algorithm>
#include <cmath>

constexpr float PI = 3.14159265f;

/// A point in metres (x along the pitch, y up, z across), or a colour as light (x red, y green, z blue).
struct VEC {
    float x = 0, y = 0, z = 0;

    VEC operator+(VEC b) const { return {x + b.x, y + b.y, z + b.z}; }
    VEC operator-(VEC b) const { return {x - b.x, y - b.y, z - b.z}; }
    VEC operator*(VEC b) const { return {x * b.x, y * b.y, z * b.z}; }
    VEC operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    VEC &operator+=(VEC b) { return *this = *this + b; }
};
using COLOUR = VEC;

inline float dot(VEC a, VEC b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline VEC cross(VEC a, VEC b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline float length(VEC a) { return std::sqrt(dot(a, a)); }
inline VEC unit(VEC a) { return a * (1 / length(a)); }
inline float length(float x, float y) { return std::sqrt(x * x + y * y); }
inline float clamped(float value) { return std::clamp(value, 0.0f, 1.0f); }
template <class T> T mix(T a, T b, float share) { return a + (b - a) * share; }
/// The greatest whole number below `value`, or `value` itself if it is whole and not negative.
inline int whole(float value) { return int(value) - (value < 0); }
constexpr VEC up(float height) { return {0, height, 0}; }
constexpr COLOUR grey(float light) { return {light, light, light}; }
/// Makes a colour from the usual values of a screen, 0 to 255. The amount of light grows with their square.
constexpr COLOUR paint(float red, float green, float blue)
{
    return {red * red / 65025, green * green / 65025, blue * blue / 65025};
}

/// Rises smoothly from 0 at `from` to 1 at `to`.
inline float ramp(float from, float to, float value)
{
    const float t = clamped((value - from) / (to - from));
    return t * t * (3 - 2 * t);
}

/// A number from 0 to 1 that looks random but depends only on the arguments. Each build therefore makes the same pictures.
inline float chance(int a, int b = 0, int c = 0)
{
    uint32_t bits = uint32_t(a) * 0x9E3779B1u + uint32_t(b) * 0x85EBCA77u + uint32_t(c) * 0xC2B2AE3Du + 0x27D4EB2Fu;
    bits = (bits ^ bits >> 15) * 0x2C1B3C6Du;
    bits = (bits ^ bits >> 13) * 0x297A2D39u;
    return float(bits >> 8) / 0x1000000;
}

/// A smooth surface with values from 0 to 1 and hills about one unit wide.
inline float noise(float x, float y)
{
    const int column = whole(x), row = whole(y);
    const float across = ramp(0, 1, x - column), down = ramp(0, 1, y - row);
    return mix(mix(chance(column, row), chance(column + 1, row), across),
               mix(chance(column, row + 1), chance(column + 1, row + 1), across), down);
}

/// The same with smaller hills added, like clouds.
inline float rough_noise(float x, float y)
{
    return noise(x, y) * 0.5f + noise(x * 2.1f + 7, y * 2.1f) * 0.27f + noise(x * 4.3f, y * 4.3f + 3) * 0.15f +
           noise(x * 9.1f, y * 9.1f) * 0.08f;
}

struct IMAGE {
    int width, height;
    std::vector<COLOUR> pixels;

    explicit IMAGE(int columns = SCREEN_WIDTH, int rows = SCREEN_HEIGHT) : width(columns), height(rows), pixels(columns * rows) {}
    COLOUR &at(int x, int y) { return pixels.data()[y * width + x]; }
    const COLOUR &at(int x, int y) const { return pixels.data()[y * width + x]; }
    template <class VISIT> void each_pixel(VISIT visit)
    {
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++) visit(x, y, at(x, y));
    }
};

IMAGE blurred(IMAGE image, int radius);
/// Adds the glare of a lamp.
void add_glow(IMAGE &image, float x, float y, float radius, COLOUR colour);
void add_rain(IMAGE &image, COLOUR colour);
void add_snow(IMAGE &image, COLOUR colour);
/// Makes the picture a good background for white and yellow text: darkens the corners, and keeps all light
/// except lamps below `brightest`.
void calm_down(IMAGE &image, float brightest = 0.3f);
/// Converts to 16 bits. The pixels are dithered, so that skies show no bands.
PICTURE to_picture(const IMAGE &image);
