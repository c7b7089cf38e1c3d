// The base of every page of the game.
//
// A screen derives from GAME_SCREEN, or from POPUP_SCREEN in popups.h, and adds its objects in `build_page`. The work of a click
// is written beside the object, as a lambda:
//
//     void build_page() override
//     {
//         set_club_background(club);
//         add_title(format_club_name(club), get_title_colours(club));
//         add_button(rect, format_message("Next"), on_click([this] { page++; }));
//     }
//
// After the click the page is built again from the present state of the game. browsing.h has tabs, menus and lists for the page,
// and openers.h the functions that open other screens.
#pragma once

#include "engine/display/gui_utils.h"
#include "engine/display/scrman.h"
#include "engine/language/comp_text.h"
#include "game/database/clubs.h"
#include "game/news/links.h"

/// The work of a click or an answer: a lambda. If it returns no CODE, the screen is built again.
class TASK
{
public:
    TASK() = default;
    template <std::invocable WORK>
    requires(!std::same_as<std::remove_cvref_t<WORK>, TASK>) TASK(WORK lambda)
    {
        if constexpr (std::is_void_v<std::invoke_result_t<WORK>>)
            work = [lambda = std::move(lambda)]() mutable {
                lambda();
                return SCREEN::REBUILD;
            };
        else work = std::move(lambda);
    }
    explicit operator bool() const { return bool(work); }
    SCREEN::CODE operator()() const { return work(); }

private:
    std::function<SCREEN::CODE()> work;
};
/// Returns `task`, or an empty task if `possible` is false. An ANSWER, a tab or an entry with an empty task can't be clicked. For
/// other objects use `on_click_if`: `on_click` needs a task.
TASK task_if(bool possible, TASK task);
/// The work after an object has been dragged. Its argument tells where the object was dropped.
using DROP_TASK = std::function<void(const SCREEN_EVENT::DROP &)>;

/// A page of the game. It reads all that it shows from the game at every build, so it is never out of date. Its members are only
/// what the manager has chosen on the page.
class GAME_SCREEN : public SCREEN
{
public:
    using SCREEN::SCREEN;
    void build() final;
    CODE action(const SCREEN_EVENT &event) override;
    void close() override { was_left = true; }
    bool has_unfinished_work() const override { return has_been_used; }

protected:
    virtual void build_page() = 0;
    /// Builds the column at the left of the page: the menu bar, unless a screen has another one.
    virtual void build_column();
    /// Adds the buttons in the band below the page.
    virtual void add_history_buttons() { add_back_next_buttons(); }
    /// Handles an event that has no task, such as the passing of time. Returns STAY if there was nothing to do.
    virtual CODE own_action(const SCREEN_EVENT &) { return STAY; }

private:
    friend HOT_SPOT on_click(TASK task);
    friend HOT_SPOT on_drop(DROP_TASK task);

    CODE act_on(const SCREEN_EVENT &event);
    CODE follow_events();
    bool is_column_outdated() const;

    std::vector<TASK> clicks;
    std::vector<DROP_TASK> drops;
    int unread_news = 0;      ///< the number that the column shows
    bool others_wait = false; ///< true if the column says so
    /// True if the manager has typed or chosen something here since the page was last opened. A click that led to another page
    /// doesn't count. So Continue leads him back to a popup once: if he then leaves it as it is, the game goes on.
    bool has_been_used = false;
    bool was_left = false; ///< true from the moment when another page took this one's place
};

/// Gives an object of the screen that is being built its task. Outside a build the result is empty.
HOT_SPOT on_click(TASK task);
/// The same, but empty if `possible` is false.
HOT_SPOT on_click_if(bool possible, TASK task);
HOT_SPOT on_drop(DROP_TASK task);
/// Adds an entry to a menu. With an empty task it can't be chosen.
int add_entry(int menu, const std::string &text, TASK task, const LOOK &look = ENTRY_LOOK);

// The frame

