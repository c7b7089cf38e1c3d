// Measures only the drawing of a full screen, without SCREEN and DISPLAY: a background, shaded rows and a table of text.
#include "engine/files/file.h"
#include "engine/graphics/fonts.h"
#include "engine/graphics/picture.h"
#include "engine/platform/platform.h"

#include <benchmark/benchmark.h>

static void draw_full_screen(const PICTURE &background)
{
    put_picture(0, 0, background);
    draw_box(100, 10, 790, 70, BOX_BUTTON, colour_red);
    draw_text_box(100, 10, 790, 70, TEXT_CENTRED, 7, colour_white, "Wolverhampton Wanderers");
    for (int y = 90; y < 570; y += 20) {
        for (int x = 100; x < 790; x += 115) {
            draw_box(x, y, x + 112, y + 18, BOX_SHADED, colour_black);
            draw_text_box(x, y, x + 112, y + 18, TEXT_LEFT, 2, colour_light_grey, "Sheffield Wednesday 2-1");
        }
    }
    present_rect(0, 0, SCREEN_WIDTH - 1, SCREEN_HEIGHT - 1);
}

/// With argument 1, the fonts are loaded again each time, and every glyph has to be made.
static void drawing_a_screen(benchmark::State &state)
{
    use_world_folder(join_path(program_folder(), "world"));
    platform::headless::start();
    const std::optional<PICTURE> background = load_picture(make_path(KW_DATA, "DEFAULT_PIC.RGN"));
    if (!background || !init_graphics(false, "")) return state.SkipWithError("the world has not been built");
    for (auto _ : state) {
        if (state.range(0)) load_fonts();
        draw_full_screen(*background);
    }
}
BENCHMARK(drawing_a_screen)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
