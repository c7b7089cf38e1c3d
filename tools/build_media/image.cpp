#include "tools/build_media/image.h"

/// Blurs the rows of an image and exchanges its rows and columns. A second call then blurs in the other direction.
static IMAGE smeared_and_turned(const IMAGE &image, int radius)
{
    IMAGE turned(image.height, image.width);
    for (int y = 0; y < image.height; y++) {
        const auto pixel = [&](int x) { return image.at(std::clamp(x, 0, image.width - 1), y); };
        COLOUR sum;
        for (int x = -radius; x <= radius; x++) sum += pixel(x);
        for (int x = 0; x < image.width; x++) {
            turned.at(y, x) = sum * (1.0f / (2 * radius + 1));
            sum += pixel(x + radius + 1) - pixel(x - radius);
        }
    }
    return turned;
}

IMAGE blurred(IMAGE image, int radius)
{
    for (int pass = 0; pass < 4; pass++) image = smeared_and_turned(image, radius);
    return image;
}

static void add_light(IMAGE &image, int x, int y, COLOUR light)
{
    if (x >= 0 && x < image.width && y >= 0 && y < image.height) image.at(x, y) += light;
}

void add_glow(IMAGE &image, float x, float y, float radius, COLOUR colour)
{
    constexpr float REACH = 7;
    const int extent = int(radius * REACH);
    for (int row = std::max(int(y) - extent, 0); row <= std::min(int(y) + extent, image.height - 1); row++) {
        for (int column = std::max(int(x) - extent, 0); column <= std::min(int(x) + extent, image.width - 1); column++) {
            const float distance = length(column - x, row - y) / radius;
            image.at(column, row) += colour * (ramp(REACH, 0, distance) / (1 + 3 * distance * distance));
        }
    }
}

void add_rain(IMAGE &image, COLOUR colour)
{
    for (int drop = 0; drop < 2600; drop++) {
        const float x = chance(drop, 1) * (image.width + 20), y = chance(drop, 2) * (image.height + 40) - 40;
        const float nearness = chance(drop, 3) * chance(drop, 4), streak = 10 + 40 * nearness;
        for (int step = 0; step < streak; step++) {
            const float column = x - step * 0.22f,
                        spill = column - whole(column); // the share of the light that falls into the next column
            const COLOUR light = colour * ((0.25f + nearness) * std::sin(PI * step / streak));
            add_light(image, whole(column), int(y) + step, light * (1 - spill));
            add_light(image, whole(column) + 1, int(y) + step, light * spill);
        }
    }
}

void add_snow(IMAGE &image, COLOUR colour)
{
    for (int flake = 0; flake < 900; flake++) {
        const float nearness = std::pow(chance(flake, 3), 6.0f);
        add_glow(image, chance(flake, 1) * image.width, chance(flake, 2) * image.height, 0.8f + 2.5f * nearness,
                 colour * (0.4f + chance(flake, 4)));
    }
}

void calm_down(IMAGE &image, float brightest)
{
    image.each_pixel([&](int x, int y, COLOUR &colour) {
        colour = colour * 1.3f;
        const float light = dot(colour, {0.3f, 0.6f, 0.1f});
        const float from_middle = length(float(x) / image.width - 0.55f, float(y) / image.height - 0.5f);
        // The division keeps all light below `brightest`. The cores of lamps may then be up to 2.2 times as bright, and the corners
        // lose about half of their light.
        const float lamp_core = 1 + 1.2f * ramp(0.8f, 6, light);
        colour = colour * (lamp_core * (1 - 0.55f * ramp(0.25f, 0.8f, from_middle)) / (1 + light / brightest));
    });
}

PICTURE to_picture(const IMAGE &image)
{
    PICTURE picture{image.width, image.height, {}};
    for (int y = 0; y < image.height; y++) {
        for (int x = 0; x < image.width; x++) {
            // Neighbouring pixels get very different thresholds, in a pattern that can't be seen.
            const double pattern = x * 0.7548776662 + y * 0.5698402910;
            const float threshold = float(pattern - int(pattern));
            const auto level = [&](float light, int top) {
                return std::min(int(std::sqrt(clamped(light)) * top + threshold), top);
            };
            const COLOUR &colour = image.at(x, y);
            picture.pixels.push_back(PIXEL(level(colour.x, 31) << 11 | level(colour.y, 63) << 5 | level(colour.z, 31)));
        }
    }
    return picture;
}
