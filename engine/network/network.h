// The connections of a network game: whole messages between a host and up to 16 clients, and the search for games nearby.
//
//     NETWORK network({.name = "Sunday League"});      // or nothing, to look for games and join one
//     network.start(NETWORK::HOST, "Sunday League");
//     while (const auto message = network.poll()) ...
//
// Nothing runs by itself: whoever owns a network polls it. What comes from it was written by a stranger.
#pragma once

#include "engine/files/bytes.h"
#include "engine/platform/tcpip.h"

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <vector>

/// What a message is written into: numbers as in files, and texts behind their lengths.
class MESSAGE_BUFFER : public BYTE_WRITER
{
public:
    void put_text(std::string_view text);
};
std::string take_text(BYTE_READER &message);

struct NETWORK_SETTINGS {
    int port = 6667;
    bool local = false; ///< only programs on this machine
};
inline NETWORK_SETTINGS network_settings;

/// Milliseconds. Never the simulated time of a headless program: the others live in the real one.
extern uint32_t (*network_clock)();

class NETWORK
{
public:
    static constexpr int CONNECTIONS = 16; ///< numbered from 1
    static constexpr int EVERYBODY = 0, TO_HOST = 1;
    static constexpr int LONGEST_NAME = 49, MAX_GAMES = 9;
    static constexpr size_t LARGEST_MESSAGE = 1 << 20, LARGEST_QUEUE = 4 << 20;
    /// Who has said nothing for so long, or has not read what was sent, is no longer there.
    static constexpr uint32_t PATIENCE = 25000;
    enum MODE { HOST, JOIN };

    struct MESSAGE {
        int connection;
        std::string bytes;
    };
    struct GAME {
        std::string name, address;
        bool operator==(const GAME &) const = default;
    };

    /// The functions are told of connections that come to a host, and of all that are lost, from within `poll`.
    explicit NETWORK(std::function<void(int connection)> joined = {}, std::function<void(int connection)> left = {});
    /// Says goodbye.
    ~NETWORK();

    /// Hosts a game of this name, or joins the one at this address. False when that is not possible.
    bool start(MODE mode, const std::string &text, const std::function<void()> &meanwhile = {});
    /// The next whole message. Every connection has its turn.
    std::optional<MESSAGE> poll();
    /// What the other side does not take at once goes out in later polls. False when there is nobody.
    bool send(std::string_view message, int connection = TO_HOST);
    bool is_open(int connection) const { return lines.at(connection - 1).stream >= 0; }
    /// The bytes that a connection has not taken yet.
    size_t backlog(int connection) const { return lines.at(connection - 1).unsent.size(); }
    /// At once, or when everything has gone out.
    void close_connection(int connection, bool when_sent = false);
    bool hosting() const { return is_host; }

    /// Forgets the games and asks who is there. The answers come with the polls.
    void look_for_games();
    const std::vector<GAME> &games() const { return found_games; }
    std::vector<std::string> get_local_addresses() const;

private:
    struct LINE {
        bool in_use = false; ///< until the leaving has been told
        int stream = -1;
        std::string received, unsent;
        uint32_t heard_at = 0, taken_at = 0, spoken_at = 0;
        bool closing = false;

        /// While the host does not poll, nobody can be heard: that time is not counted.
        void forgive(uint32_t pause);
        bool is_silent() const;
        bool needs_a_sign_of_life() const;
    };

    void forgive_own_pause();
    void accept_one();
    /// The steps of a line's turn.
    std::optional<std::string> listen(LINE &line);
    void speak(LINE &line);
    void leave_if_over(LINE &line);
    void forget_if_gone(LINE &line);

    int number_of(const LINE &line) const { return int(&line - lines.data()) + 1; }
    void read(LINE &line);
    void write(LINE &line);
    std::optional<std::string> take_message(LINE &line);
    void take_datagram(const TCPIP::DATAGRAM &datagram);
    std::string announcement(std::string_view kind) const;

    TCPIP tcpip;
    std::array<LINE, CONNECTIONS> lines;
    std::function<void(int)> on_join, on_leave;
    bool is_host = false;
    int next_line = 0;
    uint32_t polled_at = 0;
    std::string game_name;
    std::vector<GAME> found_games;
};
