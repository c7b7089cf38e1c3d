// The written histories: the list of all, and the page on which one is read.
#include "game/records/written_history.h"

#include "engine/files/file.h"
#include "engine/graphics/graphics.h"
#include "engine/graphics/input.h"
#include "engine/language/characters.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"

namespace {

class HISTORY_TEXT_SCREEN : public POPUP_SCREEN
{
public:
    explicit HISTORY_TEXT_SCREEN(WRITTEN_HISTORY text) : POPUP_SCREEN(nullptr), history(std::move(text))
    {
        background = SCREEN_BELOW;
    }

private:
    bool is_same_popup(const SCREEN &other) const override
    {
        return POPUP_SCREEN::is_same_popup(other) &&
               static_cast<const HISTORY_TEXT_SCREEN &>(other).history.title == history.title;
    }

    static constexpr RECT PANEL{145, 75, 745, 527};
    static constexpr int PICTURE_WIDTH = 257, PICTURE_HEIGHT = 335, TEXT_LEFT_EDGE = PANEL.x1 + 277, FONT = 2;
    static constexpr PIXEL PANEL_COLOUR = make_colour(0, 48, 112), LIST_COLOUR = make_colour(0, 128, 255);

    void build_page() override
    {
        const WRITTEN_HISTORY::SECTION_OF_TEXT &section = history.sections[shown];
        add_area(PANEL, {.box = BOX_BUTTON, .colour = PANEL_COLOUR});
        add_label({PANEL.x1 + 10, PANEL.y1 + 6, PANEL.x2 - 10, PANEL.y1 + 40}, history.title,
                  {.font = fitting_font(history.title, PANEL.width() - 30, 4), .colour = colour_white});
        shown_picture = picture_at(top_row);
        const RECT frame{PANEL.x1 + 10, PANEL.y1 + 70, PANEL.x1 + 10 + PICTURE_WIDTH, PANEL.y1 + 70 + PICTURE_HEIGHT};
        if (file_exists(shown_picture)) add_picture(frame, shown_picture);
        if (history.sections.size() > 1) add_section_menu(section.name);
        draw_section(section);
        const HOT_SPOT close = on_click([] { return CLOSE_POPUP; });
        add_button({PANEL.x1 + 10, PANEL.y2 - 32, PANEL.x2 - 10, PANEL.y2 - 8}, format_message("Ok"), close,
                   BUTTON_LOOK.with_font(3));
        for (const int key : {KEY_ESCAPE, KEY_RETURN}) add_hot_key(char(key), close);
    }

    void add_section_menu(const std::string &name)
    {
        const RECT place{TEXT_LEFT_EDGE, PANEL.y1 + 44, PANEL.x2 - 10, PANEL.y1 + 64};
        const int list = add_drop_down(add_button(place, name), LIST_BELOW, LIST_COLOUR);
        for (size_t index = 0; index < history.sections.size(); index++)
            add_entry(list, history.sections[index].name, on_click([this, index] {
                          shown = index;
                          top_row = 0;
                      }),
                      index == shown);
    }

    /// Leaves an empty line after each paragraph.
    void draw_section(const WRITTEN_HISTORY::SECTION_OF_TEXT &section)
    {
        const RECT rect{TEXT_LEFT_EDGE, PANEL.y1 + 70, PANEL.x2 - 10, PANEL.y2 - 40};
        const int rows = rect.height() / get_font_height(FONT);
        const int area = add_area(rect, {.rows = rows, .box = BOX_SHADED, .top_row = &top_row});
        first_rows.clear();
        for (int row = 0; const WRITTEN_HISTORY::PARAGRAPH &paragraph : section.paragraphs) {
            first_rows.push_back(row);
            row = add_wrapped_text(area, rect.x1 + 6, rect.x2 - 28, row, COMP_TEXT(paragraph.text),
                                   {.font = FONT, .colour = colour_white}) +
                  2;
        }
    }

    /// The picture of the paragraph at the top of the text. If it has none, the picture that all histories share.
    std::string picture_at(int row) const
    {
        const std::vector<WRITTEN_HISTORY::PARAGRAPH> &paragraphs = history.sections[shown].paragraphs;
        size_t at = 0;
        while (at + 1 < first_rows.size() && at + 1 < paragraphs.size() && first_rows[at + 1] <= row) at++;
        const std::string name = at < paragraphs.size() ? to_utf8(paragraphs[at].picture) : "";
        const std::string path = is_plain_file_name(name) ? make_path(FBK_HISTORY, name) : "";
        return !path.empty() && file_exists(path) ? path : make_path(FBK_HISTORY, "wcup.hsr");
    }

    CODE own_action(const SCREEN_EVENT &event) override
    {
        // Another paragraph at the top may have another picture. The page is then built again, but not while
        // the scroll bar is held.
        const bool scrolled_on =
            !event.is_input() && !screen_manager.display().is_in_use() && picture_at(top_row) != shown_picture;
        return scrolled_on ? REBUILD : STAY;
    }

    const WRITTEN_HISTORY history;
    size_t shown = 0; ///< index of a section
    int top_row = 0;
    std::vector<int> first_rows; ///< the row in which each paragraph begins
    std::string shown_picture;
};

class HISTORY_BROWSER : public GAME_SCREEN
{
    void build_page() override
    {
        static constexpr std::pair<const char *, HISTORY_CATEGORY> TABS[] = {{"Nations", NATION_HISTORIES},
                                                                             {"Competitions", COMP_HISTORIES},
                                                                             {"Leagues", LEAGUE_HISTORIES},
                                                                             {"Clubs", CLUB_HISTORIES},
                                                                             {"Players", PLAYER_HISTORIES}};
        set_random_background();
        add_title(format_message("History<%s - COMMENT - written history screen>"));
        std::vector<LIST_BUTTON> tabs;
        for (const auto &[name, tab] : TABS) tabs.push_back(make_tab(category, {translate(name), tab}, [this] { top_row = 0; }));
        VIEW_FRAME frame;
        draw_list(tabs, frame.top, frame.bottom);

        const std::vector<LISTED_HISTORY> histories = list_history_texts(category);
        if (histories.empty()) return add_message(frame.whole(), format_message("There are no histories of this kind."));
        LISTING list(frame.whole(), {1}, 3, &top_row);
        for (const LISTED_HISTORY &history : histories)
            list.add_row(
                {text_cell(history.title, colour_light_grey, on_click([name = history.name] { open_history_screen(name); }))});
    }

    HISTORY_CATEGORY category = CLUB_HISTORIES;
    int top_row = 0;
};

} // namespace

void open_history_screen(const std::string &name)
{
    std::optional<WRITTEN_HISTORY> history = read_history_text(name);
    const std::string fault = history ? history->find_fault() : format_message("it cannot be opened");
    if (fault.empty()) screen_manager.push_screen(std::make_unique<HISTORY_TEXT_SCREEN>(std::move(*history)));
    else
        show_notice(format_message("History<%s - COMMENT - written history screen>"),
                    format_message("The file '<%s - file name>.his' is damaged: <%s - reason>.", name, fault));
}

void open_history_browser() { screen_manager.open<HISTORY_BROWSER>(); }
