#include "engine/files/file.h"
#include "engine/graphics/input.h"
#include "engine/platform/platform.h"
#include "tests/support/reports.h"

#include <gtest/gtest.h>

using platform::EVENT;

TEST(Program, ASecondCopyInTheSameFolderSaysSoAndEnds)
{
    ASSERT_TRUE(platform::lock_instance());
    const int status = std::system(("'" + program_folder() + "/fenbrook' -headless </dev/null 2>said").c_str());
    EXPECT_EQ(WEXITSTATUS(status), 255);
    EXPECT_EQ(read_file("said"), "Already Running: Fenbrook 00/01 is already running on this machine.\n");
}

TEST(Program, LosesNoQuickTapAndRefusesTheCloseBox)
{
    for (const EVENT &event : {EVENT{EVENT::LEFT_DOWN, 5, 6},
                               {EVENT::LEFT_UP, 5, 6},
                               {EVENT::CHARACTER, 0, 0, 'a'},
                               {EVENT::CHARACTER, 0, 0, 'b'},
                               {EVENT::CLOSE}})
        platform::headless::push(event);
    pump_messages();
    EXPECT_TRUE(left_button_down && left_click_pending && mouse_x == 5 && mouse_y == 6);
    std::string typed;
    for (int pump = 0; pump < 4; pump++) {
        pump_messages();
        if (last_char) typed += char(std::exchange(last_char, 0));
    }
    EXPECT_FALSE(left_button_down);
    EXPECT_EQ(typed, "ab");
    EXPECT_EQ(last_box_text(), "Please use the 'Exit Game' option on the menubar");
}
