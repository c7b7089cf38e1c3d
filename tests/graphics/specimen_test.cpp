// Draws a sheet of all fonts and boxes for a person to look at. Set FENBROOK_SHOTS to a folder to save it.
#include "engine/files/file.h"
#include "engine/graphics/fonts.h"
#include "engine/graphics/picture.h"
#include "engine/language/characters.h"
#include "tests/support/graphics.h"

#include <gtest/gtest.h>

static int count_pixels(const RECT &area, PIXEL colour)
{
    int count = 0;
    for (int y = area.y1; y <= area.y2; y++)
        for (int x = area.x1; x <= area.x2; x++) count += back_buffer[y][x] == colour;
    return count;
}

static void draw_boxes(int top)
{
    const int styles[] = {BOX_BUTTON,
                          BOX_BUTTON | BOX_SUNKEN,
                          BOX_SHADED,
                          BOX_GRADIENT_ACROSS,
                          BOX_GRADIENT_DOWN,
                          BOX_BORDER | BOX_PLAIN_BORDER | BOX_DOTTED,
                          BOX_BUTTON | BOX_CIRCLE,
                          BOX_UNDERLINE,
                          BOX_LINE,
                          BOX_SEPARATOR,
                          BOX_BUTTON | BOX_FOCUS};
    int x = 10;
    for (const int style : styles) {
        draw_box(x, top, x + 62, top + 34, style, colour_grey, colour_white);
        draw_text_box(x, top, x + 62, top + 34, style & BOX_SUNKEN ? TEXT_ENGRAVED : TEXT_CENTRED, 1, colour_white, "Next");
        x += 71;
    }
}

TEST(Specimen, EveryFontDrawsSolidInkInBothModes)
{
    start_graphics();
    for (const bool truetype : {true, false}) {
        truetype_fonts = truetype;
        draw_rect(0, 0, 799, 599, SHAPE_FILLED, colour_dark_navy);
        if (const auto background = load_picture(make_path(KW_DATA, "DEFAULT_PIC.RGN"))) put_picture(0, 0, *background);
        int y = 5;
        for (int font = truetype ? SYMBOL_FONT : 1; font < FONT_COUNT; font++) {
            const int height = get_font_height(font);
            const std::string_view first =
                "Commentary: Müller equalises, 2-2! £1,750,000 Wolverhampton Wanderers v Brøndby (Group B)"_w;
            const std::string_view second =
                "The quick brown fox jumps over a lazy dog 0123456789 ÉÅŠÑ çñíœß €48% minimum WAGES 36'"_w;
            draw_text_line(10, y, font, colour_yellow, font ? first : "( ) * + . / , -");
            if (font) draw_text_line(10, y + height, font, colour_light_grey, second, 3);
            EXPECT_GT(count_pixels({0, y, 799, y + height}, colour_yellow), 50) << font;
            y += 2 * height + 6;
        }
        draw_boxes(500);
        present_rect(0, 0, 799, 599);
        show_status_line("Loading database", 1, 3);
        save_screenshot(truetype ? "specimen" : "specimen_bitmap");
    }
    truetype_fonts = true;
}
