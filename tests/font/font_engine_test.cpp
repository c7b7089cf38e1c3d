// Reads fonts, and turns their outlines into pixels.
#include "engine/files/file.h"
#include "engine/font/text_font.h"
#include "engine/language/characters.h"
#include "engine/random.h"
#include "tests/support/graphics.h"

#include <gtest/gtest.h>
#include <numeric>

/// The figures in this file were measured for this font by other means.
static std::unique_ptr<FONT_FILE> reference_face(const FONT_OPTIONS &options = {})
{
    return FONT_FILE::open(bytes_of_file(SYSTEM_FONTS "/DejaVuSans.ttf"), options);
}

static double ink_of(const GLYPH_BITMAP &bitmap)
{
    return std::accumulate(bitmap.pixels.begin(), bitmap.pixels.end(), 0.0) / FULL_COVERAGE;
}

/// The area in square pixels. A curve covers two thirds of the triangle that its control point makes.
static double exact_area(const OUTLINE &outline)
{
    double twice = 0;
    outline.each_contour([&](int start, int count) {
        for (int i = 0; i < count; i++) {
            const auto at = [&](int offset) { return outline.points[start + (i + count + offset) % count]; };
            const OUTLINE_POINT before = at(-1), point = at(0), after = at(1);
            twice += double(point.x) * after.y - double(after.x) * point.y;
            const double corner =
                double(point.x - before.x) * (after.y - point.y) - double(point.y - before.y) * (after.x - point.x);
            if (!point.on_curve) twice -= corner * (before.on_curve ? 1 : 0.5) * (after.on_curve ? 1 : 0.5) / 3;
        }
    });
    return -twice / 2 / ONE_PIXEL / ONE_PIXEL;
}

TEST(FontEngine, InkEqualsTheAreaOfTheOutline)
{
    const auto face = reference_face();
    for (const int size : {9, 10, 14, 16, 18, 20, 22}) {
        FONT_SCALER scaler(*face, size);
        double all_ink = 0, all_area = 0;
        for (int code = 33; code < 256; code++) {
            const RENDERED_GLYPH glyph = scaler.render_glyph(int(to_unicode(char(code))), RENDER_BITMAP | RENDER_OUTLINE);
            const double ink = ink_of(glyph.bitmap), area = exact_area(glyph.outline);
            EXPECT_TRUE(size < 14 || area <= 20 || std::abs(ink - area) < area / 10)
                << size << " " << code << ": " << ink << " " << area;
            all_ink += ink;
            all_area += area;
        }
        EXPECT_GT(all_area, 3000);
        EXPECT_NEAR(all_ink, all_area, all_area * 0.015) << size;
    }
}

TEST(FontEngine, GlyphsHaveTheirSizesAndPlaces)
{
    const auto face = reference_face();
    const struct {
        int size, code;
        std::array<int, 5> width_height_left_top_advance;
    } cases[] = {{9, 'A', {8, 9, 0, 9, 8}},      {9, 'g', {7, 10, 0, 7, 8}},     {9, 0xE9, {7, 11, 0, 10, 7}},
                 {14, 'A', {13, 14, 0, 14, 13}}, {14, 'g', {10, 15, 1, 11, 12}}, {14, 0xE9, {10, 17, 1, 16, 12}}};
    for (const auto &[size, code, expected] : cases) {
        const RENDERED_GLYPH glyph = FONT_SCALER(*face, size).render_glyph(code);
        const GLYPH_BITMAP &box = glyph.bitmap;
        EXPECT_EQ((std::array{box.width, box.height, box.left, box.top, glyph.device_advance.x >> 16}), expected)
            << size << " " << code;
    }
    for (const int assembled : {0xEC, 0xED, 0xBC, 0xBD, 0xBE})
        EXPECT_EQ(FONT_SCALER(*face, 9).render_glyph(assembled).device_advance.x % FIXED_ONE, 0) << assembled;
}

TEST(FontEngine, AWordIsAsWideAsItsInk)
{
    start_graphics();
    const auto face = reference_face();
    for (const auto &[id, width] : {std::pair{1, 78}, {2, 85}, {3, 125}, {7, 188}}) {
        OUTLINE_FONT::STYLE style = FONT_TABLE[id].style;
        style.render_flags = RENDER_BITMAP;
        OUTLINE_FONT font(*face, style);
        EXPECT_EQ(font.width("Commentary"), width);

        const int top = 50 * id;
        font.draw(100, top, colour_white, "Commentary", -1);
        std::set<int> inked;
        for (int y = top; y < top + font.line_height; y++)
            for (int x = 0; x < SCREEN_WIDTH; x++)
                if (back_buffer[y][x]) inked.insert(x - 100);
        ASSERT_FALSE(inked.empty());
        EXPECT_TRUE(*inked.begin() >= 0 && *inked.begin() <= 2) << id;
        EXPECT_TRUE(*inked.rbegin() < width && *inked.rbegin() >= width - 2) << id;
    }
}

