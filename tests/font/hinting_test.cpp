// Hinting of small text: by the font's own programs, and by the hinter that needs no programs.
#include "engine/files/file.h"
#include "engine/font/glyph_instructions.h"
#include "engine/font/scaler.h"
#include "engine/language/characters.h"
#include "engine/random.h"
#include "tests/support/graphics.h"

#include <gtest/gtest.h>

namespace {

std::unique_ptr<FONT_FILE> face(const char *name) { return FONT_FILE::open(bytes_of_file(join_path(SYSTEM_FONTS, name))); }

/// The ink in the middle of the letter's top bar, which may begin with a faint row.
int ink_of_top(const GLYPH_BITMAP &letter)
{
    const size_t middle = size_t(letter.width / 2);
    return std::max(letter.pixels[middle], letter.pixels[middle + size_t(letter.row_bytes)]);
}

/// The designed and the scaled points of a glyph, not hinted yet.
HINT_ZONE scaled_zone(const GLYPH_OUTLINE &glyph, int units_per_em, int pixels_per_em)
{
    const size_t count = glyph.points.size();
    HINT_ZONE zone(count + 4);
    std::ranges::copy(glyph.points, zone.units.begin());
    zone.units[count + 1].x = glyph.advance_width;
    std::ranges::transform(zone.units, zone.current.begin(), [&](FONT_POINT point) {
        return FONT_POINT{point.x * pixels_per_em * ONE_PIXEL / units_per_em, point.y * pixels_per_em * ONE_PIXEL / units_per_em};
    });
    for (size_t i = 0; i < count; i++) zone.on_curve[i] = glyph.points[i].on_curve;
    zone.contour_ends = glyph.contour_ends;
    return zone;
}

} // namespace

/// Two glyphs of this font have faulty programs. Glyphs that consist of other glyphs are not tried here.
TEST(Hinting, TheProgramsOfARealFontRunAndFaultyOnesStop)
{
    const auto font = face("DejaVuSans.ttf");
    std::set<int> stopped;
    for (const int size : {7, 12, 19, 40}) {
        GLYPH_PROGRAMS programs(*font);
        EXPECT_EQ(programs.set_size({size, size}), GLYPH_PROGRAMS::FINISHED);
        for (int index = 0; index < font->glyph_count; index++) {
            const GLYPH_OUTLINE glyph = font->load_glyph(index);
            if (!glyph.components.empty()) continue;
            HINT_ZONE zone = scaled_zone(glyph, font->units_per_em, size);
            if (programs.run(glyph.program, zone) != GLYPH_PROGRAMS::FINISHED) stopped.insert(index);
        }
    }
    EXPECT_EQ(stopped, (std::set{font->char_to_glyph(0x19C), font->char_to_glyph(0x250)}));
}

/// A hinted glyph must stay where it was designed. The faint rows above and below a round letter may disappear.
TEST(Hinting, EveryLetterOfOurFontsKeepsItsPlaceAtEverySize)
{
    for (const char *name : {"small.ttf", "medium.ttf", "large.ttf"}) {
        const auto font = FONT_FILE::open(bytes_of_file(make_path(KW_DATA, name)));
        for (int size = 7; size <= 40; size++) {
            FONT_SCALER scaler(*font, {size * FIXED_ONE, 0, 0, size * FIXED_ONE}, 72, 72);
            ASSERT_EQ(scaler.pixels_per_em.x, size);
            for (int code = 33; code < 256; code++) {
                const int letter = int(to_unicode(char(code)));
                const GLYPH_BITMAP plain = scaler.render_glyph(letter, RENDER_BITMAP | RENDER_BOX_ONLY).bitmap;
                for (const int how : {RENDER_BY_PROGRAM, RENDER_FITTED, RENDER_HEIGHTS_FITTED}) {
                    const GLYPH_BITMAP box = scaler.render_glyph(letter, RENDER_BITMAP | RENDER_BOX_ONLY | how).bitmap;
                    const int moved = std::max({std::abs(box.left - plain.left), std::abs(box.top - plain.top),
                                                std::abs(box.width - plain.width), std::abs(box.height - plain.height)});
                    EXPECT_LE(moved, 4) << name << " " << size << " " << code << " " << how;
                }
            }
        }
    }
}

