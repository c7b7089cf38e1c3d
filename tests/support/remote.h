// A player at another machine, played within the test: he joins the host's game over 127.0.0.1, with a screen of his own.
//
//     NETWORK_HOST host;
//     screen_manager.join_handler = [&] { screen_manager.open<SQUAD_SCREEN>(club); }; // the guest's first screen
//     screen_manager.open<SQUAD_SCREEN>(club);    // the host's
//     SCREEN_DRIVER player;                       // at the host's machine
//     REMOTE_DRIVER guest(player);
//     guest.click("Sort");
//     EXPECT_TRUE(guest.shows_what_the_host_would_draw());
#pragma once

#include "engine/network/client.h"
#include "tests/support/screen.h"

#include <gtest/gtest.h>

/// Lets guests join the game at a free port, so that tests can run side by side.
struct NETWORK_HOST {
    NETWORK_HOST();
    ~NETWORK_HOST();
};

class REMOTE_DRIVER
{
public:
    explicit REMOTE_DRIVER(SCREEN_DRIVER &at_host);

    void click(const std::string &text);
    void click(int x, int y) { run("click " + std::to_string(x) + " " + std::to_string(y)); }
    void drag(const std::string &text, const std::string &onto) { run("drag \"" + text + "\" \"" + onto + "\""); }
    void type(const std::string &text);
    void key(const std::string &name) { run("key " + name); }
    void run(const std::string &line);
    /// Runs both machines until no more messages arrive.
    void settle();
    /// Runs the guest's program once. Returns false when he has left the game.
    bool step();

    std::vector<std::string> texts() const;
    bool sees(const std::string &text) const { return std::ranges::count(texts(), text) > 0; }
    bool reads(const std::string &words) const;
    testing::AssertionResult shows_what_the_host_would_draw();
    void save_screenshot(const std::string &name);
    /// The highest station in use at the host after he had joined. It is his own, unless he was refused or filled a gap that
    /// another guest had left.
    int station() const { return at; }

    CLIENT::STATE state = CLIENT::PLAYING;
    DISPLAY display;

private:
    using PIXELS = std::vector<PIXEL>;
    template <class WORK> auto with_own_screen(WORK work);

    SCREEN_DRIVER &host;
    PIXELS pixels;
    int at = -1;

public:
    NETWORK network;
    CLIENT client{network, display};
};
