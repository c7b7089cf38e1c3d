// Continue on the menu bar while a manager has something else open.
#include "game/database/jobs.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"
#include "tests/support/game.h"
#include "tests/support/screen.h"

#include <gtest/gtest.h>

TEST(GameScreen, ContinueLeadsBackOnlyToABidThatHasBeenChanged)
{
    start_small_game();
    CLUB &own = find_club("Arsenal");
    add_human_at(own);
    open_club_screen(&own);
    SCREEN_DRIVER player;
    const auto open_bid = [&] {
        open_transfer_offer_screen(copy_club_squad(&find_club("Chelsea"))[0], nullptr);
        player.wait(20);
        EXPECT_TRUE(player.sees("Answer First"));
    };
    open_bid();
    player.click("Arsenal"); // his club on the menu bar, which leads away from the bid
    player.click("Continue");
    EXPECT_FALSE(player.running());

    open_club_screen(&own);
    player.begin();
    open_bid();
    player.click("Make transfer bid public");
    player.click("Arsenal");
    player.click("Continue");
    EXPECT_TRUE(player.running() && player.sees("Answer First"));
    player.click("Arsenal");
    player.click("Continue");
    EXPECT_FALSE(player.running()) << "he has been reminded once";
}

TEST(GameScreen, ANoticeThatWasLeftByTheMenuBarDoesntHoldTheGame)
{
    start_small_game();
    CLUB &own = find_club("Arsenal");
    add_human_at(own);
    open_club_screen(&own);
    SCREEN_DRIVER player;
    open_release_player_screen(copy_club_squad(&own)[0]);
    player.wait(20);
    EXPECT_TRUE(player.sees("Answer First")) << "a question is no notice";
    player.key("n");

    ask({.club = &own, .heading = said("Bid"), .text = said("Cancelled")});
    player.wait(20);
    EXPECT_TRUE(player.sees("Back"));
    player.click("Find");
    player.click("Club");
    player.click("Continue");
    EXPECT_FALSE(player.running());
}
