// A machine that has joined a network game. It shows the screens that the host sends, and sends back what the player does.
//
// `step` is called all the time. A screen arrives in several messages (`execute`) and is shown when it is complete (`show`).
// After a click the player has to wait (`wait_for_host`) until the host has sent another screen or the changes to this one. The host
// may have sent a screen just before it read the click. That one is shown too, but the player waits on (`take_answer`).
#pragma once

#include "engine/network/screen_coding.h"

#include <map>
#include <memory>
#include <set>

struct PICTURE;

class CLIENT
{
public:
    enum STATE {
        PLAYING,
        MENU_WANTED, ///< the player has pressed `own_command`: call `cover`, show the menu, then call `show_again`
        SENT_AWAY,   ///< the host has ended the game for this player; see `last_words`
        CUT_OFF,     ///< the connection was lost
        GIVEN_UP     ///< the player no longer waits for the host
    };

    CLIENT(NETWORK &to_host, DISPLAY &shown_on) : network(to_host), display(shown_on) {}
    ~CLIENT();
    CLIENT(const CLIENT &) = delete;

    /// Handles messages from the host and sends what the player has done. Never waits.
    STATE step();
    /// Only handles messages from the host, to keep the connection.
    STATE listen();
    /// Call `cover` before this machine shows something of its own. Messages are then handled without being shown.
    void cover();
    void show_again();
    /// True while an answer of the host is due. After a click the player can't go on before it; after typed letters he can.
    bool is_waiting() const { return !input_enabled || answer_due; }

    int own_command = 0; ///< the command that opens the menu of this machine
    std::string last_words;
    /// Whether this machine uses TrueType fonts for its own screens; the host's screens are laid out for the host's choice.
    bool own_fonts = truetype_fonts;

private:
    bool execute(const std::string &message);
    void take_update(BYTE_READER &message);
    void show();
    void choose_background();
    void play_sound(BYTE_READER &message);
    void report_sounds();
    void report_scrolling();
    void send_input(const SCREEN_EVENT &event);
    void take_answer(int32_t inputs_read);
    void ask_again();
    STATE wait_for_host();
    void say_that_he_waits(bool can_leave);
    std::vector<int> typed_fields();

    NETWORK &network;
    DISPLAY &display;
    SENT_SCREEN coming;                    ///< the newest screen; complete if `has_come` is true
    std::map<int, int> top_rows;           ///< by the index of the area
    std::vector<SENT_OBJECT> last_objects; ///< of the screen before `coming`, which may use them again
    /// `has_come`: all parts of `coming` have arrived. `is_shown`: it is on the display. `any_screen`: one was shown.
    bool has_come = false, is_shown = false, is_covered = false, any_screen = false, ended = false;
    /// `has_greeted`: this side has sent its greeting. `is_greeted`: the host has sent his, and has the same version.
    bool has_greeted = false, is_greeted = false;
    /// `spoilt`: a message was invalid. The rest of the screen is then ignored, and the host is asked once to send it again.
    bool spoilt = false, has_asked_again = false;
    int32_t shown_number = 0; ///< SENT_SCREEN::number of the screen on the display
    /// `input_enabled`: the player can use the screen; a click ends that until the host answers. `answer_due`: the host has not
    /// answered the last input, which was a click or typed letters.
    bool input_enabled = false, answer_due = false;
    int32_t inputs_sent = 0;
    /// The text in the corner of the screen that says that the player has to wait; empty if there is none.
    std::string waiting_text;
    std::vector<int> sent_rows;            ///< the scroll positions that the host knows
    std::map<int, std::string> sent_texts; ///< the texts of edit fields that the host knows
    /// When the host was last sent input, and when its last message came.
    uint32_t asked_at = network_clock(), heard_at = network_clock();
    /// Pictures of earlier screens that are backgrounds of later ones, by the host's numbers.
    std::map<int, std::shared_ptr<const PICTURE>> screens_below;
    std::map<int, int> sound_numbers;  ///< the host's numbers of the sounds, by this machine's slots
    std::vector<std::string> printout; ///< the lines of a page that the player prints
};
