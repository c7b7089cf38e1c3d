// Puts the objects together into whole pictures. Lengths are in metres, and most numbers were chosen by eye (scenery.h).
#include "tools/build_media/scenery.h"

namespace {

/// Adds a cup. PROFILE has its radius at each height from the foot up, in metres.
void add_cup(STAGE &stage, VEC foot)
{
    static constexpr std::pair<float, float> PROFILE[] = {
        {0, 0.105f},    {0.015f, 0.1f},  {0.04f, 0.05f}, {0.08f, 0.022f}, {0.12f, 0.018f}, {0.135f, 0.04f}, {0.15f, 0.022f},
        {0.18f, 0.06f}, {0.23f, 0.105f}, {0.3f, 0.125f}, {0.38f, 0.122f}, {0.44f, 0.118f}, {0.475f, 0.14f}, {0.485f, 0.143f}};
    const auto radius_at = [](float height) {
        float sum = 0;
        for (int sample = -4; sample <= 4; sample++) { // the average rounds the corners of the profile
            const float at = std::clamp(height + sample * 0.0025f, 0.0f, 0.4849f);
            const auto above = std::ranges::upper_bound(PROFILE, at, {}, &std::pair<float, float>::first), below = above - 1;
            sum += mix(below->second, above->second, (at - below->first) / (above->first - below->first));
        }
        return sum / 9;
    };
    const VEC toward = unit({stage.camera.position.x - foot.x, 0, stage.camera.position.z - foot.z}), side = cross(up(1), toward);
    const auto gold = [&](VEC normal) {
        const float across = dot(normal, side);
        const float windows = ramp(0.2f, 0.03f, std::abs(across - 0.5f)) + 0.5f * ramp(0.14f, 0, std::abs(across + 0.78f));
        const float room = 0.03f + 0.3f * ramp(-0.25f, 0.5f, normal.y) + 0.16f * noise(across * 5 + 9, normal.y * 6 + 9);
        return COLOUR{1, 0.62f, 0.16f} * (room + windows * ramp(-0.8f, 0, normal.y) * 1.3f);
    };
    stage.face({foot - side * 0.15f, foot + side * 0.15f, foot + side * 0.15f + up(0.485f), foot - side * 0.15f + up(0.485f)},
               [&](VEC point) -> std::optional<COLOUR> {
                   const float height = point.y - foot.y, across = dot(point - foot, side) / radius_at(height);
                   if (std::abs(across) >= 1) return std::nullopt;
                   const float slope = (radius_at(height - 0.004f) - radius_at(height + 0.004f)) / 0.008f;
                   return gold(unit(side * across + toward * std::sqrt(1 - across * across) + up(slope)));
               });
    for (const float hand : {-1.0f, 1.0f}) {
        const auto handle = [&](float t) {
            return foot - toward * 0.02f + side * (hand * (0.1f + std::sin(PI * t) * (0.05f + 0.09f * t))) +
                   up(0.33f - 0.1f * std::cos(PI * t * t) + 0.04f * std::sin(PI * t));
        };
        for (int piece = 0; piece < 30; piece++) stage.rod(handle(piece / 30.0f), handle((piece + 1) / 30.0f), 0.009f, gold);
    }
    stage.box({foot.x - 0.12f, foot.y - 0.09f, foot.z - 0.12f}, foot + VEC{0.12f, 0, 0.12f}, paint(50, 28, 18));
    stage.box({foot.x - 0.2f, 0, foot.z - 0.2f}, foot + VEC{0.2f, -0.09f, 0.2f}, paint(25, 32, 70));
}

void add_surroundings(STAGE &stage, GROUND kind, const KIT &kit, float attendance)
{
    add_goals_and_flags(stage);
    add_ground(stage, kind, kit, attendance);
    stage.finish(pitch_floor(stage.light));
}

void add_chair(STAGE &stage, VEC foot, VEC backward)
{
    const VEC side = cross(up(1), backward);
    const auto leather = [](VEC normal) {
        return COLOUR{0.035f, 0.012f, 0.009f} * (0.35f + 1.8f * clamped(normal.y) + 0.5f * std::abs(normal.x));
    };
    for (int rib = -2; rib <= 2; rib++) {
        const VEC base = foot + side * (rib * 0.095f) + backward * (0.25f - 0.012f * rib * rib);
        stage.rod(base + up(0.5f), base + backward * 0.08f + up(1.1f - 0.012f * rib * rib), 0.065f, leather);
        stage.rod(base + up(0.45f), base - backward * 0.45f + up(0.45f), 0.065f, leather);
    }
}

/// Draws a line of chalk. `way` gives its points for values from 0 to 1.
template <class WAY> void chalk(IMAGE &board, WAY way, bool dashed = false)
{
    const int steps = int(length(way(0.5f) - way(0)) * 5);
    for (int step = 0; step <= steps; step++) {
        const VEC point = way(float(step) / steps);
        if (!dashed || step % 44 < 26)
            add_glow(board, point.x, point.y, 1.1f, grey(0.035f * noise(point.x * 0.6f, point.y * 0.6f)));
    }
}

} // namespace

