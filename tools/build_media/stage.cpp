#include "tools/build_media/stage.h"

static constexpr float NEAREST = 0.1f, FARTHEST = 1e6f;

STAGE::STAGE(const CAMERA &its_camera, const LIGHT &its_light)
    : camera(its_camera), light(its_light), forward(unit(camera.target - camera.position)), right(unit(cross(up(1), forward))),
      upward(cross(forward, right)), focal(camera.zoom * WIDTH), depth(WIDTH * HEIGHT, FARTHEST), darkness(WIDTH * HEIGHT),
      in_shadow(WIDTH * HEIGHT)
{
}

VEC STAGE::to_view(VEC point) const
{
    const VEC way = point - camera.position;
    return {dot(way, right), dot(way, upward), dot(way, forward)};
}

VEC STAGE::to_screen(VEC view) const
{
    return {WIDTH / 2 + view.x * focal / view.z, HEIGHT / 2 - view.y * focal / view.z, view.z};
}

/// The direction in which a pixel looks, as a step that goes one metre deep into the scene.
VEC STAGE::ray(int x, int y) const
{
    return forward + right * ((x + 0.5f - WIDTH / 2) / focal) + upward * ((HEIGHT / 2 - y - 0.5f) / focal);
}

COLOUR STAGE::lit(COLOUR colour, VEC normal) const
{
    return colour * (light.ambient * (0.7f + 0.3f * normal.y) + light.sun * clamped(dot(normal, unit(light.to_sun))));
}

void STAGE::put(int x, int y, float distance, COLOUR colour)
{
    const float haze = distance * distance / (distance * distance + light.visibility * light.visibility);
    frame.at(x, y) = mix(colour, light.horizon, haze);
    depth[y * WIDTH + x] = distance;
}

template <class VISIT> void STAGE::each_pixel_of(const CORNERS &corners, VISIT visit) const
{
    CORNERS seen;
    for (size_t i = 0; i < corners.size(); i++) {
        const VEC a = to_view(corners[i]), b = to_view(corners[(i + 1) % corners.size()]);
        if (a.z > NEAREST) seen.push_back(to_screen(a));
        if ((a.z > NEAREST) != (b.z > NEAREST)) seen.push_back(to_screen(mix(a, b, (NEAREST - a.z) / (b.z - a.z))));
    }
    if (seen.empty()) return;
    const auto [top, bottom] = std::ranges::minmax(seen, {}, &VEC::y);
    for (int y = int(std::max(top.y, 0.0f)); y < std::min(bottom.y, float(HEIGHT)); y++) {
        float from = FARTHEST, to = -FARTHEST;
        for (size_t i = 0, before = seen.size() - 1; i < seen.size(); before = i++) {
            const VEC a = seen[before], b = seen[i];
            if ((a.y < y + 0.5f) == (b.y < y + 0.5f)) continue;
            const float x = mix(a.x, b.x, (y + 0.5f - a.y) / (b.y - a.y));
            from = std::min(from, x);
            to = std::max(to, x);
        }
        for (int x = int(std::max(from + 0.5f, 0.0f)), end = int(std::min(to + 0.5f, float(WIDTH))); x < end; x++) visit(x, y);
    }
}

void STAGE::face(const CORNERS &corners, const SURFACE &surface)
{
    const VEC normal = cross(corners[1] - corners[0], corners[2] - corners[0]);
    const float offset = dot(corners[0] - camera.position, normal);
    each_pixel_of(corners, [&](int x, int y) {
        const VEC way = ray(x, y);
        const float distance = offset / dot(way, normal);
        if (!(distance > 0 && distance < depth[y * WIDTH + x])) return;
        if (const std::optional<COLOUR> colour = surface(camera.position + way * distance)) put(x, y, distance, *colour);
    });
}

void STAGE::face(const CORNERS &corners, COLOUR its_light)
{
    face(corners, [&](VEC) { return its_light; });
}

void STAGE::box(VEC low, VEC high, COLOUR colour)
{
    for (const float x : {low.x, high.x})
        face({{x, low.y, low.z}, {x, high.y, low.z}, {x, high.y, high.z}, {x, low.y, high.z}},
             lit(colour, {x == low.x ? -1.0f : 1, 0, 0}));
    for (const float y : {low.y, high.y})
        face({{low.x, y, low.z}, {high.x, y, low.z}, {high.x, y, high.z}, {low.x, y, high.z}},
             lit(colour, up(y == low.y ? -1 : 1)));
    for (const float z : {low.z, high.z})
        face({{low.x, low.y, z}, {high.x, low.y, z}, {high.x, high.y, z}, {low.x, high.y, z}},
             lit(colour, {0, 0, z == low.z ? -1.0f : 1}));
}

