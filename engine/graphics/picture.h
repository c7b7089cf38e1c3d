// Pictures: ".RGN" files, and rectangles saved from the back buffer.
#pragma once

#include "engine/graphics/graphics.h"

#include <optional>
#include <string>
#include <vector>

struct PICTURE {
    int width = 0, height = 0;
    std::vector<PIXEL> pixels; ///< row by row from the top
};

/// The start of a ".RGN" file. The pixels follow. `load_picture` needs only the sizes and `green_mask`.
struct [[gnu::packed]] RGN_HEADER {
    int32_t width = 0, height = 0, pixel_bytes = 0, unused = 0;
    int32_t format_size = 32, format_flags = 0x40, format_code = 0, bits_per_pixel = 16;
    int32_t red_mask = 0xF800, green_mask = 0x7E0, blue_mask = 0x1F, alpha_mask = 0;
};
static_assert(sizeof(RGN_HEADER) == 48);

/// Reads a picture. Empty, without a message, if the file is missing, damaged or larger than the screen.
std::optional<PICTURE> load_picture(const std::string &path);
/// Copies a rectangle of the back buffer. Empty unless the rectangle is wholly on the screen.
std::optional<PICTURE> grab_picture(int x1, int y1, int x2, int y2);
/// Copies a picture into the back buffer if it is wholly on the screen there.
void put_picture(int x, int y, const PICTURE &picture);