IMAGE ground_picture(const VIEW &view, const LIGHT &light, GROUND kind, const KIT &kit, float attendance)
{
    STAGE stage(view.camera, light);
    if (view.subject == VIEW::MATCH) add_match(stage, view.place, kit);
    if (view.subject == VIEW::BALL) {
        add_ball(stage, view.place);
        add_grass(stage, view.place, 3);
    }
    if (view.subject == VIEW::TRAINING) {
        add_training_ground(stage, kit);
        add_goals_and_flags(stage);
        add_trees(stage, 90);
        stage.finish(pitch_floor(light));
    } else {
        add_surroundings(stage, kind, kit, attendance);
    }
    return stage.photograph();
}

/// A room high in the main stand, with a window onto the pitch. It is in front of the seats, which begin at z = -41, so no seat is
/// between the window and the pitch.
IMAGE boardroom_picture(const LIGHT &light, const KIT &kit)
{
    constexpr float FLOOR = 4.5f, CEILING = FLOOR + 2.9f, TABLE = FLOOR + 0.75f, WINDOW = -30, BACK = -39, HALF = 3.1f;
    constexpr COLOUR WOOD{0.085f, 0.036f, 0.014f}, WARM{1, 0.72f, 0.4f};
    STAGE stage({{0.25f, FLOOR + 1.55f, -37.3f}, {-0.3f, FLOOR + 1.15f, WINDOW}, 0.85f, 0}, light);
    for (const float x : {-HALF, HALF}) {
        stage.face({{x, FLOOR, BACK}, {x, FLOOR, WINDOW}, {x, CEILING, WINDOW}, {x, CEILING, BACK}}, [&](VEC point) {
            const float bay = point.z / 1.3f - whole(point.z / 1.3f) - 0.5f, height = point.y - FLOOR;
            const float pool = 0.25f + 1.5f * ramp(1.3f, 0, length(bay * 2, (height - 2.4f) * 0.7f));
            const float frame = std::max(std::abs(bay) * 1.3f - 0.36f, std::abs(height - 1.7f) - 0.3f);
            if (frame < -0.04f)
                return mix(kit.shirt, grey(0.3f), ramp(0.35f, 0.65f, noise(point.z * 9, height * 6))) * (0.12f * pool);
            if (frame < 0) return COLOUR{0.16f, 0.1f, 0.025f} * pool;
            const bool groove = std::abs(bay) > 0.48f || std::abs(height - 0.95f) < 0.02f;
            return WOOD * (pool * (groove ? 0.3f : 0.65f + 0.5f * noise(point.z * 30, height * 1.5f)));
        });
    }
    stage.face({{-HALF, CEILING, BACK}, {HALF, CEILING, BACK}, {HALF, CEILING, WINDOW}, {-HALF, CEILING, WINDOW}},
               [&](VEC point) { return WARM * (0.008f + 0.022f * ramp(1, HALF, std::abs(point.x))); });
    stage.face({{-HALF, FLOOR, BACK}, {HALF, FLOOR, BACK}, {HALF, FLOOR, WINDOW}, {-HALF, FLOOR, WINDOW}},
               [&](VEC point) { return mix(kit.shirt, grey(0.3f), 0.3f) * (0.02f + 0.07f * ramp(WINDOW - 4, WINDOW, point.z)); });
    stage.box({-HALF, FLOOR, WINDOW}, {HALF, FLOOR + 0.25f, WINDOW + 0.1f}, WOOD * 0.3f);
    for (int post = -2; post <= 2; post++)
        stage.box({post * 1.24f + 0.59f, FLOOR, WINDOW}, {post * 1.24f + 0.65f, CEILING, WINDOW + 0.1f}, grey(0.01f));
    for (int place = 0; place < 4; place++) {
        for (const float side : {-1.0f, 1.0f}) {
            add_chair(stage, {side * 1.1f, FLOOR, -32.3f - place * 0.95f}, {side, 0, 0});
            stage.lamp({side * 2.2f, CEILING - 0.03f, -30.6f - place * 1.3f}, 0.045f, WARM * 3);
        }
    }
    add_chair(stage, {0, FLOOR, -31.5f}, {0, 0, 1});
    add_surroundings(stage, GROUND::BOWL, kit, 0);

    // The table is drawn last, because it reflects the window.
    stage.face({{-0.85f, TABLE, -36.5f}, {0.85f, TABLE, -36.5f}, {0.85f, TABLE, -31.7f}, {-0.85f, TABLE, -31.7f}},
               [&](VEC point) {
                   const float place = (-point.z - 32.3f) / 0.95f + 0.5f;
                   if (std::abs(std::abs(point.x) - 0.6f) < 0.14f && std::abs(place - whole(place) - 0.5f) < 0.11f)
                       return WARM * 0.17f;
                   const VEC way = (point - stage.camera.position) * VEC{1, -1, 1};
                   COLOUR mirrored;
                   for (int sample = 0; sample < 8; sample++)
                       mirrored += stage.seen_at(point + way * ((WINDOW - point.z) / way.z) +
                                                 VEC{(sample * 3 % 8 - 4) * 0.015f, sample * 0.06f, 0});
                   return WOOD * (0.3f + 0.45f * noise(point.x * 45, point.z * 1.2f)) + mirrored * 0.035f;
               });
    return stage.photograph();
}