void STAGE::rod(VEC from, VEC to, float radius, const SKIN &skin)
{
    const VEC near_end = to_view(from), far_end = to_view(to);
    if (std::max(near_end.z, far_end.z) < NEAREST + radius) return;
    const VEC a = to_screen(near_end), b = to_screen(far_end);
    const bool reaches_camera = std::min(a.z, b.z) < NEAREST + radius;
    const float reach = radius * focal / std::min(a.z, b.z), dx = b.x - a.x, dy = b.y - a.y;
    if (!reaches_camera && (std::max(a.x, b.x) < -reach || std::min(a.x, b.x) > WIDTH + reach)) return;
    if (length(to - from) > radius && (reaches_camera || length(dx, dy) > 40 + 4 * reach)) {
        // Short pieces are faster, because fewer pixels have to be tried.
        rod(from, mix(from, to, 0.5f), radius, skin);
        return rod(mix(from, to, 0.5f), to, radius, skin);
    }
    if (reaches_camera) return; // the last short piece is left out
    for (int y = int(std::max(std::min(a.y, b.y) - reach, 0.0f)); y < std::min(std::max(a.y, b.y) + reach, float(HEIGHT)); y++) {
        for (int x = int(std::max(std::min(a.x, b.x) - reach, 0.0f)); x < std::min(std::max(a.x, b.x) + reach, float(WIDTH));
             x++) {
            const float along = clamped(((x + 0.5f - a.x) * dx + (y + 0.5f - a.y) * dy) / (dx * dx + dy * dy + 1e-6f));
            const VEC axis = mix(a, b, along);
            const float across = (x + 0.5f - axis.x) * axis.z / (radius * focal),
                        down = (y + 0.5f - axis.y) * axis.z / (radius * focal);
            if (across * across + down * down >= 1) continue;
            const float toward = std::sqrt(1 - across * across - down * down), distance = axis.z - radius * toward;
            if (distance < depth[y * WIDTH + x]) put(x, y, distance, skin(right * across - upward * down - forward * toward));
        }
    }
}

void STAGE::rod(VEC from, VEC to, float radius, COLOUR colour)
{
    rod(from, to, radius, [&](VEC normal) { return lit(colour, normal); });
}

void STAGE::thread(VEC from, VEC to, float thickness, COLOUR its_light) { threads.push_back({from, to, thickness, its_light}); }
void STAGE::lamp(VEC position, float glare_radius, COLOUR its_light) { lamps.push_back({position, glare_radius, its_light}); }

void STAGE::cast_shadow(const CORNERS &corners)
{
    CORNERS flat;
    for (const VEC corner : corners) flat.push_back(corner - light.to_sun * (corner.y / light.to_sun.y));
    each_pixel_of(flat, [&](int x, int y) { in_shadow[y * WIDTH + x] = true; });
}

void STAGE::cast_shadow(VEC from, VEC to, float radius)
{
    const VEC side = unit(cross(to - from + up(1e-3f), light.to_sun)) * radius, along = unit(to - from + up(1e-3f)) * radius;
    cast_shadow({from - along * 0.7f, from + side, to + side, to + along * 0.7f, to - side, from - side});
}

void STAGE::contact_shadow(VEC foot, float radius)
{
    const VEC along{radius, 0, 0}, across{0, 0, radius};
    each_pixel_of({foot - along - across, foot + along - across, foot + along + across, foot - along + across},
                  [&](int x, int y) {
                      const VEC way = ray(x, y), point = camera.position - way * (camera.position.y / way.y);
                      darkness[y * WIDTH + x] = std::max(darkness[y * WIDTH + x], 0.8f * ramp(radius, 0, length(point - foot)));
                  });
}

/// The colour of the clear sky with a halo around the sun, behind clouds. The numbers were chosen by eye.
COLOUR STAGE::sky(VEC direction) const
{
    const float height = std::max(direction.y, 0.0f), toward_sun = clamped(dot(direction, unit(light.to_sun)));
    const float halo =
        light.floodlit ? 0 : 0.0012f / (1.003f - toward_sun) + 0.1f * toward_sun * toward_sun * toward_sun * toward_sun;
    const COLOUR clear = mix(light.zenith, light.horizon, 1 / (1 + 3 * height + 40 * height * height)) + light.sun * halo;
    const float scale = 1.3f / (height + 0.12f), thickness = rough_noise(direction.x * scale + 40, direction.z * scale + 40);
    const float cover =
        ramp(0.75f - light.cloudiness * 0.55f, 1.0f - light.cloudiness * 0.5f, thickness) * ramp(0, 0.12f, height);
    return mix(clear, light.cloud * (1.9f - 1.5f * thickness) + light.sun * (halo * 0.6f), cover * 0.9f);
}

