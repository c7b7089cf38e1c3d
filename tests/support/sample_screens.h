// Screens with every kind of object and area, for tests and benchmarks of the display.
#pragma once

#include "engine/display/gui_utils.h"
#include "engine/display/plot.h"
#include "engine/display/scrman.h"
#include "engine/language/comp_text.h"

/// A popup that can open another popup.
class SAMPLE_POPUP : public SCREEN
{
    enum COMMAND { DEEPER = 1, ANSWER, CLOSE_ALL };
    int depth;

public:
    static inline int last_answer = 0; ///< the depth of the popup that was answered

    explicit SAMPLE_POPUP(int level = 1) : SCREEN(POPUP), depth(level) { background = SCREEN_BELOW; }

    bool is_same_popup(const SCREEN &other) const override
    {
        const auto *popup = dynamic_cast<const SAMPLE_POPUP *>(&other);
        return popup && popup->depth == depth;
    }

    void build() override
    {
        const int x = 180 + 50 * depth, y = 120 + 60 * depth;
        add_area({x, y, x + 320, y + 150}, {.box = BOX_BUTTON, .colour = colour_grey});
        add_label({x + 2, y + 2, x + 318, y + 28}, "Popup " + std::to_string(depth),
                  {.box = BOX_FILLED, .fill = colour_navy, .font = 3});
        const int buttons = add_area({x + 10, y + 110, x + 310, y + 140}, {.columns = 3});
        if (depth < 3) add_button(in_cell(buttons, 0, 0), "Deeper", {DEEPER});
        add_button(in_cell(buttons, 1, 0), "Close All", {CLOSE_ALL});
        add_button(in_cell(buttons, 2, 0), "Ok", {ANSWER});
        add_hot_key('\r', {ANSWER});
        add_hot_key('Y', {ANSWER});
    }

    CODE action(const SCREEN_EVENT &event) override
    {
        switch (event.command) {
        case DEEPER: screen_manager.open<SAMPLE_POPUP>(depth + 1); return STAY;
        case ANSWER: last_answer = depth; return CLOSE_POPUP;
        case CLOSE_ALL: return CLOSE_ALL_POPUPS;
        default: return STAY;
        }
    }
};

class SAMPLE_SCREEN : public SCREEN
{
public:
    enum COMMAND {
        TAB = 1,
        VIEW,
        PLAYER,
        SHIRT,
        MARKER,
        PITCH,
        NAME,
        LINK,
        PAGE_BY,
        OPEN_POPUP,
        OPEN_PAGE,
        COUNT,
        CHOICE,
        GO_ON
    };

    std::string name = "Ren", town, password = "secret", picture;
    int top_row = 0, tab = 0, view = 0, count = 0;
    std::vector<SCREEN_EVENT> events; ///< every input so far

    void build() override
    {
        add_label({100, 10, 790, 70}, "Fenbrook Athletic",
                  {.box = BOX_BUTTON, .fill = colour_navy, .font = 7, .colour = colour_white});
        int top = 80, bottom = 545;
        const auto make_tab = [this](const char *text, int number) { return LIST_BUTTON{text, {TAB, number}, tab == number}; };
        draw_list({make_tab("Squad", 0),
                   make_tab("Fixtures", 1),
                   make_tab("Finances", 2),
                   {.text = "History", .hot_spot = {OPEN_PAGE}, .leads_away = true}},
                  top, bottom);
        add_menu_column();
        add_menus(top);
        add_players({100, 150, 450, 400});
        add_fields({100, 410, 450, 480});
        add_story({100, 490, 450, bottom});
        add_pitch({460, 150, 790, 290});
        add_graph({460, 295, 788, 470});
        draw_list_columns({460, 485, 790, bottom},
                          {{"Wales", {CHOICE, 0}}, {"Italy", {CHOICE, 1}, true}, {"Spain", {CHOICE, 2}}, {"Chile", {CHOICE, 3}}},
                          {.columns = 3, .rows = 2, .sorted = true});
        add_back_next_buttons();
    }

    CODE action(const SCREEN_EVENT &event) override
    {
        if (event.is_input()) events.push_back(event);
        switch (event.command) {
        case TAB: tab = int(event.data); return REBUILD;
        case VIEW: view = int(event.data); return REBUILD;
        case NAME: return REBUILD;
        case COUNT: count++; return STAY;
        case OPEN_POPUP: screen_manager.open<SAMPLE_POPUP>(); return REBUILD;
        case OPEN_PAGE: screen_manager.open<SAMPLE_SCREEN>(); return REBUILD;
        case GO_ON: return CONTINUE;
        default: return navigation_code(event);
        }
    }

private:
    void add_menu_column()
    {
        const int column = add_area({0, 0, 89, 599}, {.rows = 14, .box = BOX_GRADIENT_DOWN, .colour = colour_blue});
        int row = 0;
        const auto next = [&] { return in_cell(column, 0, row++); };
        add_label(next(),
                  "Saturday\1"
                  "3.00 pm",
                  {.colour = colour_yellow, .flags = GUIO::ALTERNATING});
        add_button(next(), "Continue", {GO_ON});
        add_button(next(), "Popup", {OPEN_POPUP});
        add_button(next(), "Count", {COUNT});
        const int nations = add_drop_down(add_button(next(), "Nations"), 0);
        for (int nation = 1; nation <= 60; nation++) add_entry(nations, "Nation " + std::to_string(nation), {CHOICE, nation});
        add_label(next(), "Goal!", {.box = BOX_FILLED, .fill = colour_red, .colour = colour_yellow, .flags = GUIO::BLINKING});
        add_label(next(), "Ticked", BUTTON_LOOK.with_flags(GUIO::TICK_MARK));
        add_label(next(), "Up", BUTTON_LOOK.with_flags(GUIO::UP_MARK));
        add_label(next(), "Down", BUTTON_LOOK.with_flags(GUIO::DOWN_MARK));
        add_label(next(), "Across", {.box = BOX_GRADIENT_ACROSS, .fill = colour_orange});
        add_label(next(), "Underlined", {.box = BOX_UNDERLINE, .fill = colour_white});
        add_picture(next(), picture);
    }

