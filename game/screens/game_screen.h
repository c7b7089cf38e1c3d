// What all screens of the game have in common: the frame, the menu bar, links, dialogs and background pictures.
#pragma once

#include "engine/display/gui_utils.h"
#include "engine/language/comp_text.h"
#include "game/database/clubs.h"
#include "game/news/links.h"

/// A screen with the menu bar. Its own commands are 1 to 99; what it does not take goes to the menu bar and then to the links.
class GAME_SCREEN : public SCREEN
{
public:
    using SCREEN::SCREEN;
    CODE action(const SCREEN_EVENT &event) override;

protected:
    /// STAY: not mine.
    virtual CODE own_action(const SCREEN_EVENT &) { return STAY; }
};

// The frame

constexpr RECT TITLE_RECT{100, 10, 790, 70}, SUBTITLE_RECT{100, 80, 790, 125}, CONTENT_RECT{110, 145, 780, 535};
constexpr RECT BOTTOM_BAND{100, 555, 790, 590};

/// Text and background of a title bar.
struct TITLE_COLOURS {
    PIXEL text = colour_light_grey, fill = colour_navy;
};
/// The first kit's, made readable; without a record, those of the dialogs.
TITLE_COLOURS get_title_colours(const CLUB *club);
TITLE_COLOURS get_title_colours(const COMP_RECORD *comp);
/// The wanted colour of a text if it can be read on the fill, else black or white.
PIXEL readable_on(PIXEL fill, PIXEL wanted);
/// The largest font from `largest` down in which a text fits a width.
int fitting_font(const std::string &text, int width, int largest);

void add_title(const std::string &text, TITLE_COLOURS colours = {}, HOT_SPOT link = {});
void add_subtitle(const std::string &text);
/// One with command 0 is shown dead.
struct BAND_BUTTON {
    std::string text;
    int command = 0;
};
void add_bottom_buttons(const std::vector<BAND_BUTTON> &buttons);
/// A button, or with command 0 its engraved shape.
int add_button_or_dead(const PLACEMENT &place, const std::string &text, HOT_SPOT hot_spot, const LOOK &look = BUTTON_LOOK);

// The menu bar and the links

// clang-format off
enum MENU_COMMAND {
    MENU_CONTINUE = 1000, MENU_NEWS, MENU_CLUB, MENU_NATIONAL_SIDE,
    MENU_STATISTICS = 1010, MENU_JOB_INFORMATION, MENU_CLUB_CONFIDENCE, MENU_NATIONAL_CONFIDENCE, MENU_HOLIDAY, MENU_RESIGN_CLUB,
    MENU_RESIGN_NATIONAL_SIDE, MENU_RETIRE, MENU_MESSAGE,
    MENU_CONTROL_RESERVES, MENU_CONTROL_NATIONAL_SIDES,
    MENU_COMPETITION = 1030, MENU_AWARDS, MENU_WORLD_RANKINGS, MENU_COEFFICIENTS, MENU_LATEST_SCORES,
    MENU_SEARCH = 1040, MENU_FIND_BY_NAME, MENU_FIND_CLUB, MENU_TRANSFERS = 1045, MENU_HISTORY,
    MENU_SAVE = 1050, MENU_LOAD, MENU_NEW_GAME, MENU_ADD_MANAGER, MENU_MANAGER_STATUS, MENU_RELEASE_CONTROL, MENU_NETWORK,
    MENU_HALL_OF_FAME, MENU_CREDITS, MENU_PREFERENCES, MENU_EXIT = 1061, MENU_LEAVE_NETWORK_GAME,
};
// clang-format on
/// The column x 0 to 89. `waiting`: a question must be answered before the game goes on.
void build_menubar(bool waiting = false);
SCREEN::CODE handle_menubar_event(const SCREEN_EVENT &event);
/// Opens what a LINK_KIND names. The data is a record number; of LINK_FOLLOW_FIXTURE, what `fixture_link` gives.
SCREEN::CODE handle_link_event(const SCREEN_EVENT &event);
struct FIXTURE;
HOT_SPOT fixture_link(const FIXTURE &fixture);
class LEAGUE;
/// To the places of one or two clubs of a table through its season.
HOT_SPOT progress_link(const LEAGUE &table, const CLUB *first, const CLUB *second = nullptr);
/// None for no record, and for a competition without a screen.
HOT_SPOT link_to(const CLUB *club);
HOT_SPOT link_to(const STAFF *person);
HOT_SPOT link_to(const COMP_RECORD *comp);

/// What a click or an answer does: a lambda. One that answers no CODE has the screen built again.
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

/// For a popup's action: `return close_popup_then(task);` The task runs when it has closed, with the screen below as the current one.
SCREEN::CODE close_popup_then(TASK task);
/// Runs that task when its time has come. `GAME_SCREEN::action` does it first of all.
SCREEN::CODE run_afterwards(const SCREEN_EVENT &event);

/// What a classifier says of a file.
enum FILE_CLASS { FILE_LISTED = 1, FILE_NOT_LISTED = 2, FILE_LOCKED = 4, FILE_OWN_LOCKED = 8 };
struct FILE_CHOICE {
    enum MODE { CHOOSE, NAME, DELETE };
    std::string title, prompt;
    MODE mode = CHOOSE;
    std::string folder, extension;  ///< ".sav"
    std::string second_folder = {}; ///< whose files are listed too
    std::string default_name;
    std::function<int(const std::string &path)> classifier = {};
    std::function<std::string(const std::string &path)> describe = {}; ///< shown beside the name
    TITLE_COLOURS colours = {};
    /// Gets the whole path; not called on "Cancel". With NAME the player has agreed to replace a file that is there.
    std::function<SCREEN::CODE(const std::string &path)> chosen = {};
};
bool open_file_selector(FILE_CHOICE choice);

/// Fill a drop-down list, sorted by name; the data of an entry is its record's number.
void list_continents_menu(int list, int command, const CONTINENT *current);
void list_nations_menu(int list, int command, const NATION *current);

// Background pictures of the current screen. A record without a picture takes that of its club or nation, and in the end any.
// They answer whether a picture was set. A screen keeps its picture while it is rebuilt.

bool set_random_background();
bool set_nation_background(const NATION *nation, bool own_only = false);
bool set_club_background(const CLUB *club, bool own_only = false);
bool set_competition_background(const COMP_RECORD *comp, bool own_only = false);
bool set_stadium_background(const STADIUM *stadium, bool own_only = false);
bool set_staff_background(const STAFF *person, bool own_only = false);
bool set_award_background(const STAFF_COMP *award, bool own_only = false);
/// What "pics.cfg" names that is not there; needs the database.
std::vector<std::string> verify_pictures();
