// Hinting of small text: by the font's own programs, and by the hinter that needs no programs.
#include "engine/files/file.h"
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

/// Three glyphs of this font have faulty programs. One of them consists of other glyphs and has a program of its own.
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
    const uint8_t forever[] = {0xB0, 1, 0x21, 0xB8, 0xFF, 0xFA, 0x1C}; // jumps back for ever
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
    // The first two lists are in units of the font, the third in pixels.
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
