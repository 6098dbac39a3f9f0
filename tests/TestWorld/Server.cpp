/*
 * Runs the test's servers and their clients in one loop. `Run` waits for sockets or the next timed
 * action, lets each server serve its clients, then runs the actions that are due. A client's bytes
 * wait in `m_onTheWay` for the line's delay, pass through `m_wire` as packets to `Received`, and
 * answers gather in `m_toSend` until `Write` sends them.
 */
#include "TestWorld/Server.h"

#include <linux/filter.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <limits>

using namespace std::chrono_literals;

// How long `poll` may wait. At 1000, a moment of 1040 gives 40, one of 1250 with `atMost` 100
// gives 100, and a past one gives 0. The limit is applied before the cast, so a moment in the far
// future fits into an int.
static int MillisecondsUntil(Milliseconds moment, Milliseconds now, std::chrono::milliseconds atMost) {
    const auto longest = static_cast<Milliseconds>(atMost.count());
    return static_cast<int>(moment > now ? std::min(moment - now, longest) : 0);
}

static const SystemClock trueTime;

ServerLoop::ServerLoop() : ServerLoop{trueTime} {}

// The line is silent at the end of each minute since `m_begun`. With a silence of 5000 that is
// from 55000 to 59999; with 0 it never is.
bool ServerLoop::IsSilent() const {
    constexpr Milliseconds minute = 60'000;
    return (Now() - m_begun) % minute >= minute - static_cast<Milliseconds>(line.silence.count());
}

void ServerLoop::Run(std::chrono::milliseconds atMost) {
    const bool silent = IsSilent();
    std::vector<pollfd> sockets;
    // `poll` skips negative sockets, so during a silence waiting bytes don't wake it again and
    // again. POLLOUT is asked for only when there is something to send, as a writable socket would
    // otherwise end each wait at once.
    for (auto* server : m_servers) {
        sockets.push_back({server->m_listener, POLLIN, 0});
        for (auto& client : server->m_clients)
            sockets.push_back({silent ? -1 : client->m_socket,
                               short((client->deaf ? 0 : POLLIN) | (client->m_toSend.empty() ? 0 : POLLOUT)),
                               0});
    }
    const auto next = m_due.empty() ? std::numeric_limits<Milliseconds>::max() : m_due.begin()->first;
    poll(sockets.data(), sockets.size(), MillisecondsUntil(next, Now(), atMost));

    for (auto* server : m_servers) server->Serve();
    const auto now = Now();
    while (!m_due.empty() && m_due.begin()->first <= now) {
        // The action leaves the map before it runs, because it may add new ones, as `Every` does.
        // `now` stays fixed, so an action planned for a later moment waits for the next `Run`.
        auto action = std::move(m_due.extract(m_due.begin()).mapped());
        action();
    }
}

void ServerLoop::After(std::chrono::milliseconds delay, std::function<void()> action) {
    m_due.emplace(Now() + static_cast<Milliseconds>(delay.count()), std::move(action));
}

// The next turn is planned after the action has run, so its own duration is added to the interval
// and missed turns aren't made up for.
void ServerLoop::Every(std::chrono::milliseconds interval, std::function<void()> action) {
    After(interval, [this, interval, action] {
        action();
        Every(interval, action);
    });
}

// Connects without TCP through a pair of sockets. The server's client owns one end and the caller
// must close the other. Returns -1 if no server has this port or the pair can't be made.
int ServerLoop::Connect(std::uint16_t port) {
    std::array<int, 2> ends;
    const auto server = std::ranges::find(m_servers, port, &ServerBase::port);
    if (server == m_servers.end() ||
        socketpair(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0, ends.data()) < 0)
        return -1;
    (*server)->Welcome(ends[0]);
    return ends[1];
}

ServerClient::~ServerClient() {
    if (m_socket >= 0) close(m_socket);
}

// Only packets from clients are delayed. Clients can't tell the difference, as they measure the time until
// the answer.
void ServerClient::Read(ServerLoop& loop) {
    char block[4096];
    while (!deaf && !m_gone) {
        auto size = recv(m_socket, block, sizeof block, MSG_DONTWAIT);
        if (size < 0 && errno == EAGAIN) break;
        // 0 means that the other side has closed; errors other than EAGAIN also end the
        // connection. Blocks read before that are still fed below.
        m_gone = size <= 0;
        if (m_gone) break;
        m_onTheWay.emplace_back(loop.Now() + static_cast<Milliseconds>(loop.line.delay.count()),
                                std::string{block, static_cast<std::size_t>(size)});
        // Wakes the loop when the packet is due.
        if (loop.line.delay > 0ms) loop.After(loop.line.delay, [] {});
    }
    while (!m_onTheWay.empty() && m_onTheWay.front().first <= loop.Now()) {
        m_wire->Feed(m_onTheWay.front().second);
        m_onTheWay.pop_front();
    }
}

