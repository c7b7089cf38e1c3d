// A click at another machine must be answered with the next screen in less than 10 ms, measured on one machine.
#include "engine/files/file.h"
#include "engine/graphics/input.h"
#include "engine/network/client.h"
#include "engine/platform/platform.h"
#include "tests/support/sample_screens.h"

#include <benchmark/benchmark.h>

static void answer_a_click_over_the_network(benchmark::State &state)
{
    platform::headless::start();
    use_world_folder(join_path(program_folder(), "world"));
    if (graphics_unavailable) init_graphics(false, "Fenbrook");
    screen_manager = {};
    network_settings = {.port = 26667, .local = true};
    screen_manager.join_handler = [] { screen_manager.open<SAMPLE_SCREEN>(); };
    screen_manager.open<SAMPLE_SCREEN>();
    screen_manager.begin_loop();

    NETWORK to_host;
    DISPLAY display;
    if (!screen_manager.open_network("Bench") || !to_host.start(NETWORK::JOIN, "127.0.0.1"))
        return state.SkipWithError("no network");
    CLIENT client(to_host, display);
    const auto wait_for_screen = [&] {
        do {
            left_button_down = left_click_pending = false;
            screen_manager.run_pass();
            client.step();
        } while (client.is_waiting());
    };
    wait_for_screen();
    for (bool second = false; auto _ : state) {
        second = !second;
        mouse_x = second ? 360 : 180; // the tabs; each of them makes the host build the screen again
        mouse_y = 95;
        left_button_down = left_click_pending = true;
        client.step();
        wait_for_screen();
    }
    screen_manager.close_network();
    screen_manager = {};
}

BENCHMARK(answer_a_click_over_the_network)->Unit(benchmark::kMillisecond);