constexpr RECT TITLE_RECT{100, 10, 790, 70}, SUBTITLE_RECT{100, 80, 790, 125}, CONTENT_RECT{110, 145, 780, 535};
constexpr RECT BOTTOM_BAND{100, 555, 790, 590};

/// Text and background of a title bar.
struct TITLE_COLOURS {
    PIXEL text = colour_light_grey, fill = colour_navy;
};
/// The colours of the club's first kit or of the competition; the text is black or white if its own colour could not be read.
/// Null gets the colours of the dialogs.
TITLE_COLOURS get_title_colours(const CLUB *club);
TITLE_COLOURS get_title_colours(const COMP_RECORD *comp);
/// Returns `wanted` if a text of that colour can be read on `fill`, else black or white.
PIXEL readable_on(PIXEL fill, PIXEL wanted);
/// Returns the largest font, from `largest` down, in which the text fits into `width`. If it fits in none, returns 1.
int fitting_font(const std::string &text, int width, int largest);

void add_title(const std::string &text, TITLE_COLOURS colours = {}, HOT_SPOT link = {});
void add_subtitle(const std::string &text);
/// A button of the bottom band. With an empty task it can't be clicked.
struct ANSWER {
    std::string text;
    TASK task;
};
/// Adds the buttons at the bottom of the page. If there are two, the first is three times as wide. Returns what a click on each
/// button does, for hot keys.
std::vector<HOT_SPOT> add_bottom_buttons(const std::vector<ANSWER> &answers);
/// Adds a button. If `hot_spot` is empty, it is drawn as a dead one.
int add_button_or_dead(const PLACEMENT &place, const std::string &text, HOT_SPOT hot_spot, const LOOK &look = BUTTON_LOOK);
/// Adds a link. If `hot_spot` is empty, it is a plain text.
int add_link_or_label(const PLACEMENT &place, const std::string &text, HOT_SPOT hot_spot, const LOOK &look);

// Links to the pages of clubs, people and competitions

/// Opens the page to which a clicked link leads. Returns STAY if the event is no link.
SCREEN::CODE handle_link_event(const SCREEN_EVENT &event);
/// Empty for null, for a fill-in player, and for a competition without a screen.
HOT_SPOT link_to(const CLUB *club);
HOT_SPOT link_to(const STAFF *person);
HOT_SPOT link_to(const COMP_RECORD *comp);

// After a popup has closed

/// Closes the popup and then runs `task`, with the screen below as the current one. A popup's task ends with `return
/// close_popup_then(task);`
SCREEN::CODE close_popup_then(TASK task);
/// Runs the task of `close_popup_then` once the popup has closed. `GAME_SCREEN::action` calls it; a screen that overrides
/// `action` has to call it itself.
SCREEN::CODE run_task_after_popup(const SCREEN_EVENT &event);

// Background pictures of the current screen. A record without a picture of its own gets that of its club or nation, or else any
// picture. The functions return true if a picture was found. A screen that is built again keeps its picture.

enum PICTURE_CHOICE { OWN_OR_ANOTHER, ONLY_ITS_OWN };
bool set_random_background();
bool set_nation_background(const NATION *nation, PICTURE_CHOICE choice = OWN_OR_ANOTHER);
bool set_club_background(const CLUB *club, PICTURE_CHOICE choice = OWN_OR_ANOTHER);
bool set_competition_background(const COMP_RECORD *comp, PICTURE_CHOICE choice = OWN_OR_ANOTHER);
bool set_stadium_background(const STADIUM *stadium, PICTURE_CHOICE choice = OWN_OR_ANOTHER);
bool set_staff_background(const STAFF *person, PICTURE_CHOICE choice = OWN_OR_ANOTHER);
bool set_award_background(const STAFF_COMP *award, PICTURE_CHOICE choice = OWN_OR_ANOTHER);
/// Lists the records and the files that "pics.cfg" names but that don't exist. The database must be loaded.
std::vector<std::string> verify_pictures();