TEST(FontEngine, ADamagedFileCrashesNothing)
{
    start_graphics();
    const std::vector<uint8_t> whole = bytes_of_file(make_path(KW_DATA, "small.ttf"));
    const auto try_out = [](std::vector<uint8_t> bytes) {
        const auto face = FONT_FILE::open(std::move(bytes));
        if (!face) return false;
        OUTLINE_FONT font(*face, {14, 4, 21});
        const std::string_view text = "Ag8% éÅ½"_w;
        font.draw(780, 590, colour_white, text, 2);
        FONT_SCALER(*face, 9).render_glyph(0xE9, RENDER_BITMAP | RENDER_ONE_BIT);
        return font.width(text) > 0;
    };
    EXPECT_TRUE(try_out(whole));
    for (const size_t length : {0, 3, 11, 12, 100, 400, 30000, 300000})
        EXPECT_FALSE(try_out({whole.begin(), whole.begin() + length})) << length;

    // Places to damage that are certain to be read: the directory, the start of each table, and the first glyphs.
    std::vector<std::pair<size_t, int>> places{{0, 350}};
    // Byte 5 is the number of tables. From byte 12 on the directory has 16 bytes for each; the last are offset and length.
    FONT_STREAM directory(whole);
    for (int table = 0; table < whole[5]; table++) {
        const size_t offset = directory.seek(12 + 16 * table + 8).read_u32();
        places.push_back({offset, int(std::min(directory.read_u32(), 60u))});
        places.push_back({offset, int(std::min(directory.seek(12 + 16 * table + 12).read_u32(), 25000u))});
    }
    for (int round = 0; round < 600; round++) {
        std::vector<uint8_t> damaged = whole;
        const auto [start, length] = places[round % places.size()];
        for (int hit = 0; hit < 2 + length / 40; hit++) damaged[start + random(length)] = uint8_t(random(256));
        try_out(std::move(damaged));
    }
}

TEST(FontEngine, StylesChangeTheShape)
{
    const auto regular = reference_face(), bold = reference_face({.boldness = 0x18000});
    const RENDERED_GLYPH plain = FONT_SCALER(*regular, 18).render_glyph('l'), heavy = FONT_SCALER(*bold, 18).render_glyph('l');
    EXPECT_NEAR(ink_of(heavy.bitmap) - ink_of(plain.bitmap), 2 * 18.2, 2); // one pixel more on each side
    EXPECT_EQ(heavy.device_advance.x - plain.device_advance.x, 2 * FIXED_ONE);

    const RENDERED_GLYPH slanted = FONT_SCALER(*regular, {18 * FIXED_ONE, 5 * FIXED_ONE, 0, 18 * FIXED_ONE}).render_glyph('l');
    EXPECT_NEAR(slanted.bitmap.width, plain.bitmap.width + 5, 1);
    const RENDERED_GLYPH filtered = FONT_SCALER(*regular, 18).render_glyph('l', RENDER_BITMAP | RENDER_FILTERED);
    EXPECT_NEAR(ink_of(filtered.bitmap), ink_of(plain.bitmap), 2);
    EXPECT_TRUE(FONT_SCALER(*regular, 0).render_glyph('l').bitmap.pixels.empty());
}

TEST(FontEngine, AStrokeBetweenTheCentresIsNotLost)
{
    const OUTLINE stroke{{{{680, 0}}, {{680, 256}}, {{696, 256}}, {{696, 0}}}, {4}};
    EXPECT_EQ(scan_convert(stroke).left, 10);
    EXPECT_EQ(scan_convert(stroke).pixels, std::vector<uint8_t>(4, 32));
    EXPECT_EQ(scan_convert(stroke, {.grey = false}).pixels, std::vector<uint8_t>(4, 0));
    EXPECT_EQ(scan_convert(stroke, {.grey = false, .dropout = true}).pixels, std::vector<uint8_t>(4, 0x80));
}

TEST(FontEngine, ReadsTheCompactCoding)
{
    // One contour of four points. The step to the last one is so long that it follows as two numbers.
    const uint8_t bytes[] = {0, 1, 3, 0x00, 0x05, 0x40, 0x05, 0x08, 0x98, 0x00, 0x00, 0x01, 0x00, 0xFF, 0x38};
    std::vector<std::array<int, 3>> points;
    for (const OUTLINE_POINT &point : read_compact_glyph(FONT_STREAM(bytes)).points)
        points.push_back({point.x, point.y, point.on_curve});
    EXPECT_EQ(points, (std::vector<std::array<int, 3>>{{2, 0, false}, {2, 5, true}, {2, 6, false}, {258, -194, true}}));
    EXPECT_TRUE(read_compact_glyph(FONT_STREAM(bytes).part(0, 14)).points.empty());

    // One component, glyph 7 moved by (3, -1). No program follows, whatever its flags say.
    const uint8_t composite[] = {0xFF, 0xFF, 0x01, 0x02, 0x00, 0x07, 0x03, 0xFF};
    const GLYPH_OUTLINE accented = read_compact_glyph(FONT_STREAM(composite));
    ASSERT_EQ(accented.components.size(), 1u);
    EXPECT_EQ(accented.components[0].glyph, 7);
    EXPECT_EQ(accented.components[0].argument_2, -1);
}
