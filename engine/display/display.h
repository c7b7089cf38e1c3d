// The content of one screen: objects (texts, buttons, edit fields, pictures) and the areas that arrange them as tables.
// Screens never draw. They add objects, mostly through the shortcuts of gui_utils.h, and the display draws and animates them:
//
//     const int list = add_area({110, 145, 780, 535}, {.columns = {3, 1}, .rows = 18, .box = BOX_SHADED, .top_row = &top_row});
//     add_link(in_cell(list, 0, row), club.name, {SHOW_CLUB, club.id}, {.format = TEXT_LEFT, .font = 2});
//     add_label(in_cell(list, 1, row), std::to_string(points), {.colour = colour_yellow});
//
//     const int menu = add_drop_down(add_button({110, 120, 230, 140}, "View"));
//     add_entry(menu, "Contracts", {SET_VIEW, CONTRACTS}, view == CONTRACTS);
//
// screen.h shows a whole screen. From the bottom: background, areas with their cells, free objects, open drop-down lists.
#pragma once

#include "engine/display/area.h"

/// What a screen's action is told. Most calls bring nothing, so that a screen can move by itself.
struct SCREEN_EVENT {
    struct DROP {
        int object = NO_OBJECT;
        int command = 0;
        std::intptr_t data = 0;
        RECT rect; ///< of the dragged object where it was let go
    };

    int object = NO_OBJECT; ///< pressed, dragged, or an edit field that was changed and left
    int command = 0;        ///< of that object or of a hot key
    std::intptr_t data = 0;
    DROP dropped_on;
    bool after_popup = false; ///< popups over this screen have just closed

    bool is_input() const { return object != NO_OBJECT || command != 0; }
};

/// Background paths that name no file.
inline const std::string DEFAULT_BACKGROUND = "\\", SCREEN_BELOW;
/// A preference: every screen shows the default picture.
inline bool background_pictures_off = false;

struct HOT_KEY {
    char character;
    HOT_SPOT hot_spot;
};

class DISPLAY
{
public:
    static constexpr int MAX_OBJECTS = 1199, MAX_AREAS = 249;
    /// A text in sight, for scripts and tests.
    struct TEXT_IN_SIGHT {
        std::string text;
        RECT rect;
    };

    // Building. Objects and areas are known by their numbers; the number -1 of one that did not fit is harmless everywhere.

    void clear();
    int add_text(GUIO object);
    int add_area(const RECT &rect, AREA_FORM form = {}, int owner = NO_OBJECT);
    /// Letters count in either case. While a field is being edited only Return and Escape are hot.
    void add_hot_key(char character, HOT_SPOT hot_spot);
    void set_top_row(int area, int row);
    int get_top_key(int area) const;
    /// For changes without a rebuild; they show at the next redraw.
    GUIO &object(int index);
    int get_item_value(int index) const;
    std::intptr_t get_item_data(int index) const;
    int object_count() const { return int(objects.size()); }
    const AREA &area(int index) const { return areas.at(index); }

    bool object_overflow = false, area_overflow = false;

    // Drawing

    void load_background(const std::string &path);
    void use_as_background(std::shared_ptr<const PICTURE> picture);
    void draw();
    /// Draws and presents one rectangle.
    void redraw(const RECT &rect);
    /// Lets go of every button and closes every list.
    void settle();
    /// Open lists first, then what can be clicked, then the rest.
    std::vector<TEXT_IN_SIGHT> texts_in_sight() const;

    bool building = false; ///< nothing is drawn meanwhile
    bool shaded = false;   ///< darkened under a status line
    bool fade_in = false;  ///< the next `draw` fades in

    // Input

    /// Turns mouse and keyboard into one event, and animates the screen. Never waits.
    SCREEN_EVENT poll_input();

    /// A drop-down list is open, or a scroll bar is held.
    bool is_in_use() const { return now.open_list != NO_AREA || now.held_bar != NO_AREA; }

