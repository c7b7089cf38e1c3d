// A full screen must be built and drawn in less than 10 ms. A highlight must change in less than 1 ms.
#include "engine/files/file.h"
#include "engine/graphics/input.h"
#include "engine/platform/platform.h"
#include "tests/support/sample_screens.h"

#include <benchmark/benchmark.h>

namespace {

/// The largest table of the game: 30 visible rows of 13 columns, and as many rows that can be reached by scrolling.
class FULL_TABLE : public SCREEN
{
    void build() override
    {
        add_label({100, 10, 790, 70}, "Fenbrook Athletic", BUTTON_LOOK.with_font(7));
        const int list =
            add_area({100, 80, 790, 545}, {.columns = {5, 5, 24, 6, 6, 6, 6, 6, 6, 6, 6, 6, 10}, .rows = 30, .box = BOX_SHADED});
        for (int row = 0; row < 60; row++)
            for (int column = 0; column < 13; column++)
                add_button(in_cell(list, column, row), column == 2 ? "Christopher Wetherall" : std::to_string(row * column), {1});
        add_back_next_buttons();
    }
    CODE action(const SCREEN_EVENT &) override { return STAY; }
};

template <class TYPE> void show()
{
    platform::headless::start();
    use_world_folder(join_path(program_folder(), "world"));
    if (graphics_unavailable) init_graphics(false, "Fenbrook");
    screen_manager = {};
    screen_manager.open<TYPE>();
    screen_manager.begin_loop();
    screen_manager.run_pass();
}

template <class TYPE> void build_and_draw_screen(benchmark::State &state)
{
    show<TYPE>();
    for (auto _ : state) {
        screen_manager.select_manager(NO_MANAGER); // makes the next pass build the screen again
        screen_manager.run_pass();
    }
}

void change_highlight(benchmark::State &state)
{
    show<FULL_TABLE>();
    mouse_x = 250;
    mouse_y = 305;
    for (auto _ : state) {
        left_button_down = !left_button_down;
        screen_manager.display().poll_input();
    }
}

} // namespace

BENCHMARK(build_and_draw_screen<SAMPLE_SCREEN>)->Unit(benchmark::kMillisecond);
BENCHMARK(build_and_draw_screen<FULL_TABLE>)->Unit(benchmark::kMillisecond);
BENCHMARK(change_highlight)->Unit(benchmark::kMillisecond);
