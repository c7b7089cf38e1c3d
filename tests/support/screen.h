// A player at the headless machine. Open screens, then make a driver: it runs the interface loop a few passes at a time.
//
//     open_club_screen(&club); // see game/screens/openers.h
//     SCREEN_DRIVER player;
//     player.click("View");
//     EXPECT_TRUE(player.sees("Contract"));
//     save_screenshot("squad");
//
// Texts are UTF-8 here, as in the source, and without blanks at their ends. What cannot be done fails the test.
#pragma once

#include "engine/display/scrman.h"
#include "tests/support/graphics.h"

#include <string>
#include <vector>

/// Texts to be clicked, one after the other.
using CLICKS = std::vector<std::string>;

class SCREEN_DRIVER
{
public:
    /// Starts the graphics if the test has not done so, begins the loop and shows the first screen.
    SCREEN_DRIVER();
    /// Ends the loop and forgets all managers, handlers and screens.
    ~SCREEN_DRIVER();

    void click(const std::string &text);
    void click(int x, int y);
    void click_all(const CLICKS &texts);
    void drag(const std::string &text, const std::string &onto);
    void type(const std::string &text);
    /// Presses Return, Escape, Tab, Backspace, Delete, Left, Right, a letter or a digit.
    void key(const std::string &name);
    /// Runs one line of a headless script: "rightclick 10 20", "press 770 500", "wheel 300 300 2" ...
    void run(const std::string &line);
    /// Lets simulated time pass.
    void wait(int milliseconds);
    /// Makes random clicks, drags and key presses, most of them on objects. Never hits an object whose text is in `spared`. Stops
    /// early if the loop ends. Returns the number of inputs.
    int monkey(int inputs, unsigned seed, const std::vector<std::string> &spared = {});

    /// All visible texts: open lists first, then what can be clicked, then the rest, each in the order in which they were built.
    std::vector<std::string> texts() const;
    bool sees(const std::string &text) const;
    /// True if a visible text contains these words.
    bool reads(const std::string &words) const;
    RECT place_of(const std::string &text) const;

    /// False when every manager is done.
    bool running() const { return looping; }
    /// Begins another loop, with the screens that were opened since the last one ended.
    void begin();

private:
    bool looping = false;

    void pass();
};

/// Fails the test if a text on the page is wider than its place.
void expect_texts_to_fit(const std::string &view);
/// Goes to each view by its clicks and saves a picture of it.
void visit(SCREEN_DRIVER &player, const std::string &name, const std::vector<CLICKS> &views);
