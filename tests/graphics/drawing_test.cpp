// Shapes, pictures, texts and the message box.
#include "engine/files/file.h"
#include "engine/graphics/fonts.h"
#include "engine/graphics/input.h"
#include "engine/graphics/picture.h"
#include "engine/platform/platform.h"
#include "engine/report.h"
#include "tests/support/graphics.h"
#include "tests/support/reports.h"

#include <gtest/gtest.h>
#include <sstream>

using LINES = std::vector<std::string>;

static std::vector<PIXEL> whole_screen() { return grab_picture(0, 0, 799, 599)->pixels; }
static bool screen_is_black() { return whole_screen() == std::vector<PIXEL>(800 * 600); }

TEST(Drawing, ShapesBeyondTheScreenAreDroppedOrCut)
{
    start_graphics();
    draw_rect(700, 10, 800, 20, SHAPE_FILLED, colour_red);
    draw_line(-1, 5, 50, 5, SHAPE_SOLID, colour_red);
    put_picture(799, 0, {2, 1, {colour_red, colour_red}});
    draw_mask(799, 0, colour_red, std::vector<uint8_t>{2, 1, 1, 1});
    draw_box(INT32_MIN, 0, INT32_MAX, 5, BOX_GRADIENT_ACROSS | BOX_FOCUS, colour_red);
    EXPECT_TRUE(screen_is_black());

    draw_line(790, 0, 810, 20, SHAPE_SOLID, colour_red);
    draw_rounded_rect(-20, -20, 20, 20, SHAPE_FILLED, colour_blue);
    present_rect(0, 0, 800, 600);
    EXPECT_EQ(shown_pixel(799, 9), colour_black);
    present_rect(0, 0, 799, 599);
    EXPECT_EQ(shown_pixel(799, 9), colour_red);
    EXPECT_EQ(shown_pixel(0, 0), colour_blue);
    EXPECT_EQ(shown_pixel(18, 18), colour_black);
}

TEST(Drawing, BevelsAreDeepOnlyOnTitles)
{
    start_graphics();
    // A large box is a title only if it ends above line 100.
    for (const auto &[top, depth] : {std::pair{20, 4}, {40, 2}}) {
        draw_box(10, top, 70, top + 60, BOX_BUTTON, colour_grey);
        EXPECT_EQ(back_buffer[top][40], scale_colour(colour_grey, 166));
        EXPECT_EQ(back_buffer[top + 60][40], scale_colour(colour_grey, 34));
        EXPECT_NE(back_buffer[top + depth - 1][40], colour_grey);
        EXPECT_EQ(back_buffer[top + depth][40], colour_grey);
    }
    draw_box(100, 200, 150, 220, BOX_BUTTON | BOX_SUNKEN, colour_black);
    EXPECT_EQ(back_buffer[200][120], colour_black);
    EXPECT_EQ(back_buffer[220][120], scale_colour(colour_navy, 166));
}

TEST(Drawing, ShadesAndFades)
{
    start_graphics();
    draw_rect(0, 0, 9, 9, SHAPE_FILLED, colour_orange);
    shade_rect(0, 0, 4, 9);
    fade_rect(0, 0, 9, 9, 20);
    EXPECT_EQ(shown_pixel(4, 4), make_colour(148, 76, 0));
    EXPECT_EQ(shown_pixel(5, 4), colour_orange);
    fade_rect(0, 0, 9, 9, -5);
    EXPECT_EQ(shown_pixel(5, 4), colour_black);
}

TEST(Pictures, AreConvertedOrRefused)
{
    const auto load = [](const RGN_HEADER &header, const std::string &pixels) {
        EXPECT_TRUE(write_file("a.rgn", std::string(reinterpret_cast<const char *>(&header), sizeof header) + pixels));
        return load_picture("a.rgn");
    };
    EXPECT_EQ(load({1, 1, 2}, "\xFF\x7F")->pixels[0], 0x7FFF);
    // A picture with five bits of green is converted to six.
    EXPECT_EQ(load({.width = 1, .height = 1, .pixel_bytes = 2, .green_mask = 0x3E0}, "\xFF\x7F")->pixels[0], 0xFFDF);
    for (const RGN_HEADER &damaged : {RGN_HEADER{2, 1, 4}, {2, 1, 2}, {-1, -1, 2}, {0x10000, 0x10000, 0}})
        EXPECT_FALSE(load(damaged, "ab"));
    EXPECT_FALSE(load_picture("missing.rgn"));
}

