#pragma once
// One TCP conversation. A thread of its own reads and writes, so no call here ever waits. To connect again,
// drop the socket and open another.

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
    enum class State { Connecting, Open, Failed, Ended }; // failed: the peer was never reached

    virtual ~Socket() = default;

    virtual void Send(std::span<const std::byte> bytes) = 0;
    // Appends what has arrived. Failed or Ended comes with the last bytes, not before.
    virtual State Receive(std::vector<std::byte>& into) = 0;
    // Says goodbye once everything is sent.
    virtual void Close() = 0;

    virtual int Error() const = 0; // the system's number for what went wrong, 0 for an orderly end
};

// A peer that takes nothing for so long, or leaves so much waiting, counts as gone.
struct SocketLimits {
    std::chrono::milliseconds silence = std::chrono::seconds{30};
    std::size_t waitingBytes = 1 << 20;
};

// The address is four numbers with dots.
std::unique_ptr<Socket> OpenSocket(const std::string& address, std::uint16_t port, SocketLimits limits = {});

// How connections get their sockets; a test hands in peers of its own.
using SocketOpener = std::function<std::unique_ptr<Socket>(const std::string& address, std::uint16_t port)>;
