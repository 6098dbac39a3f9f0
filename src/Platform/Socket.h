#pragma once
// One TCP connection. Its own thread reads and writes, so no call here ever waits. To connect again, destroy
// the socket and open a new one.

#include <chrono>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

class Socket {
public:
    enum class State { Connecting, Open, Failed, Ended }; // Failed: the peer was never reached

    virtual ~Socket() = default;

    virtual void Send(std::span<const std::byte> bytes) = 0;
    // Appends the bytes that have arrived. Failed and Ended are returned only after the last bytes.
    virtual State Receive(std::vector<std::byte>& into) = 0;
    // Closes the connection after everything has been sent.
    virtual void Close() = 0;

    virtual int Error() const = 0; // the system's error number; 0 after a normal end
};

// A peer counts as gone when it accepts nothing for this long, or when this much waits to be sent.
struct SocketLimits {
    std::chrono::milliseconds silence = std::chrono::seconds{30};
    std::size_t waitingBytes = 1 << 20;
};

// The address must be four numbers with dots.
std::unique_ptr<Socket> OpenSocket(const std::string& address, std::uint16_t port, SocketLimits limits = {});

// Creates the sockets of connections. A test passes in its own, which play the servers.
using SocketOpener = std::function<std::unique_ptr<Socket>(const std::string& address, std::uint16_t port)>;
