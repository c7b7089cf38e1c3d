#include "tests/support/remote.h"

#include "engine/graphics/input.h"
#include "engine/graphics/picture.h"
#include "engine/language/characters.h"
#include "engine/platform/platform.h"

#include <gtest/gtest.h>
#include <iomanip>
#include <sstream>
#include <unistd.h>

static constexpr int MOST_STEPS = 2000;

NETWORK_HOST::NETWORK_HOST()
{
    constexpr int FIRST_PORT = 20000, PORTS = 30000;
    network_settings = {.port = FIRST_PORT + getpid() % PORTS, .local = true};
    for (int tries = 0; tries < 20 && !screen_manager.open_network("Test Game"); tries++) network_settings.port++;
    EXPECT_TRUE(screen_manager.is_hosting());
}

NETWORK_HOST::~NETWORK_HOST() { screen_manager.close_network(); }

/// Both machines draw into the same back buffer, so each gets its own content while it works.
template <class WORK> auto REMOTE_DRIVER::with_own_screen(WORK work)
{
    PIXEL *buffer = &back_buffer[0][0];
    const PIXELS others(buffer, buffer + SCREEN_WIDTH * SCREEN_HEIGHT);
    std::copy_n(pixels.data(), pixels.size(), buffer);
    auto list = std::exchange(platform::headless::list_texts, [this] {
        std::vector<platform::headless::SHOWN_TEXT> texts;
        for (const auto &[text, rect] : display.texts_in_sight()) texts.push_back({text, rect.x1, rect.y1, rect.x2, rect.y2});
        return texts;
    });
    const auto result = work();
    platform::headless::list_texts = std::move(list);
    pixels.assign(buffer, buffer + SCREEN_WIDTH * SCREEN_HEIGHT);
    std::copy_n(others.data(), others.size(), buffer);
    return result;
}

REMOTE_DRIVER::REMOTE_DRIVER(SCREEN_DRIVER &at_host) : host(at_host), pixels(SCREEN_WIDTH * SCREEN_HEIGHT)
{
    const int before = screen_manager.count_managers();
    EXPECT_TRUE(network.start(NETWORK::JOIN, "127.0.0.1"));
    for (int tries = 0; tries < MOST_STEPS && screen_manager.count_managers() == before && host.running(); tries++) {
        platform::wait_for_answer(1);
        host.wait(10);
        if (!step()) break;
    }
    screen_manager.for_manager(EVERY_MANAGER, [this] { at = std::max(at, screen_manager.current_station()); });
    settle();
}

bool REMOTE_DRIVER::step()
{
    if (state == CLIENT::PLAYING) state = with_own_screen([this] { return client.step(); });
    return state == CLIENT::PLAYING;
}

void REMOTE_DRIVER::settle()
{
    constexpr int QUIET_PASSES = 4;
    for (int quiet = 0, steps = 0; quiet < QUIET_PASSES && steps < MOST_STEPS && step(); steps++) {
        if (host.running()) host.wait(10);
        quiet = client.is_waiting() || platform::headless::has_events() ? 0 : quiet + 1;
        if (client.is_waiting()) platform::wait_for_answer(1);
    }
}

void REMOTE_DRIVER::run(const std::string &line)
{
    const std::string fault = with_own_screen([&] { return platform::headless::carry_out(line); });
    EXPECT_EQ(fault, "") << line << "\nthe guest sees: " << testing::PrintToString(texts());
    // The guest's input must not be taken for the host's own.
    for (int steps = 0; platform::headless::has_events() && steps < MOST_STEPS && step(); steps++)
        if (client.is_waiting()) settle();
    settle();
}

/// Types one letter at a time: the host's machine has its turn after each, and would take the rest for its own input.
void REMOTE_DRIVER::type(const std::string &text)
{
    for (const char letter : from_utf8(text)) run("type " + to_utf8(std::string(1, letter)));
}

void REMOTE_DRIVER::click(const std::string &text)
{
    std::ostringstream line;
    line << "click " << std::quoted(text);
    run(line.str());
}

std::vector<std::string> REMOTE_DRIVER::texts() const
{
    std::vector<std::string> all;
    for (const auto &shown : display.texts_in_sight()) all.push_back(to_utf8(shown.text));
    return all;
}

bool REMOTE_DRIVER::reads(const std::string &words) const
{
    return std::ranges::any_of(texts(), [&](const std::string &text) { return text.find(words) != text.npos; });
}

/// Both machines draw the screen anew, with no pressed button, typed text or blinking.
testing::AssertionResult REMOTE_DRIVER::shows_what_the_host_would_draw()
{
    platform::pause(1000); // blinking objects blink once and then rest
    for (int times = 0; times < 2; times++) {
        client.show_again();
        step();
    }
    const PIXELS shown = pixels;
    testing::AssertionResult result = testing::AssertionFailure() << "the host has no such station";
    bool compared = false;
    with_own_screen([&] {
        screen_manager.for_manager(EVERY_MANAGER, [&] {
            // The first one is playing now. Others may share his machine.
            if (screen_manager.current_station() != at || std::exchange(compared, true)) return;
            DISPLAY &built = screen_manager.display(), wanted = display;
            std::vector<AREA> areas;
            std::vector<GUIO> objects;
            for (int area = 0; area < built.area_count(); area++) areas.push_back(built.area(area));
            for (int object = 0; object < built.object_count(); object++) objects.push_back(built.object(object));
            for (AREA &area : areas) area.cells.clear();
            wanted.restore(std::move(areas), std::move(objects), {});
            // A screen below a popup exists only on the guest's machine.
            const std::string background = screen_manager.get_screen_name();
            if (background != SCREEN_BELOW) wanted.load_background(background);
            wanted.draw();
            const PIXEL *drawn = &back_buffer[0][0];
            if (std::equal(shown.begin(), shown.end(), drawn)) {
                result = testing::AssertionSuccess();
                return;
            }
            const auto difference = std::mismatch(shown.begin(), shown.end(), drawn).first - shown.begin();
            result = testing::AssertionFailure()
                     << "different at " << difference % SCREEN_WIDTH << ", " << difference / SCREEN_WIDTH;
        });
        return true;
    });
    pixels = shown;
    return result;
}

void REMOTE_DRIVER::save_screenshot(const std::string &name)
{
    with_own_screen([&] {
        present_rect(0, 0, SCREEN_WIDTH - 1, SCREEN_HEIGHT - 1);
        ::save_screenshot(name);
        return true;
    });
}
