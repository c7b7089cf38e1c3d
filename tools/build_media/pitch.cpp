// Grass, goals, players and the ball. Pitch, goals and ball have their real measures, in metres. Most other numbers were chosen by
// eye (scenery.h).
#include "tools/build_media/scenery.h"

namespace {

constexpr COLOUR GRASS{0.075f, 0.24f, 0.05f}, CHALK = grey(0.8f), DARK = grey(0.02f);
constexpr float BALL_RADIUS = 0.11f;

/// The distance to the nearest marking, in metres. All four quarters of the pitch are the same.
float distance_to_lines(VEC point)
{
    const float x = std::abs(point.x), z = std::abs(point.z), from_goal = HALF_LENGTH - x;
    const auto to_box = [&](float depth, float half_width) { return std::abs(std::max(from_goal - depth, z - half_width)); };
    const float outside = std::max(-from_goal, z - HALF_WIDTH);
    if (outside > 0) return outside;
    if (from_goal > 25) return std::min({-outside, x, std::abs(length(x, z) - 9.15f)});
    const float from_spot = length(from_goal - 11, z), arc = from_goal > 16.5f ? std::abs(from_spot - 9.15f) : HALF_LENGTH;
    const float corner = std::abs(length(from_goal, HALF_WIDTH - z) - 1);
    return std::min({-outside, to_box(16.5f, 20.16f), to_box(5.5f, 9.16f), std::max(from_spot - 0.06f, 0.0f), arc, corner});
}

float chalk_at(VEC point, VEC blur)
{
    constexpr float HALF_LINE = 0.06f;
    const float distance = distance_to_lines(point);
    if (distance > HALF_LINE + length(blur) + 0.05f) return 0;
    // Far away a line is thinner than a pixel. It must then become paler and not break up.
    const float change =
        std::max(std::abs(distance_to_lines(point + blur) - distance), std::abs(distance_to_lines(point - blur) - distance));
    const float spread = change + 0.01f + 0.02f * std::sqrt(length(blur));
    return clamped((HALF_LINE - distance) / spread + 0.5f) * std::min(1.0f, 3 * HALF_LINE / spread);
}

void add_goal(STAGE &stage, float side)
{
    constexpr float HEIGHT = 2.44f, HALF = 3.66f, DEPTH = 2, MESH = 0.122f;
    const float line = side * HALF_LENGTH;
    const auto bar = [&](VEC from, VEC to) {
        stage.rod(from, to, 0.06f, CHALK * 1.2f);
        stage.cast_shadow(from, to, 0.06f);
    };
    bar({line, HEIGHT, -HALF}, {line, HEIGHT, HALF});
    for (const float z : {-HALF, HALF}) bar({line, 0, z}, {line, HEIGHT, z});

    const auto net = [&](int across, int down, auto knot) {
        const COLOUR cord = stage.lit(grey(0.36f), up(1));
        for (int i = 0; i <= across; i++) {
            for (int j = 0; j <= down; j++) {
                if (i < across)
                    stage.thread(knot(float(i) / across, float(j) / down), knot(float(i + 1) / across, float(j) / down), 0.004f,
                                 cord);
                if (j < down)
                    stage.thread(knot(float(i) / across, float(j) / down), knot(float(i) / across, float(j + 1) / down), 0.004f,
                                 cord);
            }
        }
    };
    const auto sag = [](float u, float v) { return 0.25f * std::sin(PI * u) * std::sin(PI * v); };
    const int wide = int(2 * HALF / MESH), high = int(HEIGHT / MESH), deep = int(DEPTH / MESH);
    net(wide, high, [&](float u, float v) { return VEC{line + side * (DEPTH - sag(u, v)), HEIGHT * v, mix(-HALF, HALF, u)}; });
    net(wide, deep, [&](float u, float v) { return VEC{line + side * DEPTH * v, HEIGHT - sag(u, v), mix(-HALF, HALF, u)}; });
    for (const float z : {-HALF, HALF})
        net(deep, high, [&](float u, float v) { return VEC{line + side * DEPTH * u, HEIGHT * v, z}; });
}

void add_flag(STAGE &stage, VEC foot, COLOUR colour)
{
    stage.rod(foot, foot + up(1.6f), 0.016f, CHALK);
    stage.cast_shadow(foot, foot + up(1.6f), 0.02f);
    constexpr int STRIPS = 16;
    const auto top = [&](int strip) {
        const float out = 0.45f * strip / STRIPS, wave = 0.25f * out * std::sin(out * 20);
        return foot + VEC{-out * 0.6f + wave, 1.6f - out * out * 0.6f, out * 0.8f + wave};
    };
    for (int strip = 0; strip < STRIPS; strip++)
        stage.face({top(strip), top(strip + 1), top(strip + 1) - up(0.33f), top(strip) - up(0.33f)},
                   stage.lit(colour, up(1)) * (0.75f + 0.25f * std::cos(strip * 0.56f)));
}

/// The colour of a football with twelve black pentagons and twenty white hexagons.
COLOUR ball_panel(VEC normal)
{
    // The panel whose centre is nearest to `normal` gives the colour. All eighths of the ball are alike, so one is enough.
    // The factor 0.974 makes the pentagons smaller than the hexagons.
    constexpr float G = 1.618034f;
    const VEC x_axis = unit({0.8f, 0.5f, 0.3f}), y_axis = unit(cross(x_axis, {0.2f, 0.1f, 1}));
    const VEC p{std::abs(dot(normal, x_axis)), std::abs(dot(normal, y_axis)), std::abs(dot(normal, cross(x_axis, y_axis)))};
    std::vector<std::pair<float, bool>> nearness{{dot(p, unit({1, 1, 1})), false}};
    for (const float sign : {-1.0f, 1.0f}) {
        for (const VEC centre : {VEC{0, sign, G}, {sign, G, 0}, {G, 0, sign}})
            nearness.push_back({dot(p, unit(centre)) * 0.974f, true});
        for (const VEC centre : {VEC{0, G, sign / G}, {G, sign / G, 0}, {sign / G, 0, G}})
            nearness.push_back({dot(p, unit(centre)), false});
    }
    std::partial_sort(nearness.begin(), nearness.begin() + 2, nearness.end(), std::greater());
    const float seam = 0.3f + 0.55f * ramp(0, 0.008f, nearness[0].first - nearness[1].first) +
                       0.15f * ramp(0, 0.06f, nearness[0].first - nearness[1].first);
    return (nearness[0].second ? DARK : grey(0.85f)) * seam;
}

void add_cone(STAGE &stage, VEC foot)
{
    constexpr int RINGS = 60;
    for (int ring = 0; ring < RINGS; ring++) {
        const float height = float(ring) / RINGS;
        stage.rod(foot + up(0.3f * height), foot + up(0.3f * height), mix(0.09f, 0.015f, height), paint(255, 110, 20));
    }
    stage.cast_shadow({foot + VEC{0.07f, 0, -0.07f}, foot + up(0.32f), foot + VEC{-0.07f, 0, 0.07f}});
    stage.contact_shadow(foot, 0.2f);
}

} // namespace

