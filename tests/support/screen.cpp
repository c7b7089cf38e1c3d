#include "tests/support/screen.h"

#include "engine/graphics/input.h"
#include "engine/language/characters.h"
#include "engine/platform/platform.h"
#include "engine/report.h"

#include <gtest/gtest.h>
#include <iomanip>
#include <random>
#include <sstream>

namespace headless = platform::headless;

static std::string in_quotes(const std::string &text)
{
    std::ostringstream line;
    line << std::quoted(text);
    return line.str();
}

static std::string at(int x, int y) { return " " + std::to_string(x) + " " + std::to_string(y); }

SCREEN_DRIVER::SCREEN_DRIVER()
{
    if (graphics_unavailable) start_graphics();
    drawn_message_box = nullptr; // nobody could close it
    begin();
}

SCREEN_DRIVER::~SCREEN_DRIVER()
{
    if (looping) screen_manager.end_loop();
    screen_manager = {};
}

void SCREEN_DRIVER::begin()
{
    screen_manager.begin_loop();
    looping = true;
    pass();
}

void SCREEN_DRIVER::pass()
{
    if (!looping) return void(pump_messages());
    looping = screen_manager.run_pass();
    const DISPLAY &display = screen_manager.display();
    if ((display.object_overflow || display.area_overflow) && !testing::Test::HasFailure())
        ADD_FAILURE() << "The screen has more than a display holds: " << testing::PrintToString(texts());
    if (!looping) screen_manager.end_loop();
    platform::wait(10);
}

void SCREEN_DRIVER::wait(int milliseconds)
{
    for (const uint32_t end = platform::ticks() + milliseconds; platform::ticks() < end;) pass();
}

void SCREEN_DRIVER::run(const std::string &line)
{
    const std::string fault = headless::carry_out(line);
    EXPECT_EQ(fault, "") << line << "\nin sight: " << testing::PrintToString(texts());
    while (headless::has_events()) pass();
    pass();
    pass();
}

void SCREEN_DRIVER::click(const std::string &text) { run("click " + in_quotes(text)); }
void SCREEN_DRIVER::click(int x, int y) { run("click" + at(x, y)); }
void SCREEN_DRIVER::click_all(const CLICKS &texts)
{
    for (const std::string &text : texts) click(text);
}
void SCREEN_DRIVER::drag(const std::string &text, const std::string &onto)
{
    run("drag " + in_quotes(text) + " " + in_quotes(onto));
}
void SCREEN_DRIVER::type(const std::string &text) { run("type " + text); }
void SCREEN_DRIVER::key(const std::string &name) { run("key " + name); }

std::vector<std::string> SCREEN_DRIVER::texts() const
{
    std::vector<std::string> all;
    for (const auto &shown : screen_manager.display().texts_in_sight()) all.push_back(to_utf8(shown.text));
    return all;
}

bool SCREEN_DRIVER::sees(const std::string &text) const { return std::ranges::count(texts(), text) > 0; }

bool SCREEN_DRIVER::reads(const std::string &words) const
{
    return std::ranges::any_of(texts(), [&](const std::string &text) { return text.find(words) != text.npos; });
}

RECT SCREEN_DRIVER::place_of(const std::string &text) const
{
    for (const auto &shown : screen_manager.display().texts_in_sight())
        if (to_utf8(shown.text) == text) return shown.rect;
    ADD_FAILURE() << "not in sight: " << text;
    return {};
}

/// The rectangles of the objects that take input. If a drop-down list is open, only those of the list.
static std::vector<RECT> targets_in_sight()
{
    std::vector<RECT> targets, entries;
    DISPLAY &display = screen_manager.display();
    for (int index = 0; index < display.object_count(); index++) {
        const GUIO &object = display.object(index);
        if (!object.visible || !object.has(GUIO::PRESSABLE | GUIO::EDIT_FIELD)) continue;
        (object.is_list_entry ? entries : targets).push_back(object.rect);
        // The scroll bar is added for every eighth row only, so that most clicks hit something else.
        if (object.place.area != NO_AREA && object.place.row % 8 == 0 && display.area(object.place.area).has_scroll_bar())
            targets.push_back(display.area(object.place.area).bar());
    }
    return entries.empty() ? targets : entries;
}

int SCREEN_DRIVER::monkey(int inputs, unsigned seed, const std::vector<std::string> &spared)
{
    static constexpr const char *KEYS[] = {"Return", "Escape", "Tab", "Backspace", "Delete", "Left", "Right", "y", "n"};
    static constexpr const char *WORDS[] = {"a", "Z 9", "éßø", "../", "%s{}", "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"};
    std::mt19937 chance(seed); // a generator of its own, because the player's mouse must not change the game's random events
    const auto below = [&](size_t limit) { return int(chance() % std::max<size_t>(limit, 1)); };
    const auto somewhere = [&] {
        const std::vector<RECT> targets = targets_in_sight();
        const auto texts = screen_manager.display().texts_in_sight();
        for (int tries = 0;; tries++) {
            const RECT rect = targets.empty() || tries > 20 || below(6) == 0 ? WHOLE_SCREEN : targets[below(targets.size())];
            const int x = std::clamp(rect.x1 + below(std::max(rect.width(), 1)), 0, WHOLE_SCREEN.x2);
            const int y = std::clamp(rect.y1 + below(std::max(rect.height(), 1)), 0, WHOLE_SCREEN.y2);
            const auto is_hit = [&](const auto &shown) {
                return shown.rect.contains(x, y) && std::ranges::count(spared, to_utf8(shown.text));
            };
            if (std::ranges::none_of(texts, is_hit)) return at(x, y);
        }
    };

    int made = 0;
    for (; made < inputs && looping && !testing::Test::HasFailure(); made++) {
        const int kind = below(20);
        const std::string place = somewhere();
        if (kind < 10) run("click" + place);
        else if (kind < 11) run("rightclick" + place);
        else if (kind < 13) run("drag" + place + somewhere());
        else if (kind < 14) run("rightdrag" + place + somewhere());
        else if (kind < 15) run("wheel" + place + " " + std::to_string(below(11) - 5));
        else if (kind < 17) key(KEYS[below(std::size(KEYS))]);
        else if (kind < 19) type(WORDS[below(std::size(WORDS))]);
        else {
            run("press" + place);
            wait(below(700));
            run("release" + place);
        }
    }
    return made;
}

void expect_texts_to_fit(const std::string &view)
{
    EXPECT_FALSE(screen_manager.display().object_overflow) << view;
    for (int index = 0; index < screen_manager.display().object_count(); index++) {
        const GUIO &object = screen_manager.display().object(index);
        // The menu bar is to the left of x = 100.
        if (!object.visible || object.rect.x1 < 100 || object.look.format & TEXT_WRAP || object.has(GUIO::SHOWS_PICTURE))
            continue;
        EXPECT_LE(get_text_width(object.look.font, object.shown_text()), object.rect.width() + 2) << view << ": " << object.text;
    }
}

void visit(SCREEN_DRIVER &player, const std::string &name, const std::vector<CLICKS> &views)
{
    player.wait(20); // a screen that was opened just before is shown now
    // The numbers have two digits, so that the pictures are in this order when they are sorted by name.
    for (int number = 10; const CLICKS &clicks : views) {
        player.click_all(clicks);
        const std::string view = name + "_" + std::to_string(number++);
        expect_texts_to_fit(view);
        save_screenshot(view);
    }
}