/// The tunnel is in front of the seats too.
IMAGE tunnel_picture(const LIGHT &light, const KIT &kit)
{
    constexpr float MOUTH = -33, BACK = -39.4f, HALF = 1.7f, HEIGHT = 2.6f;
    STAGE stage({{-0.45f, 1.35f, -38.6f}, {0, 1.55f, MOUTH}, 0.8f, 0}, light);
    const auto daylight = [](VEC point) { return 0.02f + 0.4f / (1 + 0.55f * (MOUTH - point.z) * (MOUTH - point.z)); };
    for (const float x : {-HALF, HALF}) {
        stage.face({{x, 0, BACK}, {x, 0, MOUTH}, {x, HEIGHT, MOUTH}, {x, HEIGHT, BACK}}, [&](VEC point) {
            const float course = point.y / 0.2f, brick = point.z / 0.45f + whole(course) * 0.5f;
            const bool joint = course - whole(course) < 0.07f || brick - whole(brick) < 0.04f;
            COLOUR colour = grey(0.4f); // above a band in the club's colours
            if (point.y < 1.4f) colour = kit.trim;
            if (point.y < 1.2f) colour = kit.shirt;
            return colour * (daylight(point) * (joint ? 0.55f : 0.85f + 0.2f * chance(whole(brick), whole(course))));
        });
    }
    for (const float y : {0.01f, HEIGHT}) {
        stage.face({{-HALF, y, BACK}, {HALF, y, BACK}, {HALF, y, MOUTH}, {-HALF, y, MOUTH}}, [&](VEC point) {
            return COLOUR{0.16f, 0.19f, 0.2f} * (daylight(point) * (whole(point.z * (y < 1 ? 8 : 1.5f)) % 2 ? 1 : 0.8f));
        });
    }
    add_surroundings(stage, GROUND::BOWL, kit, 0.95f);
    return stage.photograph();
}

IMAGE trophy_picture(const LIGHT &light, const KIT &kit)
{
    STAGE stage({{-1.1f, 1.1f, -0.9f}, {-0.16f, 1.2f, 0.2f}, 1.1f, 1.42f}, light);
    add_cup(stage, {0, 0.98f, 0});
    add_surroundings(stage, GROUND::BOWL, kit, 0.95f);
    return stage.photograph();
}