STAGE::FLOOR pitch_floor(const LIGHT &light)
{
    return [snowy = light.weather == LIGHT::SNOW](VEC point, VEC blur) {
        const float step = length(blur), patches = noise(point.x * 0.13f, point.z * 0.13f),
                    tufts = noise(point.x * 1.7f, point.z * 1.7f);
        // The mown stripes are light and dark in turn, each 5.25 metres wide.
        const float phase = std::abs(point.x / 10.5f + 0.25f - whole(point.x / 10.5f + 0.25f) - 0.5f);
        float shade = (0.8f + 0.3f * ramp(0.24f, 0.26f, phase)) * (0.85f + 0.2f * patches + 0.12f * tufts);
        if (step < 0.15f) shade *= 1 + (noise(point.x * 23, point.z * 23) - 0.5f) * 0.6f * ramp(0.15f, 0.01f, step);
        // The grass is worn in front of the goals.
        const float wear = ramp(6, 0, length(std::abs(point.x) - 49.5f, point.z * 0.8f)) * tufts;
        COLOUR colour = mix(GRASS, COLOUR{0.2f, 0.19f, 0.07f}, 0.12f * patches + 0.7f * wear) * shade;
        if (snowy) colour = mix(colour, COLOUR{0.42f, 0.47f, 0.56f}, 0.25f + 0.6f * rough_noise(point.x * 0.2f, point.z * 0.2f));
        return mix(colour, snowy ? paint(60, 90, 160) : CHALK, 0.85f * chalk_at(point, blur));
    };
}

void add_goals_and_flags(STAGE &stage)
{
    for (const float side : {-1.0f, 1.0f}) {
        add_goal(stage, side);
        for (const float z : {-HALF_WIDTH, HALF_WIDTH}) add_flag(stage, {side * HALF_LENGTH, 0, z}, paint(240, 60, 40));
    }
}