/// Each program moves an upright stroke, which at 12 pixels is 66 wide and 583 high, in 64ths of a pixel. Its points are the feet
/// 0 and 1 at the left and right, and above them 3 and 2.
TEST(Hinting, ProgramsMoveTheSidesOfAStroke)
{
    using namespace instruction;
    constexpr uint8_t ONE = PUSH_BYTES, TWO = PUSH_BYTES + 1, THREE = PUSH_BYTES + 2; // how many numbers follow for the stack
    constexpr uint8_t BY_DESIGN = MOVE_BY_DESIGN, BY_CONTROL_VALUE = MOVE_BY_CONTROL_VALUE;
    const struct {
        const char *what;
        std::vector<uint8_t> program;
        std::vector<int> x;
    } rows[] = {
        {"both sides go to whole pixels, and the upper corners follow",
         {ONE, 0, TOUCH_ROUNDED, ONE, 1, BY_DESIGN + ROUNDS + KEEPS_MINIMUM, INTERPOLATE_UNTOUCHED_X},
         {64, 128, 128, 64}},
        {"a stroke is never thinner than the minimum",
         {ONE, 100, SET_MINIMUM_DISTANCE, ONE, 0, TOUCH_AS_IT_IS, ONE, 1, BY_DESIGN + KEEPS_MINIMUM},
         {69, 169, 135, 69}},
        {"it gets the width of the typeface if that is close to its own",
         {TWO, 0, 110, WRITE_CONTROL_VALUE, ONE, 50, SET_CUT_IN, ONE, 0, TOUCH_ROUNDED, TWO, 1, 0, BY_CONTROL_VALUE + ROUNDS},
         {64, 192, 135, 69}},
        {"and keeps its own width otherwise",
         {TWO, 0, 110, WRITE_CONTROL_VALUE, ONE, 40, SET_CUT_IN, ONE, 0, TOUCH_ROUNDED, TWO, 1, 0, BY_CONTROL_VALUE + ROUNDS},
         {64, 128, 135, 69}},
        {"two corners shift as far as point 0 was moved",
         {ONE, 0, TOUCH_ROUNDED, ONE, 2, SET_LOOP, TWO, 2, 3, SHIFT_POINTS_BY_1},
         {64, 135, 130, 64}},
        {"a point between the two references keeps its share of the way",
         {TWO, 0, 0, SET_PLACE, TWO, 1, 200, SET_PLACE, ONE, 0, SET_REFERENCE_1, ONE, 1, SET_REFERENCE_2, ONE, 2,
          INTERPOLATE_POINTS},
         {0, 200, 200, 69}},
        {"a twilight point at 100 is a reference for the left side",
         {TWO, 0, 100, WRITE_CONTROL_VALUE, ONE, 0, SET_ZONE_0, TWO, 0, 0, MOVE_TO_CONTROL_VALUE, ONE, 0, ALIGN_TO_REFERENCE},
         {100, 135, 135, 69}},
        {"a correction by one eighth of a pixel at 12 pixels, and one at 13", // 9 + 3 and 9 + 4
         {PUSH_BYTES + 4, 0x48, 1, 0x38, 0, 2, MOVE_AT_SIZES},
         {77, 135, 135, 69}},
        {"movement along y leaves x as it is", {BOTH_TO_Y, TWO, 0, 40, SET_PLACE}, {69, 135, 135, 69}},
        {"a difference", {THREE, 0, 100, 7, SUBTRACT, SET_PLACE}, {93, 135, 135, 69}},
        {"a product in 64ths", {THREE, 0, 100, 32, MULTIPLY, SET_PLACE}, {50, 135, 135, 69}},
        {"the part after ELSE, since 5 is not less than 3",
         {ONE, 0, TWO, 5, 3, LESS, IF, ONE, 10, ELSE, ONE, 20, END_IF, SET_PLACE},
         {20, 135, 135, 69}},
        {"a function that adds 5, called three times",
         {ONE, 0, DEFINE_FUNCTION, ONE, 5, ADD, END_OF_DEFINITION, TWO, 0, 100, TWO, 3, 0, CALL_SEVERAL_TIMES, SET_PLACE},
         {115, 135, 135, 69}},
    };
    const auto font = face("DejaVuSans.ttf");
    GLYPH_OUTLINE stroke;
    for (const FONT_POINT corner : {FONT_POINT{184, 0}, {360, 0}, {360, 1556}, {184, 1556}}) stroke.points.push_back({corner});
    stroke.contour_ends = {4};
    for (const auto &row : rows) {
        GLYPH_PROGRAMS programs(*font);
        programs.set_size({12, 12});
        HINT_ZONE zone = scaled_zone(stroke, font->units_per_em, 12);
        EXPECT_EQ(programs.run(row.program, zone), GLYPH_PROGRAMS::FINISHED) << row.what;
        std::vector<int> x;
        for (size_t point = 0; point < 4; point++) x.push_back(zone.current[point].x);
        EXPECT_EQ(x, row.x) << row.what;
    }
}