IMAGE banner_picture(const KIT &kit, int pattern)
{
    const auto fold = [&](float x, float y) {
        const float across = x * 0.8f + y * 0.55f + 130 * noise(x * 0.0028f + pattern * 5, y * 0.0028f);
        return 24 * std::sin(across * 0.021f + pattern) * (0.4f + noise(x * 0.004f, y * 0.004f + pattern)) +
               5 * std::sin(across * 0.052f);
    };
    IMAGE image;
    image.each_pixel([&](int x, int y, COLOUR &colour) {
        const float height = fold(x, y);
        const VEC normal = unit({height - fold(x + 1, y), height - fold(x, y + 1), 1});
        const float u = x + height * 0.5f + y * 0.12f, v = y + height * 0.8f - x * 0.1f;
        // Negative within the second colour: a sash, two upright stripes, or two hoops.
        const float bands[] = {std::abs(u + v * 0.9f - 860) - 75, std::abs(std::abs(u - 610) - 75) - 32,
                               std::abs(std::abs(v - 370) - 62) - 26};
        const COLOUR cloth = mix(kit.shirt, kit.trim * 0.7f, ramp(1, -1, bands[pattern % 3]));
        const float diffuse = clamped(dot(normal, unit({-0.55f, -0.5f, 0.6f}))), sheen = std::pow(diffuse, 14.0f);
        colour = cloth * ((0.035f + 0.24f * diffuse * diffuse + 0.12f * sheen) * (0.96f + 0.08f * chance(x, y))) +
                 grey(0.012f * sheen);
    });
    return image;
}

IMAGE tactics_picture()
{
    IMAGE board;
    board.each_pixel([](int x, int y, COLOUR &colour) {
        colour =
            COLOUR{0.012f, 0.04f, 0.028f} + grey(0.028f * ramp(0.35f, 0.9f, rough_noise(x * 0.005f + y * 0.003f, y * 0.012f)));
    });
    // From metres on the pitch to pixels of the board, on which the pitch is drawn slightly askew.
    const auto at = [](float x, float z) { return VEC{450 + x * 6 + z * 0.35f, 320 + z * 6 - x * 0.35f, 0}; };
    const auto line = [&](VEC a, VEC b) { chalk(board, [&](float t) { return mix(a, b, t); }); };
    const auto circle = [&](VEC centre, float radius) {
        chalk(board, [&](float t) { return centre + VEC{std::cos(t * 6.4f), std::sin(t * 6.4f), 0} * radius; });
    };
    circle(at(0, 0), 55);
    for (const float side : {-1.0f, 1.0f}) {
        for (const auto &[x, z] : {std::pair{0.0f, HALF_WIDTH}, {36.0f, 20.0f}, {47.0f, 9.0f}}) {
            line(at(side * x, -z), at(side * x, z));
            for (const float flank : {-z, z}) line(at(side * x, flank), at(side * HALF_LENGTH, flank));
        }
        line(at(side * HALF_LENGTH, -HALF_WIDTH), at(side * HALF_LENGTH, HALF_WIDTH));
    }
    for (int player = 0; player < 10; player++) {
        const float x = -28.0f + player / 4 * 23 + 5 * chance(player),
                    z = player < 8 ? player % 4 * 17 - 25.5f : player % 2 * 18 - 9.0f;
        const VEC own = at(x, z), other = at(3 - x, z * 0.85f + 3), goal = at(x + 24, z * 0.6f);
        circle(own, 9);
        for (const float slant : {-7.0f, 7.0f}) line(other - VEC{7, slant, 0}, other + VEC{7, slant, 0});
        // Three players have an arrow that shows their run.
        if (player != 4 && player != 7 && player != 9) continue;
        const auto run = [&](float t) { return mix(own + VEC{14, 0, 0}, goal, t) + up(z * 1.2f * std::sin(PI * t)); };
        chalk(board, run, true);
        const VEC back = unit(run(0.9f) - goal) * 13;
        for (const float wing : {-0.5f, 0.5f}) line(goal, goal + back + VEC{-back.y, back.x, 0} * wing);
    }
    return board;
}

/// Dark, with faint lines of a pitch at the bottom.
IMAGE menu_column_picture(COLOUR colour)
{
    IMAGE image(90, SCREEN_HEIGHT);
    image.each_pixel([&](int x, int y, COLOUR &pixel) {
        const float lines = std::min(std::abs(length(x - 70.0f, y - 540.0f) - 52), std::abs(y - 540 + (x - 70) * 0.3f));
        float edge = 1; // a bright line, then a dark one
        if (x == image.width - 2) edge = 2.2f;
        if (x == image.width - 1) edge = 0.2f;
        pixel = colour * (mix(1.0f, 0.25f, y / 600.0f) * (1.1f - x * 0.004f) * edge) +
                (colour + grey(0.02f)) * (0.3f * ramp(1.6f, 0.4f, lines));
    });
    return image;
}