    /// What the player is in the middle of, which a rebuild of the same screen must not take from him.
    struct UNFINISHED_INPUT {
        int field = NO_OBJECT;
        int caret = 0;
        bool modified = false, click = false;
    };
    UNFINISHED_INPUT unfinished_input() const;
    void resume(const UNFINISHED_INPUT &input);

    // A screen that is built on one machine and shown on another

    /// The player sits at another machine: what is drawn here only marks the display as changed.
    bool is_elsewhere = false, changed = false;
    const std::vector<HOT_KEY> &all_hot_keys() const { return hot_keys; }
    int area_count() const { return int(areas.size()); }
    /// Takes over what another display holds. Its numbers must have been checked.
    void restore(std::vector<AREA> its_areas, std::vector<GUIO> its_objects, std::vector<HOT_KEY> its_hot_keys);
    /// What the player typed there, as far as he could have typed it here.
    void retype(int field, std::string_view text);
    /// The event of an object that he has pressed or dragged there; none when he could not have.
    std::optional<SCREEN_EVENT> press_from_elsewhere(int index) const;
    std::optional<SCREEN_EVENT> drop_from_elsewhere(int index, int target, const RECT &outline) const;

    // No screen asks for this yet

    /// The event of the next click anywhere. Outlives `clear`.
    std::optional<HOT_SPOT> left_click_event, right_click_event;

private:
    /// All that is forgotten with a screen.
    struct INTERACTION {
        int open_list = NO_AREA;
        int held_bar = NO_AREA;
        std::optional<int> thumb_grip; ///< where the thumb was taken, counted from its top
        int held_object = NO_OBJECT;
        uint32_t repeat_at = 0;
        int dragged = NO_OBJECT;
        int drag_x = 0, drag_y = 0;
        std::optional<RECT> drag_outline;
        int field = NO_OBJECT;
        bool field_modified = false;
        bool click_owed = false; ///< the click that ended an edit has not acted yet
    };

    std::vector<GUIO> objects;
    std::vector<AREA> areas;
    std::vector<HOT_KEY> hot_keys;
    INTERACTION now;
    GUIO nowhere; ///< takes the changes to objects that do not exist
    bool drawn = false;
    CURSOR_STATE cursor = CURSOR_NORMAL;
    uint32_t alternated_at = 0, blinked_at = 0;
    std::shared_ptr<const PICTURE> background;
    std::optional<std::string> background_path;

    bool is_object(int index) const { return index >= 0 && index < int(objects.size()); }
    bool is_area(int index) const { return index >= 0 && index < int(areas.size()); }
    void add_to_drop_down(AREA &list, GUIO &entry);
    void enlist(int index);
    bool can_come_into_sight(int index) const;
    void arrange();
    void arrange(AREA &area);
    RECT drop_down_position(const AREA &list) const;
    void paint(const RECT &part);
    void paint_area(const AREA &area, const RECT &part);
    void paint_object(GUIO &object, const RECT &part);
    /// The objects in sight outside drop-down lists: the free ones, then area by area.
    std::vector<int> polling_order() const;

    SCREEN_EVENT event_of(int index) const;
    std::optional<HOT_SPOT> take_hot_key();
    void update_blinking();
    void set_pressed(int index, bool pressed);
    bool repeat_due(bool first, int delay, int interval);
    SCREEN_EVENT poll_normal(bool clicked);
    SCREEN_EVENT activate(int index);
    SCREEN_EVENT poll_object_drag();
    void move_drag_outline(std::optional<RECT> outline);

    /// The page lies still while a drop-down list is open.
    enum LAYER { PAGE_AREAS, DROP_DOWN_LISTS };
    int area_under_mouse(LAYER layer) const;
    bool poll_scrolling(LAYER layer, bool clicked = false);
    void scroll_to(AREA &area, int row);
    void open_list(int index);
    void close_list(int index);
    void highlight_entry(int index);
    void open_and_close_sub_lists();
    SCREEN_EVENT poll_drop_down(bool clicked);

    int poll_edit_fields(bool clicked);
    int next_field(int after) const;
    void start_editing(int index);
    int stop_editing();
    void edit_with_keys(GUIO &field);
};
