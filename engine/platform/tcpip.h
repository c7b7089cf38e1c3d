// The system's sockets: numbered streams, one place to listen, and datagrams to every machine nearby. Nothing here ever waits,
// but for `connect`. `wait` of platform.h ends early when one of them has news.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// An IPv4 address and a port, as people read them.
struct NETWORK_ADDRESS {
    uint32_t number = 0;
    uint16_t port = 0;

    /// False for anything but "1.2.3.4".
    bool parse(const std::string &text);
    std::string format() const;
};

class TCPIP
{
public:
    enum RESULT { NOTHING = 0, NO_STREAM = -1, GONE = -2 };
    /// An address of this machine, and the one at which all of that network listen.
    struct INTERFACE {
        NETWORK_ADDRESS own, broadcast;
    };
    struct DATAGRAM {
        std::string bytes;
        NETWORK_ADDRESS sender;
    };

    /// Of this many streams at most. `local`: nothing leaves or enters this machine.
    explicit TCPIP(int count, bool local = false) : streams(count, CLOSED), only_local(local) {}
    ~TCPIP() { shutdown(); }
    TCPIP(const TCPIP &) = delete;
    void shutdown();

    bool listen(int port);
    /// The number of the new stream, or NO_STREAM. Gives up after 10 seconds, in which `meanwhile` is called again and again.
    int connect(const NETWORK_ADDRESS &address, const std::function<void()> &meanwhile = {});
    /// The stream of somebody who has connected, or NO_STREAM.
    int accept();
    /// The number of bytes that went out: NOTHING while the other side does not read. A stream that is GONE is closed.
    int send(int stream, std::string_view bytes);
    int receive(int stream, char *buffer, int size);
    void close_stream(int stream);

    /// Hears what is said to everybody at a port, which several programs may do, and asks from a port of its own.
    bool open_datagrams(int port);
    void close_datagrams();
    void broadcast(std::string_view bytes, int port);
    void answer(std::string_view bytes, const NETWORK_ADDRESS &to);
    std::vector<DATAGRAM> receive_datagrams();

    /// The networks that this machine is on; without any, itself.
    std::vector<INTERFACE> find_local_addresses() const;

private:
    static constexpr int CLOSED = -1;
    std::vector<int> streams;
    int listener = CLOSED, public_ear = CLOSED, own_ear = CLOSED;
    bool only_local;

    int add_stream(int socket);
};