// A filter that keeps 0 bytes makes the kernel drop whatever arrives over TCP. The socket stays
// open, so the client sees a dead line and not a closed one.
void ServerClient::CutLine() {
    sock_filter nothing{.code = BPF_RET | BPF_K, .jt = 0, .jf = 0, .k = 0};
    const sock_fprog filter{.len = 1, .filter = &nothing};
    setsockopt(m_socket, SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof filter);
}

void ServerClient::Speak(Milliseconds now) {
    if (!m_speech) return;
    m_speech->EndEvents();
    for (const auto& packet : m_speech->TakeDue(now)) Utter(packet);
}

// `cutAt` shortens only what is sent; `overhear` still gets the whole packet.
void ServerClient::Utter(const PacketWriter& packet, std::size_t cutAt) {
    overhear(ToClient, packet.packet());
    m_toSend += m_wire->Encode(packet).substr(0, cutAt);
}

void ServerClient::Write() {
    if (!m_toSend.empty()) {
        // At most `pieces` bytes leave in each call: with 4, ten bytes take three calls.
        // MSG_NOSIGNAL keeps a closed connection from ending the process with SIGPIPE.
        auto size =
            send(m_socket, m_toSend.data(), std::min(pieces, m_toSend.size()), MSG_DONTWAIT | MSG_NOSIGNAL);
        if (size > 0) m_toSend.erase(0, size);
    }
    // A leaving client goes only after its last bytes are sent.
    m_gone |= m_leaving && m_toSend.empty();
}

ServerBase::ServerBase(ServerLoop& loop, NetType type, std::uint16_t port)
    : m_loop{loop}, m_type{type}, m_listener{socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)} {
    sockaddr_in at{
        .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    auto* address = reinterpret_cast<sockaddr*>(&at);
    socklen_t size = sizeof at;
    // SO_REUSEADDR isn't set: otherwise two servers that start together could both get the port.
    if (bind(m_listener, address, size) < 0) { // the port is in use
        // Port 0 lets the system choose a free one. `getsockname` below reads it back, so `m_port`
        // can differ from the port asked for.
        at.sin_port = 0;
        bind(m_listener, address, size);
    }
    listen(m_listener, 16);
    getsockname(m_listener, address, &size);
    m_port = ntohs(at.sin_port);
    // The loop keeps a plain pointer until the destructor removes it, so the loop must outlive the
    // server.
    m_loop.m_servers.push_back(this);
}

ServerBase::~ServerBase() {
    std::erase(m_loop.m_servers, this);
    close(m_listener);
}

void ServerBase::Accept() {
    while (true) {
        int peer = accept4(m_listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
        if (peer < 0) return;
        const int on = 1;
        setsockopt(peer, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        Welcome(peer);
    }
}

// Socket, wire and speech must be ready before `Connected`, which may already want to send. Only
// game servers with unusual habits get a speech.
void ServerBase::Welcome(int peer) {
    auto& client = *m_clients.emplace_back(Create());
    client.m_socket = peer;
    client.m_wire.emplace(m_type);
    if (m_type == NetType::Game && !m_loop.habits.usual()) client.m_speech.emplace(m_loop.habits);
    Connected(client);
}

void ServerBase::Serve() {
    if (m_loop.IsSilent()) return;
    Accept();
    for (auto& client : m_clients) {
        client->Read(m_loop);
        if (client->m_speech) client->m_speech->EndEvents();
        // Checked before each packet, since `Received` may make the client leave; its remaining
        // packets are then not handled.
        while (!client->m_leaving) {
            auto packet = client->m_wire->Next();
            if (!packet) break;
            const PacketReader in{*packet};
            client->overhear(ServerClient::FromClient, packet->bytes());
            Received(*client, in);
            if (client->m_speech)
                client->m_speech->EndAnswer({std::uint8_t(in.main()), std::uint8_t(in.sub())}, m_loop.Now());
        }
        client->m_gone |= client->m_wire->broken();
    }
    // Sending waits until all clients' packets are handled, so what one client causes for another
    // still goes out in this round.
    for (auto& client : m_clients) client->Speak(m_loop.Now()), client->Write();
    // All departures are reported before any client is destroyed, so the references handed to
    // `Disconnected` are still valid.
    for (auto& client : m_clients)
        if (client->m_gone) Disconnected(*client);
    std::erase_if(m_clients, [](const auto& client) { return client->m_gone; });
}