    void add_menus(int top)
    {
        const int menu = add_drop_down(add_button({100, top, 220, top + 20}, "View"));
        add_entry(menu, "Traditional", {VIEW, 0}, view == 0);
        add_entry(menu, "Contracts", {VIEW, 1}, view == 1);
        add_separator(menu);
        const int attributes = add_drop_down(add_entry(menu, "Attributes"));
        add_entry(attributes, "Physical", {VIEW, 2}, view == 2);
        add_entry(attributes, "Mental", {VIEW, 3}, view == 3);
        add_disabled_entry(menu, "Penalty Takers");
        add_page_indicator(790, top, 2, 12, {{PAGE_BY}, {PAGE_BY}, {PAGE_BY}, {PAGE_BY}});
    }

    void add_players(const RECT &rect)
    {
        const int list = add_area(rect, {.columns = {2, 8, 0, 4}, .rows = 12, .box = BOX_SHADED, .top_row = &top_row});
        for (int row = 0; row < 50; row++) {
            const std::string number = std::to_string(row + 1);
            add_button(in_cell(list, 0, row), "#" + number, {SHIRT, row},
                       {.box = BOX_FILLED, .fill = colour_green, .flags = GUIO::DRAGGABLE | GUIO::STAYS_RAISED});
            add_link(in_cell(list, 1, row), " Player " + number, {PLAYER, row}, {.format = TEXT_LEFT, .font = 2});
            add_label(in_cell(list, 2, row), "Hidden");
            add_label(in_cell(list, 3, row), "£"_w + number + "00K", {.format = TEXT_RIGHT, .font = 2, .colour = colour_yellow});
        }
    }

    void add_fields(const RECT &rect)
    {
        const int form = add_area(rect, {.columns = {1, 3}, .rows = 3});
        for (int row = 0; const char *label : {"Name", "Town", "Password"})
            add_label(in_cell(form, 0, row++), label, {.box = BOX_SHADED, .font = 2});
        add_edit_field(in_cell(form, 1, 0), name, 20, {NAME});
        add_edit_field(in_cell(form, 1, 1), town, 8, {NAME});
        add_edit_field(in_cell(form, 1, 2), password, 20, {NAME},
                       FIELD_LOOK.with_format(TEXT_LEFT | TEXT_PASSWORD).with_flags(GUIO::TYPING_REPLACES));
    }

    void add_story(const RECT &rect)
    {
        COMP_TEXT story(
            "Harbour Town have made an offer for the young goalkeeper. The board would like to know by Friday whether "
            "you are prepared to let him go, and at what price.");
        story.add_item("Harbour Town", LINK, 42);
        draw_text_block(rect, story, {.rows = 3, .box = BOX_SHADED | AREA_NO_MARGINS, .font = 1});
    }

    void add_pitch(const RECT &rect)
    {
        const int middle = (rect.x1 + rect.x2) / 2;
        constexpr LOOK marker{.box = BOX_BUTTON | BOX_CIRCLE,
                              .fill = colour_red,
                              .colour = colour_white,
                              .flags = GUIO::DRAGGABLE | GUIO::STAYS_RAISED | GUIO::NO_DROP};
        add_button(rect, "", {PITCH}, {.box = BOX_FILLED, .fill = colour_green, .flags = GUIO::STAYS_RAISED});
        add_label(rect, "", {.box = BOX_BORDER | BOX_PLAIN_BORDER, .fill = colour_white});
        add_line(middle, rect.y1, middle, rect.y2, colour_white);
        add_button({500, 200, 530, 230}, "GK", {MARKER, 1}, marker);
        add_button({680, 200, 710, 230}, "Run", {MARKER, 2}, marker.with_fill(colour_blue).with_flags(GUIO::RIGHT_BUTTON));
    }

    void add_graph(const RECT &rect)
    {
        PLOT plot(1, 1, 12, 10);
        const int series = plot.add_series(colour_yellow);
        for (int week = 1; const int place : {9, 10, 7, 7, 4, 5, 3, 1, 2}) plot.add_point(series, week++, place);
        plot.draw(rect, "Week", "Position");
    }
};