void STAGE::draw_thread(const THREAD &thread)
{
    const VEC from = to_view(thread.from), to = to_view(thread.to);
    if (std::min(from.z, to.z) < NEAREST) return;
    const VEC a = to_screen(from), b = to_screen(to);
    const int steps = int(std::min(length(b.x - a.x, b.y - a.y), 2.0f * WIDTH)) + 1;
    for (int step = 0; step < steps; step++) {
        const VEC point = mix(a, b, float(step) / steps);
        const float width = thread.thickness * focal / point.z;
        for (int y = whole(point.y - width / 2); y <= whole(point.y + width / 2); y++) {
            for (int x = whole(point.x - width / 2); x <= whole(point.x + width / 2); x++) {
                if (x < 0 || x >= WIDTH || y < 0 || y >= HEIGHT || depth[y * WIDTH + x] < point.z) continue;
                frame.at(x, y) = mix(frame.at(x, y), thread.light, std::min(width * 0.6f, 0.5f));
                if (width > 1) depth[y * WIDTH + x] = point.z;
            }
        }
    }
}

void STAGE::finish(const FLOOR &floor)
{
    const COLOUR sunlight = light.sun * std::max(unit(light.to_sun).y, 0.45f); // grass catches some light even from a low sun
    for (int y = 0; y < HEIGHT; y++) {
        for (int x = 0; x < WIDTH; x++) {
            const int at = y * WIDTH + x;
            const VEC way = ray(x, y);
            const float distance = way.y < -1e-4f ? -camera.position.y / way.y : FARTHEST;
            if (distance < depth[at]) {
                const VEC point = camera.position + way * distance, next_way = way - upward * (1 / focal);
                const VEC blur = camera.position - next_way * (camera.position.y / next_way.y) - point;
                put(x, y, distance, floor(point, blur) * (light.ambient + sunlight * !in_shadow[at]) * (1 - darkness[at]));
            } else if (depth[at] == FARTHEST) {
                const bool like_neighbour = x % FINE && depth[at - 1] == FARTHEST; // the sky has no fine detail
                frame.at(x, y) = like_neighbour ? frame.at(x - 1, y) : sky(unit(way));
            }
        }
    }
    for (const THREAD &thread : threads) draw_thread(thread);
}

COLOUR STAGE::seen_at(VEC point) const
{
    const VEC place = to_screen(to_view(point));
    return frame.at(int(std::clamp(place.x, 0.0f, WIDTH - 1.0f)), int(std::clamp(place.y, 0.0f, HEIGHT - 1.0f)));
}

/// Only parts that are out of focus are blurred. Otherwise sharp objects would get a halo.
void STAGE::defocus(IMAGE &image) const
{
    IMAGE softness, weighted;
    softness.each_pixel([&](int x, int y, COLOUR &soft) {
        const float *fine = &depth[y * FINE * WIDTH + x * FINE];
        const float distance = std::min({fine[0], fine[1], fine[WIDTH], fine[WIDTH + 1]});
        soft = grey(0.01f + 0.99f * ramp(0.12f, 0.85f, std::abs(1 - camera.focus / distance)));
        weighted.at(x, y) = image.at(x, y) * soft;
    });
    int radius = camera.focus < 10 ? 2 : 1;
    if (camera.focus < 3) radius = 4;
    const IMAGE sum = blurred(weighted, radius), weight = blurred(softness, radius);
    image.each_pixel(
        [&](int x, int y, COLOUR &colour) { colour = mix(colour, sum.at(x, y) * (1 / weight.at(x, y).x), softness.at(x, y).x); });
}

IMAGE STAGE::photograph() const
{
    IMAGE image;
    image.each_pixel([&](int x, int y, COLOUR &colour) {
        for (int i = 0; i < FINE * FINE; i++)
            colour += frame.at(x * FINE + i % FINE, y * FINE + i / FINE) * (1.0f / (FINE * FINE));
    });
    if (camera.focus > 0) defocus(image);
    for (const LAMP &lamp : lamps) {
        const VEC place = to_screen(to_view(lamp.position));
        if (place.z < NEAREST || place.x < 0 || place.x >= WIDTH || place.y < 0 || place.y >= HEIGHT) continue;
        if (depth[int(place.y) * WIDTH + int(place.x)] < place.z * 0.95f) continue;
        add_glow(image, place.x / FINE, place.y / FINE, std::min(lamp.radius * focal / FINE / place.z, 90.0f), lamp.light);
    }
    if (light.weather == LIGHT::RAIN) add_rain(image, light.ambient * 0.06f);
    if (light.weather == LIGHT::SNOW) add_snow(image, grey(0.13f));
    return image;
}
