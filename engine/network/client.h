// The other end of a network game: shows what the host sends, and tells him what the player does.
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
        MENU_WANTED, ///< the player has pressed `own_command`: `cover`, show the menu, then `show_again`
        SENT_AWAY,   ///< by the host, with his last words
        CUT_OFF,
        GIVEN_UP ///< the player no longer waits for the host
    };

    CLIENT(NETWORK &to_host, DISPLAY &shown_on) : network(to_host), display(shown_on) {}
    ~CLIENT();
    CLIENT(const CLIENT &) = delete;

    /// Takes in what has come and sends what the player has done. Never waits.
    STATE step();
    /// Only takes in what has come, and keeps the connection.
    STATE listen();
    /// While this machine shows something of its own, what comes is taken in without being shown.
    void cover();
    void show_again();
    /// The host has to say something before the player can go on.
    bool is_waiting() const { return !input_enabled || answer_due; }

    int own_command = 0; ///< belongs to the menu of this machine
    std::string last_words;
    bool own_fonts = truetype_fonts; ///< this machine's preference: the host's screens are laid out for his

private:
    bool execute(const std::string &message);
    void take_update(BYTE_READER &message);
    void show();
    void choose_background();
    void play_sound(BYTE_READER &message);
    void report_sounds();
    void report_scrolling();
    void send_input(const SCREEN_EVENT &event);
    void ask_again();
    STATE wait_for_host();
    void say_that_he_waits(bool can_leave);
    std::vector<int> typed_fields();

    NETWORK &network;
    DISPLAY &display;
    SENT_SCREEN coming;          ///< the newest screen, complete once `has_come`
    std::map<int, int> top_rows; ///< by areas
    std::vector<SENT_OBJECT> last_objects;
    bool has_come = false, is_shown = false, is_covered = false, any_screen = false, ended = false;
    bool spoilt = false, has_asked_again = false;
    int32_t shown_number = 0;
    bool input_enabled = false, answer_due = false;
    std::string waiting_text;              ///< in the corner of the screen, while it is there
    std::vector<int> sent_rows;            ///< the top rows that the host knows
    std::map<int, std::string> sent_texts; ///< and what stands in the edit fields
    uint32_t asked_at = network_clock(), heard_at = network_clock();
    std::map<int, std::shared_ptr<const PICTURE>> screens_below;
    std::map<int, int> sound_numbers; ///< by the slots of this machine
    std::vector<std::string> printout;
};
