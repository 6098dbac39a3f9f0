#include "Platform/Socket.h"

#include "Platform/CrashWatch.h"
#include "Platform/Locks.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <mutex>
#include <thread>

using namespace std::chrono_literals;
using Time = std::chrono::steady_clock;

// When this much has arrived and wasn't fetched, no more is read: the rest waits at the peer's end. So a
// flood never costs a frame more than this.
static constexpr std::size_t MaxArrived = 1 << 18;

namespace {

class Descriptor {
public:
    explicit Descriptor(int fd) : m_fd{fd} {}
    Descriptor(const Descriptor&) = delete;
    ~Descriptor() {
        if (m_fd >= 0) close(m_fd);
    }
    operator int() const { return m_fd; }

private:
    int m_fd;
};

class TcpSocket final : public Socket {
public:
    TcpSocket(const std::string& address, std::uint16_t port, SocketLimits limits)
        : m_limits{limits}, m_thread{[this, address, port] { Run(address, port); }} {}

    ~TcpSocket() override {
        Change([&] { m_dropped = true; });
        m_thread.join();
    }

    void Send(std::span<const std::byte> bytes) override {
        Change([&] { m_toSend.insert(m_toSend.end(), bytes.begin(), bytes.end()); });
    }

    void Close() override {
        Change([&] { m_closing = true; });
    }

    State Receive(std::vector<std::byte>& into) override {
        std::lock_guard lock{m_mutex};
        if (m_arrived.size() >= MaxArrived) Wake();
        if (into.empty()) into.swap(m_arrived);
        into.insert(into.end(), m_arrived.begin(), m_arrived.end());
        m_arrived.clear();
        return m_state;
    }

    int Error() const override {
        std::lock_guard lock{m_mutex};
        return m_error;
    }

private:
    // Called by other threads: changes the state and wakes the socket's thread.
    template <typename F>
    void Change(F change) {
        std::lock_guard lock{m_mutex};
        change();
        Wake();
    }
    void Wake() { eventfd_write(m_wake, 1); }

    // From here on everything runs on the socket's thread, which holds the lock except while it waits.

    void Run(const std::string& address, std::uint16_t port) {
        const SpareStack spare;
        std::unique_lock lock{m_mutex};
        sockaddr_in to{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {}, .sin_zero = {}};
        if (inet_pton(AF_INET, address.c_str(), &to.sin_addr) != 1) return End(EINVAL);

        Descriptor fd{socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)};
        const int buffer = 0x81800, on = 1;
        setsockopt(fd, SOL_SOCKET, SO_RCVBUF, &buffer, sizeof buffer);
        setsockopt(fd, SOL_SOCKET, SO_SNDBUF, &buffer, sizeof buffer);
        setsockopt(fd, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        NoticeDeadLines(fd);
        if (connect(fd, reinterpret_cast<const sockaddr*>(&to), sizeof to) < 0 && errno != EINPROGRESS)
            return End(errno);

        m_progress = Time::now();
        while (m_state < State::Failed && !m_dropped) Step(fd, lock);
    }

    // A broken line doesn't end the connection. So the system regularly asks whether the peer is still there.
    void NoticeDeadLines(int fd) const {
        const int silence = static_cast<int>(m_limits.silence / 1ms), on = 1;
        const int idle = std::max(silence / 3000, 1), interval = std::max(silence / 6000, 1); // in seconds
        setsockopt(fd, IPPROTO_TCP, TCP_USER_TIMEOUT, &silence, sizeof silence);
        setsockopt(fd, IPPROTO_TCP, TCP_KEEPIDLE, &idle, sizeof idle);
        setsockopt(fd, IPPROTO_TCP, TCP_KEEPINTVL, &interval, sizeof interval);
        setsockopt(fd, SOL_SOCKET, SO_KEEPALIVE, &on, sizeof on);
    }

    void Step(int fd, std::unique_lock<CLockLog>& lock) {
        const bool writing = m_state == State::Connecting || !m_toSend.empty();
        const bool reading = m_state == State::Open && m_arrived.size() < MaxArrived;
        const int patience = static_cast<int>(m_limits.silence / 1ms);
        // When we wait for nothing, leave the socket out: one that the peer has closed would wake us again
        // and again.
        pollfd ready[] = {
            {m_wake, POLLIN, 0},
            {writing || reading ? fd : -1, short((writing ? POLLOUT : 0) | (reading ? POLLIN : 0)), 0}};
        lock.unlock();
        poll(ready, 2, writing ? patience : -1);
        lock.lock();
        eventfd_t wakes;
        eventfd_read(m_wake, &wakes);

        if (!writing) m_progress = Time::now();
        if (m_state == State::Connecting && ready[1].revents) FinishConnect(fd);
        if (m_state == State::Open) Write(fd);
        if (reading && ready[1].revents) Read(fd);
        if (m_toSend.size() > m_limits.waitingBytes) End(ENOBUFS);
        if (writing && Time::now() - m_progress >= m_limits.silence) End(ETIMEDOUT);
    }

    void FinishConnect(int fd) {
        int error = 0;
        socklen_t size = sizeof error;
        getsockopt(fd, SOL_SOCKET, SO_ERROR, &error, &size);
        if (error) return End(error);
        m_state = State::Open;
        m_progress = Time::now();
    }

    void Write(int fd) {
        while (!m_toSend.empty()) {
            auto n = send(fd, m_toSend.data(), m_toSend.size(), MSG_NOSIGNAL);
            if (n < 0 && (errno == EAGAIN || errno == EINTR)) return;
            // A peer that accepts nothing more may still have sent something, so reading decides when it has
            // ended.
            m_toSend.erase(m_toSend.begin(), n < 0 ? m_toSend.end() : m_toSend.begin() + n);
            m_progress = Time::now();
        }
        if (m_closing) shutdown(fd, SHUT_WR);
    }

    void Read(int fd) {
        constexpr std::size_t block = 0x7fff;
        auto before = m_arrived.size();
        m_arrived.resize(before + block);
        auto n = recv(fd, m_arrived.data() + before, block, 0);
        if (n == 0) End(0);
        if (n < 0 && errno != EAGAIN && errno != EINTR) End(errno);
        m_arrived.resize(m_closing ? 0 : before + std::max<ssize_t>(n, 0));
    }

    void End(int error) {
        if (m_state >= State::Failed) return; // the first error counts
        m_state = m_state == State::Connecting ? State::Failed : State::Ended;
        m_error = error;
    }

    const SocketLimits m_limits;
    const Descriptor m_wake{eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)};

    mutable CLockLog m_mutex{"KtNetwork::m_lockSocket"}; // guards all members below
    State m_state = State::Connecting;
    int m_error = 0;
    std::vector<std::byte> m_toSend;
    std::vector<std::byte> m_arrived;
    Time::time_point m_progress; // when the peer last accepted data
    bool m_closing = false;
    bool m_dropped = false;

    std::thread m_thread; // the last member, as the thread uses all others
};

} // namespace

std::unique_ptr<Socket> OpenSocket(const std::string& address, std::uint16_t port, SocketLimits limits) {
    return std::make_unique<TcpSocket>(address, port, limits);
}
