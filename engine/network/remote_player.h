// The machine of another player, as its host sees it: what it has been sent, and what comes back from there.
#pragma once

#include "engine/network/screen_coding.h"

#include <deque>
#include <map>
#include <memory>

struct PICTURE;

class REMOTE_PLAYER
{
public:
    REMOTE_PLAYER(NETWORK &its_network, int its_connection) : network(its_network), connection(its_connection) {}
    int get_connection() const { return connection; }

    bool send(const MESSAGE_BUFFER &message) { return network.send(message.data, connection); }
    void send(DISPLAY_COMMAND command);
    /// Ends the game for him.
    void say_goodbye(const std::string &reason = {});
    /// He has taken most of what was sent. A slow machine gets fewer screens, and those are up to date.
    bool is_ready() const;

    /// Sends a screen that has just been built. The same one may be in use there.
    void show_screen(DISPLAY &display, bool same_screen, const std::string &background);
    /// Sends what has been changed since. This also answers his last input, after which his machine waits.
    void show_changes(DISPLAY &display);
    void show_status(const std::string &text, int value, int maximum);
    /// For a popup: the name by which his machine knows the screen that it covers.
    std::string name_screen_below(const std::shared_ptr<const PICTURE> &screen);

    /// Carries out a message. What could not have been done on his screen is ignored.
    void take(const std::string &message, DISPLAY &display);
    /// The next input for the screen's action, if any.
    SCREEN_EVENT take_event();
    bool awaits_answer() const { return answer_due; }
    bool wants_screen = false; ///< he has lost his
    uint32_t last_input_at = network_clock();

    int play_sound(int pan, const std::string &path, bool loop);
    void stop_sound(int number);
    bool is_sound_playing(int number) const;

private:
    /// What could be pressed on a screen that has been replaced since: a click may be on its way when that happens.
    struct EARLIER_SCREEN {
        int32_t number;
        std::vector<std::string> marks; ///< of its objects, by number
    };
    struct SOUND {
        bool loops;
        uint32_t started_at;
    };

    int find_again(int32_t number, int index) const;
    void take_input(BYTE_READER &message, DISPLAY &display);

    NETWORK &network;
    const int connection;
    SENT_SCREEN sent;
    std::deque<EARLIER_SCREEN> earlier;
    std::vector<std::shared_ptr<const PICTURE>> screens_below;
    std::optional<SCREEN_EVENT> event;
    bool answer_due = false;
    std::map<int, SOUND> sounds;
    int next_sound = 0;
};
