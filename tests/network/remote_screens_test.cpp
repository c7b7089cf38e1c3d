// What a player at another machine sees and may do.
#include "tests/support/remote.h"
#include "tests/support/sample_screens.h"

#include <gtest/gtest.h>

namespace {

/// The first screen of the guest, who gets a sample of everything.
SAMPLE_SCREEN *page;

bool open_page()
{
    screen_manager.join_handler = [] {
        screen_manager.open<SAMPLE_SCREEN>();
        page = dynamic_cast<SAMPLE_SCREEN *>(screen_manager.current_screen());
    };
    return screen_manager.open<SAMPLE_SCREEN>();
}

class RemoteScreens : public testing::Test
{
protected:
    NETWORK_HOST hosting;
    bool opened = open_page();
    SCREEN_DRIVER player;
    REMOTE_DRIVER guest{player};
};

} // namespace

TEST_F(RemoteScreens, AScreenLooksAndActsAsOnTheHostsMachine)
{
    ASSERT_TRUE(page);
    EXPECT_EQ(guest.station(), 1);
    EXPECT_TRUE(guest.shows_what_the_host_would_draw());
    guest.save_screenshot("remote sample");

    guest.click("Fixtures");
    EXPECT_EQ(page->tab, 1);
    guest.click("View");
    guest.click("Contracts");
    EXPECT_EQ(page->view, 1);
    guest.click("Count");
    guest.click("Count");
    EXPECT_EQ(page->count, 2) << "the same button twice";
    EXPECT_TRUE(guest.shows_what_the_host_would_draw());

    guest.click(300, 428);
    guest.type("ée");
    EXPECT_EQ(page->name, "Ren\xE9"
                          "e")
        << "typing is seen at once";
    guest.key("Return");
    guest.type("Fenbrook Town");
    guest.key("Return");
    EXPECT_EQ(page->town, "Fenbrook") << "no more than the field takes";

    guest.run("wheel 300 300 2");
    EXPECT_EQ(page->top_row, 6);
    guest.drag("#8", "#9");
    ASSERT_FALSE(page->events.empty());
    EXPECT_EQ(page->events.back().data, 7);
    EXPECT_EQ(page->events.back().dropped_on.data, 8);
    EXPECT_TRUE(guest.shows_what_the_host_would_draw());

    guest.click("Popup");
    guest.click("Deeper");
    EXPECT_TRUE(guest.sees("Popup 2"));
    EXPECT_TRUE(guest.shows_what_the_host_would_draw());
    guest.save_screenshot("remote popup");
    guest.key("y");
    guest.key("y");
    EXPECT_FALSE(guest.reads("Popup 1"));
    EXPECT_TRUE(guest.shows_what_the_host_would_draw());
    EXPECT_TRUE(player.running());
    EXPECT_EQ(dynamic_cast<SAMPLE_SCREEN *>(screen_manager.current_screen())->events.size(), 0u) << "the host's own screen";
}
