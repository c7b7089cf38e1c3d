#include "tests/support/graphics.h"

#include "engine/files/file.h"

#include "engine/graphics/fonts.h"
#include "engine/platform/platform.h"
#include "engine/report.h"

#include <gtest/gtest.h>

void start_graphics(bool with_drawn_message_box)
{
    truetype_fonts = true;
    ASSERT_TRUE(init_graphics(false, "Fenbrook"));
    if (!with_drawn_message_box) drawn_message_box = nullptr;
}

PIXEL shown_pixel(int x, int y) { return platform::headless::shown()[y * SCREEN_WIDTH + x]; }

void save_screenshot(const std::string &name)
{
    const char *folder = std::getenv("FENBROOK_SHOTS");
    if (!folder) return;
    EXPECT_TRUE(platform::headless::write_picture(std::string(folder) + "/" + name + ".png"));
}

std::vector<uint8_t> bytes_of_file(const std::string &path)
{
    const std::string bytes = read_file(path).value();
    return {bytes.begin(), bytes.end()};
}