void add_player(STAGE &stage, VEC foot, const KIT &kit, int number)
{
    const float heading = chance(number, 11) * 2 * PI, stride = 0.08f + 0.36f * chance(number, 12);
    const VEC ahead{std::cos(heading), 0, std::sin(heading)}, side = cross(up(1), ahead);
    const COLOUR skin = mix(paint(215, 160, 125), paint(100, 62, 42), chance(number, 13) * chance(number, 14));
    const auto limb = [&](VEC from, VEC to, float radius, COLOUR colour) {
        stage.rod(from, to, radius, colour);
        stage.cast_shadow(from, to, radius);
    };
    const VEC hips = foot + up(0.95f), chest = foot + up(1.42f) + ahead * (stride * 0.35f),
              head = chest + up(0.26f) + ahead * 0.04f;
    limb(head, head - up(0.04f), 0.095f, skin);
    limb(head + up(0.035f), head - ahead * 0.03f, 0.095f, paint(50, 35, 25));
    for (const float hand : {-1.0f, 1.0f}) {
        const VEC hip = hips + side * (0.09f * hand), shoulder = chest + side * (0.19f * hand);
        const VEC knee = hip - up(0.43f) + ahead * (0.08f + 0.6f * stride * hand);
        const VEC ankle =
            knee - up(hand > 0 ? 0.45f : 0.45f - 0.6f * stride) - ahead * (hand > 0 ? 0.06f : 0.08f + 0.8f * stride);
        const VEC elbow = shoulder - up(0.27f) + side * (0.06f * hand) - ahead * (0.5f * stride * hand);
        limb(hip + up(0.1f), chest + side * (0.07f * hand), 0.11f, kit.shirt);
        limb(hip, mix(hip, knee, 0.55f), 0.1f, kit.trim);
        limb(hip, knee, 0.068f, skin);
        limb(mix(knee, ankle, 0.2f), ankle, 0.058f, kit.shirt);
        limb(ankle - up(0.03f), ankle + ahead * 0.14f - up(0.04f), 0.045f, DARK);
        limb(shoulder, mix(shoulder, elbow, 0.7f), 0.06f, kit.shirt);
        limb(elbow, elbow + ahead * (0.1f + 0.3f * stride) - up(0.22f - 0.5f * stride), 0.042f, skin);
    }
    stage.contact_shadow(foot, 0.7f);
}

void add_match(STAGE &stage, VEC ball, const KIT &home)
{
    const KIT away{dot(home.shirt, grey(1)) > 1.2f ? paint(30, 50, 130) : CHALK, paint(25, 30, 60)};
    for (int number = 0; number < 20; number++) {
        const float angle = number * 2.4f, distance = 1.2f + number * 1.45f;
        const VEC place{std::clamp(ball.x + std::cos(angle) * distance * 1.2f, -41.0f, 41.0f), 0,
                        ball.z * (1 - number / 25.0f) + std::sin(angle) * distance * 0.85f};
        add_player(stage, place, number % 2 ? away : home, number);
    }
    for (const float x : {-49.5f, 49.5f}) add_player(stage, {x, 0, 0.6f}, {paint(220, 200, 40), DARK}, 31);
    add_ball(stage, ball);
}

void add_ball(STAGE &stage, VEC foot)
{
    const VEC centre = foot + up(BALL_RADIUS), view = unit(stage.camera.position - centre),
              glint = unit(view + unit(stage.light.to_sun));
    stage.rod(centre, centre, BALL_RADIUS, [&](VEC normal) {
        const COLOUR from_grass = GRASS * stage.light.ambient * clamped(-normal.y);
        const COLOUR panel = ball_panel(normal);
        return stage.lit(panel, normal) * (0.2f + 0.8f * ramp(-0.9f, 0.9f, normal.y)) * 0.6f + panel * from_grass * 0.4f +
               stage.light.sun * (0.25f * std::pow(clamped(dot(normal, glint)), 40.0f));
    });
    stage.cast_shadow(centre, centre + up(0.02f), BALL_RADIUS);
    stage.contact_shadow(foot, 0.26f);
}

void add_grass(STAGE &stage, VEC middle, float radius)
{
    const STAGE::FLOOR floor = pitch_floor(stage.light);
    for (int blade = 0; blade < 70000; blade++) {
        const float angle = chance(blade, 1) * 2 * PI, distance = radius * chance(blade, 2) * std::sqrt(chance(blade, 7));
        const VEC foot = middle + VEC{std::cos(angle), 0, std::sin(angle)} * distance;
        const float height = 0.012f + 0.022f * chance(blade, 3), under_ball = 0.2f + 0.8f * ramp(0.06f, 0.24f, distance);
        const VEC tip = foot + VEC{chance(blade, 4) - 0.5f, 1, chance(blade, 5) - 0.5f} * height;
        const COLOUR colour = stage.lit(floor(foot, {0.001f, 0, 0}), up(1)) * ((0.55f + 1.0f * chance(blade, 6)) * under_ball);
        stage.rod(foot, tip, 0.0012f, [&](VEC) { return colour; });
    }
}

void add_training_ground(STAGE &stage, const KIT &kit)
{
    for (int cone = 0; cone < 14; cone++)
        add_cone(stage, {21.0f + cone / 2 * 2.6f, 0, -9.6f + cone % 2 * 3.0f + cone / 2 * 0.9f});
    for (const VEC ball : {VEC{22.2f, 0, -8.1f}, {25, 0, -9.6f}, {25.5f, 0, -9.9f}, {36, 0, -2}}) add_ball(stage, ball);
    const KIT bib{paint(240, 130, 30), kit.trim};
    for (int number = 0; number < 11; number++)
        add_player(stage, {39 + 10 * chance(number, 21), 0, -11 + 2.3f * number + chance(number, 22)}, number % 3 ? kit : bib,
                   number + 40);
}