TEST(Text, IsCutOrWrappedToItsBox)
{
    start_graphics();
    const int four = get_text_width(1, "0000");
    EXPECT_EQ(split_text_lines(1, "000000\n\n0\t0\n", four, TEXT_LEFT), (LINES{"0000", "", "00"}));
    EXPECT_EQ(split_text_lines(1, "000000", four, TEXT_WRAP), (LINES{"0000", "00"}));
    EXPECT_EQ(split_text_lines(1, "00 000 0000 0", four, TEXT_WRAP), (LINES{"00", "000", "0000", "0"}));
    EXPECT_EQ(split_text_lines(1, "WM", 1, TEXT_WRAP), (LINES{"W", "M"}));
}

TEST(Text, AlignmentPasswordAndCaret)
{
    start_graphics();
    for (const bool truetype : {true, false}) {
        truetype_fonts = truetype;
        const int width = get_text_width(3, "***"), top = 100 + (50 - get_font_height(3)) / 2;
        for (const auto &[flags, x, y] :
             {std::array{TEXT_LEFT | TEXT_TOP, 100, 100}, {TEXT_RIGHT, 300 - width, top}, {0, 100 + (200 - width) / 2, top}}) {
            draw_rect(0, 0, 799, 599, SHAPE_FILLED, colour_black);
            draw_text_line(x, y, 3, colour_white, "***");
            const std::vector<PIXEL> expected = whole_screen();
            ASSERT_FALSE(screen_is_black());
            draw_rect(0, 0, 799, 599, SHAPE_FILLED, colour_black);
            draw_text_box(100, 100, 299, 149, flags | TEXT_PASSWORD, 3, colour_white, "abc");
            EXPECT_TRUE(whole_screen() == expected) << flags;
        }
        draw_text_box(400, 100, 500, 114, TEXT_LEFT, 1, colour_red, "", 0);
        EXPECT_EQ(back_buffer[114][400], colour_red);
        EXPECT_EQ(get_text_width(SYMBOL_FONT, "+") > 0, truetype);
        EXPECT_EQ(get_text_width(NO_FONT, "a") + get_font_height(FONT_COUNT), 0);
    }
    truetype_fonts = true;
}

TEST(Text, DamagedFontsAreReportedAndNothingIsDrawn)
{
    const std::string data = get_folder(KW_DATA);
    ASSERT_TRUE(make_folder("data"));
    for (const std::string damaged : {"medium.ttf", "plain_16.fnt"}) {
        shutdown_graphics();
        for (const char *pattern : {"*.ttf", "*.fnt"})
            for (const FOLDER_ENTRY &file : list_folder(data, pattern))
                ASSERT_TRUE(write_file("data/" + file.name,
                                       *read_file(join_path(data, file.name), file.name == damaged ? 900 : SIZE_MAX)));
        use_world_folder(working_folder());
        platform::headless::boxes().clear();
        EXPECT_FALSE(init_graphics(false, ""));
        EXPECT_EQ(last_box_text(), "Unable to load the fonts");
        back_buffer[5][5] = colour_black;
        draw_text_line(5, 0, 3, colour_white, "", 0);
        EXPECT_EQ(back_buffer[5][5], colour_black);
    }
}

TEST(MessageBox, IsAnsweredByItsButtonOrReturnAndLeavesNoTrace)
{
    start_graphics(true);
    draw_box(0, 0, 799, 599, BOX_GRADIENT_DOWN, colour_green);
    present_rect(0, 0, 799, 599);
    const std::vector<PIXEL> before = whole_screen();
    const char *shots = std::getenv("FENBROOK_SHOTS");
    const std::string shot = shots ? "shot " + std::string(shots) + "/message_box.png\n" : "";
    for (const std::string answer : {"key Return", "click \"Ok\""}) {
        // A click beside the button does nothing, nor does a press that is released elsewhere.
        std::istringstream script("click 10 10\ndrag 400 345 100 100\n" + shot + answer + "\nunread");
        platform::headless::start(&script);
        report_failure(FAILURE::MEMORY, "a test");
        EXPECT_EQ(take_error_reports(), 1);
        std::string rest;
        script >> rest;
        EXPECT_EQ(rest, "unread");
        EXPECT_TRUE(whole_screen() == before);
        EXPECT_EQ(shown_pixel(400, 300), before[300 * 800 + 400]);
        EXPECT_FALSE(last_key || last_char || left_click_pending);
    }
    platform::headless::start();
    shutdown_graphics();
}
