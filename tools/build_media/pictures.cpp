// The list of all pictures, with their light, weather and camera. These numbers were chosen by eye; stage.h has their units.
#include "engine/font/scaler.h"
#include "tools/build_media/kits.h"
#include "tools/build_media/media.h"

#include <atomic>
#include <thread>

using namespace kit_colour;

namespace {

constexpr LIGHT AFTERNOON{
    .zenith = {0.02f, 0.07f, 0.26f},
    .horizon = {0.2f, 0.3f, 0.44f},
    .cloud = {0.42f, 0.43f, 0.48f},
    .cloudiness = 0.5f,
    .to_sun = {-0.35f, 0.55f, 0.75f},
    .sun = {0.85f, 0.74f, 0.52f},
    .ambient = {0.26f, 0.31f, 0.42f},
    .visibility = 650,
};
constexpr LIGHT SUNSET{
    .zenith = {0.025f, 0.03f, 0.13f},
    .horizon = {0.62f, 0.2f, 0.07f},
    .cloud = {0.1f, 0.04f, 0.07f},
    .cloudiness = 0.8f,
    .to_sun = {0.8f, 0.17f, 0.55f},
    .sun = {1.0f, 0.48f, 0.16f},
    .ambient = {0.3f, 0.27f, 0.34f},
    .visibility = 700,
};
constexpr LIGHT DUSK{
    .zenith = {0.008f, 0.02f, 0.11f},
    .horizon = {0.2f, 0.12f, 0.2f},
    .cloud = {0.035f, 0.028f, 0.07f},
    .cloudiness = 0.7f,
    .to_sun = {-0.4f, 0.8f, -0.45f},
    .sun = {0.32f, 0.32f, 0.3f},
    .ambient = {0.3f, 0.33f, 0.38f},
    .visibility = 600,
    .floodlit = true,
};
constexpr LIGHT NIGHT{
    .zenith = {0.001f, 0.003f, 0.014f},
    .horizon = {0.014f, 0.028f, 0.07f},
    .cloud = {0.012f, 0.017f, 0.034f},
    .cloudiness = 0.45f,
    .to_sun = {-0.5f, 0.8f, -0.35f},
    .sun = {0.36f, 0.38f, 0.36f},
    .ambient = {0.3f, 0.34f, 0.38f},
    .visibility = 260,
    .floodlit = true,
};
constexpr LIGHT DOWNPOUR{
    .zenith = {0.012f, 0.02f, 0.032f},
    .horizon = {0.06f, 0.085f, 0.11f},
    .cloud = {0.028f, 0.038f, 0.052f},
    .cloudiness = 0.8f,
    .to_sun = {-0.5f, 0.8f, -0.35f},
    .sun = {0.18f, 0.2f, 0.2f},
    .ambient = {0.28f, 0.34f, 0.4f},
    .visibility = 190,
    .floodlit = true,
    .weather = LIGHT::RAIN,
};
constexpr LIGHT WINTER{
    .zenith = {0.012f, 0.02f, 0.055f},
    .horizon = {0.07f, 0.09f, 0.16f},
    .cloud = {0.04f, 0.05f, 0.09f},
    .cloudiness = 0.7f,
    .to_sun = {-0.5f, 0.8f, -0.35f},
    .sun = {0.12f, 0.12f, 0.12f},
    .ambient = {0.2f, 0.23f, 0.3f},
    .visibility = 170,
    .floodlit = true,
    .weather = LIGHT::SNOW,
};
constexpr LIGHT MISTY_DAWN{
    .zenith = {0.04f, 0.09f, 0.17f},
    .horizon = {0.3f, 0.27f, 0.2f},
    .cloud = {0.2f, 0.18f, 0.19f},
    .cloudiness = 0.35f,
    .to_sun = {0.8f, 0.2f, 0.52f},
    .sun = {0.75f, 0.55f, 0.26f},
    .ambient = {0.24f, 0.29f, 0.33f},
    .visibility = 170,
};

constexpr VIEW FROM_THE_CORNER{
    .camera = {.position = {-55, 9, -37}, .target = {0, 7.5f, 4}, .zoom = 0.8f}, .subject = VIEW::MATCH, .place = {-18, 0, -4}};
constexpr VIEW FROM_THE_GANTRY{
    .camera = {.position = {-6, 15, -48}, .target = {22, 4, 8}, .zoom = 0.78f}, .subject = VIEW::MATCH, .place = {22, 0, -3}};
constexpr VIEW FROM_THE_END{
    .camera = {.position = {-58, 9, 17}, .target = {0, 8, 0}, .zoom = 0.72f}, .subject = VIEW::MATCH, .place = {-18, 0, 5}};
constexpr VIEW ALONG_THE_LINE{.camera = {.position = {-12, 1.7f, -35.2f}, .target = {50, 10, 8}, .zoom = 0.75f},
                              .subject = VIEW::MATCH,
                              .place = {18, 0, -8}};
constexpr VIEW FROM_THE_CIRCLE{.camera = {.position = {-13, 2.4f, -9}, .target = {55, 13, 36}, .zoom = 0.8f}};
constexpr VIEW THROUGH_THE_NET{
    .camera = {.position = {-56.6f, 1.1f, -2.2f}, .target = {-20, 4.5f, 12}, .zoom = 0.7f, .focus = 4}};
constexpr VIEW AT_THE_FLAG{
    .camera = {.position = {-55.2f, 1.0f, -35.4f}, .target = {-20, 3.5f, -3}, .zoom = 0.8f, .focus = 3.2f}};
constexpr VIEW BALL_ON_THE_SPOT{
    .camera = {.position = {40.45f, 0.2f, 0.1f}, .target = {52.5f, 1.0f, 2.2f}, .zoom = 1.0f, .focus = 1.0f},
    .subject = VIEW::BALL,
    .place = {41.5f, 0, 0}};
constexpr VIEW BALL_AT_KICK_OFF{
    .camera = {.position = {-0.8f, 0.2f, -0.75f}, .target = {14, 3.2f, 20}, .zoom = 0.8f, .focus = 1.1f},
    .subject = VIEW::BALL,
    .place = {0, 0, 0}};
constexpr VIEW FROM_ABOVE{
    .camera = {.position = {-42, 60, -42}, .target = {-3, 0, 1}, .zoom = 0.72f}, .subject = VIEW::MATCH, .place = {6, 0, 3}};
constexpr VIEW AT_TRAINING{.camera = {.position = {17, 1.3f, -10.5f}, .target = {52, 3, 3}, .zoom = 0.95f},
                           .subject = VIEW::TRAINING};

struct JOB {
    std::string file;
    std::function<IMAGE()> draw;
};

JOB ground(const std::string &file, const VIEW &view, const LIGHT &light, GROUND kind, const KIT &kit, float attendance = 0.92f)
{
    return {file, [=] { return ground_picture(view, light, kind, kit, attendance); }};
}

std::vector<JOB> general_jobs()
{
    using enum GROUND;
    return {
        ground("floodlights.rgn", FROM_THE_CORNER, NIGHT, BOWL, {BLUE, WHITE}),
        ground("sunset.rgn", FROM_THE_CIRCLE, SUNSET, FOUR_STANDS, {RED, WHITE}, 0),
        ground("afternoon.rgn", FROM_THE_GANTRY, AFTERNOON, FOUR_STANDS, {RED, WHITE}),
        ground("rain.rgn", ALONG_THE_LINE, DOWNPOUR, FOUR_STANDS, {CLARET, SKY}),
        ground("snow.rgn", FROM_THE_CORNER, WINTER, SMALL, {RED, BLACK}, 0.6f),
        ground("village.rgn", FROM_THE_CIRCLE, MISTY_DAWN, SMALL, {GREEN, WHITE}, 0),
        ground("net.rgn", THROUGH_THE_NET, DUSK, BOWL, {NAVY, WHITE}),
        ground("corner.rgn", AT_THE_FLAG, DUSK, FOUR_STANDS, {BLUE, YELLOW}),
        ground("penalty.rgn", BALL_ON_THE_SPOT, NIGHT, BOWL, {RED, WHITE}),
        ground("kick_off.rgn", BALL_AT_KICK_OFF, SUNSET, FOUR_STANDS, {BLUE, WHITE}),
        ground("aerial.rgn", FROM_ABOVE, NIGHT, BOWL, {RED, WHITE}),
        ground("training_dawn.rgn", AT_TRAINING, MISTY_DAWN, SMALL, {BLUE, NAVY}),
        ground("training_evening.rgn", AT_TRAINING, SUNSET, SMALL, {RED, BLACK}),
        {"boardroom.rgn",
         [] {
             return boardroom_picture(DUSK, {BLUE, WHITE});
         }},
        {"tunnel.rgn",
         [] {
             return tunnel_picture(NIGHT, {RED, WHITE});
         }},
        {"tactics.rgn", tactics_picture},
        {TROPHY_PICTURE,
         [] {
             return trophy_picture(NIGHT, {BLUE, WHITE});
         }},
    };
}

void add_kit_jobs(std::vector<JOB> &jobs)
{
    static constexpr VIEW VIEWS[] = {FROM_THE_GANTRY, FROM_THE_END, FROM_THE_CORNER, ALONG_THE_LINE};
    static constexpr LIGHT LIGHTS[] = {DUSK, NIGHT, AFTERNOON};
    int number = 0; // views, lights and grounds take turns at different rates, so that the pictures vary
    for (const NAMED_KIT &named : KITS) {
        const GROUND kind = number % 5 % 2 ? GROUND::BOWL : GROUND::FOUR_STANDS;
        jobs.push_back(ground(named.ground_file(), VIEWS[number % 4], LIGHTS[number % 3], kind, named.kit));
        jobs.push_back({named.banner_file(), [&named, number] { return banner_picture(named.kit, number); }});
        number++;
    }
}

/// Writes a line of text into the middle of the picture, with a soft shadow.
void letter(IMAGE &image, const FONT_FILE &face, std::string_view text, int points, int baseline, int spacing, COLOUR colour)
{
    FONT_SCALER scaler(face, points);
    int width = -spacing;
    for (const char character : text) width += round_fixed(scaler.render_glyph(character, 0).device_advance.x) + spacing;
    IMAGE ink;
    int pen = (image.width - width) / 2;
    for (const char character : text) {
        const RENDERED_GLYPH glyph = scaler.render_glyph(character);
        const GLYPH_BITMAP &bitmap = glyph.bitmap;
        for (int i = 0; i < int(bitmap.pixels.size()); i++)
            ink.at(pen + bitmap.left + i % bitmap.width, baseline - bitmap.top + i / bitmap.width) +=
                grey(float(bitmap.pixels[i]) / FULL_COVERAGE);
        pen += round_fixed(glyph.device_advance.x) + spacing;
    }
    const IMAGE shadow = blurred(ink, 4);
    image.each_pixel([&](int x, int y, COLOUR &pixel) {
        const float cover = clamped(ink.at(x, y).x);
        pixel = mix(pixel * (1 - clamped(1.3f * shadow.at(x, std::max(y - 3, 0)).x)), colour, cover * cover);
    });
}

IMAGE calm(IMAGE image)
{
    calm_down(image);
    return image;
}

/// The picture for histories that have none of their own: a part of the trophy's picture, at two thirds of its size.
IMAGE history_picture()
{
    IMAGE whole = trophy_picture(NIGHT, {BLUE, WHITE}), part(257, 335);
    calm_down(whole, 0.8f);
    part.each_pixel([&](int x, int y, COLOUR &pixel) {
        for (int i = 0; i < 9; i++) pixel += whole.at(370 + (3 * x + i % 3) / 2, 50 + (3 * y + i / 3) / 2) * (1.0f / 9);
    });
    return part;
}

std::vector<JOB> data_jobs(const FONT_FILE &face)
{
    const auto emblem = [&] {
        IMAGE image;
        add_glow(image, 400, 280, 260, {0.004f, 0.018f, 0.07f});
        image.each_pixel([](int x, int y, COLOUR &pixel) {
            const float from_middle = length(x - 400.0f, y - 235.0f),
                        line = std::abs(y - 235) + 2 * ramp(150, 330, std::abs(x - 400));
            pixel = mix(pixel, paint(235, 200, 90),
                        ramp(2.4f, 1.0f, std::min({std::abs(from_middle - 72), line + 0.5f, from_middle - 7})));
        });
        letter(image, face, "FENBROOK", 34, 385, 14, WHITE);
        return image;
    };
    const auto title = [&] {
        IMAGE image = ground_picture(BALL_AT_KICK_OFF, DUSK, GROUND::BOWL, {BLUE, WHITE}, 0.95f);
        calm_down(image, 0.6f);
        letter(image, face, "Fenbrook", 78, 170, 2, WHITE);
        letter(image, face, "Your club. Your team. Your call.", 20, 222, 1, YELLOW);
        return image;
    };
    return {{"DEFAULT_PIC.RGN",
             [] {
                 return calm(ground_picture(FROM_THE_CIRCLE, DUSK, GROUND::BOWL, {NAVY, SKY}, 0));
             }},
            {"logo1.rgn", emblem},
            {"logo2.rgn", title},
            {"game.mbr", [] { return menu_column_picture(paint(18, 36, 104)); }},
            {"match.mbr", [] { return menu_column_picture(paint(12, 74, 42)); }}};
}

void write_picture(const std::string &path, const IMAGE &image)
{
    const PICTURE picture = to_picture(image);
    const RGN_HEADER header{picture.width, picture.height, int32_t(picture.pixels.size() * sizeof(PIXEL))};
    write_media_file(path, bytes_of(header).append(reinterpret_cast<const char *>(picture.pixels.data()), header.pixel_bytes));
}

} // namespace

std::vector<std::string> general_pictures()
{
    std::vector<std::string> files;
    for (const JOB &job : general_jobs()) files.push_back(job.file);
    return files;
}

void write_pictures(const std::string &world)
{
    const std::string bold = read_media_file(world + "/data/large.ttf");
    const auto face = FONT_FILE::open({bold.begin(), bold.end()});
    if (!face) give_up("the large font is damaged");

    std::vector<JOB> backgrounds = general_jobs(), jobs{{"history/wcup.hsr", history_picture}};
    add_kit_jobs(backgrounds);
    for (const JOB &job : data_jobs(*face)) jobs.push_back({"data/" + job.file, job.draw});
    for (const JOB &job : backgrounds) jobs.push_back({"pictures/" + job.file, [&job] { return calm(job.draw()); }});

    std::atomic<size_t> next = 0;
    std::vector<std::jthread> painters;
    for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 1u, 4u); i++) {
        painters.emplace_back([&] {
            for (size_t job = next++; job < jobs.size(); job = next++)
                write_picture(world + "/" + jobs[job].file, jobs[job].draw());
        });
    }
}
