#include "engine/graphics/picture.h"

#include "engine/files/file.h"

#include <algorithm>
#include <cstring>

std::optional<PICTURE> load_picture(const std::string &path)
{
    const std::optional<std::string> bytes = read_file(path, sizeof(RGN_HEADER) + sizeof back_buffer);
    RGN_HEADER header;
    if (!bytes || bytes->size() < sizeof header) return {};
    std::memcpy(&header, bytes->data(), sizeof header);
    if (header.width < 1 || header.width > SCREEN_WIDTH || header.height < 1 || header.height > SCREEN_HEIGHT) return {};
    if (header.pixel_bytes != header.width * header.height * 2 || bytes->size() < sizeof header + header.pixel_bytes) return {};

    PICTURE picture{header.width, header.height, std::vector<PIXEL>(header.width * header.height)};
    std::memcpy(picture.pixels.data(), bytes->data() + sizeof header, header.pixel_bytes);
    if (header.green_mask != RGN_HEADER().green_mask) // the file has only five bits of green
        for (PIXEL &pixel : picture.pixels) pixel = PIXEL((pixel >> 5) << 6 | (pixel & 0x1F));
    return picture;
}

std::optional<PICTURE> grab_picture(int x1, int y1, int x2, int y2)
{
    RECT rect;
    if (graphics_unavailable || !clip_rect(x1, y1, x2, y2, rect)) return {};
    PICTURE picture{rect.width(), rect.height(), std::vector<PIXEL>(rect.width() * rect.height())};
    for (int row = 0; row < picture.height; row++)
        std::copy_n(&back_buffer[rect.y1 + row][rect.x1], picture.width, &picture.pixels[row * picture.width]);
    return picture;
}

void put_picture(int x, int y, const PICTURE &picture)
{
    if (graphics_unavailable || picture.pixels.empty()) return;
    if (x < 0 || y < 0 || x > SCREEN_WIDTH - picture.width || y > SCREEN_HEIGHT - picture.height) return;
    for (int row = 0; row < picture.height; row++)
        std::copy_n(&picture.pixels[row * picture.width], picture.width, &back_buffer[y + row][x]);
}