TEST(Hinting, DamagedProgramsAreStopped)
{
    const auto font = face("DejaVuSans.ttf");
    GLYPH_PROGRAMS programs(*font);
    programs.set_size({12, 12});
    const GLYPH_OUTLINE letter = font->load_glyph(font->char_to_glyph('g'));
    int stopped = 0;
    for (int round = 0; round < 3000; round++) {
        std::vector<uint8_t> damaged(letter.program.begin(), letter.program.end());
        for (int hit = 0; hit < 4; hit++) damaged[size_t(random(int(damaged.size())))] = uint8_t(random(256));
        HINT_ZONE zone = scaled_zone(letter, font->units_per_em, 12);
        stopped += programs.run(damaged, zone) != GLYPH_PROGRAMS::FINISHED;
    }
    EXPECT_GT(stopped, 1000);
    using namespace instruction;
    const uint8_t forever[] = {PUSH_BYTES, 1, DROP, PUSH_WORDS, 0xFF, 0xFA, JUMP}; // jumps back by 6 bytes, for ever
    HINT_ZONE zone = scaled_zone(letter, font->units_per_em, 12);
    EXPECT_EQ(programs.run(forever, zone), GLYPH_PROGRAMS::OUT_OF_BOUNDS);
}

TEST(Hinting, LettersStandOnTheHeightsThatTheyShare)
{
    const auto font = face("DejaVuSans.ttf");
    AUTO_HINTER hinter(*font);
    hinter.set_size({12, 12});
    std::vector<int> flat, overshoot, pixels;
    for (int zone = 0; zone < GLOBAL_HINTS::ZONES; zone++) {
        flat.push_back(hinter.hints.zones[size_t(zone)].flat);
        overshoot.push_back(hinter.hints.zones[size_t(zone)].overshoot);
        pixels.push_back(hinter.zone_places[size_t(zone)].flat / ONE_PIXEL);
    }
    // In the order of GLOBAL_HINTS::ZONE. The first two lists are in units of the font, the third in pixels.
    EXPECT_EQ(flat, (std::vector{1556, 1493, 1493, 1120, 0, 0, 0, -426, 1556, -270}));
    EXPECT_EQ(overshoot, (std::vector{0, 27, 27, 27, -27, -27, -27, 0, 0, 0}));
    EXPECT_EQ(pixels, (std::vector{10, 9, 9, 7, 0, 0, 0, -2, 10, -2}));
}

TEST(Hinting, TopsOfSmallLettersFillTheirPixelsAndTheTextKeepsItsWidth)
{
    const auto font = face("DejaVuSansCondensed.ttf");
    FONT_SCALER scaler(*font, 9);
    for (const char letter : {'E', 'T', 'z', 'Z', 'F'}) {
        const RENDERED_GLYPH plain = scaler.render_glyph(letter);
        EXPECT_LT(ink_of_top(plain.bitmap), 110) << letter;
        for (const int how : {RENDER_FITTED, RENDER_HEIGHTS_FITTED}) {
            const RENDERED_GLYPH sharp = scaler.render_glyph(letter, RENDER_BITMAP | how);
            EXPECT_GT(ink_of_top(sharp.bitmap), 110) << letter << how;
            EXPECT_NEAR(sharp.device_advance.x, plain.device_advance.x, how == RENDER_FITTED ? FIXED_ONE : 0) << letter;
        }
    }
}
