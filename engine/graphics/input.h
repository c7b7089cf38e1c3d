// The state of mouse and keyboard. `pump_messages` writes it; readers take what they use and clear it.
#pragma once

// clang-format off
enum KEY_CODE {
    KEY_BACKSPACE = 8, KEY_TAB = 9, KEY_RETURN = 13, KEY_ESCAPE = 27,
    KEY_END = 0x23, KEY_HOME = 0x24, KEY_LEFT = 0x25, KEY_RIGHT = 0x27, KEY_DELETE = 0x2E
};
// clang-format on

inline int last_key = 0;            ///< a KEY_CODE, or the capital of a letter or digit
inline unsigned char last_char = 0; ///< the last character typed
inline int mouse_x = 0, mouse_y = 0;
inline int wheel_steps = 0; ///< turned towards the player; negative: away
inline bool left_button_down = false, right_button_down = false;
inline bool left_click_pending = false, right_click_pending = false; ///< a press that no reader has used yet
/// The close box tells the player where to leave the game, unless somebody waits for it.
inline bool close_box_is_refused = true, close_box_pressed = false;
inline int tick_count = 0; ///< milliseconds, at the end of the last pump

/// Takes in what the player has done and returns the clock. Long work calls it to keep the window alive.
/// It stops behind a press, a release, a caret key or a character and leaves the rest for its next call, so that no quick tap is lost.
int pump_messages();
