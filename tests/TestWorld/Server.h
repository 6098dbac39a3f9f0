#pragma once
// Servers for the test world. They listen on the local machine and speak the real protocol. Their behaviour
// is ordinary code:
//
//     struct Player : ServerClient {      // the server's data about each connection
//         std::string name;
//     };
//
//     ServerLoop loop;
//     Server<Player> game{loop, NetType::Game, 6000};
//     game.onConnect = [](Player& player) { player.Send({201, 0}); };
//     game.On(100, 0, [&](Player& player, PacketReader in) {
//         const auto line = PacketWriter{100, 4}.name(player.name).chars(in.rest(), 60);
//         for (auto* other : game.clients()) other->Send(line);
//     });
//     loop.Every(1s, [&] { ... });
//     while (running) loop.Run(20ms);
//
// With a test's own clock, an hour can pass in a moment.
//
// Everything runs within Run, on the caller's thread: a test calls it alternately with the client's Poll. For
// a conversation that is only a list of steps, see ServerScript.h.

#include "Network/PacketReader.h"
#include "Support/Clock.h"
#include "Support/Format.h"
#include "TestWorld/ServerHabits.h"
#include "TestWorld/ServerWire.h"

#include <chrono>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <vector>

class ServerBase;

// A bad connection for testing. The delay is the time from a question to its answer, as players measure it.
struct ServerLine {
    std::chrono::milliseconds delay{0};
    std::chrono::milliseconds silence{0}; // at the end of each minute nothing is transmitted for this long
};

class ServerLoop {
public:
    ServerLoop();
    explicit ServerLoop(const Clock& clock) : m_clock{clock} {}

    // Serves all clients and calls what is due. Waits for work at most this long.
    void Run(std::chrono::milliseconds atMost);

    // Serves until the condition holds. False when it doesn't within a minute, which even a busy machine
    // needs less than.
    template <typename Happened>
    bool RunUntil(Happened happened) {
        using Time = std::chrono::steady_clock;
        for (const auto end = Time::now() + std::chrono::minutes{1}; Time::now() < end;) {
            if (happened()) return true;
            Run(std::chrono::milliseconds{1});
        }
        return false;
    }

    void After(std::chrono::milliseconds delay, std::function<void()> action);
    void Every(std::chrono::milliseconds interval, std::function<void()> action);
    Milliseconds Now() const { return m_clock.Now(); }

    // Connects a client on this thread to the server with this port, and returns its end. No network lies between them:
    // whatever one side sends has arrived at once.
    int Connect(std::uint16_t port);

    ServerLine line;
    ServerHabits habits; // of game servers, towards clients that connect from now on

private:
    friend class ServerBase;
    bool IsSilent() const;

    const Clock& m_clock;
    Milliseconds m_begun = m_clock.Now();
    std::vector<ServerBase*> m_servers;
    std::multimap<Milliseconds, std::function<void()>> m_due;
};

// One connected client.
class ServerClient {
public:
    ServerClient() = default;
    ServerClient(const ServerClient&) = delete;
    virtual ~ServerClient();

    // Sends the packet, or only its first bytes.
    void Send(const PacketWriter& packet, std::size_t cutAt = std::string::npos) {
        if (m_speech) return m_speech->Say(packet);
        Utter(packet, cutAt);
    }
    // Sends bytes that aren't a packet.
    void SendNoise(std::string_view bytes) { m_toSend += m_wire->Noise(bytes); }
    // Sets the key that the client was just told; see ServerWire.
    void SetKey(CryptKey key) {
        Speak(0); // the last words without the key
        m_wire->SetKey(key);
    }
    void HangUp() { m_leaving = true; } // after everything was sent

    // Called for each packet before it is handled or sent, for tests that tell what was said.
    enum Way { FromClient, ToClient };
    std::function<void(Way, std::span<const std::byte> packet)> overhear = [](Way, auto) {};

    // Faults for testing the client: data arrive in small pieces, or the server stops reading.
    std::size_t pieces = std::string::npos;
    bool deaf = false;
    void CutLine(); // simulates a pulled cable: the client gets no sign of life any more

private:
    friend class ServerBase;
    friend class ServerLoop;

    void Read(ServerLoop& loop);
    void Speak(Milliseconds now);
    void Utter(const PacketWriter& packet, std::size_t cutAt = std::string::npos);
    void Write();

    int m_socket = -1;
    std::optional<ServerWire> m_wire;
    std::optional<HabitualSpeech> m_speech;                      // only with unusual habits
    std::deque<std::pair<Milliseconds, std::string>> m_onTheWay; // with the time of arrival
    std::string m_toSend;
    bool m_leaving = false;
    bool m_gone = false;
};

// The common part of all servers, whatever data they have about a client.
class ServerBase {
public:
    ServerBase(ServerLoop& loop, NetType type, std::uint16_t port);
    ServerBase(const ServerBase&) = delete;
    virtual ~ServerBase();

    std::uint16_t port() const { return m_port; }

protected:
    virtual std::unique_ptr<ServerClient> Create() = 0;
    virtual void Connected(ServerClient& client) = 0;
    virtual void Received(ServerClient& client, PacketReader in) = 0;
    virtual void Disconnected(ServerClient& client) = 0;

    std::vector<std::unique_ptr<ServerClient>> m_clients;

private:
    friend class ServerLoop;
    void Serve();
    void Accept();
    void Welcome(int peer);

    ServerLoop& m_loop;
    NetType m_type;
    std::uint16_t m_port;
    int m_listener;
};

template <typename Client>
class Server : public ServerBase {
public:
    using ServerBase::ServerBase; // port 0, or one that is in use, is replaced by a free one

    std::function<void(Client&)> onConnect = [](Client&) {};
    std::function<void(Client&)> onDisconnect = [](Client&) {};
    // Called for packets without a handler.
    std::function<void(Client&, PacketReader)> onOther = [](Client&, PacketReader) {};

    void On(int main, int sub, std::function<void(Client&, PacketReader)> handler) {
        if (!m_handlers.try_emplace({std::uint8_t(main), std::uint8_t(sub)}, std::move(handler)).second)
            throw std::logic_error{Sprintf("Packet %d / %d already has an answer", main, sub)};
    }

    std::vector<Client*> clients() const {
        std::vector<Client*> all;
        for (const auto& client : m_clients) all.push_back(static_cast<Client*>(client.get()));
        return all;
    }

private:
    std::unique_ptr<ServerClient> Create() override { return std::make_unique<Client>(); }
    void Connected(ServerClient& client) override { onConnect(static_cast<Client&>(client)); }
    void Disconnected(ServerClient& client) override { onDisconnect(static_cast<Client&>(client)); }
    void Received(ServerClient& client, PacketReader in) override {
        auto handler = m_handlers.find({std::uint8_t(in.main()), std::uint8_t(in.sub())});
        (handler == m_handlers.end() ? onOther : handler->second)(static_cast<Client&>(client), in);
    }

    std::map<CPacketKey, std::function<void(Client&, PacketReader)>> m_handlers;
};
