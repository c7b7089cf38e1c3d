// The screen on which a manager sees and sets how a side plays. Its parts: tactics_layout.cpp builds it, tactics_screen.cpp
// answers it, formation_files.cpp deals with presets and files.
#pragma once

#include "game/screens/game_screen.h"
#include "game/screens/tactics/pitch_view.h"
#include "game/screens/tactics/tactics_state.h"

/// Editable, as a popup, for a side of the current human; else only to look at.
void open_tactics_screen(const TACTICS_OCCASION &occasion);

class TACTICS_SCREEN : public GAME_SCREEN
{
public:
    explicit TACTICS_SCREEN(const TACTICS_OCCASION &occasion);

private:
    // clang-format off
    enum COMMAND {
        TEAM_INSTRUCTIONS = 1, PRESET, LOAD, SAVE, SAVE_AS, SAVE_FOR, DELETE, UNLOCK, LOCK, RECENT_FILE,
        SET_VIEW, LAST_MATCH, UNDO, COPY, COPY_ALL, PASTE, REFLECT, TOGGLE_RUNS, SET_MODE, SET_ZONE,
        ROW, CAPTAIN, PENALTY_TAKER, NUMBER, NEXT_INSTRUCTION, NEXT_MARKING, MARKER, RUN_HANDLE,
        CANCEL, OK, PENALTY_TAKERS,
    };
    // clang-format on
    /// What the list shows beside the names. Each group of the players' instructions is a view.
    enum VIEW { POSITIONS = 1, CONDITION, GOALS, FORM, AVERAGE_RATING, MATCH_RATING, FIRST_INSTRUCTION, MARKING = 20, MARKED_BY };

    void build() override;
    CODE own_action(const SCREEN_EVENT &event) override;
    void release() override { state.apply_changes(); }
    bool is_same_popup(const SCREEN &other) const override;

    // Building
    TITLE_COLOURS colours() const;
    void add_menus() const;
    void list_tactics_entries(int list) const;
    void list_views(int list) const;
    void list_edit_entries(int list) const;
    void add_mode_buttons() const;
    void add_player_list();
    void add_row(int list, int row, int slot) const;
    void add_role_marker(const PLACEMENT &place, int slot) const;
    void add_figures(int list, int row, int slot) const;
    void add_match_figures(int list, int row, int slot) const;
    void add_instruction(const PLACEMENT &place, int slot) const;
    void add_overview() const;
    void add_run(int position, PIXEL colour) const;
    void add_zones() const;
    void add_marker(SCREEN_POINT at, int position, bool shared, bool custom) const;
    SCREEN_POINT point_of(uint16_t position_word) const;
    SCREEN_POINT point_of(PITCH_POINT cell) const;

    // Editing
    bool edit_list(const SCREEN_EVENT &event);
    bool edit_pitch(const SCREEN_EVENT &event);
    void drop_on_row(const SCREEN_EVENT &event);
    void move_position(int position, SCREEN_POINT to);
    void move_in_zone(int position, SCREEN_POINT to);
    uint16_t nearest_position(SCREEN_POINT to) const;
    void paste_positions();
    void show_last_match() const;
    CODE cancel();
    CODE confirm();
    /// Or asks, when there is something to do on "Yes".
    void tell(const std::string &title, const std::string &heading, const COMP_TEXT &text, TASK on_yes = {}) const;

    // Presets and files
    static std::string preset_name(int index);
    bool handle_file_command(const SCREEN_EVENT &event);
    void replace_formation(bool with_preset, const std::function<void()> &work) const;
    void choose_file(const std::string &title, FILE_CHOICE::MODE mode, std::function<void(const std::string &)> chosen) const;
    void load_formation(const std::string &path);
    void save_formation(const std::string &path);
    void choose_file_to_save();
    void set_lock(bool locked);

    TACTICS_SCREEN_STATE state;
    int view;
    RECT playing;                                       ///< of the pitch, as it was built
    std::array<int, TEAM_SELECTION::SLOTS> row_objects; ///< by squad slot
    std::optional<FORMATION::ZONE_POINTS> copied_zone;  ///< the clipboard holds one of the two
    std::optional<FORMATION::PHASE_POINTS> copied_zones;
    const STAFF *save_for = nullptr; ///< the human whose password locks the next file
};
